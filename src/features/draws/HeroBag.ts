// The player names a hero whom he would like to have.
import { TblItem } from '#gen/tables';
import { zixuanzhaohuan4UI } from '#gen/ui';
import { CardCampType, campTabs, EntityCard, FlowTextUtils, FunctionID, GlobalRef, isUnlocked, once, row, sorted, TipsCmn } from '#kit';

/** A hero who can be named, by his item, and after how many draws without him he is sure to come. */
export interface Wanted {
  readonly item: number;
  readonly after: number;
}
interface Offer {
  title: string;
  heroes: readonly Wanted[];
  chosen: Wanted | undefined;
  choose(hero: Wanted): void;
}
const { CardCampType_ALL: ALL, CardCampType_CAMPARRAY: CAMPS, CardCampType_HUNDUN: CHAOS } = CardCampType;
/** Of equally strong heroes, those come first who are harder to find. */
const RANKS = [3, 4, 5, 2, 0, 1, 0];
/** He as the player would get him; items that stand for nobody have none. */
export function heroOf({ item }: Wanted) {
  const cardid = row(TblItem, item)?.cardID;
  return cardid ? new EntityCard({ cardid }) : undefined;
}

export class HeroBag extends TipsCmn<zixuanzhaohuan4UI, Offer> {
  static getMe = once(() => new HeroBag(zixuanzhaohuan4UI));
  #camp = () => ALL as number;
  #chosen: Wanted | undefined;
  override tap = this.taps({
    btnCancel: () => this.TurnOff(),
    btnSure: () => {
      if (!this.#chosen) return FlowTextUtils.messageLocal('请先选择英雄#101060');
      this.TurnOff();
      this.m_Data?.choose(this.#chosen);
    },
  });
  override InitLay() {
    this.#camp = campTabs(this.ui.tabType, () => this.Redraw());
  }
  override BeforeTurnOn() {
    this.#chosen = this.m_Data?.chosen;
    this.ui.tabType.selectedIndex = 0;
  }
  override Draw({ title, heroes }: Offer) {
    const { ui } = this;
    const camp = this.#camp();
    const all = sorted(
      heroes.flatMap((wanted) => {
        const of = heroOf(wanted);
        return of ? { wanted, of } : [];
      }),
      ({ of }) => -of.strength,
      ({ of }) => RANKS[of.Camp] ?? 0,
      ({ of }) => of.Sign,
    );
    ui.labPanelTitle.text = title;
    ui.btnSure.gray = !this.#chosen;
    for (const [n, tab] of ui.tabType.items.slice(1).entries())
      tab.visible = all.some(({ of }) => of.Camp === CAMPS[n]) && (CAMPS[n] !== CHAOS || isUnlocked(FunctionID.FID_ZhuZhan));
    ui.tabType.arrange();
    ui.listFmt.array = all
      .filter(({ of }) => camp === ALL || of.Camp === camp)
      .map(({ wanted, of }) => ({
        of,
        held: false,
        chosen: wanted.item === this.#chosen?.item,
        choose: () => {
          this.#chosen = wanted;
          this.Redraw();
          GlobalRef.s_CardTujianMgr.OpenTJ(of.CardID); // what he can do decides
        },
      }));
  }
}
