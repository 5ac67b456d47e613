// Fights of a player: the record goes out at once, the result when his client has shown it.
import type { pbFightResult, pbQueryFightResult, pbQueryFightResultRet } from '#gen/net';
import { TblIns, TblOperTip } from '#gen/tables';
import type { Draft } from '../src/net/net.ts';
import { row } from '../src/tables/rows.ts';
import { type Me, stand } from './feature.ts';
import { guards, helpers, type Place } from './fight/army.ts';
import { fight, type Side, type Terms } from './fight/Fight.ts';
import { testing } from './gm.ts';
import type { Goods } from './goods.ts';
import { lineUps } from './lineups.ts';
import { sample } from './pack.ts';
import { people, sideOf } from './people.ts';
import { player, scoreOf } from './player.ts';
import { replays } from './replays.ts';

type Result = Draft<pbQueryFightResultRet>;
/** How the player's own side fights. */
interface Manner extends Pick<Terms, 'after' | 'anyway' | 'raised' | 'seed'> {
  /** The type of the line-up that fights; the main one, unless told. Heroes who keep their health there keep what is left of it. */
  lineUp?: number | undefined;
  /** Heroes whom the mode lends, in place of his own. */
  own?: readonly Place[];
}
export interface Prize extends Manner {
  /** What a victory brings. */
  goods?: readonly Goods[];
  /** What a defeat brings all the same. */
  lost?: readonly Goods[];
  /** Told with a victory beside the goods. */
  told?: (me: Me) => Result;
  /** The client has seen the end and asks for the result: modes with a message of their own send it now. */
  ended?: (me: Me, won: boolean) => void;
  /** Keeps the record, among those of a kind. */
  kept?: number;
}
const [NO_RESULT, NO_KIND] = [1, 3];
sample(TblOperTip, { id: `7.13.${NO_KIND}`, desc: '战斗类型错误' });
/** Whoever fights with lent heroes has nothing of his own there. */
const onlyWith = (lent: readonly Place[], { info }: Side): Partial<Side> => ({
  lord: 0,
  backups: [],
  info: { ...info, fightscore: lent.reduce((sum, { card, level }) => sum + scoreOf({ cardid: card, lev: level }), 0) },
});

export class Fights {
  /** Who wins, until somebody says otherwise; by itself the stronger one. */
  won: boolean | undefined;
  /** Run when the player has been told how a fight ended. */
  readonly after: (() => void)[] = [];
  /** What is told of the last fight of each kind, until the client asks for it. */
  readonly #results = new Map<number, (givenUp?: boolean) => Result>();
  #count = 0;
  constructor(readonly me: Me) {}

  /** A fight whose record travels in an answer of its mode; against those who guard the instance, unless told. */
  record(
    ins: number,
    { foes = { places: guards(ins) }, after, anyway, raised, seed, lineUp, own: lent }: Manner & { foes?: Side | undefined } = {},
  ) {
    const { me, won } = this;
    const side = sideOf(me.of(people).with(lineUp));
    const own = { ...side, ...(lent && onlyWith(lent, side)), places: [...(lent ?? side.places), ...helpers(ins)] };
    return fight(own, foes, {
      ins,
      won,
      anyway,
      raised,
      rounds: row(TblIns, ins)?.maxRound || 20,
      seed: seed ?? me.now + ++this.#count,
      after(traces) {
        if (lineUp !== undefined) me.of(lineUps).wound(lineUp, traces.own);
        after?.(traces);
      },
    });
  }
  /** Sends the record, and the result when the client asks for it. */
  begin(ins: number, prize: Prize = {}, foes?: Side) {
    const record = this.record(ins, { ...prize, foes });
    this.await(ins, record, prize);
    this.me.push('7.11', record);
    return record.win === true;
  }
  /** Keeps the result of a record that travels in an answer of its mode, until the client asks for it. */
  await(ins: number, record: Draft<pbFightResult>, prize: Prize = {}) {
    const { me } = this;
    const kind = row(TblIns, ins)?.combatType ?? 0;
    this.#results.get(kind)?.(); // nobody asked for the one before: it counts all the same
    this.#results.set(kind, (givenUp) => {
      const win = record.win === true && !givenUp;
      const { goods = [], lost = [], told } = prize;
      const gains = win ? goods : lost;
      prize.ended?.(me, win);
      me.of(player).give(...gains);
      const items = gains.flatMap((g) => ('id' in g ? { itemid: g.id, itemcount: g.cnt } : []));
      return { insid: ins, win, items, ...(win && told?.(me)) };
    });
    if (prize.kept !== undefined) me.of(replays).keep(prize.kept, record);
  }
  /** Once for each fight. */
  result({ fighttype: kind = 0, Giveup }: Partial<pbQueryFightResult>): Result {
    if (!kind) return { thecode: NO_KIND };
    const told = this.#results.get(kind)?.(Boolean(Giveup));
    this.#results.delete(kind);
    if (told) for (const run of this.after) run();
    return told ?? { thecode: NO_RESULT };
  }
}
export const fights = stand<Fights>((me) => ({
  state: new Fights(me),
  on: { '7.12': (query, s, push) => push('7.13', s.result(query)) },
}));

const decide = (won: boolean | undefined) => (_: string, me: Me) => {
  me.of(fights).won = won;
};
testing('战斗', { name: '必胜', notice: '之后的战斗都会胜利', run: decide(true) });
testing('战斗', { name: '必败', notice: '之后的战斗都会失败', run: decide(false) });
testing('战斗', { name: '凭实力', notice: '之后的战斗由双方实力决定', run: decide(undefined) });
testing('战斗', { name: '开战', notice: '输入副本编号', run: (input, me) => void me.of(fights).begin(Number(input) || 10001) });
