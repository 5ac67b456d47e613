// Chooses the heroes who go out on an order.
import type { Id } from '#gen/net';
import type { TplOrder } from '#gen/tables';
import { Takeawayfood1UI } from '#gen/ui';
import {
  CardCampType,
  campTabs,
  cell,
  type EntityCard,
  EntityCardMgr,
  FlowTextUtils,
  GResPath,
  lengthText,
  MgrCmn,
  once,
  png,
  showHero,
  sorted,
} from '#kit';
import { choose, lacking } from './team.ts';

/**
 * `away` and `waits` are functions because their answers change while the window is open; `tpl`
 * and `cost` stay as they were at opening.
 */
interface Outing {
  tpl: TplOrder;
  /** Energy that it takes. */
  cost: number;
  /** Heroes who are out already. */
  away(): readonly Id[];
  /** Nobody was sent out on it yet. */
  waits(): boolean;
  send(team: Id[]): void;
}
interface Candidate {
  hero: EntityCard;
  away: boolean;
  chosen: boolean;
}
const mark = (name: string, gray: boolean) => ({ skin: GResPath('uiACBase', name), gray });
export class LayXSSendOut extends MgrCmn<Takeawayfood1UI> {
  static getMe = once(() => new LayXSSendOut(Takeawayfood1UI));
  #order: Outing | undefined;
  #ids: readonly Id[] = [];
  #camp: () => number = () => 0;
  override onOpen = this.whileOpen({ '9.14': () => this.#boardTold() });
  override tap = this.taps({ btnSendAuto: () => this.#auto(), btnSend: () => this.#send() });

  /**
   * One window serves all orders, so the team is emptied here; otherwise the choice made for the
   * last order would show up in this one.
   */
  open(order: Outing) {
    this.#order = order;
    this.#ids = [];
    return this.TurnOn();
  }
  override InitLay() {
    // `#camp` then tells the camp of the selected tab, and `DrawUI` reads it for the list of
    // heroes.
    this.#camp = campTabs(this.ui.tabType, () => {
      this.Redraw();
      this.ui.listPals.scrollTo(0);
    });
  }
  override BeforeTurnOn() {
    this.ui.tabType.selectedIndex = 0;
  }
  /** The team is on its way, or another order has changed: then the player goes on choosing. */
  #boardTold() {
    if (!this.#order?.waits()) return this.TurnOff();
    // Only heroes whom another order has taken drop out; the rest of the choice stays.
    this.#ids = this.#ids.filter((id) => !this.#isAway(id));
    this.Redraw();
  }
  /**
   * Cards are looked up by id at each read, so heroes who are told anew show their current data.
   * An id without a card is skipped.
   */
  get #team() {
    return this.#ids.flatMap((id) => EntityCardMgr.getMe().getCard(id) ?? []);
  }
  #isAway(id: Id) {
    return this.#order?.away().includes(id) ?? false;
  }
  AddOne(hero: EntityCard) {
    // Without an order the limit is 0, so nobody can be added.
    if (this.#team.length >= (this.#order?.tpl.maxNum ?? 0)) return FlowTextUtils.messageLocal('派遣队伍已满');
    this.#ids = [...this.#ids, hero.OnlyID];
    this.Redraw();
  }
  DelOne(hero: EntityCard) {
    this.#ids = this.#ids.filter((id) => id !== hero.OnlyID);
    this.Redraw();
  }
  toggle({ hero, away, chosen }: Candidate) {
    // Being away is checked first: such a hero can neither be added nor taken out here.
    if (away) FlowTextUtils.messageLocal('该英雄正在执行订单');
    else if (chosen) this.DelOne(hero);
    else this.AddOne(hero);
  }
  #auto() {
    const tpl = this.#order?.tpl;
    if (!tpl) return;
    const { camps, star } = lacking(tpl, this.#team);
    if (!camps.length && !star) return FlowTextUtils.messageLocal('已满足全部派遣条件');
    // The player's own choice stays, and `choose` adds to it from the heroes who are not away. Own
    // ids stand first, so the cut to `maxNum` drops picks from the end.
    const picks = choose(
      tpl,
      this.#team,
      EntityCardMgr.getMe().Cards.filter(({ OnlyID }) => !this.#isAway(OnlyID)),
    );
    if (!picks.length) return FlowTextUtils.messageLocal('没有符合条件的英雄');
    this.#ids = [...this.#ids, ...picks.map(({ OnlyID }) => OnlyID)].slice(0, tpl.maxNum);
    this.Redraw();
  }
  #send() {
    // Nothing is checked and the window stays open: the server refuses a team that does not fit,
    // and `#boardTold` closes the window once the order no longer waits.
    this.#order?.send([...this.#ids]);
  }
  override DrawUI() {
    const { ui } = this;
    if (!this.#order) return;
    const { tpl, cost } = this.#order;
    const open = lacking(tpl, this.#team);
    const heroes = EntityCardMgr.getMe().GetCampCards(this.#camp());
    ui.labEnergy.text = String(cost);
    ui.labTime.text = lengthText('[hh]:[mm]:[ss]', 1000 * tpl.time);
    // There are always `maxNum` places; those beyond the team are undefined and are drawn by the
    // cell's `empty`.
    ui.listTeam.array = Array.from({ length: tpl.maxNum }, (_, n) => this.#team[n]);
    // Grey is only a look: a tap still sends, and the player reads the server's reason.
    ui.btnSend.gray = open.star > 0 || open.camps.length > 0;
    ui.listCondi.array = [
      { icon: mark(png('img_star'), open.star > 0), labNum: String(tpl.reqQua) },
      ...tpl.reqType.map((camp) => ({ icon: mark(CardCampType.getCampIconName(camp), open.camps.includes(camp)), labNum: '' })),
    ];
    // Free heroes come first, those who are away last; within each group it goes by camp, then by
    // more stars and higher level.
    ui.listPals.array = sorted(
      heroes.map((hero) => ({ hero, away: this.#isAway(hero.OnlyID), chosen: this.#ids.includes(hero.OnlyID) })),
      ({ away }) => away,
      ({ hero }) => hero.Camp,
      ({ hero }) => -hero.Star,
      ({ hero }) => -hero.Lev,
      ({ hero }) => hero.Sign,
    );
  }
}

declare module '#gen/ui' {
  interface CellRecords {
    RTWMSender: Candidate;
    RTWMGroup: EntityCard | undefined;
  }
}
cell('RTWMSender', (k, one, self) => {
  showHero(k, one.hero, self);
  k.onWay.visible = self.gray = one.away;
  k.select.visible = one.chosen;
  k.icon.tap = () => LayXSSendOut.getMe().toggle(one);
});
cell('RTWMGroup', {
  draw(k, hero, self) {
    k.icon.visible = k.camp.visible = k.starBg.visible = k.star.visible = true;
    showHero(k, hero, self);
    k.icon.tap = () => LayXSSendOut.getMe().DelOne(hero);
  },
  empty(k) {
    // Takes back what `draw` has set. Without clearing the tap, an emptied place would still act
    // on the hero it showed before.
    k.icon.visible = k.camp.visible = k.starBg.visible = k.star.visible = false;
    k.level.text = k.ctn.skin = '';
    k.ctn.look = 'item';
    k.icon.tap = undefined;
  },
});
