// The codex: all heroes that there are, by camp and group, and whom of them the player has had.
import { TblCard, TplCardBag, TplCardLibra } from '#gen/tables';
import { tujianUI } from '#gen/ui';
import {
  appear,
  CardCampType,
  campTabs,
  cell,
  EntityCard,
  EntityCardMgr,
  GlobalData,
  GlobalRef,
  type IdCount,
  once,
  row,
  rows,
  sorted,
  TabPage,
} from '#kit';
import { LayHeroTuJian } from './LayHeroTuJian.ts';
import { legendOf } from './legend.ts';

declare module '#gen/ui' {
  interface CellRecords {
    UICardLibra: Shelf;
  }
}
interface Entry {
  card: EntityCard;
  tpl: TplCardLibra;
}
interface Shelf {
  title: string;
  cards: readonly Entry[];
  /** How many of them the player has had. */
  had: number;
}
/** Later groups show once the player has had somebody of them. */
const GROUPS = 10;
/** From this star on heroes have star tasks, ten for each. */
const ASCENDED = 11;
const ALL_TASKS = 2 ** 10 - 1;
const CLAIMED = 1;

/** He as the codex shows him, grown up. */
const shown = ({ id: cardid, lev, grade: insqua }: TplCardLibra, task = 0) => new EntityCard({ cardid, lev, insqua, task });
const entryOf = (tpl: TplCardLibra): Entry => ({
  card: shown(tpl, (row(TblCard, { id: tpl.id })?.star ?? 0) < ASCENDED ? 0 : ALL_TASKS),
  tpl,
});

export class MgrTuJian extends TabPage<tujianUI> {
  static getMe = once(() => new MgrTuJian(tujianUI, { father: 's_CardFMgr', box: 'boxContent', index: 1 }));
  /** Whom the player has had, by row; 1 once he has taken the reward. */
  Logs: Record<number, IdCount> = {};
  #camp = () => CardCampType.CardCampType_WEI as number;
  #order: readonly EntityCard[] = [];

  override on = this.msgs({
    '3.127': ({ log }) => {
      this.Logs = Object.fromEntries(log.map(({ id, cnt }) => [id, { id, cnt }]));
      this.Refresh();
    },
    '3.128': ({ heroId: id, retcode }) => {
      if (retcode) return;
      this.Logs[id] = { id, cnt: CLAIMED };
      this.#changed();
    },
    bagRefresh: () => this.Refresh(),
  });
  override onOpen = this.whileOpen({ '3.37': () => this.#drawRoom() });
  override tap = this.taps({
    imgAdd: () => GlobalRef.s_CardBagMgr.buySlots(),
    btnFormat: () => GlobalRef.s_FormationMgr.Open(),
    btnRecomm: () => GlobalRef.LayRecomHero.TurnOn(),
  });

  /** Opens the preview of a hero; one whom the codex does not list is shown as he is found. */
  OpenTJ(card: number) {
    const tpl = row(TplCardLibra, { id: card });
    const hero = tpl ? shown(tpl) : new EntityCard({ cardid: card, lev: 1 });
    if (hero.Tpl) LayHeroTuJian.getMe().open(hero);
  }
  /** Whether the reward for him waits. */
  isTip(card: number) {
    const tpl = legendOf(card);
    return Boolean(tpl?.yb && this.Logs[tpl.id]?.cnt === 0);
  }
  hasGet(card: number) {
    return this.Logs[legendOf(card)?.id ?? 0]?.cnt === CLAIMED;
  }
  /** Heroes who are new count before the server says so. */
  Refresh() {
    for (const { CardID: id } of EntityCardMgr.getMe().Cards) this.Logs[id] ??= { id, cnt: 0 };
    this.later(this.#changed);
  }
  #changed = () => {
    const waits = this.#waiting;
    this.dot(waits.size > 0, 'RedEm_KapaiLibra');
    this.Redraw();
  };
  /** Camps with a reward to be had. */
  get #waiting() {
    const open = Object.values(this.Logs).flatMap(({ id, cnt }) => (cnt ? [] : (row(TplCardLibra, { id }) ?? [])));
    return new Set(open.filter(({ yb, hide }) => yb && !hide).map(({ camp }) => camp));
  }
  /** His neighbour in the codex, while that lies open below. */
  beside({ CardID }: EntityCard, by: 1 | -1) {
    const at = this.isOpen ? this.#order.findIndex((one) => one.CardID === CardID) : -1;
    return at < 0 ? undefined : this.#order[at + by];
  }

  override InitLay() {
    this.ui.listGroups.uneven = true;
    this.#camp = campTabs(this.ui.tabBelong, () => {
      this.DrawUI();
      this.ui.listGroups.scrollTo(0);
      appear(this.ui.listGroups);
    });
  }
  override Opened() {
    this.ui.tabBelong.selectedIndex = 0;
  }
  override Closed() {
    this.ui.tabBelong.selectedIndex = -1;
  }
  get #groups() {
    const had = Object.values(this.Logs).flatMap(({ id }) => (row(TblCard, { id })?.inBook && row(TplCardLibra, { id })) || []);
    return Math.max(GROUPS, ...had.map(({ group }) => group + 1));
  }
  override DrawUI() {
    const { ui } = this;
    const waits = this.#waiting;
    const all = rows(TplCardLibra, { camp: this.#camp() }).filter(({ hide, group }) => !hide && group <= this.#groups);
    const shelves = [...new Set(sorted(all, ({ group }) => group).map(({ group }) => group))].map((group): Shelf => {
      const of = all.filter((tpl) => tpl.group === group);
      const cards = sorted(
        of.map(entryOf),
        ({ tpl }) => tpl.order,
        ({ card }) => -card.Star,
      );
      return { title: of[0]?.groupName ?? '', cards, had: of.filter(({ id }) => this.Logs[id]).length };
    });
    this.#order = shelves.flatMap(({ cards }) => cards.map(({ card }) => card));
    ui.listGroups.array = shelves;
    for (const [camp, tip] of [ui.tip0, ui.tip1, ui.tip2, ui.tip3, ui.tip4, ui.tip5, ui.tip6].entries()) tip.visible = waits.has(camp);
    this.#drawRoom();
  }
  #drawRoom() {
    this.ui.labGrid.text = `${EntityCardMgr.getMe().Cards.length}/${GlobalData.BagSize}`;
    this.ui.imgAdd.visible = row(TplCardBag, { id: GlobalData.BagBuyTime + 1 }) !== undefined;
  }
}
/** As high as its heroes need. */
cell('UICardLibra', (k, { title, cards, had }, self) => {
  k.title.text = title;
  k.num.text = `${had}/${cards.length}`;
  k.cards.height = Math.ceil(cards.length / k.cards.across) * k.cards.pitch;
  k.cards.array = cards;
  self.height = k.cards.y + k.cards.height;
});
