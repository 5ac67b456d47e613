// How a fight has ended that brings nothing: a friendly one, with both players side by side, or a run of a mini game.
import type { pbFightResult, stDisplayInfo } from '#gen/net';
import { pk8UI } from '#gen/ui';
import { GlobalRef } from '#refs';
import { once } from '../../frame/once.ts';
import { GlobalData } from '../../logic/GlobalData.ts';
import { PlatformInterface } from '../../logic/plat/PlatformInterface.ts';
import { LT, ToLev } from '../../utils/StrUtils.ts';
import { fitSnugly } from '../dialogs/TipsCmn.ts';
import { FeatureUtils, SexKind } from '../people/FeatureUtils.ts';
import { portrait } from '../people/portrait.ts';
import { MgrCmn } from '../windows/MgrCmn.ts';
import { stageMgr } from '../windows/UIStage.ts';
import { EFFECT_DELAY, LOST, STAYS, WON } from './FightEnding.ts';
import { shine } from './spoils.ts';

interface Casual {
  readonly win: boolean;
  /** Another player. After a fight with one the screen closes by itself. */
  readonly rival?: stDisplayInfo['simpleinfo'];
  /** For its statistics. */
  readonly record?: pbFightResult;
  /**
   * Its presence alone decides whether `btnRe` is shown; without it that button is hidden.
   */
  readonly again?: (() => unknown) | undefined;
  /** When the screen has closed. */
  readonly closed?: () => void;
}
/**
 * The winner's stamp comes first: `#drawSides` gives the first to the player and the second to the
 * rival.
 */
const STAMPS = ['胜', '败'] as const;

export class CasualEnding extends MgrCmn<pk8UI> {
  static getMe = once(() => new CasualEnding(pk8UI));
  override cfg = { free: true, noShield: true };
  /**
   * Closing leaves this in place, because `btnRe` still reads `again` from it after `TurnOff`.
   */
  #fight: Casual = { win: false };
  /**
   * Gets the time that is left and closes the screen once that is 0. Only `Opened` starts it, and
   * only for a fight with a rival; a mini game's result waits for the player.
   */
  readonly #leaves = this.clock([], { steps: [], rests: true }, (left) => left || this.TurnOff());
  override tap = this.taps({
    btnStatus: () => this.#fight.record && GlobalRef.MgrFightStatic?.OpenStatic(this.#fight.record),
    btnRe: () => {
      this.TurnOff();
      this.#fight.again?.();
    },
  });
  override MgrInit() {
    stageMgr.RegFRLay(this);
  }
  /**
   * Turns the screen off before `#fight` is replaced, so that closing a result that is still open
   * finds that fight's own `closed`, not the new one's.
   */
  open(fight: Casual) {
    this.TurnOff();
    this.#fight = fight;
    stageMgr.OffOtherFLay(this);
    this.TurnOn();
  }
  override Opened() {
    const { win, rival } = this.#fight;
    const how = win ? WON : LOST;
    GlobalRef.s_Sound?.PlayEffVoice(how.sound);
    // `shine` hands back the function that stops the rays, and `ending` takes it.
    this.ending(shine(this.ui.boxEff, how.effect, EFFECT_DELAY));
    if (rival) this.#leaves.run(STAYS);
  }
  override DrawUI() {
    const { ui } = this;
    const { win, rival, record, again } = this.#fight;
    ui.boxSides.visible = rival !== undefined;
    ui.btnStatus.visible = record !== undefined;
    ui.btnRe.visible = again !== undefined;
    // With a rival both descriptions stay hidden, as the stamps beside the two players tell the
    // result.
    ui.boxSuccDesc.visible = !rival && win;
    ui.boxFailDesc.visible = !rival && !win;
    if (rival) this.#drawSides(rival);
    fitSnugly(this);
  }
  #drawSides(rival: NonNullable<Casual['rival']>) {
    const { ui } = this;
    const { unSrvName } = PlatformInterface.getMe();
    SexKind.SetIconByHead(ui.imgMyIcon);
    FeatureUtils.setMyPortBorder(ui.imgMyPort);
    ui.labMyName.text = unSrvName(GlobalData.name);
    ui.labMyLev.text = ToLev(GlobalData.MyLev());
    portrait(ui.imgRivalIcon, ui.imgRivalPort, rival);
    // An empty name falls back to the text for none, since `||` also catches ''.
    ui.labRivalName.text = unSrvName(rival.myname) || LT('无#100398');
    ui.labRivalLev.text = ToLev(rival.lev);
    // Assigns to both labels at once; each '' is only a default for a missing element. A win gives
    // '胜' to the player and '败' to the rival, a defeat the reverse. `toReversed` copies, so the
    // shared `STAMPS` keeps its order.
    [ui.imgMyResult.text = '', ui.imgRivalResult.text = ''] = this.#fight.win ? STAMPS : STAMPS.toReversed();
  }
  override Closed() {
    this.#fight.closed?.();
  }
}
