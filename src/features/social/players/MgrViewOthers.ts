// A look at other players and their heroes.
import type { CmdIn, Id, stDisplayInfo } from '#gen/net';
import { CretKind, EntityCardMgr, FlowTextUtils, GlobalData, GlobalRef, idOf, MgrCmn, once } from '#kit';
import { LayObserv } from './LayObserv.ts';
import { MgrCardInfo } from './MgrCardInfo.ts';

/** Whoever asks about somebody gets to see him, or one of his heroes. */
export class MgrViewOthers extends MgrCmn {
  static getMe = once(() => new MgrViewOthers());
  #hero: { player: Id; id: number } | undefined;
  override on = this.msgs({
    '2.17': (seen) => this.#show(seen),
    '10.37': ({ owner, targetonlyId, cardonlyid }) => owner && this.#showHero(owner, targetonlyId, cardonlyid),
  });

  /** "player_hero", as links have it. */
  showHero(link: string) {
    const [player = '', id] = link.split('_');
    const own = idOf(player) === GlobalData.Only64ID ? EntityCardMgr.getMe().getCard(Number(id)) : undefined;
    if (own) return GlobalRef.MgrHeroLay?.ShowCardLay(own); // he need not be in a line-up
    this.#hero = { player: idOf(player), id: Number(id) };
    return this.look(player);
  }
  look(player: string) {
    GlobalRef.s_SomeMgr?.QueryTarDetail(idOf(player));
  }
  #show(seen: CmdIn['2.17']) {
    const { displayInfo: owner } = seen;
    const player = owner?.simpleinfo?.onlyId;
    const wanted = this.#hero?.player === player ? this.#hero : undefined;
    if (!owner || !player) return;
    if (!wanted) return LayObserv.getMe().OpenLay(seen);
    this.#hero = undefined;
    this.#showHero(owner, player, wanted.id);
  }
  #showHero(owner: stDisplayInfo, player: Id, id: number) {
    const display = owner.formations.find(({ cardonlyid }) => cardonlyid === id);
    if (display) MgrCardInfo.getMe().OpenCardLay({ display, owner, onlyId: player, tpl: CretKind.GetCardOrMonLoaderBase(display.cardid) });
    else FlowTextUtils.message('该英雄已不在阵容中');
  }
}
export const look = ({ value = '' }) => MgrViewOthers.getMe().look(value);
