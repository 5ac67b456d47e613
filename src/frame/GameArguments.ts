// What the host page sets before the client starts.

/** A switch is on when it is the text "true". */
type Switch = 'true' | 'false' | '';
/** A flag is on when it is 1, true or any text. */
type Flag = number | boolean | string;

export interface GameArgs {
  /** Root of the resource tree. */
  res?: string;
  /** Code of the build's channel; it picks the sign-in. */
  cver?: string;
  /** Query of the page's address, with the parameters of the sign-in. */
  urlVal?: string;
  resCfgVer?: string;
  /** What proves the client and its version to the login server. */
  dwCheckCode?: number;
  fclientver?: number;
  /** Level of the log: ALL, DEBUG, INFO, WARN, ERROR, FATAL or OFF. */
  log?: string;
  debug?: Switch;
  /** With `debug`: every command is logged. */
  cmdDebug?: Switch;

  /** Platform host: version, server list, orders, reports. */
  cp_pfAPIHost?: string;
  dataHost?: string;
  testRechargeHost?: string;
  commentURL?: string;
  /** Service that watches over the chat, and the game's number there. */
  chatReportURL?: string;
  chatReportGame?: number;
  /** Key of the game at a channel's web SDK. */
  gameKey?: string;
  /** Hosts of the links that players may share, with commas between. */
  shareHosts?: string;
  /** Ids of the apps that have the exclusive top-up gifts, with commas between. */
  topUpGiftApps?: string;
  /** Package of the app shell whose store wants its own way out of the account. */
  logoutPackage?: string;
  /** Scripts on the platform host; none for no reports. */
  errorLogPath?: string;
  statisticsURL?: string;

  recharge?: Switch;
  uidWithOS?: Switch;
  /** A new account names its role at once, without the story. */
  skipIS?: Switch;
  blockGuide?: Switch;
  /** The test sign-in opens before that of the channel. */
  fontPage?: Switch;
  versiontype?: string;
  serviceQQ?: string;
  /** Background of the loading and the login screen. */
  loginBg?: string;
  showRights?: Flag;
  /** Picture of the rights that `showRights` shows. */
  rights?: string;
  showAgree?: Flag;
  showPR?: Flag;
  用户协议?: string;
  隐私政策?: string;
  ignFrozen?: Flag;
  hideNotice?: Flag;
  noticeName?: string;
  noticeHost?: string;
  srvGroup?: string;

  /** Variants of resources. */
  useLow?: Flag;
  hx?: Flag;
  astc?: Flag;
  forceKTX?: Flag;

  /** Script of the channel; loaded with `subPack` only. */
  pfApi?: string;
  subPack?: Switch;
  subProgram?: Flag;
  minigame?: Flag;
  shareTitle?: string;
  shareImg?: string;
  cusFav?: string;
  followCode?: string;
  hideWg?: Flag;
  CHKLocal?: Flag;
}

/** These the build says. Whoever sends other settings does not know them. */
const OF_BUILD = [
  'dwCheckCode',
  'fclientver',
  'topUpGiftApps',
  'gameKey',
  'shareHosts',
  'logoutPackage',
  'chatReportURL',
  'chatReportGame',
] as const satisfies readonly (keyof GameArgs)[];

/** The settings in use, and what follows from them. */
export const GameArguments = {
  args: {} as GameArgs,
  /** Other settings take the place of the page's. */
  replace(args: GameArgs) {
    const { args: own } = GameArguments;
    GameArguments.args = { ...args, ...Object.fromEntries(OF_BUILD.filter((key) => key in own).map((key) => [key, own[key]])) };
  },
  /** Developer output and tools; a delivered build has none, whatever its page says. */
  get IsDebug() {
    return import.meta.env.DEV && GameArguments.args.debug === 'true';
  },
  /** Every command is logged. */
  get DebugMsg() {
    return GameArguments.IsDebug && GameArguments.args.cmdDebug === 'true';
  },
  /** Where errors are reported; empty for nowhere. */
  get errorLogURL() {
    const { cp_pfAPIHost = '', errorLogPath } = GameArguments.args;
    return errorLogPath ? `${cp_pfAPIHost}/${errorLogPath}` : '';
  },
  get statisticsURL() {
    return GameArguments.args.statisticsURL ?? '';
  },
  get dataHost() {
    return GameArguments.args.dataHost ?? '';
  },
  get testAPIPath() {
    return GameArguments.args.testRechargeHost ?? '';
  },
};
