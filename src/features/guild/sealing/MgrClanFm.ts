// The team that the player leads to seal a demon.
import type { pbGuildFengMoCell } from '#gen/net';
import { guildfengmo1UI } from '#gen/ui';
import {
  ClockStr,
  CommonColor,
  cell,
  claim,
  clock,
  FeatureUtils,
  FlowTextUtils,
  FunctionID,
  GlobalData,
  GlobalRef,
  type Label,
  LT,
  mayEnter,
  once,
  PlatformInterface,
  paying,
  richText,
  set,
  TipBox,
  ToLev,
} from '#kit';
import { GuildPanel } from '../GuildPanel.ts';
import { Ask, finished, leaderOf, PLACES, placeOf, Sealing } from './Sealing.ts';
import { TipsFmHelp } from './TipsFmHelp.ts';
import { TipsFmMember } from './TipsFmMember.ts';

/**
 * One of the places in the team. It brings its own `tap`, because the cell that draws it stands
 * outside the panel and knows nothing of the team.
 */
interface Place {
  pos: number;
  taken: pbGuildFengMoCell | undefined;
  tap(): void;
}
declare module '#gen/ui' {
  interface CellRecords {
    FmMemCell: Place;
  }
}
const LOOK = 2000;
const NONE_LEFT = CommonColor.CC_Lianghong;
/** Nobody tells how a bot looks. */
const BOT = { headid: 1063, headframe: 0, level: 150, playername: '封魔傀儡' };

/**
 * Shows the team from what `Sealing` holds and sends the player's wishes there. Nothing is changed
 * on the screen ahead of the server: a tap asks, a message comes back, and `#changed` updates dots
 * and panel together.
 */
export class MgrClanFm extends GuildPanel<guildfengmo1UI> {
  static getMe = once(() => new MgrClanFm(guildfengmo1UI));
  override cfg = { free: true, hideSheildTip: true };
  readonly #sealing = Sealing.getMe();
  /**
   * When no time is left the panel is drawn again, which moves it from gathering to the finished
   * team with its reward.
   */
  readonly #ends = this.clock('labTimeDown', { ...ClockStr, before: '封魔倒计时 ' }, (left) => left > 0 || this.#changed());

  override endsWithDay = true;
  override on = this.msgs({
    '6.69': ({ opttype, errcode }) => {
      // Only for a team just created without an error. It runs before the redraw, so the countdown
      // is already transparent when it becomes visible.
      if (opttype === Ask.create && !errcode && this.isOpen) this.#begins();
      this.#changed();
    },
    '6.70': () => this.#changed(),
    '6.71': () => this.#changed(),
    '6.72': () => this.#changed(),
    // a team of somebody else may be done by now
    UIE_ConInited: () => clock.loop(LOOK, this, () => this.ChkRD(), { key: 'sealed' }),
  });
  override tap = this.taps({
    btnQuick: () => this.#start(),
    btnInv: () => TipsFmMember.getMe().TurnOn(),
    btnChlg: () => TipsFmHelp.getMe().TurnOn(),
  });
  override CanOpen() {
    return super.CanOpen() && mayEnter(FunctionID.FID_FM);
  }
  override Opened() {
    this.#sealing.ask(Ask.own);
  }
  #changed() {
    this.ChkRD();
    this.Redraw();
  }
  override ChkRD() {
    const { teams, told, helpsLeft } = this.#sealing;
    // Before the server has told anything no dot is lit, as missing numbers would otherwise look
    // like a day without a start.
    const open = this.belongs && told !== undefined;
    const done = teams.filter((team) => this.#sealing.claimable(team));
    // A reward waiting in a team that somebody else leads belongs to the helper's dot.
    const helped = done.some((team) => leaderOf(team)?.onlyid !== GlobalData.Only64ID);
    // Help is wanted where the player has no place yet and the team is not finished, as long as he
    // has helps left today.
    const waits = helpsLeft > 0 && teams.some((team) => !placeOf(team) && !finished(team));
    // The first dot is lit while no team was started today or a reward can be claimed, the second
    // for rewards of helping and teams that wait.
    this.dot(open && (!told?.dailycreatetimes || done.length > 0), 'RedEm_Clan12');
    this.dot(open && (helped || waits), 'RedEm_Clan13');
  }
  /** What a member should know before he looks closer. */
  get standing() {
    const { startsLeft, helpsLeft } = this.#sealing;
    return `四人合力封印妖魔，今日还可封魔${startsLeft}次，助战${helpsLeft}次`;
  }
  /** The player's team, until its reward is taken and he may start another one. */
  get #team() {
    const { own, startsLeft } = this.#sealing;
    // Once the reward is taken the team makes way for a new one, but only if a start is left. With
    // 0 left the finished team stays in view, as there is nothing to put in its place.
    return own && (!leaderOf(own)?.isawardgot || !startsLeft) ? own : undefined;
  }
  #start() {
    TipBox.STip(richText('确定开始封魔吗？'), () => this.#sealing.ask(Ask.create));
  }
  /** The time comes to sight. */
  #begins() {
    // Fades in over 300 ms; the tween is tied to the panel's being open.
    this.ui.labTimeDown.alpha = 0;
    this.untilClosed.tween(this.ui.labTimeDown, { alpha: 1 }, 300);
  }

  override DrawUI() {
    const { ui } = this;
    const { startsLeft, helpsLeft, rules, buff } = this.#sealing;
    const team = this.#team;
    const gathers = team !== undefined && !finished(team);
    // Without a team the rewards are shown for all places taken, otherwise for the members there
    // are now.
    const places = team?.cellinfos.length ?? PLACES;
    const left = (label: Label, now: number, most: number) =>
      set(label, { text: `${now}/${most}${LT('次#100354')}`, color: now ? CommonColor.CC_CNum2_OK : NONE_LEFT });
    left(ui.labTime, startsLeft, rules.starts);
    left(ui.labCP, helpsLeft, rules.helps);
    // There is a row for each place, taken or not. Members are found by `grouppos`, not by their
    // order in the message, so a gap in the middle stays a gap.
    ui.listBoss.array = Array.from({ length: PLACES }, (_, pos) => {
      const taken = team?.cellinfos.find(({ grouppos }) => grouppos === pos);
      return { pos, taken, tap: () => this.#touch(pos, taken) };
    });
    ui.listChlg.array = this.#sealing.rewards(places, false);
    ui.listAst.array = this.#sealing.rewards(places, true);
    ui.boxBuff.visible = buff !== undefined;
    ui.imgBuff.skin = buff?.icon ?? '';
    // `||` and not `??`, so that a description that is there but empty also gives way to the
    // second one.
    ui.htmlBuff.html = buff?.desc || buff?.desc2 || '';
    // The panel has three states: no team shows the start button, a gathering team the countdown
    // and the invitation, a finished one the reward.
    ui.labTimeDown.visible = ui.btnInv.visible = gathers;
    ui.labComp.visible = ui.btnRwd.visible = team !== undefined && !gathers;
    ui.btnQuick.visible = !team;
    // Stopped for a finished or missing team, so that no earlier countdown runs on and redraws the
    // panel.
    if (gathers) this.#ends.runTo(team.endtime);
    else this.#ends.stop();
    // The player claims as leader here, so the target is his own id.
    claim(ui.btnRwd, { got: Boolean(team && leaderOf(team)?.isawardgot), can: true }, () =>
      this.#sealing.ask(Ask.claim, { targetonlyid: GlobalData.Only64ID }),
    );
  }
  /**
   * Goes from the general to the special: without a team any place offers to start one, a bot only
   * gives a hint, a person is looked up unless it is the player himself, and a free place offers a
   * bot at the price set in the rules. A free place in a finished team does nothing.
   */
  #touch(grouppos: number, taken: pbGuildFengMoCell | undefined) {
    const team = this.#team;
    const { bot } = this.#sealing.rules;
    if (!team) this.#start();
    else if (taken?.isbot) FlowTextUtils.messageLocal('这是封魔傀儡，无法查看');
    else if (taken) taken.onlyid !== GlobalData.Only64ID && GlobalRef.s_SomeMgr.QueryTarDetail(taken.onlyid);
    else if (!finished(team))
      TipBox.STip(
        richText('是否花费&0&元宝添加一名封魔傀儡？', bot),
        paying(bot, () => this.#sealing.ask(Ask.addBot, { grouppos })),
      );
  }
}
cell('FmMemCell', (k, { pos, taken, tap }, self) => {
  // Bots come without `showinfo` and get the fixed looks. A free place falls back to them too, but
  // shows none of them.
  const { headid, headframe, level, playername } = taken?.showinfo ?? BOT;
  k.imgLeader.visible = pos === 0;
  k.imgPort.visible = k.imgBorder.visible = taken !== undefined;
  k.add.visible = !taken;
  k.labName.text = taken ? PlatformInterface.getMe().unSrvName(playername) : pos ? '助战空位' : '由您领队';
  k.labLev.text = taken ? ToLev(level) : '';
  // Set before the early return, since free places are tapped as well.
  self.tap = tap;
  if (!taken) return;
  FeatureUtils.setHeadIcon(k.imgPort, headid);
  FeatureUtils.setCosPortBorder(k.imgBorder, headframe);
});
