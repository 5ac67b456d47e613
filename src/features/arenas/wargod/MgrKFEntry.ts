// The city of all servers: an altar, the war gods' arena, a boss and a ladder.
import { kuafuzhucheng0UI } from '#gen/ui';
import {
  ActionID,
  clock,
  FlowTextUtils,
  FunctionID,
  GameAction,
  GameArguments,
  GlobalRef,
  type Image,
  MgrCmn,
  mayEnter,
  once,
  VQFilter,
} from '#kit';
import { LayCYTop } from './LayCYTop.ts';

/** Whoever holds a place for longer is only looking. */
const TAP = 200;
const BELOW = 40;

export class MgrKFEntry extends MgrCmn<kuafuzhucheng0UI> {
  static getMe = once(() => new MgrKFEntry(kuafuzhucheng0UI));
  override cfg = { fixUI: true };
  override tap = this.taps({
    btnTop: () => LayCYTop.getMe().TurnOn(),
    btnShop: () => GlobalRef.s_ShopMgr.OpenType(1, 8),
  });
  override CanOpen() {
    if (!GameArguments.args.hideWg) return mayEnter(FunctionID.FID_WGOD);
    FlowTextUtils.messageLocal('敬请期待#100140');
    return false;
  }
  override InitLay() {
    const { ui } = this;
    this.#lead(ui.imgWorship1, ui.imgWorship, ActionID.FarWorship);
    this.#lead(ui.imgBattle1, ui.imgBattle, ActionID.WarGod);
    this.#lead(ui.imgBoss1, ui.imgBoss, ActionID.FarBoss);
    this.#lead(ui.imgRank1, ui.imgRank, ActionID.FarRanks);
  }
  /** The picture lights up under the finger, also a little below it. */
  #lead(place: Image, picture: Image, action: number) {
    let pressed = 0;
    const light = (on: boolean) => () => {
      pressed = clock.now;
      picture.filters = on ? [VQFilter.GetNoBrightFilter()] : undefined;
    };
    place.height += BELOW;
    place.on('press', light(true));
    place.on('out', light(false));
    place.tap = () => {
      const held = clock.now - pressed;
      light(false)();
      if (held <= TAP) GameAction.doAction(action);
    };
  }
  override DrawUI() {
    this.UpdateBGSK();
  }
  /** Whether the war gods will meet, or fight already. */
  UpdateBGSK() {
    const period = GlobalRef.s_KF_GodFight.period;
    if (!this.view) return;
    this.ui.boxWill.visible = period > 0 && period < 3;
    this.ui.boxDoing.visible = period >= 3 && period < 12;
  }
}
