// What was missed yesterday, for less or for a price.
import type { CmdIn } from '#gen/net';
import * as tables from '#gen/tables';
import { TblHuntRwd, TplResRecovery } from '#gen/tables';
import { ziyuanzhaohuiUI } from '#gen/ui';
import { buy, Cmd, cell, type IdCount, LT, lacks, MgrCmn, once, ResTypeEm, row, rows, sendOnce, set, sorted } from '#kit';
import { Tabs, tabOffered } from './tabs.ts';

/**
 * `left` can be 0 or less once all is recovered, and `rwds` is already halved where `paid` is
 * false.
 */
interface Missed {
  tpl: TplResRecovery;
  left: number;
  paid: boolean;
  rwds: readonly IdCount[];
}
const FREE = 0;
/** Kinds of what was missed; those below are daily instances. */
const Kind = { tower: 8, quickFights: 9, divination: 10 };
/** The table of a mode tells what its attempts would have brought; for quick fights it names the row that does. */
function prizesOf(
  { recoveryItemTpl: name, recoveryType: kind, recoveryReward }: TplResRecovery,
  key: number,
  diff: number,
): readonly IdCount[] {
  if (kind === Kind.divination) return recoveryReward;
  // The row names its table as text, so the class is searched for among all generated ones. A key
  // of 0 points to no row and yields no prizes.
  const T = key ? (Object.values(tables).find(({ table }) => table === name) as typeof TplResRecovery | undefined) : undefined;
  if (!T) return [];
  if (kind >= Kind.tower) {
    // Columns differ between these tables, hence `Reflect`. A list is the prizes themselves, while
    // a single number is a key into `TblHuntRwd`.
    const prizes: unknown = Reflect.get(row(T, key) ?? {}, kind === Kind.tower ? 'rwd4Com' : 'prevPrize');
    return Array.isArray(prizes) ? prizes : (row(TblHuntRwd, Number(prizes))?.prevPrize ?? []);
  }
  // Daily instances have no key of their own here: type and difficulty together find the row, and
  // without a match there are no prizes.
  const found = rows(T).find((one) => Reflect.get(one, 'type') === key && Reflect.get(one, 'diff') === diff);
  return Reflect.get(found ?? {}, 'rwd') ?? [];
}
/** For nothing half of it can be had, and of a single thing none. */
const half = (prizes: readonly IdCount[]) => prizes.flatMap(({ id, cnt }) => (cnt > 1 ? { id, cnt: Math.floor(cnt / 2) } : []));
export class ManagerResRecovery extends MgrCmn<ziyuanzhaohuiUI> {
  static getMe = once(() => new ManagerResRecovery(ziyuanzhaohuiUI));
  #told: CmdIn['2.124']['infos'] = [];
  #look = () => {
    // Only the free share counts for the dot: what can be had for a price alone does not light it.
    this.dot(tabOffered(Tabs.recovery) && this.#missed(false).some(({ left, rwds }) => left > 0 && rwds.length), 'RedEm_Ziyuanzhaohui');
    this.Redraw();
  };
  override on = this.msgs({
    '2.124': ({ infos }) => {
      this.#told = infos;
      this.#look();
    },
    UIE_MainPLev: this.#look,
  });
  override InitLay() {
    this.ui.tabRecoveryType.selectHandler = () => this.Redraw();
  }
  override Opened() {
    this.ui.tabRecoveryType.selectedIndex = FREE;
  }
  #missed(paid: boolean) {
    return this.#told.flatMap(({ nType, nTotal, nNum, nParm1, nParm2 }): Missed[] => {
      // A kind with a total of 0 gets no line at all. With a total of 3 and 1 recovered, `left` is
      // 2.
      const tpl = nTotal > 0 ? row(TplResRecovery, { recoveryType: nType }) : undefined;
      const rwds = tpl ? prizesOf(tpl, nParm1, nParm2) : [];
      return tpl ? [{ tpl, left: nTotal - nNum, paid, rwds: paid ? rwds : half(rwds) }] : [];
    });
  }
  override DrawUI() {
    const missed = this.#missed(this.ui.tabRecoveryType.selectedIndex > FREE);
    this.ui.labNone.visible = !missed.length;
    // False sorts before true: what is used up goes last, before that what has no prizes, and the
    // table's order decides the rest.
    this.ui.listItem.array = sorted(
      missed,
      ({ left }) => left <= 0,
      ({ rwds }) => !rwds.length,
      ({ tpl }) => tpl.index,
    );
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    ResRecoveryBox: Missed;
  }
}
cell('ResRecoveryBox', (k, { tpl, left, paid, rwds }) => {
  // A name of two parts joined by '_' is shown as both with a dot between, less the word for an
  // instance; a name without '_' stands alone.
  const [mode = '', kind] = tpl.name.split('_');
  k.name.text = kind ? `${mode}·${kind.replace(LT('副本'), '')}` : mode;
  k.num.text = LT('可找回') + Math.max(0, left) + LT('次#100354');
  k.listItem.array = rwds;
  k.listItem.visible = rwds.length > 0;
  k.labNothing.visible = !rwds.length;
  buy(k.btnGet, { price: paid ? tpl.ybConsume + LT('元宝') : LT('找回'), left }, () => {
    if (!paid || !lacks({ coinType: ResTypeEm.RTE_YB, cost: tpl.ybConsume }))
      sendOnce(Cmd.recoverResources, { nType: tpl.recoveryType, bYb: paid }, `recovery ${tpl.recoveryType}`);
  });
  // Has to follow `buy`, which works on the same button, or these words would not stand.
  if (left <= 0) k.btnGet.label = LT('已找回');
  else if (!paid && !rwds.length) set(k.btnGet, { label: '限元宝', disabled: true }); // the attempt would be gone for nothing
});
