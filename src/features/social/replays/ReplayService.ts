// Fights that the server keeps: any screen asks for one, to watch it or for its statistics, and is there again when it is over.
import type { CmdIn, Id, pbFightResult } from '#gen/net';
import { askOnce, Cmd, FlowTextUtils, GlobalRef, MgrCmn, stageMgr, VideoOperType } from '#kit';

interface Request {
  readonly show: (record: pbFightResult) => void;
  readonly ownLeft: boolean;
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

  replay(kind: number, index: Id) {
    this.#ask(kind, index, { ownLeft: false, show: (record) => this.watch(record) });
  }
  /** Tells who did how much in it; with `ownLeft`, the player's guild stands on the left. */
  statistics(kind: number, index: Id, ownLeft = false) {
    this.#ask(kind, index, { ownLeft, show: (record) => GlobalRef.MgrFightStatic.OpenStatic(record) });
  }
  #ask(fightresulttype: number, recordindex: Id, { show, ownLeft }: Request) {
    this.#asked.set(recordindex, { show: stageMgr.uponAnswer(show), ownLeft });
    askOnce(Cmd.replay, { opttype: VideoOperType.REQ_REPLAY, fightresulttype, recordindex });
  }
  QueryRecRet({ recordindex, errcode, fightrecord: record, forcereplay }: CmdIn['2.72']) {
    const request = this.#asked.get(recordindex);
    this.#asked.delete(recordindex);
    if (!request && !forcereplay) return; // another screen has asked for itself
    if (errcode || !record) return FlowTextUtils.message('该录像已失效');
    const guild = GlobalRef.ClanDataMgr.CalnId;
    if (request?.ownLeft && guild && record.rightside?.clanid === guild) mirror(record);
    if (request && !forcereplay) request.show(record);
    else this.watch(record);
  }
  /** Shows a record that is there. */
  watch(record: pbFightResult) {
    GlobalRef.s_HandleFight.ParseFightMsg(record, true);
  }
}
