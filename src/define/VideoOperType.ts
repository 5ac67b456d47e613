// What the hall of replays does with its records, and how it labels them.

import { LT, ToLev } from '../utils/StrUtils.ts';
import { words } from '../utils/words.ts';
import { look } from './look.ts';

const stages = words({ 1: '4强赛', 2: '32强赛' });
const marks = look({ 2: 'tx_jjc.png', 9: 'tx_gjs.png', 16: 'tx_tt.png', 18: 'tx_qc.png' }, '');
const names = words({ 2: '竞技场', 16: '天梯赛' });

/** "10_20" or "10", as a filter of one kind of fights. */
function condition(type: number, desc: string): string {
  const [from = '', to] = desc.split('_');
  const range = to ? `${from}-${to}` : from;
  if (type === 16 || (desc === '0' && [-1, 2, 9, 18].includes(type))) return LT('全部');
  if (type === 2) return range + LT('名') + (to ? '' : LT('以后'));
  if (type === 18) return to ? `${from}-${ToLev(Number(to))}` : ToLev(Number(from)) + LT('以下');
  return type === 9 ? stages(Number(from)) : '';
}
export const VideoOperType = {
  ...({ REQ_INFO: 0, REQ_REPLAY: 1, REQ_LIKE: 2, REQ_SHARE: 3, REQ_COLLECT: 4, REQ_CANCEL: 5 } as const),
  /** The picture that marks a record of that kind, or with `con` the words of a filter. */
  getDesc: (type: number, desc = '', con = false) => (con ? condition(type, desc) : marks(type)),
  getChapionDesc: stages,
  getFightResultType: (type: number) => ({ 18: '切磋', 9: '冠军赛' })[type] ?? names(type),
};
