// Heroes who are sealed: nothing is left of them but how many there are of each kind.
import { fengyinUI } from '#gen/ui';
import {
  CardCampType,
  Cmd,
  CommonColor,
  type Counting,
  CountTip,
  campTabs,
  cell,
  cStr,
  EntityCard,
  FlowTextUtils,
  FunctionID,
  GlobalRef,
  growthOf,
  heroIcon,
  html,
  type IdCount,
  once,
  sendOnce,
  TabPage,
  TipBox,
} from '#kit';

const SEALABLE = [4, 5];
const RELEASE = 1;

interface Sealed {
  card: EntityCard;
  num: number;
}
export class MgrCardSeal extends TabPage<fengyinUI> {
  static getMe = once(() => new MgrCardSeal(fengyinUI, { father: 's_CardFMgr', box: 'boxContent', index: 2 }));
  override fun = FunctionID.FID_cardSeal;
  #sealed: readonly IdCount[] | undefined;
  #camp = () => CardCampType.CardCampType_ALL as number;

  /** Who were asked back, in the order of the answers to come. */
  #asked: { id: number; cnt: number }[] = [];
  override on = this.msgs({
    '28.183': ({ cards }) => {
      const [first] = this.#asked;
      if (first) first.cnt = 0; // it is in there
      this.#tell(cards);
    },
    '2.6:28.181': ({ dwRet }) => {
      const { id, cnt: gone } = this.#asked.shift() ?? { id: 0, cnt: 0 };
      const left = (this.#sealed ?? []).map((one) => (one.id === id ? { id, cnt: one.cnt - gone } : one));
      if (!dwRet) this.#tell(left.filter(({ cnt }) => cnt > 0));
    },
    '2.47': () => {
      this.#asked = [];
    },
  });
  #tell(sealed: readonly IdCount[]) {
    this.#sealed = sealed;
    this.Redraw();
  }
  /** How many of a kind there are. */
  count(id: number) {
    return this.#sealed?.find((one) => one.id === id)?.cnt ?? 0;
  }
  release(id: number, cnt: number) {
    if (sendOnce(Cmd.unsealHero, { opt: RELEASE, cardonlyid: id, number: cnt })) this.#asked.push({ id, cnt });
  }
  /** Nobody is sealed who could not be had back: that takes the server's list of them. */
  override get offered() {
    return this.#sealed !== undefined;
  }
  /** Only whoever is as he came, and needed nowhere. */
  canSeal(hero: EntityCard) {
    return SEALABLE.includes(hero.Star) && !growthOf(hero) && !hero.isSJ && !hero.isTryUse && !hero.DisMiss();
  }
  /** `sealed` hears of the player's yes. */
  seal(hero: EntityCard, sealed: () => void) {
    if (!this.CanOpen()) return;
    if (!this.canSeal(hero)) return void (hero.DisMiss(true) || FlowTextUtils.message('只能封印4星或5星、未培养且未穿戴装备的英雄'));
    TipBox.STip(html`是否封印${cStr(hero.Name, CommonColor.CC_Hong)}？封印后可在封印列表中解封`, () => {
      sealed();
      sendOnce(Cmd.sealHero, { cardonlyid: hero.OnlyID });
    });
  }
  override InitLay() {
    this.#camp = campTabs(this.ui.tabBelong, () => this.DrawUI());
  }
  override Opened() {
    this.ui.tabBelong.selectedIndex = 0;
  }
  override Closed() {
    this.ui.tabBelong.selectedIndex = -1;
  }
  override DrawUI() {
    const camp = this.#camp();
    const all = (this.#sealed ?? []).map(({ id: cardid, cnt: num }): Sealed => ({ card: new EntityCard({ cardid }), num }));
    const shown = all.filter(({ card }) => camp === CardCampType.CardCampType_ALL || card.Camp === camp);
    this.ui.SealCards.array = shown;
    this.ui.imgNull.visible = !shown.length;
    this.ui.labGrid.text = String(all.reduce((sum, { num }) => sum + num, 0));
  }
}

/** Asks how many of a kind come back. */
export class LayHeroSeal extends CountTip<Sealed> {
  static getMe = once(() => new LayHeroSeal());
  override onOpen = this.whileOpen({ '28.183': () => this.drawAnew(), '2.6:28.181': () => this.drawAnew() });
  protected override now({ card }: Sealed) {
    const num = MgrCardSeal.getMe().count(card.CardID);
    return num ? { card, num } : undefined;
  }
  protected override counting({ card, num }: Sealed): Counting {
    return {
      title: '解除封印',
      item: heroIcon(card.CardID),
      itemTap: () => GlobalRef.s_CardTujianMgr.OpenTJ(card.CardID),
      caption: '解封数量：',
      max: num,
      ok: '解封',
      done: (number) => MgrCardSeal.getMe().release(card.CardID, number),
    };
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    CardSealBox: Sealed;
  }
}
cell('CardSealBox', (k, sealed, self) => {
  k.card.dataSource = sealed.card;
  k.card.mouseEnabled = false;
  k.nums.text = String(sealed.num);
  self.tap = () => LayHeroSeal.getMe().open(sealed);
});
