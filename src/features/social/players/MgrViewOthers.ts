// A look at other players and their heroes.
import type { CmdIn, CmdOut, Id, stDisplayInfo } from '#gen/net';
import {
  askOnce,
  CardFormatDefine,
  Cmd,
  CretKind,
  type Draft,
  EntityCardMgr,
  FlowTextUtils,
  GlobalData,
  GlobalRef,
  idOf,
  MgrCmn,
  once,
  stageMgr,
} from '#kit';
import { LayObserv } from './LayObserv.ts';
import { MgrCardInfo } from './MgrCardInfo.ts';

const open = (seen: CmdIn['2.17']): void => void LayObserv.getMe().OpenLay(seen);
function showHero(owner: stDisplayInfo, player: Id, id: number) {
  const display = owner.formations.find(({ cardonlyid }) => cardonlyid === id);
  if (display) MgrCardInfo.getMe().OpenCardLay({ display, owner, onlyId: player, tpl: CretKind.GetCardOrMonLoaderBase(display.cardid) });
  else FlowTextUtils.message('对方已没有该英雄');
}

declare module '#refs' {
  interface UiEvents {
    /** The player has asked about somebody: the answer shows that one. */
    looksAtPlayer: Id;
  }
}
/** Whoever asks about somebody gets to see him, or one of his heroes. */
export class MgrViewOthers extends MgrCmn {
  static getMe = once(() => new MgrViewOthers());
  /** In the order in which they were asked about; each answer goes to the request that it belongs to. */
  #asked: { readonly who: Id; readonly show: typeof open }[] = [];
  #heroTold = showHero;
  override on = this.msgs({
    looksAtPlayer: (who) => {
      CardFormatDefine.m_SelectedFormation = CardFormatDefine.CardFormatDefine_Normal;
      const request = { who, show: stageMgr.uponAnswer(open) };
      this.#asked = [...this.#asked.map((one) => (one.who === who ? request : one)), request]; // an older one may stay unanswered
    },
    '2.47': () => {
      this.#asked = [];
    },
    '2.17': (seen) => {
      const id = seen.displayInfo?.simpleinfo?.onlyId;
      const at = this.#asked.findIndex(({ who }) => who === id);
      const [request] = at < 0 ? [] : this.#asked.splice(at, 1);
      if (request) request.show(seen);
      else if (id !== undefined && id !== GlobalData.Only64ID) open(seen); // about himself, his titles were asked for
    },
    '10.37': ({ owner, targetonlyId, cardonlyid }) => owner && this.#heroTold(owner, targetonlyId, cardonlyid),
  });

  /** "player_hero", as links have it. */
  showHero(link: string) {
    const [player = '', hero] = link.split('_');
    const id = Number(hero) | 0; // anybody may have written it
    const own = idOf(player) === GlobalData.Only64ID ? EntityCardMgr.getMe().getCard(id) : undefined;
    if (own) return GlobalRef.MgrHeroLay.ShowCardLay(own); // he need not be in a line-up
    // ~ the server tells by "10.37" of any hero that somebody has, not only of those for hire
    return this.askHero({ targetonlyId: idOf(player), cardonlyid: id });
  }
  /** A hero of somebody's: the answer shows him, unless the player has gone elsewhere by then. */
  askHero(request: Draft<CmdOut['10.37']>) {
    if (askOnce(Cmd.supportHero, request)) this.#heroTold = stageMgr.uponAnswer(showHero);
  }
  look(player: string) {
    const id = idOf(player);
    if (id === GlobalData.Only64ID) GlobalRef.s_RoleCfgMgr.TurnOn();
    else GlobalRef.s_SomeMgr.QueryTarDetail(id);
  }
}
export const look = ({ value = '' }) => MgrViewOthers.getMe().look(value);
