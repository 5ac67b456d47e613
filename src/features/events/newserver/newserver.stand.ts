// Events of a new server on the stand-in server.
import { hold } from '#stand/events';
import { sellPacks } from '#stand/sales';
import { centre } from '../../recharge/centre/centre.stand.ts';

const BIG = 4;
const PACKS = 9890;
/** A row of the daily selection, and what it gives. */
const PRIVILEGE = 71;
const QUICK = 1;
/**
 * The offset picks the group of three: ids(0) gives 9891|9892|9893 and ids(3) gives
 * 9894|9895|9896.
 */
const ids = (from: number) => [1, 2, 3].map((n) => PACKS + from + n).join('|');
sellPacks(
  ...[1, 2, 3].map((n) => ({ id: PACKS + n, money: 30 * n, limitCnt: n, rwd: `701002_${300 * n}|207012_${3 * n}` })),
  ...[1, 2, 3].map((n) => ({ id: PACKS + 3 + n, money: 12 * n, limitCnt: 2, rwd: `400107_${50 * n}|400101_${4 * n}` })),
);
// Its packs are bought, not claimed, so no line is ever reached.
hold({ mainID: 410, type: BIG, subType: 5, name: '超值礼包', btnRes: '宝箱.png', rankID: 2 }, [{ desc: ids(0) }], { reached: () => false });
// The bonus is due as soon as the recharge centre's state holds the QUICK privilege.
hold(
  { mainID: 411, type: BIG, subType: 32, name: '速战特权', btnRes: 'fun_快速.png', rankID: 3 },
  [{ param1: PRIVILEGE, rwd0: '701002:888' }],
  { reached: (_, me) => me.of(centre).privileges.has(QUICK) },
);
hold({ mainID: 412, type: BIG, subType: 118, name: '主公修炼', btnRes: '手册.png', rankID: 5, desc: '活动期间，主公修炼收益提升。' });
// The hook has to equal the mainID of the training event, since ManagerTaiChangShouXue finds these
// packs by it.
hold({ mainID: 413, type: BIG, hook: 412, name: '修炼礼包' }, [{ desc: ids(3) }], { reached: () => false });
