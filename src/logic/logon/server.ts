// A game server, as the platform host lists it.

/** Bits of a server's state. */
export const SrvState = { REC: 1, HOT: 2, MAINTAIN: 4, OFF: 8 } as const;
export interface SrvRecord {
  id: number;
  name: string;
  /** Platform of its players: "1" Android, "2" iOS. */
  mpf: string;
  state: number;
  /** Host of its login service and of its game service. */
  server: string;
  loginPort: number;
  gamePort2: number;
  /** Shown before its long name. */
  pf: string;
  subID: number;
  /** Role that the account has there, in a list of the servers where it has played. */
  rolename?: string;
  lv?: number;
}
export interface SrvList {
  data: SrvRecord[];
  /** Servers a page. */
  pagenum: number;
  total: number;
  /** Captions of the pages. */
  tabName?: string[];
}
export const getSrvName = ({ name, id, mpf }: SrvRecord) => name || `${{ 1: '安卓', 2: '苹果' }[mpf] ?? ''}${id}服`;
