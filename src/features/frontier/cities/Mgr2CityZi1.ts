// On one day of the week a boss invades: everybody fights him, and the guilds are ranked by the damage that they have done.
import { TblInsMon } from '#gen/tables';
import { shuangcheng1UI } from '#gen/ui';
import {
  askOnce,
  Cmd,
  type CmdIn,
  CretKind,
  FeatureUtils,
  FlowTextUtils,
  FProcMgr,
  FunctionID,
  GetNextDayTime,
  GlobalData,
  GlobalID,
  GlobalRef,
  guildEntry,
  InsMapType,
  LeftStr,
  LT,
  momentIn,
  once,
  Parse2Itm,
  RankWindow,
  row,
  ShowCoinStr,
  sendOnce,
  showFigure,
  TabPage,
  topThree,
  weekdayName,
} from '#kit';
import { bandsOf, Ranked } from '../bands.ts';
import { Mgr2CityTip } from './Mgr2CityTip.ts';
import { Invasion, isInvaded } from './schedule.ts';

const Ask = { state: 0, fight: 1 } as const;
const NO_GUILD = 2;

/**
 * Answers of the server fill the private fields and `DrawUI` shows what they hold. Opening asks
 * for the state; a fight that is answered without an error asks again, so that the count and the
 * ranking follow.
 */
export class Mgr2CityZi1 extends TabPage<shuangcheng1UI> {
  static getMe = once(() => new Mgr2CityZi1(shuangcheng1UI, { father: 's_SCZZ', box: 'boxContent', index: 0 }));
  override fun = FunctionID.FID_Qdrq;
  #used = 0;
  /**
   * In the order of the server, from which the places are counted: the first entry has rank 1.
   */
  #ranks: CmdIn['31.176']['ranks'] = [];
  /** When he comes next; undefined before the server has told. */
  #comes: number | undefined;
  /** When the player joined his guild. */
  #joined: number | undefined;
  /**
   * Made once and kept, since the fight's way back and the result window with the prize hang on
   * it.
   */
  readonly #field = once(
    () =>
      new FProcMgr(InsMapType.IMT_BossInvade, {
        back: () => this,
        over: ({ ins }) => GlobalRef.LayJieSuan2.OpenLay({ rwds: this.#prize }, InsMapType.IMT_BossInvade, false, ins.id),
      }),
  );
  /**
   * One clock serves both countdowns, to his coming and to the end of his stay.
   */
  readonly #left = this.clock('LabLTime', LeftStr);
  override on = this.msgs({
    '6.36': ({ member }) => {
      // A message without a member leaves the date that is already known.
      this.#joined = member?.AddinTime ?? this.#joined;
      this.ChkRD();
    },
    '31.174': ({ fightcnt, stat }) => {
      this.#used = fightcnt;
      GlobalRef.LayACPreview.SetVis(stat !== 0, this, FunctionID.FID_Qdrq, 0);
      this.ChkRD();
      this.Redraw();
    },
    '31.176': ({ thecode, ranks, deltasecs }) => {
      this.#tell('31.176', thecode);
      this.#ranks = ranks;
      // A delay of 0 stays 0 and means that he is here now; any other becomes a moment for the
      // clock.
      this.#comes = deltasecs && momentIn(deltasecs);
      this.Redraw();
    },
    '31.177': ({ thecode }) => {
      this.#tell('31.177', thecode);
      if (!thecode) this.#ask();
    },
    '28.29': () => this.ChkRD(),
  });
  override tap = this.taps({
    btnFight: () => sendOnce(Cmd.cityInvasion, { querytype: Ask.fight }, 'fight'),
    btnIntro: () => Mgr2CityTip.getMe().TurnOn(),
    paihangbtn: () => this.#showRanks(),
  });

  override MgrInit() {
    this.#field(); // it is there before the first record
  }
  /**
   * Goes to the field's own opening, so that a fight under way can come before the page.
   */
  override detour = () => this.#field().OpenByFighting();
  get #most() {
    return GlobalID.getVal(Invasion.challenges);
  }
  get #prize() {
    return Parse2Itm(GlobalID.getStrVal(Invasion.prize));
  }
  /** Whoever has just joined a guild does not fight for it yet. */
  override ChkRD() {
    // As long as the date of joining is unknown there is no dot. `#joined` and the server's clock
    // are both in seconds, and the membership must have lasted longer than the limit, not just as
    // long.
    const member = this.#joined !== undefined && GlobalData.SvrSecs - this.#joined > GlobalID.getVal(Invasion.membership);
    this.dot(member && isInvaded() && this.#used < this.#most, 'RedEm_QDRQ');
  }
  #tell(cmd: string, code: number) {
    // Without a guild, code 2 gets a text of its own; a player who has one sees the usual message
    // for the code. Code 0 says nothing.
    if (code === NO_GUILD && !GlobalData.MyClanName) FlowTextUtils.messageLocal('您还没有加入公会，请先加入公会');
    else if (code) FlowTextUtils.StrErr(cmd, code);
  }
  #ask() {
    askOnce(Cmd.cityInvasion, { querytype: Ask.state });
  }
  override Opened() {
    this.#ask();
  }
  override DrawUI() {
    const { ui } = this;
    // If the boss has no row or no monsters, the id falls back to 0.
    const { id = 0 } = row(TblInsMon, GlobalID.getVal(Invasion.boss))?.monInfo[0] ?? {};
    const model = CretKind.GetCardOrMonLoaderBase(id)?.uiModel;
    // Each answer may draw the page again, so the figure is added only while the box is empty;
    // otherwise figures would pile up.
    if (!ui.boxModel.children.length) showFigure(ui.boxModel, model ? FeatureUtils.getUIModel(model) : undefined);
    ui.listChlg.array = this.#prize;
    const ranks = this.#ranks.map(({ clanname: name, totdmg: damage }) => ({ name, damage }));
    // Until the server has told when he comes, the ranking stays empty instead of showing places
    // without guilds.
    ui.listDmg.array = this.#comes === undefined ? [] : topThree(ranks);
    ui.labCnt.text = `${this.#most - this.#used}/${this.#most}`;
    ui.LabelLState.text = LT(isInvaded() ? '倒计时：' : '距离开启：');
    // Either the schedule or the server's 0 is enough to count him as here.
    const here = isInvaded() || this.#comes === 0;
    ui.btnFight.label = here ? LT('挑战#100469') : `${weekdayName(GlobalID.getVal(Invasion.weekday))}开启`;
    ui.btnFight.gray = !here || this.#used >= this.#most; // a tap tells what lacks
    // While he is here the clock runs to the next day. Before that it runs to his coming, and it
    // is not set at all if that is still unknown.
    if (here) this.#left.runTo(GetNextDayTime(true));
    else if (this.#comes) this.#left.runTo(this.#comes);
  }
  #showRanks() {
    // A guild that is not in the ranking gives -1 and thus rank 0; the entry at -1 does not exist,
    // so its damage shows as 0. A guild at index 2 has rank 3 and reads entry 2 again.
    const rank = 1 + this.#ranks.findIndex(({ clanname }) => clanname === GlobalData.MyClanName);
    RankWindow.getMe().open({
      title: '伤害排行',
      caption: LT('总伤害：'),
      entries: this.#ranks.map(({ clanname: szName, totdmg }, n) => ({ ...guildEntry, rank: n + 1, szName, text: ShowCoinStr(totdmg) })),
      own: { rank, val: ShowCoinStr(this.#ranks[rank - 1]?.totdmg ?? 0), guild: GlobalData.MyClanName },
      tiers: bandsOf(Ranked.invasion),
    });
  }
}
