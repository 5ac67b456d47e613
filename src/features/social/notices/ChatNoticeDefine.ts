// What the server tells everybody, put into words: a row's text with places for names and things.
import type { stChatNotice } from '#gen/net';
import { BeliefEXE, LingShiTpl, TblCard, TblGemAttr, TblItem, TblMonster, TblNotice, TblSkill, TplWargodBattleGroup } from '#gen/tables';
import {
  ActionID,
  CommonColor,
  cStr,
  html,
  ItemEm,
  LT,
  linkStr,
  logger,
  Markup,
  PlatformInterface,
  QualityDefine,
  row,
  rows,
  ToXing,
  type Words,
} from '#kit';

/** Notices whose players may be of any server. */
const s_KuaFuNoticeArray: readonly number[] = [22];
/** Notices of VIP levels: their text says which kind, or how the level is counted. */
const VIPS: readonly number[] = [0, 1, 11];
const { CC_Lianghuang: PERSON, CC_P_LLv: GREEN, CC_P_LLan: BLUE, CC_Lianghong: RED } = CommonColor;
const VALUE = '#f85e01';

/** Builds what stands in a place of a text, from the notice's parameters at that position; nothing where a row lacks. */
type Part = (notice: stChatNotice, at: number) => Words | undefined;
const inQuality = (name: string | undefined, quality = 0) => (name ? cStr(name, QualityDefine.GetColorBigIn(quality)) : undefined);
const nameOf = ({ szSrcName }: stChatNotice, at: number) => PlatformInterface.getMe().unSrvName(szSrcName[at] ?? '');
/** A hero's row, by his id or that of his item. */
const heroOf = (id = 0) => row(TblCard, { id }) ?? row(TblCard, { id: row(TblItem, { id })?.cardID ?? 0 });
const itemWords = (id = 0, cnt = 1, of = 'x') => {
  const item = row(TblItem, { id });
  return item && inQuality(`[${item.name}]${cnt > 1 ? of + cnt : ''}`, item.quality);
};
const skillName = (id = 0) => row(TblSkill, id)?.[1]?.name;

/** The rest of a sentence is told without it. */
const untold = () => '';
const PARTS: Readonly<Record<number, Part>> = {
  1(notice, at) {
    const id = notice.onlyids[at];
    const name = cStr(nameOf(notice, at), PERSON);
    return id ? linkStr(name, `${s_KuaFuNoticeArray.includes(notice.nID) ? ActionID.FarPlayer : ActionID.Player}?${id}`) : name;
  },
  2: ({ nParam }, at) => cStr(row(TblMonster, { id: nParam[at] ?? 0 })?.name ?? LT('神秘怪物'), GREEN),
  3: ({ nParam }) => itemWords(nParam[0]),
  4({ nParam }, at) {
    const hero = heroOf(nParam[at]);
    return hero && inQuality(`[${hero.name}]`, hero.quality);
  },
  5({ nID, nParam }, at) {
    const value = nParam[at] ?? 0;
    if (!VIPS.includes(nID)) return cStr(value, VALUE);
    return cStr(nID || value <= 10 ? `${vipWord(nID)}${value}` : `SVIP${value - 10}`, RED);
  },
  6: untold,
  7({ nParam }, at) {
    const gem = row(TblGemAttr, { id: nParam[at] ?? 0 });
    return gem ? inQuality(`[${gem.name}]`, row(TblItem, { id: gem.dwBaseId || gem.id })?.quality) : cStr(LT('宝石') + nParam[at], BLUE);
  },
  8({ BoardItems }, at) {
    const items = BoardItems.slice(at).map(({ itemid, itemcount }) => itemWords(itemid, itemcount));
    return items.every((words) => words !== undefined) ? html`${items.map((words) => html`${words} `)}` : undefined;
  },
  9: ({ nParam }, at) => cStr(`${LT('战阵')}${nParam[at]}`, BLUE),
  12: ({ nParam }, at) => cStr(skillName(nParam[at]) ?? LT('未知技能'), GREEN),
  13: (notice, at) => cStr(nameOf(notice, at), RED),
  18: ({ nParam }, at) => cStr(`[${nParam[at]}${LT('服]')}`, BLUE),
  19({ nParam }, at) {
    const hero = heroOf(nParam[at]);
    return hero && inQuality(`[${hero.star}]`, hero.quality);
  },
  20: ({ nParam }, at) => cStr(`[${ToXing(nParam[at] ?? 0)}]`, RED),
  21: ({ nParam }, at) => cStr(row(TplWargodBattleGroup, { id: (nParam[at] ?? 0) + 1 })?.name ?? '', GREEN),
  22({ BoardItems: [first] }) {
    const item = first && row(TblItem, { id: first.itemid });
    const hero = item?.type === ItemEm.ItemEm_Kapai;
    return item && inQuality(`[${item.name}]x${first.itemcount}`, hero ? heroOf(item.id)?.quality : item.quality);
  },
  23: ({ nParam }) => inColor(skillName(nParam[0]), PERSON),
  24: ({ nParam: [id = 0] }) => inQuality(row(LingShiTpl, id)?.name, row(TblItem, { id })?.quality),
  25: ({ nParam: [Type = 0, Lv = 0] }) => inColor(rows(BeliefEXE, { Type, Lv })[0]?.NoticeRank, RED),
  26: ({ nParam }) => inColor(nParam[2], RED),
};
const inColor = (words: string | number | undefined, color: string) => (words === undefined ? undefined : cStr(words, color));
const contentOf = (nID: number) => row(TblNotice, { id: nID })?.content ?? '';
const vipWord = (nID: number) => (contentOf(nID).includes('SVIP') ? 'SVIP' : 'VIP');

/** "[kind|position]" is a place, "{text|action}" a link, whose text may have places, too; all else stands as it is. */
const TOKEN = /(\[\d+\|\d+\]|\{(?:\[\d+\|\d+\]|[^|{}])*\|\d+\})/;

/** Nothing when a place stays empty. */
function filled(content: string, notice: stChatNotice): Markup | undefined {
  const words = content.split(TOKEN).map((piece, n): Words | undefined => {
    if (n % 2 === 0) return new Markup(piece);
    const bar = piece.lastIndexOf('|');
    const [first, second] = [piece.slice(1, bar), piece.slice(bar + 1, -1)];
    if (!piece.startsWith('{')) return (PARTS[Number(first)] ?? untold)(notice, Number(second));
    const text = filled(first, notice);
    return text && linkStr(text, `${second}?${notice.nParam[0] ?? notice.nID}`);
  });
  return words.every((part) => part !== undefined) ? html`${words}` : undefined;
}
/** The words of a notice; none when something that it speaks of is unknown here. */
export function getShowMsg(notice: stChatNotice): Markup | undefined {
  const { nID } = notice;
  const content = VIPS.includes(nID) ? contentOf(nID).replace(/S?VIP/, '') : contentOf(nID);
  const words = content ? filled(content, notice) : undefined;
  if (words) return words;
  logger.error(
    `notice ${nID} cannot be told: ${JSON.stringify(notice, (_, value) => (typeof value === 'bigint' ? String(value) : value))}`,
  );
  return undefined;
}
