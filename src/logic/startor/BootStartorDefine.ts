// What the client says of itself to the platform and the statistics.
import { GameArguments } from '../../frame/GameArguments.ts';

export const BootStartorDefine = {
  /** Version of this client: the platform lets no other one in. */
  s_CVer: 25,
  /** Handed to the channel's sign-in; the channels fill it. */
  s_UrlStr: '',
  /** Code of the build's channel. */
  get s_ClientVerStr() {
    return GameArguments.args.cver || 'INTERNAL';
  },
};
