// What the platform host does for channels and testers: it confirms sign-ins, writes orders, and takes payments.
import { randomUUID } from 'node:crypto';
import { TplReCharge } from '#gen/tables';
import type { UserRecord } from '../src/logic/logon/UserWrapper.ts';
import { PlatformInterface } from '../src/logic/plat/PlatformInterface.ts';
import '../src/logic/plat/channels.ts';
import { BootStartorDefine } from '../src/logic/startor/BootStartorDefine.ts';
import { row } from '../src/tables/rows.ts';
import { webCalls } from './feature.ts';
import type { Role } from './Role.ts';
import type { World } from './world.ts';

/** Credit that every account begins with at its channel. */
const CREDIT = 100;
/** An order; one firm has names of its own for the last three. */
type Asked = {
  goodsid: number;
  accountid?: string;
  zoneid?: number;
  exts?: string;
  userRoleId: string;
  serverId: number;
  extrasParams: string;
};
interface Bill {
  account: string;
  role: Role;
  goods: TplReCharge;
  /** What the screen said that sold them. */
  ext: string;
  paid: boolean;
}

/** Channels differ in what they send, and in how they want to hear yes. */
function confirm(_: URLSearchParams, body: string) {
  const { ticket, checkParm, uid, session, openid } = JSON.parse(body) as Record<string, string>;
  if (ticket !== undefined) return ticket ? { code: 0, data: { open_id: ticket } } : { code: -1 };
  if (checkParm !== undefined) return uid ? { code: 1, sign: randomUUID() } : { code: 0 };
  return session || openid ? '0' : '1';
}
/** The page parameters of a test account. */
const parameters = (account: string) =>
  String(
    new URLSearchParams({
      username: account,
      account,
      gameid: '1',
      channel: 'test',
      time: String(Date.now()),
      sign: randomUUID(),
      cm: '1',
    }),
  );

export function openPlatform(world: World) {
  const bills = new Map<string, Bill>();
  const credit = new Map<string, number>();
  const users = new Set<string>();
  /** Names and prices are the host's own, whatever the client says. */
  function order(_: URLSearchParams, body: string) {
    const asked = JSON.parse(body) as Asked;
    const { goodsid, accountid = asked.userRoleId, zoneid = asked.serverId, exts = asked.extrasParams } = asked;
    const goods = row(TplReCharge, goodsid);
    const role = world.roleOn(zoneid, accountid);
    const orderid = randomUUID();
    const [, , ...ext] = exts.split('|'); // role and level stand before it
    if (!goods || !role) return '';
    bills.set(orderid, { account: accountid, role, goods, ext: ext.join('|'), paid: false });
    const { name: goodsname, needMoney: amount } = goods;
    return [
      { orderid, goodsid, amount, extstr: exts },
      { orderid, goodsname, amount, surplus: credit.get(accountid) ?? CREDIT },
    ];
  }
  /** What was paid for arrives over the link of the game. */
  function payFromCredit(_: URLSearchParams, body: string) {
    const bill = bills.get((JSON.parse(body) as { orderid: string }).orderid);
    const left = bill ? (credit.get(bill.account) ?? CREDIT) - bill.goods.needMoney : -1;
    if (!bill || bill.paid || left < 0) return { body: '支付失败' };
    credit.set(bill.account, left);
    serve(bill);
    return { body: '支付成功' };
  }
  function serve(bill: Bill) {
    bill.paid = true;
    bill.role.buy(bill.goods, bill.ext);
  }
  /** Without a channel nobody asks for money: the goods arrive at once, and no order is left to be paid. */
  function giveAway(ask: URLSearchParams, body: string) {
    const written = order(ask, body);
    const bill = written && bills.get(written[0]!.orderid);
    if (bill) serve(bill);
    return '';
  }
  for (const code of Object.keys(PlatformInterface.channels)) {
    webCalls.set(`verification/is_${code}.php`, confirm);
    webCalls.set(`rechargeapi/is_recharge${code}.php`, order);
    webCalls.set(`testCharge/payCallBack_${code}.php`, payFromCredit);
  }
  webCalls.set(`rechargeapi/is_recharge${BootStartorDefine.BoostOption_Default}.php`, giveAway);
  webCalls.set('loginParam.php', (ask) => `?${parameters(ask.get('account') ?? '')}`);
  webCalls.set('getParam.php', (ask) => parameters(ask.get('username') ?? ''));
  webCalls.set('register.php', (_, body) => {
    const { account } = JSON.parse(body) as UserRecord;
    if (users.has(account)) return { errCode: 1, errMsg: '该账号已被注册' };
    users.add(account);
    return { errCode: 0, userInfo: { account } };
  });
  webCalls.set('report.php', () => '');
}
