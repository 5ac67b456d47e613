// Everybody who has played since the stand-in server was started.
import { randomUUID } from 'node:crypto';
import { SrvState } from '../src/logic/logon/server.ts';
import type { Codec } from '../src/net/codec.ts';
import { DAY } from '../src/utils/calendar.ts';
import { joinAll } from './feature.ts';
import { gm } from './gm.ts';
import { player } from './player.ts';
import { Role } from './Role.ts';
import { outfit, season } from './seasoned.ts';
import { settings } from './settings.ts';

const { REC, HOT, MAINTAIN, OFF } = SrvState;
const secs = () => Math.floor(Date.now() / 1000);

/** The game servers, the newest first: name, state, days since it opened. */
const ZONES = (
  [
    ['桃园结义', REC, 3],
    ['三英战吕', HOT, 12],
    ['煮酒论英', HOT, 20],
    ['千里单骑', REC | HOT, 35],
    ['三顾茅庐', 0, 50],
    ['火烧赤壁', HOT, 70],
    ['空城绝唱', MAINTAIN, 95],
    ['七擒孟获', OFF, 120],
  ] as const
).map(([name, state, days], i, all) => ({ id: all.length - i, name, state, opened: secs() - days * DAY }));
export type Zone = (typeof ZONES)[number];

/** Why a role is not made; the client has a text for each. */
export const Refused = { name: -10, taken: -11, length: -12, full: -15, login: -21 } as const;
const LONGEST = 30;
/** Those whose names end with this change what the server does. */
const TESTER = 'gm';

export class World {
  readonly zones = ZONES;
  readonly #everybody: Role[] = [];
  /** By the name of their account. */
  #roles = new Map<string, Role[]>();
  #tickets = new Map<string, string>();
  #last = 0;
  readonly codec: Codec;
  constructor(codec: Codec) {
    this.codec = codec;
  }

  rolesOf(account: string): readonly Role[] {
    return this.#roles.get(account) ?? [];
  }
  /** An account has no more than one on a server. */
  roleOn(zone: number, account: string) {
    return this.rolesOf(account).find(({ who }) => who.zone.id === zone);
  }
  /** A new role, or why there is none. */
  create(account: string, zone: Zone, name: string, sex: number): Role | number {
    if (!/^[\p{L}\p{N}.]+$/u.test(name)) return Refused.name;
    if (Buffer.byteLength(name) > LONGEST) return Refused.length;
    const called = `s${zone.id}.${name}`;
    if (this.#everybody.some(({ who }) => who.name === called)) return Refused.taken;
    const mine = this.rolesOf(account);
    if (mine.some(({ who }) => who.zone === zone)) return Refused.full;
    // beyond what a plain number holds, as on a real server
    const onlyId = (BigInt(zone.id) << 54n) + BigInt(++this.#last);
    const role = new Role({ onlyId, name: called, sex: sex ? 1 : 0, born: secs(), zone }, this.codec, secs, this.#everybody);
    for (const join of joinAll) join(role);
    (account.startsWith(settings.beginner) ? outfit : season)(role.of(player));
    role.of(gm).tester = account.endsWith(TESTER);
    this.#roles.set(account, [...mine, role]);
    return role;
  }
  /** What lets an account that has signed in enter the game server. */
  ticket(account: string) {
    const ticket = randomUUID();
    this.#tickets.set(ticket, account);
    return ticket;
  }
  accountOf(ticket: string) {
    return this.#tickets.get(ticket);
  }
}
