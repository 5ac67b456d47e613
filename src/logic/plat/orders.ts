// A purchase for money, as it goes to the platform host and comes back.
import { GlobalData } from '../GlobalData.ts';
import { LoginDefine } from '../logon/LoginDefine.ts';

/** What the channel's payment takes, or what its credit is told of. */
export type Order = Readonly<Record<string, unknown>>;

/** Role and level go with every order, so that the game server knows whom to serve. */
export const orderExtension = (ext: string | number) => [LoginDefine.s_LoginOnlyID, GlobalData.MyLev(), ext].join('|');

/** The keys keep this order; `more` comes before the last one. */
export function orderBody({ id }: { id: number }, exts: string, more: object) {
  const { s_Qid, srvCfg, s_TheSvrName, s_LoginRoleStr, s_TheMPF: mpf, s_Imei: imei, s_MyClientIP: payIP } = LoginDefine;
  const where = { goodsid: id, accountid: s_Qid, zoneid: srvCfg?.id, zonename: s_TheSvrName, rolenameinfo: s_LoginRoleStr };
  return { ...where, mpf, imei, payIP, ...more, exts };
}
/** Nothing for a text that is not JSON. */
export function TryProcJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}
/** A host that refuses gives the reason in place of an order. */
function isOrder(value: unknown): value is Order {
  if (typeof value !== 'object' || value === null || Array.isArray(value)) return false;
  const { errCode, code } = value as Order;
  return (!errCode || Number(errCode) === 0) && !(Number(code) < 0);
}

/** Of a list, the first one is for the payment. */
export function parametersOf(answer: unknown): Order | undefined {
  const order = Array.isArray(answer) ? answer[0] : answer;
  return isOrder(order) ? order : undefined;
}
/** The second one tells of the player's credit: whether that is enough. */
export function hasReserve(answer: unknown): answer is readonly Order[] {
  const credit: unknown = Array.isArray(answer) ? answer[1] : undefined;
  return isOrder(credit) && Number(credit.surplus) > 0 && Number(credit.surplus) >= Number(credit.amount);
}
