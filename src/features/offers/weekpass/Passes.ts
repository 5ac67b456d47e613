// The week passes that the player has, and in which events he got them.
import type { CmdIn } from '#gen/net';
import { ActivityDefine as A, ButtonIdDefine as B, BitUtils, entryOf, MgrCmn, once, playerFlag, type RedType } from '#kit';

export const WEEK = [0, 1, 2, 3, 4, 5, 6];
/** The third tab sells a single pack. */
export const PACK = 3;
export interface Kind {
  big: number;
  icon: number;
  dot: RedType;
  /** Rows of this period have its picture. */
  period: number;
}
export const KINDS: readonly [Kind, ...Kind[]] = [
  { big: A.AD_WEEKBOOK, icon: B.BID_Zhouka_Shenshi, dot: 'RedEm_zhouka1', period: 1 },
  { big: A.AD_WEEKMINGGE, icon: B.BID_Zhouka_LieMing, dot: 'RedEm_Zhouka2', period: 2 },
  { big: A.AD_WEEKBAOSHI, icon: B.BID_Zhouka_Baoshi, dot: 'RedEm_Zhouka3', period: 3 },
  { big: A.AD_WeekCardLinShi, icon: B.BID_WeekCard_LinShi, dot: 'RedEm_zhouka5', period: 5 },
  { big: A.AD_WeekCardShenBing, icon: B.BID_WeekCard_ShenBing, dot: 'RedEm_zhouka6', period: 6 },
  { big: A.AD_WeekCardDuoBao, icon: B.BID_WeekCard_duobao, dot: 'RedEm_zhouka8', period: 9 },
  { big: A.AD_WeekShenShou, icon: B.BID_WeekCard_shenshou, dot: 'RedEm_zhouka9', period: 10 },
];
export type Pass = CmdIn['13.60']['infos'][number];
const lasts = ({ type, days }: Pass) => type !== PACK && WEEK.some((index) => !BitUtils.isIndexSet(days, index));
/** Types of passes that have days to claim, now or later. */
const lasting = (passes: readonly Pass[]) => passes.filter(lasts).map(({ type }) => type);

export class Passes extends MgrCmn {
  static getMe = once(() => new Passes());
  held: readonly Pass[] = [];
  /** Some kind is for sale. */
  #sells = false;
  /** By type of pass the event in whose window it was ordered on this device: the server does not tell. */
  readonly #ordered = new Map([1, 2].map((type) => [type, playerFlag(`weekPass${type}`)]));
  /** Claimed to their end: their window still shows them until it closes. */
  readonly #done = new Set<number>();
  override on = this.msgs({
    '13.60': ({ infos }) => {
      const still = lasting(infos);
      for (const type of lasting(this.held)) if (!still.includes(type)) this.#done.add(type);
      this.held = infos;
    },
    '28.4': ({ infos }) => {
      this.#sells = infos.some(({ mainid }) => KINDS.some(({ big }) => big === mainid));
    },
  });
  forget() {
    for (const type of this.#done) this.order(type, 0);
  }
  order(type: number, event: number) {
    this.#done.delete(type);
    const ordered = this.#ordered.get(type);
    if (ordered) ordered.val = event;
  }
  /** The event of the first of these types for which one is known. */
  eventOf(...types: readonly number[]) {
    return types.map((type) => entryOf(this.#ordered.get(type)?.val ?? 0)).find((event) => event !== undefined);
  }
  /** The kind whose window keeps what is left of the seven days after its event: any, where nobody knows. */
  get kept() {
    const types = lasting(this.held); // ~ "13.59" is answered after the event, too
    const any = types.length && !this.#sells ? KINDS[0].big : undefined;
    return this.eventOf(...types)?.tpl.type ?? any;
  }
}
