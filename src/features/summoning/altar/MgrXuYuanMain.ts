// Wishes at the altar: for heroes of a camp, or, while a race of wishes runs, for one hero.
import { Cmd, type CmdIn, type stNoticeCode } from '#gen/net';
import { TblCard, TblSummon, TplActivityMain, TplSelWish } from '#gen/tables';
import { longshenjitan1UI } from '#gen/ui';
import {
  affords,
  CardCampType,
  cell,
  Draws,
  draw,
  drawCost,
  EntityCard,
  ESoundNames,
  FeatureUtils,
  FunctionID,
  GlobalRef,
  greyWhileAsked,
  HeroPicker,
  isUnlocked,
  LHelp,
  LotteryType,
  LT,
  ofThisTap,
  once,
  RankEm,
  RankType,
  ResTypeEm,
  Rest,
  ResUtils,
  richText,
  row,
  rows,
  send,
  showFigure,
  showPicture,
  TabPage,
  TipBox,
} from '#kit';
import { openWishOdds } from './odds.ts';

const { LS_SHU, LS_WEI, LS_WU, LS_QUN, LS_YY, SEL_WEI, SEL_SHU, SEL_WU, SEL_QUN } = LotteryType;
const { CardCampType_SHU, CardCampType_WEI, CardCampType_WU, CardCampType_QUN, CardCampType_YINJIAYANG } = CardCampType;
/** In the order in which they stand. */
const ALTARS = [
  { type: LS_SHU, camp: CardCampType_SHU },
  { type: LS_WEI, camp: CardCampType_WEI },
  { type: LS_WU, camp: CardCampType_WU },
  { type: LS_QUN, camp: CardCampType_QUN },
  { type: LS_YY, camp: CardCampType_YINJIAYANG },
] as const;
/** Of the wish hero, by his camp. */
const FOR_HERO = [SEL_WEI, SEL_SHU, SEL_WU, SEL_QUN];
/** Where events with a ranking are told of. */
const RACES = 46;
/** The wish rises before it is heard. */
const RISES = 700;
/** Between two wishes. */
const REST = 1000;
/**
 * Answers to a wish that tell what was lacking; each leads to the ways to get it.
 */
const NO_TOKEN = 10;
const NO_POINTS = 5;
const TEN = 10;
declare module '#gen/ui' {
  interface CellRecords {
    WishAltar: (typeof ALTARS)[number];
  }
}

/**
 * Each wish passes through `draw`, which is given `#rise` as its first step, so the effect plays
 * before the request goes out. The answer comes to `OnRetChouKa`, and the hero wished for is shown
 * while a race runs.
 */
export class MgrXuYuanMain extends TabPage<longshenjitan1UI> {
  static getMe = once(() => new MgrXuYuanMain(longshenjitan1UI, { father: 's_XuYuan', box: 'boxContent', index: 0 }));
  override fun = FunctionID.FID_Xuyuan;
  /** The hero for whom the player wishes, by his card; the server keeps him from the first wish on. */
  selHero = 0;
  /** Whom the server named last; it does so after every wish. */
  #told = 0;
  /**
   * Whether a ranking of wishes is open, as last told by '28.20'; it decides if the part with the
   * hero is shown.
   */
  #race = false;
  readonly #rest = new Rest(this, REST);

  override endsWithDay = true;
  override on = this.msgs({
    '3.64': ({ xyspecardid }) => {
      // Compared with what the server said last and not with `selHero`, so a repeated name does
      // not undo a new choice. If it named A, the player then picks B and A is named again, B
      // stays; a change to C replaces B.
      if (xyspecardid !== this.#told) this.#wishFor(xyspecardid);
      this.#told = xyspecardid;
    },
    '28.20': (b) => b.mainid === RACES && this.updateActState(b),
  });
  override onOpen = this.whileOpen({
    '2.6:3.63': (result) => this.OnRetChouKa(result),
    ownedChanged: () => this.Redraw(),
    UIE_MainPLev: () => this.Redraw(),
  });
  override tap = this.taps({
    btnDone: () => this.#wish(false),
    btnTen: () => this.#wish(true),
    btnSelOne: () => this.#wishOne(),
    btnSet: () => this.#choose(),
    imgNoSel: () => this.#choose(),
    btnRwd: () => openWishOdds(this.#altar.camp),
    btnShop: () => GlobalRef.s_ShopMgr.OpenLay(),
    btnStar: () => GlobalRef.s_LongShenSummon.TurnOn(),
  });
  get #altar() {
    // Falls back to the first altar while none is selected, as an index of -1 finds nothing.
    return ALTARS[this.ui.listAltars.selectedIndex] ?? ALTARS[0];
  }

  override InitLay() {
    const { btnDone, btnTen, btnSelOne } = this.ui;
    greyWhileAsked('draw', btnDone, btnTen, btnSelOne); // another wish would rise, and go out after the answer
    this.ui.listAltars.array = ALTARS;
    showFigure(this.ui.boxModel, FeatureUtils.getMyUIModel(false));
    this.ui.listAltars.selectHandler = () => this.Redraw();
    this.ui.boxSel.mouseEnabled = false;
  }
  override Opened() {
    // The last altar, the one for LS_YY, is in front on each visit.
    this.ui.listAltars.selectedIndex = ALTARS.length - 1;
    // The answer to this is what tells whether a race is open.
    send(Cmd.openEvents, { mainid: RACES });
  }
  override DrawUI() {
    const { ui } = this;
    const { type } = this.#altar;
    const pool = row(TblSummon, { type });
    const ten = isUnlocked(FunctionID.FID_shilianxuyuan);
    ui.boxCost0.dataSource = LHelp.s_XYCost1;
    ui.boxCost1.dataSource = LHelp.s_XYCost2;
    ui.boxCost2.dataSource = LHelp.s_XYCost3;
    ui.boxCost.dataSource = pool && drawCost(pool);
    // Without the function for ten wishes neither its cost nor its button is shown.
    ui.boxCostTen.dataSource = ten ? pool && drawCost(pool, true) : undefined;
    ui.btnTen.visible = ten;
    // Covers the rest between two wishes; the wait for the server's answer is covered by
    // `greyWhileAsked`.
    for (const button of [ui.btnDone, ui.btnTen, ui.btnSelOne]) button.disabled = this.#rest.on;
    this.#drawHero();
  }
  #drawHero() {
    const { ui, selHero } = this;
    // Before a hero is chosen there is no pool, hence no cost and no mark that it can be paid.
    const pool = selHero ? row(TblSummon, { type: this.#poolFor(selHero) }) : undefined;
    const cost = pool && drawCost(pool);
    ui.imgSel.visible = this.#race;
    ui.boxSel.dataSource = selHero ? new EntityCard({ cardid: selHero }) : undefined;
    ui.labWish.text = selHero ? `为${row(TblCard, selHero)?.name ?? ''}许愿` : '许愿榜进行中';
    ui.imgNoSel.visible = ui.btnSet.visible = !selHero;
    ui.btnSelOne.visible = selHero > 0;
    ui.boxCostSel.dataSource = cost;
    ui.imgTipsel.visible = cost !== undefined && affords(cost);
  }
  #poolFor(hero: number) {
    // Camps 0 to 3 pick from FOR_HERO, so camp 2 gives SEL_WU. A hero of another camp takes the
    // pool named in his own row, and 0 is left where there is none.
    return FOR_HERO[row(TblCard, hero)?.camp ?? -1] ?? row(TplSelWish, hero)?.sumType ?? 0;
  }
  #wishFor(hero: number) {
    this.selHero = hero;
    this.Redraw();
  }
  updateActState({ infos }: CmdIn['28.20']) {
    this.#race = infos.some(({ subid, isopen }) => {
      // An event without a row gives two undefined ranks and so does not count; either of the two
      // kinds of ranking is enough.
      const { rankType, kuafuRankType } = row(TplActivityMain, subid) ?? {};
      return isopen && (rankType === RankEm.RankEm_HD_XuYuan || kuafuRankType === RankType.Kf_xuyuan);
    });
    this.Redraw();
  }
  #choose() {
    const heroes = rows(TplSelWish).map(({ index: cardid }) => new EntityCard({ cardid }));
    HeroPicker.getMe().open({
      chosen: [],
      count: 1,
      personal: true,
      desc: LT('选择心愿英雄'),
      list: () => heroes.map((of) => ({ key: of.CardID, of })),
      // Taken over once the player confirms. Nothing is sent here: the server learns of the hero
      // with the first wish for him.
      done: ([first]) => first && TipBox.STip(richText('确定将该英雄设为心愿英雄吗？'), () => this.#wishFor(Number(first.key))),
    });
  }

  #wish(ten: boolean) {
    // The cell and the type are both taken at the tap, so choosing another altar during the rise
    // changes neither the effect's place nor the wish.
    const altar = this.ui.listAltars.cell(this.ui.listAltars.selectedIndex);
    draw(this.#altar.type, ten, {}, { first: (go) => this.#rise(altar, '11100', go) });
  }
  #wishOne() {
    // Kept from the moment of the tap, so that the pool and the hero sent belong together even if
    // the choice changes meanwhile.
    const { selHero: xyspecardid } = this;
    draw(this.#poolFor(xyspecardid), false, { xyspecardid }, { first: (go) => this.#rise(this.ui.boxSel, '11114', go) });
  }
  /** One wish rises at a time; whoever leaves before it is heard has not paid. */
  #rise(from: Parameters<typeof ResUtils.playSkEffect>[0] | undefined, effect: string, then: () => void) {
    GlobalRef.s_Sound.PlayEffVoice(ESoundNames.ESoundNames_WishEff);
    if (from) ResUtils.playSkEffect(from, effect);
    // Tied to the page being open: closing it within RISES drops the timer, and `then`, which
    // sends the wish, is not run.
    this.untilClosed.once(RISES, ofThisTap(then));
    this.#rest.begin(); // another tap would have it begin anew
    this.Redraw();
  }
  OnRetChouKa({ dwRet, nParam1: type, nParam2: times, nParam3, errItems, operItems }: stNoticeCode) {
    // Results of other draws arrive here too; those for a hero or for points are not among the
    // altars.
    const ours = ALTARS.some((altar) => altar.type === type);
    if (dwRet === NO_TOKEN && ours) GlobalRef.GetWayTip.openID(LHelp.s_XYCost1);
    if (dwRet === NO_POINTS) GlobalRef.GetWayTip.openID(ResTypeEm.GetResItemID(ResTypeEm.RTE_XUYUAN));
    // Any other refusal ends here as well, before something is shown as won.
    if (dwRet) return;
    // Keeps the hero the server has drawn for. Such a result then leaves at the next line, without
    // the window that offers another wish.
    if (FOR_HERO.some((pool) => pool === type)) this.#wishFor(nParam3);
    if (!ours) return;
    // Two lists that run side by side, ids and counts; an id without a count stands for one piece.
    const won = errItems.map((id, n) => ({ id: Number(id), cnt: Number(operItems[n] ?? 1) }));
    const ten = times >= TEN;
    // Repeats the type from the result and not the altar now selected, which the player may have
    // changed since.
    GlobalRef.LayGotEasy.OpenLay(won, { again: { label: LT(ten ? '再来10次' : '再来一次'), run: () => Draws.getMe().again(type, ten) } });
  }
}
cell('WishAltar', (k, { camp }) => {
  showPicture(k.imgCamp, CardCampType.getCampIconName(camp));
  k.labName.text = CardCampType.getCampStr(camp);
});
