// Ten heroes for nothing: in each of five rounds the player draws up to four sets, compares them and takes one.
import type { CmdIn } from '#gen/net';
import { FreeSummontpl, TblItem } from '#gen/tables';
import { zixuanzhaohuan1UI, zixuanzhaohuanUI } from '#gen/ui';
import {
  ButtonIdDefine,
  Cmd,
  CommonColor,
  CretKind,
  cell,
  countStanding,
  cStr,
  EntityCard,
  FlowTextUtils,
  FunctionID,
  GlobalData,
  GlobalID,
  GlobalRef,
  greyWhileAsked,
  html,
  isUnlocked,
  LayGotItm,
  LT,
  MgrCmn,
  once,
  richText,
  row,
  rows,
  sendOnce,
  showHero,
  TipBox,
  TipsCmn,
} from '#kit';

/** The server may draw them anew at each look. */
const SETS = 'free sets';
const ROUNDS = 5;
const OPTIONS = 4;
const DOTS = ['RedEm_MZhaohuan3', 'RedEm_MZhaohuan2', 'RedEm_MZhaohuan5', 'RedEm_MZhaohuan4'] as const;
/** From the second round on a set can be taken from this stage on. */
const STAGE = 40;
/** The global value that tells the stage before which nobody takes a set. */
const LEAST_STAGE = 609;
const GREAT = 5;
const ADVANCED = 3;
const TEN = 10;
const stage = () => GlobalData.NowStageId;
const grown = ({ level }: FreeSummontpl) => GlobalData.MyLev() >= level;
/** Whether a set of this round can be taken. */
const open = (last: FreeSummontpl) => (last.showType === 1 ? stage() > last.stage : grown(last) && stage() >= STAGE);
/** Whether this very set can: in the first round a stage earlier. */
const takeable = (option: FreeSummontpl) => (option.showType === 1 ? stage() >= option.stage : grown(option) && stage() >= STAGE);
const heroOf = (id: number) => new EntityCard({ cardid: CretKind.GetCardLoaderBase(id)?.id ?? row(TblItem, id)?.cardID ?? id, lev: 1 });
declare module '#gen/ui' {
  interface CellRecords {
    CardGridshilian: EntityCard;
  }
}
/** He is as new as he will come; a tap shows what can become of him. */
cell('CardGridshilian', (k, hero, self) => {
  showHero(k, hero, self);
  k.icon.tap = () => GlobalRef.s_CardTujianMgr.OpenTJ(hero.CardID);
});

export class MgrSummonFree extends MgrCmn<zixuanzhaohuanUI> {
  static getMe = once(() => new MgrSummonFree(zixuanzhaohuanUI));
  override fun = FunctionID.FID_Shilian;
  /** 0 before the server has told it, 6 after the last one. */
  m_CurRounds = 0;
  #got = false;
  /** The player has grown or passed a stage since the server told of the round. */
  #grew = false;
  #sets: ReadonlyMap<number, readonly number[]> = new Map();

  override on = this.msgs({
    '3.132': ({ ngotround, got, cards }) => {
      this.m_CurRounds = ngotround + 1;
      this.#got = got;
      this.#grew = false;
      this.#sets = new Map(cards.map((set) => [set.nindex, set.cards]));
      this.Redraw();
      this.ChkRD();
      FreeSet.getMe().told();
    },
    '3.134': (b) => this.#drawn(b),
    '3.136': (b) => this.#taken(b),
    '7.16': () => this.#advanced(),
    '2.47': () => this.ChkRD(),
    UIE_MainPLev: () => this.#advanced(),
  });
  override tap = this.taps({
    btn1: () => this.QuerySummon(0),
    btn2: () => this.QuerySummon(1),
    btn3: () => this.QuerySummon(2),
    btn4: () => this.QuerySummon(3),
  });
  override MgrInit() {
    countStanding(() => `${this.#sets.size}`);
  }
  get #options() {
    return rows(FreeSummontpl, { showType: this.m_CurRounds }).slice(0, OPTIONS);
  }
  setOf({ index }: FreeSummontpl) {
    return this.#sets.get(index) ?? [];
  }
  /** A set that was drawn already shows at once; the server may draw it anew. */
  QuerySummon(n: number) {
    const option = this.#options[n];
    if (!option) return;
    sendOnce(Cmd.drawFreeHeroes, { nindex: option.index }, SETS);
    if (this.setOf(option).length) FreeSet.getMe().open(option);
  }
  #drawn({ thecode, gotcards: errItems }: CmdIn['3.134']) {
    if (!thecode && this.isOpen && !FreeSet.getMe().isOpen)
      GlobalRef.SumAniPanel.open({ nParam1: ADVANCED, nParam2: TEN, errItems }, { repeats: false });
  }
  #taken({ thecode, gotcards }: CmdIn['3.136']) {
    if (thecode) return;
    FreeSet.getMe().TurnOff();
    this.TurnOff();
    LayGotItm.getMe().OpenLay(gotcards.map((id) => ({ id, cnt: 1 })));
  }

  override DrawUI() {
    const { ui, m_CurRounds: round } = this;
    const options = this.#options;
    const last = options.at(-1);
    const ready = last !== undefined && open(last);
    ui.rounds.text = `第${Math.min(round, ROUNDS)}轮 / 共${ROUNDS}轮`;
    ui.proRwd.value = round / ROUNDS;
    ui.takeaFew.text = round < ROUNDS ? `后续${ROUNDS - round}轮还有${(ROUNDS - round) * OPTIONS * TEN}次免费招募` : '';
    ui.term1.text = options[0]?.desc.join('') ?? '';
    ui.condition.visible = !ready;
    for (const [n, { button, card, shade }] of [
      { button: ui.btn1, card: ui.Card1, shade: ui.imgHero1 },
      { button: ui.btn2, card: ui.Card2, shade: ui.imgHero2 },
      { button: ui.btn3, card: ui.Card3, shade: ui.imgHero3 },
      { button: ui.btn4, card: ui.Card4, shade: ui.imgHero4 },
    ].entries()) {
      const option = options[n];
      const set = option ? this.setOf(option) : [];
      button.disabled = !option;
      button.label = LT(!set.length ? '开始招募' : ready ? '领取#100255' : '查看');
      card.dataSource = set.map(heroOf).find(({ Star }) => Star >= GREAT);
      shade.visible = !card.dataSource;
    }
  }
  #advanced() {
    this.#grew = true;
    this.ChkRD();
  }
  override ChkRD() {
    const options = this.#options;
    const last = options.at(-1);
    const ripe = last !== undefined && grown(last) && stage() - 1 >= last.stage;
    const due = last?.showType === 1 ? stage() - 1 > last.stage : ripe;
    const shown = this.m_CurRounds <= ROUNDS;
    const unlocked = isUnlocked(FunctionID.FID_Shilian);
    this.homeBtn(ButtonIdDefine.BID_FreeChouKa, shown && unlocked);
    GlobalRef.s_Guaji.SFreeSummonVis({ show: shown && unlocked });
    for (const [n, dot] of DOTS.entries()) {
      const option = options[n];
      this.dot(unlocked && !this.#got && option !== undefined && (due || !this.setOf(option).length), dot);
    }
    this.dot(unlocked && (due || (this.#grew && ripe)), 'RedEm_MZhaohuan1');
  }
}

/** One of the sets, with all its heroes: nobody takes ten whom he has not seen. */
export class FreeSet extends TipsCmn<zixuanzhaohuan1UI, FreeSummontpl> {
  static getMe = once(() => new FreeSet(zixuanzhaohuan1UI));
  override tap = this.taps({ btnGet: () => this.#take() });
  override InitLay() {
    greyWhileAsked(SETS, this.ui.btnGet);
  }
  override Draw(option: FreeSummontpl) {
    const { ui } = this;
    const can = takeable(option);
    ui.htmlDesc.html = can ? richText('选中心仪的一组，即可将十名英雄全部带走') : html`${cStr(option.name, CommonColor.CC_Lianghuang)}`;
    ui.listItems.array = MgrSummonFree.getMe().setOf(option).map(heroOf);
    ui.btnGet.disabled = !can;
  }
  /** The round of a set that was taken is over. */
  told() {
    const { m_Data: option } = this;
    if (option && MgrSummonFree.getMe().setOf(option).length) this.Redraw();
    else this.TurnOff();
  }
  #take() {
    const { m_Data: option } = this;
    const least = GlobalID.getVal(LEAST_STAGE);
    if (!option) return;
    if (stage() < least) return FlowTextUtils.message(LT('通关第') + least + LT('关后可领取'));
    const words = `${LT('每轮只能领取')}1${LT('组英雄，其余')}3${LT('组将会消失，确定领取吗？')}`;
    TipBox.STip(words, () => sendOnce(Cmd.takeFreeHeroes, { nindex: option.index }, SETS), { wait: 5 });
  }
}
