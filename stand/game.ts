// The game server's conversation: the ticket first, then whatever the features answer to.
import type { Peer, Talk } from './Peer.ts';
import type { Role } from './Role.ts';
import type { World } from './world.ts';

const NOT_VERIFIED = -26;
/** Who sits where: a role has one client at a time. */
const seats = new WeakMap<Role, Peer>();

export const gameTalk =
  (world: World) =>
  (peer: Peer): Talk => {
    let role: Role | undefined;
    return {
      on: {
        '1.4': ({ token, tokencheck, dwUserOnlyId }) => {
          const account = token.startsWith(tokencheck) ? world.accountOf(token) : undefined;
          // Stays undefined for an unknown account as well as for an id that is none of its roles;
          // both get the same refusal.
          role = account === undefined ? undefined : world.rolesOf(account).find(({ who }) => who.onlyId === dwUserOnlyId);
          if (!role) return peer.send('1.5', { nErrorCode: NOT_VERIFIED });
          const other = seats.get(role);
          // A peer that repeats its ticket for the same role keeps its seat and isn't closed.
          if (other && other !== peer) {
            other.send('1.16');
            other.close();
          }
          seats.set(role, peer);
          // Set before enter(), so that whatever the role writes from then on reaches this client,
          // not the one before.
          role.write = (cmd, body) => peer.write(cmd, body);
          peer.send('1.5');
          role.enter();
          peer.send('2.47');
        },
        '2.5': () => {},
        '2.49': () => role?.pass(),
      },
      other(cmd, body) {
        // Until a ticket is accepted there is no role, so these commands are only logged too.
        if (!role?.receive(cmd, body)) console.info(`stand-in: nobody answers ${cmd}`);
      },
      gone() {
        // Once a newer client has the seat, the old one's end must not make the role leave.
        if (!role || seats.get(role) !== peer) return;
        seats.delete(role);
        role.leave();
      },
    };
  };
