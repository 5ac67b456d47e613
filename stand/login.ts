// The login server's conversation: who is it, which role, and a ticket for the game server.
import { SrvState } from '../src/logic/logon/server.ts';
import type { Peer, Talk } from './Peer.ts';
import type { Role } from './Role.ts';
import { settings } from './settings.ts';
import { levelOf } from './web.ts';
import { Refused, type World, type Zone } from './world.ts';

/**
 * Answers the login messages of one connection, and keeps in closure variables whether the client
 * passed its check, which account it named and which zone it chose. Message 1.1 settles the check,
 * 1.14 needs it and fills in account and zone, and 1.9 and 1.6 work with what 1.14 left there. A
 * refused 1.14 returns before it touches account or zone, so earlier values stay.
 */
const NO_ACCOUNT = -7;
const NO_ROLE = -100;
const NOT_VERIFIED = -26;
const CLOSED = -55;
/** Accounts whose names begin so are not let in: to see what their players read. */
const TROUBLE: Record<string, number> = { full: -27, late: -25, wrong: -26 };
/** This one may not come in at all. */
const BLOCKED = 'blocked';
/**
 * Either bit alone closes a zone, since the test below is for any overlap with this mask.
 */
const SHUT = SrvState.MAINTAIN | SrvState.OFF;
/**
 * Brings a negative code into 0 to 255: -7 becomes 249.
 */
const asByte = (code: number) => code & 255;
const entry = (role: Role) => ({
  szName: role.who.name,
  nLevel: levelOf(role),
  sex: role.who.sex,
  dwUserOnlyId: role.who.onlyId,
  oldzoneid: role.who.zone.id,
  createtime: role.who.born,
  lastlogintime: role.seen,
});

export const loginTalk =
  (world: World) =>
  (peer: Peer): Talk => {
    let known = false;
    let account = '';
    let zone: Zone | undefined;
    const roles = () => world.rolesOf(account).map(entry);
    return {
      on: {
        '1.1': ({ dwCheckCode, fclientver }) => {
          known = dwCheckCode === settings.dwCheckCode && fclientver === settings.fclientver;
          if (known) peer.send('1.2', { fsvrver: 1, passkey1: 0x6b736170, passkey2: 0x31303079 });
          else peer.close();
        },
        '1.14': ({ szAccount, zoneidphp }) => {
          if (szAccount.startsWith(BLOCKED)) return peer.send('1.15', { blocktype: 1 });
          // Matches by prefix, so an account "full2" is refused with -27.
          const trouble = Object.keys(TROUBLE).find((name) => szAccount.startsWith(name));
          const open = world.zones.find(({ id, state }) => id === zoneidphp && !(state & SHUT));
          const refused = trouble ? TROUBLE[trouble] : undefined;
          // The first reason wins: failed check, empty account, trouble name, then closed or
          // unknown zone. Only 0 lets the login go on.
          const nErrorCode = !known ? NOT_VERIFIED : !szAccount ? NO_ACCOUNT : (refused ?? (open ? 0 : CLOSED));
          if (nErrorCode) return peer.send('1.3', { nErrorCode });
          // Has to come before the answers, because roles() reads account at the moment it is
          // called.
          [account, zone] = [szAccount, open];
          const logintoken = world.ticket(account);
          peer.send('1.3', { loginsvr_id_type: 1, Zoneid: zoneidphp, players: roles() });
          peer.send('1.8', { tokencheck: logintoken.slice(0, 8), logintoken });
        },
        '1.9': ({ szName, sex }) => {
          // Without an accepted 1.14 there is no zone, and nothing is created.
          const made = zone ? world.create(account, zone, szName, sex) : Refused.login;
          if (typeof made === 'number') return peer.send('1.10', { errorcode: asByte(made), szPlayerName: szName });
          const { name, onlyId, born } = made.who;
          peer.send('1.10', { szPlayerName: name, dwOnlyId: onlyId, createtime: born });
          // Selects the last role of the list: with three roles the index is 2.
          peer.send('1.13', { nCurrSelPlayer: roles().length - 1, players: roles() });
        },
        '1.6': ({ szName }) => {
          const role = world.rolesOf(account).find(({ who }) => who.name === szName);
          if (role) peer.send('1.7', { szName, gamesvr_id_type: 1, dwUserOnlyId: role.who.onlyId });
          else peer.send('1.7', { nErrorCode: NO_ROLE });
        },
      },
    };
  };
