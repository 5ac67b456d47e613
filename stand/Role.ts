// A player's role on the stand-in server: its shares, their states, and what goes out to its client.
import { answers, type CmdIn, type CmdOut, commands, type stNoticeCode } from '#gen/net';
import type { TplReCharge } from '#gen/tables';
import type { Codec } from '../src/net/codec.ts';
import type { Draft } from '../src/net/net.ts';
import type { AttrPair } from '../src/tables/rows.ts';
import { DAY, dayOf } from '../src/utils/calendar.ts';
import type { Hero, Lord, Me, Push, Result, Share, Stand, Who } from './feature.ts';

/** Stands for the time of day among the shares that somebody has asked for. */
const CLOCK = 'clock';
/** One share in a player's game, with those that it has known since it was made: it may look into them at any time. */
interface Part extends Stand<unknown> {
  knows: ReadonlySet<unknown>;
}
/** What answers call the result that they carry. */
const RESULT = /^(\w*code|nRet|nRetVal|error)$/i;
const meet = (a: ReadonlySet<unknown>, b: ReadonlySet<unknown>) => [...a].some((one) => b.has(one));
const same = (a: Uint8Array, b: Uint8Array | undefined) => a.length === b?.length && a.every((byte, i) => byte === b[i]);

export class Role implements Me {
  #shares = new Map<unknown, Part>();
  /** What the client was told last, and the shares that this came from. */
  #said = new Map<string, { bytes: Uint8Array | undefined; from: ReadonlySet<unknown> }>();
  /** The shares that were asked for: any of them may have changed. */
  #asked = new Set<unknown>();
  #codec: Codec;
  #clock: () => number;
  /** What was reckoned since the client began to be told what is new, with the shares that it came from. */
  #reckoned: Map<string, [unknown, ReadonlySet<unknown>]> | undefined;
  /** Seconds that it was sent ahead of everybody else. */
  #ahead = 0;
  /** The ids that have gone out since the client asked, and whether they might have without that, as time goes by. */
  #told = new Map<string, boolean>();
  /** The day that its shares are in, counted from 1970. */
  #day: number;
  /** When it was last in the game, in seconds. */
  seen = 0;
  /** Takes what goes out to the client; nobody does while it is away. */
  write: ((cmd: string, body: Uint8Array) => void) | undefined;
  /** Hears of commands of whose answers none has gone out, and what has. */
  unanswered: ((cmd: string, told: readonly string[]) => void) | undefined;

  /** Whether the client may be told this after a command; what it may not waits until it is asked for, or the client comes in again. */
  mayTell: (asked: string, told: string) => boolean = () => true;
  /** Hears what waits. */
  withheld: ((asked: string, told: string) => void) | undefined;
  /** The command that is being answered. */
  #answering: string | undefined;
  #held = new Set<string>();

  constructor(
    readonly who: Who,
    codec: Codec,
    clock: () => number,
    readonly everybody: Role[] = [],
  ) {
    everybody.push(this);
    this.#codec = codec;
    this.#clock = clock;
    this.#day = this.#today;
  }
  get now() {
    this.#asked.add(CLOCK);
    return this.#clock() + this.#ahead;
  }
  get away() {
    return this.write ? 0 : Math.max(1, this.now - this.seen);
  }
  adds(hero: Hero, lord?: number) {
    return this.#gather('attrs', (part) => part.attrs?.(hero, part.state, this, lord));
  }
  addsToLord(lord: Lord) {
    return this.#gather('lordAttrs', (part) => part.lordAttrs?.(lord, part.state, this));
  }
  #gather(what: 'attrs' | 'lordAttrs', of: (part: Part) => readonly AttrPair[] | undefined) {
    return [...this.#shares.values()].flatMap((part) => {
      if (part[what]) this.#ask(part);
      return of(part) ?? [];
    });
  }
  once<T>(what: string, reckon: () => T): T {
    const known = this.#reckoned?.get(what) ?? this.#noting(reckon);
    this.#reckoned?.set(what, known);
    for (const share of known[1]) this.#asked.add(share);
    return known[0] as T;
  }
  holds(hero: number, but?: unknown) {
    return [...this.#shares].some(([share, part]) => share !== but && part.holds?.(hero, part.state, this));
  }
  get #today() {
    return dayOf(this.now);
  }
  nextDay(days = 1) {
    this.#ahead += days * DAY;
    this.turn();
  }
  /** A new day is told to those who are there. */
  turn() {
    if (!this.#renew()) return;
    this.push('28.29');
    this.sync();
  }
  /** Has every share begin the days that have come since, and with each Monday a week; tells whether there were any. */
  #renew() {
    if (this.#day >= this.#today) return false;
    while (this.#day < this.#today) {
      const monday = ++this.#day % 7 === 4;
      for (const { day, week, state } of [...this.#shares.values()]) {
        day?.(state, this);
        if (monday) week?.(state, this);
      }
    }
    return true;
  }
  /** Time has gone by, also for who only looks on. */
  pass() {
    this.turn();
    this.sync(new Set([CLOCK]));
  }
  push: Push = (cmd, body) => {
    const { maincmd, subcmd } = { ...body } as Partial<stNoticeCode>;
    this.#told.set(cmd === '2.6' ? `${maincmd}.${subcmd}` : cmd, false);
    if (this.#may(cmd)) this.write?.(cmd, this.#encode(cmd, body));
    else this.#withhold(cmd);
  };
  #may(cmd: string) {
    return !this.#answering || this.mayTell(this.#answering, cmd);
  }
  #withhold(cmd: string) {
    if (this.#answering) this.withheld?.(this.#answering, cmd);
  }
  of<S>(share: Share<S>): S {
    let part = this.#shares.get(share);
    if (!part) {
      const [made, knows] = this.#noting(() => share(this));
      knows.delete(CLOCK);
      this.#shares.set(share, (part = { ...(made as Stand<unknown>), knows: knows.add(share) }));
    }
    this.#ask(part);
    return part.state as S;
  }
  #ask({ knows }: Part) {
    for (const share of knows) this.#asked.add(share);
  }
  /** Does something, and tells which shares that has asked for. */
  #noting<T>(run: () => T): [T, Set<unknown>] {
    const before = this.#asked;
    const asked = new Set<unknown>();
    this.#asked = asked;
    try {
      return [run(), asked];
    } finally {
      this.#asked = before;
      for (const share of asked) before.add(share);
    }
  }
  /** Tells a client that comes in everything. */
  enter() {
    this.#renew();
    this.seen = this.now;
    this.#said.clear();
    this.#held.clear();
    for (const { enter, state } of [...this.#shares.values()]) enter?.(state, this);
    this.sync();
  }
  /** Its client has gone. */
  leave() {
    this.write = undefined;
    this.seen = this.now;
    for (const { leave, state } of [...this.#shares.values()]) leave?.(state, this);
  }
  /** Tells what has become different since it was last told, as far as it comes from shares that may have changed: from any, unless told. */
  sync(changed?: ReadonlySet<unknown>) {
    this.#reckoned = new Map();
    try {
      for (const part of this.#shares.values()) this.#tell(part, changed);
    } finally {
      this.#reckoned = undefined;
    }
    this.#asked.clear();
  }
  #tell(part: Part, changed?: ReadonlySet<unknown>) {
    for (const cmd of Object.keys(part.sync ?? {}) as (keyof CmdIn)[]) {
      const said = this.#said.get(cmd);
      const late = this.#held.has(cmd) && this.#may(cmd);
      if (changed && said && !late && !meet(changed, said.from)) continue;
      const [body, from] = this.#noting(() => {
        this.#ask(part);
        return part.sync?.[cmd]?.(part.state, this);
      });
      const bytes = body && this.#encode(cmd, body);
      this.#said.set(cmd, { bytes, from });
      if (!bytes || (!late && same(bytes, said?.bytes))) continue;
      this.#told.set(cmd, from.has(CLOCK));
      if (!this.#may(cmd)) {
        this.#held.add(cmd);
        this.#withhold(cmd);
        continue;
      }
      this.#held.delete(cmd);
      this.write?.(cmd, bytes);
    }
  }
  ask<C extends keyof CmdOut>(cmd: C, body: Draft<CmdOut[C]>) {
    const message = commands.out[cmd];
    const asked = message ? this.#codec.decode(message, this.#codec.encode(message, body)) : {};
    for (const { on, state } of [...this.#shares.values()]) on?.[cmd]?.(asked as never, state, this.push, this);
  }
  /** Does what the client asks; tells whether any share knows the command. */
  receive(cmd: string, bytes: Uint8Array) {
    this.turn();
    const message = commands.out[cmd];
    const body = message ? this.#codec.decode(message, bytes) : {};
    let known = false;
    this.#told.clear();
    this.#answering = cmd;
    for (const part of [...this.#shares.values()]) {
      const { on = {}, state } = part;
      const answer = on[cmd as keyof CmdOut];
      if (!answer) continue;
      known = true;
      this.#ask(part);
      const result = answer(body as never, state, this.push, this);
      if (result !== undefined) this.#result(cmd, body as object, result);
    }
    this.sync(new Set(this.#asked).add(CLOCK));
    this.#answering = undefined;
    const { [cmd as keyof CmdOut]: awaited = [cmd] } = answers;
    if (known && awaited.length && ![cmd, ...awaited].some((id) => this.#told.has(id)))
      this.unanswered?.(
        cmd,
        [...this.#told.keys()].filter((id) => !this.#told.get(id)),
      );
    return known;
  }
  /** Serves what was paid for. */
  buy(goods: TplReCharge, ext = '') {
    for (const { paid, state } of [...this.#shares.values()]) paid?.(goods, ext, state, this);
    this.sync();
  }
  /** The answer repeats what was asked. */
  #result(cmd: string, asked: object, result: number | Result) {
    const answer = answers[cmd as keyof CmdOut]?.[0] ?? cmd;
    const field = typeof result === 'number' && this.#resultField(answer);
    if (field) return this.push(answer as keyof CmdIn, { ...asked, [field]: result });
    const [maincmd = 0, subcmd = 0] = answer.split('.').map(Number);
    this.push('2.6', { maincmd, subcmd, ...(typeof result === 'number' ? { code: result } : result) });
  }
  /** The field of an answer that holds the result; without one "2.6" tells it. */
  #resultField(answer: string) {
    const message = commands.in[answer];
    return message && Object.keys(this.#codec.decode(message, new Uint8Array()) as object).find((name) => RESULT.test(name));
  }
  #encode(cmd: string, body: object = {}) {
    const message = commands.in[cmd];
    return message ? this.#codec.encode(message, body) : new Uint8Array();
  }
}
