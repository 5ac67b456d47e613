// The platform host's web calls.
import { type SrvList, type SrvRecord, SrvState } from '../src/logic/logon/server.ts';
import { settings } from './settings.ts';
import type { World } from './world.ts';

/** Where the two game sockets wait. */
export interface Ports {
  login: number;
  game: number;
}
const PAGE = 5;
const AGREEMENT = '本游戏为本地样例，不收集任何个人信息。\n祝您游戏愉快！';

/** What each call answers, by its address; a text goes out as it is, anything else as JSON. */
export function webCalls(world: World, ports: Ports) {
  const record = ({ id, name, state }: World['zones'][number]): SrvRecord => {
    const place = { server: '127.0.0.1', loginPort: ports.login, gamePort2: ports.game };
    return { id, name, state, mpf: '0', pf: 'S', subID: 1, ...place };
  };
  const zones = (account: string, type: string): SrvRecord[] => {
    if (type === 'his')
      return world.rolesOf(account).map(({ who }) => ({ ...record(world.zones.find((z) => z === who.zone)!), rolename: who.name, lv: 1 }));
    if (type === 'rec') return world.zones.filter((z) => z.state & SrvState.REC).map(record);
    const page = Number(type);
    return world.zones.filter((z) => !page || Math.ceil(z.id / PAGE) === page).map(record);
  };
  const calls: Record<string, (ask: URLSearchParams) => unknown> = {
    'getVer.php': () => String(settings.clientVer),
    'serverlist.php': (ask) =>
      ({ data: zones(ask.get('account') ?? '', ask.get('type') ?? ''), pagenum: PAGE, total: world.zones.length }) satisfies SrvList,
    'SendAccountLogin.php': () => '',
    'SendRoleInfo.php': () => ({}),
    'getInfo/Agreement.php': () => AGREEMENT,
    'errorInfo.php': (ask) => {
      console.warn(`the client reports: ${ask.get('errorInfo')}`);
      return '';
    },
  };
  return new Map(Object.entries(calls));
}
