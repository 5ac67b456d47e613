// A worn seal becomes the next one of its kind, at the price of others.
import type { Id } from '#gen/net';
import { yzupjieUI } from '#gen/ui';
import {
  affords,
  by,
  Cmd,
  CommonColor,
  EntityItem,
  ItemPicker,
  LT,
  lacks,
  once,
  partWith,
  raisedOf,
  sendOnce,
  set,
  TipsCmn,
  ToXing,
} from '#kit';
import { Ask, about, asItem, baseOf, type Seal, Seals } from './seals.ts';

/** What seals of a quality are called. */
const NAMES = { 2: '紫色印章', 3: '橙色印章', 4: '红色印章' } as const;
const FIRST = 1;
const GROWN = { code: 10, effect: '11097' };

/**
 * Opened with the oid of a seal, and looks the seal up anew at each use, so a redraw shows what
 * Seals holds by then. The picker stores oids in #chosen, #given turns them back into seals, and
 * the confirm button sends their oids.
 */
export class MgrYZShengJie extends TipsCmn<yzupjieUI, Id> {
  static getMe = once(() => new MgrYZShengJie(yzupjieUI));
  #chosen: readonly Id[] = [];

  override onOpen = this.whileOpen({ '3.190': () => this.Redraw(), '3.193': () => this.Redraw(), UIE_URes: () => this.Redraw() });
  override on = this.msgs({
    '2.6:3.192': ({ dwRet }) => {
      if (dwRet === GROWN.code && this.isOpen) this.untilClosed.effect(this.ui.effbox1, GROWN.effect);
    },
  });
  override tap = this.taps({
    btnChoose: () =>
      ItemPicker.getMe().open({
        title: LT('选择印章'),
        offer: () => this.#fodder.map(asItem),
        chosen: this.#given.map(asItem),
        most: this.#need,
        done: (items) => this.#choose(items.map(({ i64Id }) => i64Id)),
      }),
    btnConfirm: () => {
      // Seal and fodder are read before the question is put, so what is sent is what the player
      // was asked about.
      const seal = this.#seal;
      const given = this.#given;
      if (!seal || lacks(...this.#price)) return;
      partWith(raisedOf(given.map(asItem)), { note: '强化不会返还，可先佩戴并重置' }, () =>
        sendOnce(Cmd.seal, { optype: Ask.GradeUp, parm1: seal.oid, parm3: given.map(({ oid }) => oid) }, about(seal)),
      );
    },
  });
  override open(oid: Id) {
    // Must come before super.open, or the window could draw with the choice made for the previous
    // seal.
    this.#chosen = [];
    return super.open(oid);
  }
  get #seal() {
    return Seals.getMe().find(this.m_Data ?? 0);
  }
  get #base() {
    return baseOf(this.#seal?.baseid ?? 0);
  }
  get #need() {
    return this.#base?.xiaohao?.cnt ?? 0;
  }
  get #price() {
    const { type: coinType = 0, value: cost = 0 } = this.#base?.ziyuan ?? {};
    return cost ? [{ coinType, cost }] : [];
  }
  /** Of the quality that it takes, those that have grown least first. */
  get #fodder(): Seal[] {
    // Candidates come from the bag, so worn seals are not offered; those of the right quality but
    // with a starlev other than 1 are left out too.
    const quality = this.#base?.xiaohao?.id;
    return Seals.getMe()
      .bag.filter(({ baseid }) => baseOf(baseid)?.pinzhi === quality && baseOf(baseid)?.starlev === FIRST)
      .sort(
        by(
          ({ intenlev }) => intenlev,
          ({ baseid }) => baseid,
        ),
      );
  }
  get #given() {
    // Chosen seals that have left the bag drop out here, so the count and the picker show only
    // seals still there.
    return this.#fodder.filter(({ oid }) => this.#chosen.includes(oid));
  }
  #choose(oids: readonly Id[]) {
    this.#chosen = oids;
    this.Redraw();
  }
  override Draw() {
    const { ui } = this;
    const seal = this.#seal;
    const next = this.#base?.newid;
    const [cost] = this.#price;
    const given = this.#given.length;
    // Either the seal is gone or it has no next one, as after the last step: nothing is left to
    // show.
    if (!seal || !next) return this.TurnOff();
    ui.now.dataSource = asItem(seal);
    // The preview keeps the level: a seal at +3 appears as the next one at +3.
    ui.next.dataSource = set(new EntityItem(next), { param1: seal.intenlev });
    ui.labNow.text = ToXing(this.#base?.starlev ?? 0);
    ui.labNext.text = ToXing(baseOf(next)?.starlev ?? 0);
    ui.labFodder.text = LT(NAMES[this.#base?.xiaohao?.id as keyof typeof NAMES] ?? '选择印章');
    ui.labCount.text = `${given}/${this.#need}`;
    ui.labCount.color = given < this.#need ? CommonColor.CC_CNum4_NOK : '';
    ui.boxCost.visible = cost !== undefined;
    if (cost) ui.boxCost.dataSource = cost;
    // With a need of 3 and 2 given, the count reads 2/3 and the button stays disabled even if the
    // coins suffice.
    ui.btnConfirm.disabled = given < this.#need || !affords(...this.#price);
  }
}
