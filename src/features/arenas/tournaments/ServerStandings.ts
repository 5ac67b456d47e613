// The ranking of the tournament of the player's own server, and the podiums of this and the last one.
import type { CmdIn, pbClChartInfo } from '#gen/net';
import { TplChapionShip } from '#gen/tables';
import {
  askOnce,
  BitUtils,
  Cmd,
  FlowTextUtils,
  FunctionID,
  GlobalData,
  GlobalRef,
  isUnlocked,
  momentText,
  once,
  rows,
  send,
  sendOnce,
  stageMgr,
} from '#kit';
import { Podium } from '../Podium.ts';
import { robotOfServer } from './Match.ts';
import { type Placed, Standings } from './Standings.ts';

/**
 * The ranking is kept twice: as the server sent it, for the podium and the red dot, and converted
 * by entryOf for the ranking window that the base class runs. Bows arrive in a message of their
 * own and are joined to the best three only when tops is read, so either message may come first.
 */
export class ServerStandings extends Standings {
  static getMe = once(() => new ServerStandings('冠军赛排行', FunctionID.FID_Guanjunsai, () => rows(TplChapionShip), 'gjsmobai'));
  /** As it was told last. */
  #best: readonly pbClChartInfo[] | undefined;
  #bows: CmdIn['16.47'] | undefined;
  #end: CmdIn['16.48'] | undefined;
  /** The podium opens with the answer. */
  #visits: (() => unknown) | undefined;

  override on = this.msgs({
    '16.50': ({ infos }) => {
      this.#best = infos;
      this.tell(infos.map(entryOf));
      // Runs after #best is stored, since the podium takes its best three from there. It is
      // cleared afterwards, so that a later ranking, such as one that refresh() asks for, does not
      // open the podium again.
      this.#visits?.();
      this.#visits = undefined;
      this.ChkRD();
      GlobalRef.s_GJSMgr.Redraw(); // the best of all stands there
    },
    '16.47': (bows) => {
      if (bows.errcode) FlowTextUtils.StrErr('16.47', bows.errcode);
      this.#bows = bows;
      Podium.getMe().Redraw();
    },
    '16.48': (end) => {
      // Without a start time there is no result to show, and players who have not unlocked the
      // tournament are not told.
      if (!end.starttime || !isUnlocked(this.func)) return;
      this.refresh();
      this.#end = end;
      if (GlobalRef.s_GJSMgr.isOpen && !GlobalRef.s_HandleFight.CurFightLay) this.#showEnd();
      else this.whenFree(this.#showEnd);
    },
    '28.29': () => {
      // Only the player's own marks are cleared; the totals stay. Before any bows have been told
      // there is nothing to clear.
      if (this.#bows) this.#bows = { ...this.#bows, selfmobaiInfo: 0 };
      Podium.getMe().Redraw();
      this.ChkRD();
    },
    UIE_ConInited: () => this.ChkRD(),
  });

  /** Whoever watches a fight, or is busy elsewhere, is told afterwards. */
  #showEnd = () => {
    const { starttime = 0, topthree = [] } = this.#end ?? {};
    const note = momentText('[yy]-[momo]-[dd] [hh]:[mm]', starttime);
    return Podium.getMe().open({ title: '本届三甲', tops: () => topthree, note });
  };
  get first() {
    return this.#best?.[0];
  }
  refresh() {
    send(Cmd.championChart, {});
  }
  protected override ask() {
    askOnce(Cmd.championChart, {});
  }
  visit() {
    // Stored before asking, because the handler of the answer is what calls it.
    this.#visits = stageMgr.uponAnswer(() => this.openPodium());
    this.ask();
  }
  protected override get tops() {
    // Places count from 1: the champion at n = 0 takes the item with itemid 1 and bit index 1 of
    // selfmobaiInfo. Until bows are told, each has 0 and counts as not yet bowed to.
    return (this.#best ?? []).slice(0, 3).map((who, n) => ({
      ...who,
      worship: this.#bows?.allmobaiInfo.find(({ itemid }) => itemid === n + 1)?.itemcount ?? 0,
      hasWorShip: BitUtils.isIndexSet(this.#bows?.selfmobaiInfo ?? 0, n + 1),
    }));
  }
  protected override bow(nindex: number) {
    sendOnce(Cmd.worshipChampion, { nindex });
  }
  /** There is somebody to bow to, as far as the player knows. */
  override ChkRD() {
    // An unknown ranking counts as having others, an empty one does not; nor does one where the
    // player alone fills the first three places.
    const others = this.#best?.slice(0, 3).some(({ onlyid }) => onlyid !== GlobalData.Only64ID) ?? true;
    this.dot(this.due && others, 'RedEm_GJSWorp');
  }
}
function entryOf({ onlyid: guid, botid, name, headId, headframeid, championpoint: points, fightscore: power }: pbClChartInfo): Placed {
  if (guid) return { guid, szName: name, headId, headframeid, points, power };
  const bot = robotOfServer(botid);
  // A robot's power is the told one unless that is 0, then its own, then 0.
  return { name: bot.name || name, headId: bot.head ?? '', points, power: power || (bot.power ?? 0) };
}
