// Parts of the names that the dice proposes for a new role, and words that no name may hold.
import { TblName } from '#gen/tables';
import { sample } from './pack.ts';

const SURNAMES = '赵 钱 孙 李 周 吴 郑 王 司马 诸葛 欧阳 上官 夏侯 公孙 慕容 尉迟 东方 独孤 令狐 皇甫'.split(' ');
const MALE = '破军 长风 惊雷 天策 无忌 承影 断浪 凌云 青锋 伯虎'.split(' ');
const FEMALE = '若雪 清婉 如烟 凝霜 采薇 红袖 倾城 月华 灵犀 初晴'.split(' ');
const EITHER = '子墨 沐风 云起 知秋 流光 听雨'.split(' ');

sample(
  TblName,
  ...[SURNAMES, MALE, FEMALE, EITHER]
    .flatMap((parts, i) => parts.map((char) => ({ tag: i + 1, char })))
    .map((part, id) => ({ id: id + 1, ...part })),
);
/** A whole name; no two of the first hundred are alike. */
export function nameOf(sex: number, n: number) {
  const given = [...(sex ? MALE : FEMALE), ...EITHER];
  return SURNAMES[(7 * n) % SURNAMES.length]! + given[(n + Math.floor(n / SURNAMES.length)) % given.length]!;
}
export const BANNED = ['外挂', '代练', '刷元宝', '私服', 'GM', 'admin'];
