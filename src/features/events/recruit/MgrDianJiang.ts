// Recruiting with a hero in mind: after so many draws he is sure to come, and the draws themselves bring rewards.
import { TblCard, TblItem, TblSummon, TplActivityMain } from '#gen/tables';
import { dianjiangUI } from '#gen/ui';
import {
  ActEntry,
  ActivityDefine,
  CommonColor,
  coinPacks,
  cStr,
  Draws,
  draw,
  drawPrices,
  entryOf,
  GlobalID,
  GlobalRef,
  html,
  idsOf,
  LT,
  ladderOf,
  ManagerCardTableRwd,
  MgrActBase,
  moneyPacks,
  once,
  PanelRMBGift,
  packsIn,
  playerValue,
  row,
  rows,
  showIcon,
  showModel,
} from '#kit';

/** All pools of an event count their draws together, under one type; by the windows it may stand in. */
const COUNTED: Readonly<Record<number, number>> = { [ActivityDefine.AD_FEST]: 48, [ActivityDefine.AD_SOMENEWCARD]: 72 };
const COUNTED_ELSE = 29;
/** Kinds of pools whose draws for premium currency are counted, and how many a day has. */
const LIMITED = [48, 72];
const A_DAY = [397, 471] as const;
const cardOf = (item = 0) => row(TblItem, { id: item })?.cardID ?? 0;
/** Whom a pool promises; the item of its prize may stand for another one. */
const heroOf = ({ rwdRare: [hero], card }: TblSummon) => row(TblCard, { id: hero?.id ?? cardOf(card) });

export class MgrDianJiang extends MgrActBase<dianjiangUI> {
  static getMe = once(() => new MgrDianJiang(dianjiangUI));
  #gifts: ActEntry | undefined;
  /** The hero whom the player looked at last, and the event that has him. */
  readonly #looked = playerValue<string>('chooseDJ', '');
  override onOpen = this.whileOpen({ '3.64': () => this.#told(), lecgiftchange: () => this.Redraw(), ownedChanged: () => this.Redraw() });
  override tap = this.taps({
    btnOne: () => this.#draw(false),
    btnTen: () => this.#draw(true),
    btnGift: () => PanelRMBGift.getMe().open({ title: LT('点将礼包'), desc: LT('购买次数每日0点重置'), packs: () => this.#packs }),
    btnCardTrain: () => PanelRMBGift.getMe().open({ title: LT('培养礼包'), packs: () => moneyPacks(this.#training) }),
    boxmodel: () => {
      const hero = cardOf(this.#pool?.card) || this.#hero?.id;
      if (hero) GlobalRef.s_CardTujianMgr.OpenTJ(hero);
    },
    btnRec: () => GlobalRef.LayRecomHero.OpenLay(this.#lineUps),
    imgItem: () =>
      ManagerCardTableRwd.getMe().open(() => {
        const { round, count, goals } = this.#ladder;
        return {
          count,
          goals,
          caption: LT('第#100297') + round + LT('轮招募次数：'),
          tip: LT('累计招募达到目标次数即可领取奖励，全部达成后进入下一轮'),
        };
      }),
  });
  /** The event before it names the pools; the one behind it has packs. */
  protected override beside({ tpl }: ActEntry) {
    this.#gifts = entryOf(tpl.mainID + 1);
    return this.#gifts ? [this.#gifts] : [];
  }
  get #offer() {
    return entryOf(this.act.tpl.mainID - 1)?.lines[0];
  }
  /** Which list of line-ups has its heroes, 0 for none. */
  get #lineUps() {
    return Number.parseInt(this.#offer?.plain ?? '', 10) || 0;
  }
  get #pools() {
    const types = idsOf(this.#offer?.param4Desc);
    return types.flatMap((type) => row(TblSummon, { type }) ?? []);
  }
  get #pool() {
    const pools = this.#pools;
    return pools[this.ui.tabPool.selectedIndex] ?? pools[0];
  }
  get #hero() {
    return this.#pool && heroOf(this.#pool);
  }
  /** A pack for a currency, and those for money. */
  get #packs() {
    const [own, paid] = this.#gifts?.lines ?? [];
    return [...(this.#gifts && own ? coinPacks(this.#gifts, [own]) : []), ...packsIn(paid?.plain)];
  }
  get #training() {
    const { type, subType } = this.act.tpl;
    const [event] = rows(TplActivityMain, { type, subType: subType + 2 });
    return idsOf(event && new ActEntry(event).lines[0]?.plain);
  }
  get #ladder() {
    return ladderOf(this.act, Draws.getMe().told?.oaupchoukatimes ?? 0);
  }
  #draw(ten: boolean) {
    if (this.#pool) draw(this.#pool.type, ten, {}, { counted: this.#counted, takes: 'item' });
  }
  get #counted() {
    return COUNTED[this.act.tpl.type] ?? COUNTED_ELSE;
  }
  get #free() {
    return Draws.getMe().free(this.#counted, this.#pool?.type) > 0;
  }
  #told() {
    this.Redraw();
    this.RedDot();
  }
  override RedDot() {
    this.tabDot(this.#free || this.#ladder.goals.some(({ can }) => can));
  }
  override InitLay() {
    this.ui.tabPool.selectHandler = (at) => {
      this.#looked.val = `${this.act.tpl.mainID} ${at}`;
      this.Redraw();
    };
  }
  override Opened() {
    super.Opened();
    const { tabPool } = this.ui;
    const [event, at = 0] = this.#looked.val.split(' ').map(Number);
    const names = this.#pools.map((pool) => heroOf(pool)?.name ?? '');
    tabPool.labels = names;
    tabPool.visible = names.length > 1;
    tabPool.selectedIndex = event === this.act.tpl.mainID && at < names.length ? at : 0;
  }
  override DrawUI() {
    const { ui } = this;
    const pool = this.#pool;
    const hero = this.#hero;
    const draws = Draws.getMe();
    const { count, goals } = this.#ladder;
    const next = goals.find(({ got }) => !got) ?? goals.at(-1);
    if (!pool || !hero) return;
    const free = this.#free;
    const left = pool.reCount - (draws.countsOf(this.#counted)?.oainstime ?? 0);
    const name = `【${hero.name}】`;
    showModel(ui.Model, hero.uiModel);
    ui.imgPool.skin = pool.banner;
    ui.boxPool.visible = pool.banner !== '';
    ui.htmlTip.html =
      left > 0
        ? html`${LT('剩余：#100563')}${cStr(left, CommonColor.CC_Lianghong)}${LT('次必得#101046')}${name}`
        : LT('下次招募必得') + name;
    ui.labYbTime.visible = this.#pools.length === 1 && LIMITED.includes(pool.type);
    const most = GlobalID.getVal(A_DAY[0]) || GlobalID.getVal(A_DAY[1]);
    ui.labYbTime.html = LT('今日元宝招募剩余次数：#101045') + Math.max(0, most - (draws.told?.oachoukaybtimes2 ?? 0));
    ui.boxCost.dataSource = (!free && drawPrices(pool).item) || { cost: 0 };
    ui.boxCost1.dataSource = drawPrices(pool, true).item ?? { cost: 0 };
    ui.btnOne.label = free ? LT('免费') : '点将一次';
    ui.imgTipFree.visible = free;
    ui.btnRec.visible = this.#lineUps > 0;
    ui.btnCardTrain.visible = this.#training.length > 0;
    showIcon(ui.imgItem, next?.tpl.rwd0[0]);
    ui.imgTip.visible = goals.some(({ can }) => can);
    ui.labPro.text = next ? `${count}/${next.tpl.param1}` : '';
  }
}
