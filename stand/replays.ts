// Records of fights that can be watched again: the player's own, and those of others that are worth it.
import type { Id, pbFightResult, pbFightSideInfo, ReplayBrief, ReplaySide } from '#gen/net';
import { ActionID } from '../src/define/ActionID.ts';
import { TypeOfFight } from '../src/define/BattleDefine.ts';
import { CommonColor } from '../src/define/CommonColor.ts';
import { VideoOperType as Ask } from '../src/define/VideoOperType.ts';
import { WealthDefine as W } from '../src/define/WealthDefine.ts';
import { html } from '../src/engine/markup.ts';
import type { Draft } from '../src/net/net.ts';
import { by } from '../src/utils/by.ts';
import { HOUR } from '../src/utils/calendar.ts';
import { cStr, linkStr } from '../src/utils/HttpTagUtils.ts';
import { chat } from './chat.ts';
import { type Me, stand } from './feature.ts';
import { fight } from './fight/Fight.ts';
import { people, sideOf } from './people.ts';
import { player } from './player.ts';

type Record = Draft<pbFightResult>;
interface Replay {
  brief: Draft<ReplayBrief> & { fightindex: Id; timetick: number; thumbupcount: number };
  record: Record;
}
/** Beyond what a plain number holds; all players ask by the same ids. */
let last = 1n << 57n;
const Refused = { gone: 1, again: 2 };
/** Fights of others, for each kind that somebody asks for. */
const OTHERS = 6;
/** The instance on whose ground others have fought. */
const GROUND = 10001;
const ROUNDS = 20;

function briefSide({ carobjs = [] }: Record, left: boolean, info: Draft<pbFightSideInfo> | null | undefined): Draft<ReplaySide> {
  const { playername: name = '', level = 1, fightscore = 0, racerank = 0 } = info ?? {};
  const heroes = carobjs.filter(({ isplayerteam, cardpos = -1 }) => isplayerteam === left && cardpos >= 0);
  return {
    name,
    level,
    fightscore,
    racerank,
    fightobjs: heroes.map(({ cardid = 0, cardlev = 1, cardpos: fightpos = 0 }) => ({ cardid, cardlev, fightpos })),
  };
}

/** A player's words and a link behind them, in one line. */
const linked = (words: string, target: string) => html`${words}${linkStr(cStr('【点击查看】', CommonColor.CC_P_LLan), target)}`.source;

export class Replays {
  readonly #all = new Map<Id, Replay>();
  readonly #shown = new Set<number>();
  readonly #liked = new Set<Id>();
  readonly favourites = new Set<Id>();
  constructor(readonly me: Me) {}

  /** Keeps a record among those of its kind, and gives the id under which everybody can ask for it. */
  keep(resulttype: number, record: Record, more: Draft<ReplayBrief> = {}): Id {
    const fightindex = ++last;
    const brief = {
      fightindex,
      resulttype,
      timetick: this.me.now,
      rounds: record.newroundsize ?? 0,
      roundsmax: ROUNDS,
      winside: Number(!record.win),
      leftPlayer: briefSide(record, true, record.leftside),
      rightPlayer: briefSide(record, false, record.rightside),
      thumbupcount: 0,
      replaycount: 0,
      sharecount: 0,
      ...more,
    };
    this.#all.set(fightindex, { brief, record: { ...record, fighttime: brief.timetick } });
    return fightindex;
  }
  /** Whoever has kept it. */
  find(id: Id): Replay | undefined {
    return this.#all.get(id) ?? this.me.everybody.map((role) => role.of(replays).#all.get(id)).find(Boolean);
  }
  /** The latest first; of the hottest, the best liked. */
  list(kind: number) {
    if (!this.#shown.has(kind)) this.#watchOthers(kind);
    const hot = kind === TypeOfFight.TF_ONLYHOT;
    const briefs = [...this.#all.values()].map(({ brief }) => brief);
    return briefs.filter(({ resulttype }) => hot || resulttype === kind).sort(by((b) => -(hot ? b.thumbupcount : b.timetick)));
  }
  /** Neighbours on the list of strength have met. */
  #watchOthers(kind: number) {
    this.#shown.add(kind);
    const { others } = this.me.of(people);
    const first = 7 * this.#shown.size;
    for (let n = 0; n < OTHERS; n++) {
      const [one, two] = [others[first + 2 * n]!, others[first + 2 * n + 1]!];
      const record = fight(sideOf(one), sideOf(two), { ins: GROUND, seed: 1 + n + first, rounds: ROUNDS });
      const thumbupcount = one.some(kind + 1, 200);
      this.keep(kind < 0 ? TypeOfFight.TF_JJC : kind, record, {
        timetick: this.me.now - (n + 1) * HOUR,
        thumbupcount,
        replaycount: 3 * thumbupcount,
        sharecount: Math.floor(thumbupcount / 4),
        championleagueperiod: 1 + (n % 2),
      });
    }
  }
  /** Likes, shares and favourites; gives the result code. */
  mark(asked: number, id: Id): number {
    const brief = this.find(id)?.brief;
    const p = this.me.of(player);
    if (!brief) return Refused.gone;
    if (asked === Ask.REQ_COLLECT) this.favourites.add(id);
    if (asked === Ask.REQ_CANCEL) this.favourites.delete(id);
    if (asked === Ask.REQ_SHARE) brief.sharecount = 1 + (brief.sharecount ?? 0);
    if (asked !== Ask.REQ_LIKE) return 0;
    if (this.#liked.has(id)) return Refused.again;
    this.#liked.add(id);
    brief.thumbupcount++;
    p.set(W.WT_LIKES, p.amount(W.WT_LIKES) + 1);
    return 0;
  }
}

export const replays = stand<Replays>((me) => ({
  state: new Replays(me),
  day: () => me.of(player).set(W.WT_LIKES, 0),
  enter: (s) => me.push('2.74', { infos: [...s.favourites].flatMap((id) => s.find(id)?.brief ?? []) }),
  on: {
    '2.70'({ opttype, fightresulttype, recordindex, strvsinfo, chattype }, s, push) {
      if (opttype === Ask.REQ_INFO) return push('2.71', { fightresulttype, infos: s.list(fightresulttype) });
      if (opttype !== Ask.REQ_REPLAY) {
        const refused = s.mark(opttype, recordindex);
        if (!refused && opttype === Ask.REQ_SHARE)
          me.of(chat).say(me.of(people).self, chattype, linked(strvsinfo, `${ActionID.SharedFight}?${recordindex}_${fightresulttype}`));
        return refused;
      }
      const found = s.find(recordindex);
      if (found) found.brief.replaycount = 1 + (found.brief.replaycount ?? 0);
      return push('2.72', { recordindex, errcode: found ? 0 : Refused.gone, fightrecord: found?.record ?? null });
    },
  },
}));
