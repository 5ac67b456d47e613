// What the client says of itself to the platform and the statistics.
import { GameArguments } from '../../frame/GameArguments.ts';

/** The codes of a channel that has several builds. */
const builds = (name: string, ...numbers: (number | '')[]) => numbers.map((number) => name + number);

export const BootStartorDefine = {
  /** Version of this client: the platform lets no other one in. */
  s_CVer: 25,
  /** Handed to the channel's sign-in; the channels fill it. */
  s_UrlStr: '',
  /** Code of the build's channel. */
  get s_ClientVerStr(): string {
    return GameArguments.args.cver || BootStartorDefine.BoostOption_Default;
  },

  /** Signs in without a channel. */
  BoostOption_Default: 'INTERNAL',
  BoostOption_Google: 'GOOGLE',
  BoostOption_Voltern: 'VOLTERN',
  BoostOption_Debug: 'BoostOption_Debug',
  BoostOption_Design: 'TolvenMarsh',
  /** Always shows the agreements. */
  BoostOption_Qudao8: 'FELDSPAR',
  BoostOption_MW: 'MORROW',
  BoostOption_MWWX: builds('MORROWWX', '', 2),
  BoostOption_Zavrel_H5: 'ZAVRELH5',
  BoostOption_Zavrel_IOS: 'ZAVRELIOS',
  BoostOption_Zavrel_Wx: builds('ZAVRELWX', '', 2, 21, 22, 31, 32, 41, 42, 51, 52, 61, 62, 71, 72, 81, 82, 91, 92),
  BoostOption_Zavrel_Andriod: builds('ZAVRELAndroid', '', 2, 3, 4, 5),
  BoostOption_Zavrel_DY: builds('ZAVRELDY', 1, 2, 3, 4, 5, 12, 22, 32, 42, 52),
  BoostOption_Tamsin_H5: 'TAMSINH5',
  BoostOption_VZWX: builds('VZWX', 11, 12, 21, 22),
};
