// The player's heroes.
import type { CmdIn, Id } from '#gen/net';
import { GlobalRef, provide } from '#refs';
import { CardCampType as Camps } from '../../define/CardCampType.ts';
import { WealthDefine } from '../../define/WealthDefine.ts';
import { set } from '../../engine/set.ts';
import { type Msgs, raise } from '../../frame/hub.ts';
import { once } from '../../frame/once.ts';
import { GlobalData } from '../GlobalData.ts';
import { type CardData, EntityCard } from './EntityCard.ts';
import { lentHero } from './hero/lent.ts';

declare module '#refs' {
  interface UiEvents {
    /** Heroes came or went; a single one that came is told. */
    bagRefresh: { type: 'add'; card: EntityCard } | undefined;
    /** A hero was locked or unlocked. */
    cardrefresh: { onlyid: Id };
  }
}

/** Lists by a number. Each is made when it is first asked for, and stays the same list from then on. */
class Lists extends Map<number, EntityCard[]> {
  of(key: number) {
    let list = this.get(key);
    if (!list) this.set(key, (list = []));
    return list;
  }
  drop(key: number, card: EntityCard) {
    const list = this.of(key);
    const at = list.indexOf(card);
    if (at >= 0) list.splice(at, 1);
  }
}
/** His own camp, all camps, and the group that his camp belongs to. */
const campsOf = ({ Camp }: EntityCard) => [
  Camp,
  Camps.CardCampType_ALL,
  Camps.CardCampType_YINYANGARRAY.includes(Camp) ? Camps.CardCampType_YINJIAYANG : Camps.CardCampType_NORMALFOR,
];

/** All heroes as the server told them. Its lists follow every change, so a screen may keep them. */
export class EntityCardMgr {
  static getMe = once(() => new EntityCardMgr());
  /** By their unique id. */
  readonly Dic = new Map<Id, EntityCard>();
  /** Lent to the player for a time; they are in no other list. */
  lent: readonly EntityCard[] = [];
  #locked = new Set<Id>();
  /** Since all heroes were told anew, these count as locked by what was known before. */
  #lockedBefore: Id[] = [];
  readonly #byCamp = new Lists();
  readonly #byCardId = new Lists();

  /** In the order in which they came. */
  get Cards() {
    return this.GetCampCards(Camps.CardCampType_ALL);
  }
  FindByOnlyID(id: Id) {
    return this.Dic.get(id);
  }
  /** The player's own, or one who is lent to him. */
  getCard(id: Id) {
    return this.Dic.get(id) ?? this.lent.find((hero) => hero.OnlyID === id);
  }
  /** Whom the server names is locked; the others stay as they are, but for locks that were only known from before. */
  lockThese(heroes: readonly Id[]) {
    for (const id of this.#lockedBefore.splice(0)) this.#mark(id, false);
    this.#locked = new Set(heroes);
    for (const id of heroes) this.#mark(id, true);
  }
  lock(hero: Id, on: boolean) {
    if (on) this.#locked.add(hero);
    else this.#locked.delete(hero);
    this.#mark(hero, on);
    raise('cardrefresh', { onlyid: hero });
  }
  #mark(hero: Id, locked: boolean) {
    const card = this.Dic.get(hero);
    if (card) card.locked = locked;
  }
  GetCardByID(cardId: number): readonly EntityCard[] {
    return this.#byCardId.of(cardId);
  }
  /** Heroes of a camp or a group of camps. */
  GetCampCards(camp: number): readonly EntityCard[] {
    return this.#byCamp.of(camp);
  }

  /** The full list: every hero is made anew. */
  Create({ cards }: Pick<CmdIn['3.45'], 'cards'>) {
    this.Dic.clear();
    for (const list of [...this.#byCamp.values(), ...this.#byCardId.values()]) list.length = 0;
    for (const data of cards) this.AddCard(new EntityCard(data));
    this.#lockedBefore = [...this.#locked];
  }
  AddCard(card: EntityCard) {
    this.Hdispos([card.OnlyID]);
    this.Dic.set(card.OnlyID, card);
    card.locked = this.#locked.has(card.OnlyID);
    this.#list(card, [], campsOf(card));
    this.#Add2ID(card);
  }
  /** A new star gives a hero another row, and so does a change into another hero, who may be of another camp. */
  CardUpdate(card: EntityCard, data: CardData) {
    const risen = data.cardid !== card.CardID;
    const camps = campsOf(card);
    if (risen) this.#DelFromID(card);
    card.UpdateHeroInfo(data);
    if (!risen) return;
    this.#list(card, camps, campsOf(card));
    this.#Add2ID(card);
    GlobalRef.s_CardTujianMgr?.Refresh();
  }
  Hdispos(heroes: readonly Id[]) {
    for (const id of heroes) {
      const card = this.Dic.get(id);
      if (!card) continue;
      this.Dic.delete(id);
      this.#list(card, campsOf(card), []);
      this.#DelFromID(card);
      card.dispose();
    }
  }

  /** From the lists of some camps into those of others; where he stays, he keeps his place. */
  #list(card: EntityCard, from: readonly number[], to: readonly number[]) {
    for (const camp of from) if (!to.includes(camp)) this.#byCamp.drop(camp, card);
    for (const camp of to) if (!from.includes(camp)) this.#byCamp.of(camp).push(card);
  }
  #Add2ID(card: EntityCard) {
    this.#byCardId.of(card.CardID).push(card);
  }
  #DelFromID(card: EntityCard) {
    this.#byCardId.drop(card.CardID, card);
  }
}
provide('EntityCardMgr', EntityCardMgr.getMe);

/** As the first parameter of a result about a hero's lock; the same command also shares him. */
const Lock = { On: 0, Off: 1 };

export const heroMsgs: Msgs = {
  '3.45'(b) {
    EntityCardMgr.getMe().Create(b);
    GlobalData.CoinRes.sv(WealthDefine.WT_CARDEXP, b.heroExp);
    raise('bagRefresh');
  },
  '3.46'({ cardinfo }) {
    if (!cardinfo) return;
    const heroes = EntityCardMgr.getMe();
    const known = heroes.FindByOnlyID(cardinfo.cardonlyid);
    if (known) return heroes.CardUpdate(known, cardinfo);
    const card = set(new EntityCard(cardinfo), { isNew: true });
    heroes.AddCard(card);
    raise('bagRefresh', { type: 'add', card });
  },
  '3.21'({ cardonlyid }) {
    EntityCardMgr.getMe().Hdispos(cardonlyid);
    raise('bagRefresh');
  },
  '3.123': ({ alllockedcards }) => EntityCardMgr.getMe().lockThese(alllockedcards),
  '2.6:3.122': ({ dwRet, nParam1, nParam2 }) => {
    if (!dwRet && nParam1 <= Lock.Off) EntityCardMgr.getMe().lock(nParam2, nParam1 === Lock.On);
  },
  '3.194'({ updatecards }) {
    EntityCardMgr.getMe().lent = updatecards.flatMap((one) => lentHero(one) ?? []).map((data) => new EntityCard(data));
    raise('bagRefresh');
  },
};
