// Fights that the server keeps: any screen asks for one, to watch it or for its statistics, and is shown again when it is over.
import type { CmdIn, Id, pbFightResult } from '#gen/net';
import { FlowTextUtils, GlobalRef, MgrCmn, type Panel, sendOnce, TO_WINDOWS, VideoOperType } from '#kit';

/** What follows a record. */
export const Operation = {
  Statistics: 0,
  /** Watched from the hall, and from the screens of other features. */
  Hall: 1,
  KingRoad: 4,
  FightBook: 5,
  Ladder: 6,
  /** The field's own end. */
  Plain: 8,
  Champions: 10,
  /** All windows stand as before. */
  Windows: TO_WINDOWS,
} as const;
const PLAIN: readonly number[] = [3, 7, Operation.Plain, 9];
interface Request {
  operation: number;
  /** The player's guild is to stand on the left. */
  ownLeft: boolean;
}

/** Has those who defended stand on the left. */
function mirror(record: pbFightResult) {
  [record.leftside, record.rightside] = [record.rightside, record.leftside];
  record.win = !record.win;
  for (const unit of record.carobjs) unit.isplayerteam = !unit.isplayerteam;
}

export class ReplayService<U extends object = object> extends MgrCmn<U> {
  /** By record; each answer goes to the request that it belongs to. */
  readonly #asked = new Map<Id, Request>();
  override on = this.msgs({
    '2.72': (answer) => this.QueryRecRet(answer),
    '2.47': () => this.#asked.clear(),
  });

  replay(type: number, index: Id, operation: number = Operation.Hall) {
    this.replayEx(type, index, operation, false);
  }
  /** Comes back to all windows that are open now. */
  replayVideo(type: number, index: Id) {
    this.replay(type, index, Operation.Windows);
  }
  replayEx(fightresulttype: number, recordindex: Id, operation: number, ownLeft: boolean) {
    this.#asked.set(recordindex, { operation, ownLeft });
    sendOnce('2.70', { opttype: VideoOperType.REQ_REPLAY, fightresulttype, recordindex });
  }
  QueryRecRet({ recordindex, errcode, fightrecord: record, forcereplay }: CmdIn['2.72']) {
    const request = this.#asked.get(recordindex);
    this.#asked.delete(recordindex);
    if (!request && !forcereplay) return; // another screen has asked for itself
    if (errcode || !record) return FlowTextUtils.message('该录像已失效');
    const { operation, ownLeft } = request ?? { operation: Operation.Plain, ownLeft: false };
    const guild = GlobalRef.ClanDataMgr?.CalnId;
    if (ownLeft && guild && record.rightside?.clanid === guild) mirror(record);
    this.watch(record, forcereplay ? Operation.Plain : operation);
  }
  /** Shows a record that is there. */
  watch(record: pbFightResult, operation: number = Operation.Windows) {
    const { s_HandleFight, s_Combat, MgrFightStatic } = GlobalRef;
    if (PLAIN.includes(operation)) return s_HandleFight?.ParseFightMsg(record, true);
    if (operation === Operation.Statistics) return MgrFightStatic?.OpenStatic(record);
    if (operation === Operation.FightBook) s_Combat?.change();
    s_HandleFight?.ParseFightMsg(record, false, operation);
  }
  /** A record has been watched to its end. */
  ExecVideo(operation: number) {
    if (operation === Operation.Plain || operation === Operation.Windows) return; // the field has led back already
    GlobalRef.BattleSwitch?.Change2Home(true);
    for (const panel of this.#back(operation)) panel?.TurnOn();
  }
  #back(operation: number): readonly (Pick<Panel, 'TurnOn'> | undefined)[] {
    const { s_KingRoad, s_FightBook, TipFightBookRec, s_KF_Race, s_KF_Chapion } = GlobalRef;
    switch (operation) {
      case Operation.Hall:
        return [this];
      case Operation.KingRoad:
        return [s_KingRoad];
      case Operation.FightBook:
        return [s_FightBook, TipFightBookRec];
      case Operation.Ladder:
        return [s_KF_Race];
      case Operation.Champions:
        return [s_KF_Chapion];
      default:
        return [];
    }
  }
}
