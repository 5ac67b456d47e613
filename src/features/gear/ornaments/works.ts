// The four things that can be done with a worn ornament. Each tells what would come of it, and what it takes.
import type { CardLingShi, LingShiAttrs } from '#gen/net';
import { LSqianghuaTpl } from '#gen/tables';
import { type AttrRow, CommonColor, type IdCount, LT, limitOf, REFINED, row, type TextName, type Turn } from '#kit';
import { attrsOf, kindOf, levelPrice, nextKind, PLACES } from './ornaments.ts';

interface Work {
  /** As the kind of a request, and of the one that keeps its result. */
  optype: number;
  keep?: number;
  verb: string;
  /** Above what it is now, and what comes of it. */
  heads?: readonly [string, string];
  rule: TextName;
  /** Where there is nothing left to do, if not that it is at its highest level. */
  full?: string;
  price(stone: CardLingShi, locked: boolean): readonly IdCount[] | undefined;
  turns(stone: CardLingShi): Turn[];
}
const { CC_Lianglv: GAIN, CC_Lianghong: LOSS } = CommonColor;
/** An attribute with the most that refining can make of it. */
const limited = (stone: CardLingShi, attr: AttrRow): AttrRow => ({ ...attr, order: kindOf(stone)?.star ?? 0, nor: REFINED });
const ownAttr = ({ attr }: CardLingShi) => attr?.baseattr ?? undefined;
/** Whether all its values are as high as they can be. */
const isPerfect = (stone: CardLingShi) =>
  [ownAttr(stone), ...extras(stone)].every(
    (attr) => !attr || attr.attrvalue >= (limitOf(limited(stone, { type: attr.attrtype, value: 0 })) ?? Infinity),
  );
const rolled = (attrs: LingShiAttrs | null) => attrs?.exattrs.filter(({ attrtype }) => attrtype) ?? [];
export const extras = ({ attr }: CardLingShi) => rolled(attr);
const pending = (attrs: LingShiAttrs | null) => Boolean(attrs?.baseattr?.attrtype) || rolled(attrs).length > 0;
/** Whether a result waits to be kept. */
export const waits = ({ unsavexl, unsavejd }: CardLingShi, { optype }: Work) =>
  optype === REFINE.optype ? pending(unsavexl) : optype === IDENTIFY.optype && pending(unsavejd);

/** By how much a value would rise or fall. */
const changed = (type: number, by: number) =>
  by ? { type, value: Math.abs(by), noName: true, showArrow: false, color: by < 0 ? LOSS : GAIN } : '不变';

const INTENSIFY: Work = {
  optype: 1,
  verb: '强化',
  rule: '消耗材料提升灵饰的强化等级，每种灵饰的强化上限不同。',
  price: levelPrice,
  turns(stone) {
    const next = levelPrice(stone) && row(LSqianghuaTpl, stone.intenlv + 1)?.qhattr;
    return attrsOf(stone).map(({ type, value, QHval }) => ({
      now: { type, value, QHval },
      next: next && { type, value, QHval: next.find((bonus) => bonus.type === type)?.value ?? 0 },
    }));
  },
};
/** The mark of what has risen. */
export const RISE = 'upjiantou1.png';
export const REFINE: Work = {
  optype: 2,
  keep: 3,
  verb: '洗练',
  heads: ['当前（勾选可锁定）', '洗练后'],
  rule: '洗练会重新随机灵饰的附加属性，可锁定其中一条，保存后生效。',
  price(stone, locked) {
    const { wash: [first, ...others] = [], washlock } = kindOf(stone) ?? {};
    return first && [{ id: first.id, cnt: first.cnt + (locked && washlock ? washlock.cnt : 0) }, ...others];
  },
  turns(stone) {
    const now = extras(stone);
    const next = rolled(stone.unsavexl);
    const side = (attr: (typeof now)[0] | undefined, none: string) =>
      attr ? limited(stone, { type: attr.attrtype, value: attr.attrvalue }) : `${none}  ?`;
    return PLACES.map((n) => ({
      now: side(now[n], LT('未获得#200399')),
      next: side(next[n], LT(next.length ? '未获得#200399' : '随机属性')),
    }));
  },
};
export const IDENTIFY: Work = {
  optype: 4,
  keep: 5,
  verb: '鉴定',
  heads: ['当前', '鉴定变化'],
  rule: '鉴定会使灵饰的属性数值上升或下降，保存后生效。',
  full: '属性已满',
  price: (stone) => (isPerfect(stone) ? undefined : kindOf(stone)?.identify),
  turns(stone) {
    const { unsavejd } = stone;
    const own = ownAttr(stone);
    const all = [{ attr: own, change: unsavejd?.baseattr }, ...extras(stone).map((attr, n) => ({ attr, change: unsavejd?.exattrs[n] }))];
    return all.flatMap(({ attr, change }) => {
      if (!attr) return [];
      const { attrtype: type, attrvalue: value } = attr;
      const by = change?.attrtype ? change.attrvalue : 0;
      return {
        now: limited(stone, { type, value }),
        next: change?.attrtype ? changed(type, by) : undefined,
        mark: by ? (by > 0 ? RISE : 'img_downjt2.png') : undefined,
      };
    });
  },
};
export const UPGRADE: Work = {
  optype: 0,
  verb: '升级',
  rule: '消耗材料将灵饰升为更高一阶的灵饰，英雄需达到其佩戴星级。',
  price: (stone) => (nextKind(stone) ? kindOf(stone)?.upgrade : undefined),
  turns(stone) {
    const now = kindOf(stone);
    const next = nextKind(stone);
    const told = [
      ['评分', now?.score, next?.score],
      ['强化上限', now?.inten, next?.inten],
    ] as const;
    return [
      ...told.map(([name, was, is]) => ({ now: `${name}  ${was}`, next: next && `${name}  ${is}` })),
      ...extras(stone).map(({ attrtype: type, attrvalue: value }) => ({
        now: limited(stone, { type, value }),
        next: next && { type, value, order: next.star, nor: REFINED },
      })),
    ];
  },
};
/** By their tabs. */
export const WORKS = [INTENSIFY, REFINE, IDENTIFY, UPGRADE] as const;
