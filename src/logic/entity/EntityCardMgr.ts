// The player's heroes.
import type { CmdIn, Id } from '#gen/net';
import { GlobalRef, provide } from '#refs';
import { WealthDefine } from '../../define/WealthDefine.ts';
import type { Msgs } from '../../frame/hub.ts';
import { once } from '../../frame/once.ts';
import { CardCampType as Camps } from '../../utils/CardCampType.ts';
import { GlobalData } from '../GlobalData.ts';
import { EntityCard, type HeroInfo } from './EntityCard.ts';

declare module '#refs' {
  interface Slots {
    s_CardTujianMgr: s_CardTujianMgr;
  }
  interface s_CardTujianMgr {
    /** A hero has another star: the codex counts anew. */
    Refresh(): void;
  }
}

/** All heroes by their unique id, as the server told them. */
export class EntityCardMgr {
  static getMe = once(() => new EntityCardMgr());
  readonly Dic = new Map<Id, EntityCard>();
  /** In the order in which they came. */
  Cards: readonly EntityCard[] = [];

  /** The full list: every hero is made anew. */
  Create({ cards }: Pick<CmdIn['3.45'], 'cards'>) {
    this.Dic.clear();
    for (const info of cards) this.Dic.set(info.cardonlyid, new EntityCard(info));
    this.Cards = [...this.Dic.values()];
  }
  AddCard(card: EntityCard) {
    this.Dic.set(card.OnlyID, card);
    this.Cards = [...this.Dic.values()];
  }
  CardUpdate(card: EntityCard, info: HeroInfo) {
    const before = card.CardID;
    card.UpdateHeroInfo(info);
    if (card.CardID !== before) GlobalRef.s_CardTujianMgr?.Refresh();
  }
  Hdispos(heroes: readonly Id[]) {
    for (const id of heroes) {
      this.Dic.get(id)?.dispose();
      this.Dic.delete(id);
    }
    this.Cards = [...this.Dic.values()];
  }

  FindByOnlyID(id: Id) {
    return this.Dic.get(id);
  }
  GetCardByID(cardId: number) {
    return this.Cards.filter((c) => c.CardID === cardId);
  }
  /** Heroes of a camp or a group of camps. */
  GetCampCards(camp: number) {
    if (camp === Camps.CardCampType_ALL) return this.Cards;
    const mixed = ({ Camp }: EntityCard) => Camps.CardCampType_YINYANGARRAY.includes(Camp);
    if (camp === Camps.CardCampType_YINJIAYANG) return this.Cards.filter(mixed);
    if (camp === Camps.CardCampType_NORMALFOR) return this.Cards.filter((c) => !mixed(c));
    return this.Cards.filter((c) => c.Camp === camp);
  }
}
provide('EntityCardMgr', EntityCardMgr.getMe);

export const heroMsgs: Msgs = {
  '3.45'(b) {
    EntityCardMgr.getMe().Create(b);
    GlobalData.CoinRes.sv(WealthDefine.WT_CARDEXP, b.heroExp);
  },
  '3.46'({ cardinfo }) {
    if (!cardinfo) return;
    const heroes = EntityCardMgr.getMe(),
      known = heroes.FindByOnlyID(cardinfo.cardonlyid);
    if (known) heroes.CardUpdate(known, cardinfo);
    else heroes.AddCard(Object.assign(new EntityCard(cardinfo), { isNew: true }));
  },
  '3.21': ({ cardonlyid }) => EntityCardMgr.getMe().Hdispos(cardonlyid),
};
