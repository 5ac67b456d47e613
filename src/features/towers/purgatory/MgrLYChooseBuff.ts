// Before a floor is fought: its handicaps, of which the player accepts one or both, and what that wins.
import type { TblLianYuTa } from '#gen/tables';
import { BuffTipsUI, lianyuzhita1UI, lianyuzhita2UI } from '#gen/ui';
import { cell, type IdCount, once, png, ResUtils, set, showPicture, showReward, TipsCmn } from '#kit';
import { floorName } from '../floors.ts';
import { type Handicap, handicaps } from './handicaps.ts';
import { arrange } from './lineup.ts';

/**
 * What the opener hands over; `fight` receives the places of the accepted handicaps.
 */
interface Challenge {
  readonly floor: TblLianYuTa;
  /** It was passed with one handicap: now it takes both, and wins what was left then. */
  readonly again: boolean;
  fight(chosen: readonly number[]): void;
}
const ONE = '11192';
const BOTH = '11193';

/**
 * The two check boxes hold the choice, and `chosen` reads it from them afresh each time.
 * Challenging leads to the line-up editor first, and the fight is asked for only once the line-up
 * is saved.
 */
export class MgrLYChooseBuff extends TipsCmn<lianyuzhita1UI, Challenge> {
  static getMe = once(() => new MgrLYChooseBuff(lianyuzhita1UI));
  override tap = this.taps({
    BtnClose: () => this.TurnOff(),
    BtnBuZhen: () => this.TurnOff(),
    BtnTiaoZhan: () => {
      // The choice is read once here, so the limits of the line-up and the request for the fight
      // rest on the same handicaps.
      const { m_Data: asked, chosen } = this;
      if (asked) arrange(asked.floor, chosen, () => asked.fight(chosen));
    },
  });
  get #checks() {
    return [this.ui.SelectBox0, this.ui.SelectBox1];
  }
  /** Places of those that are accepted, rising. */
  get chosen() {
    // `flatMap` drops the empty lists: both checked gives [0, 1], only the second gives [1], and
    // none gives an empty list.
    return this.#checks.flatMap(({ selected }, n) => (selected ? n : []));
  }
  override InitLay() {
    for (const check of this.#checks) check.on('change', () => this.#choose());
  }
  override Opened() {
    super.Opened();
    // Each opening starts with both accepted. When a floor is repeated the boxes cannot be
    // changed, because the high reward is only to be had with both.
    for (const check of this.#checks) set(check, { selected: true, mouseEnabled: !this.m_Data?.again });
    // Brings the button and effects in line with the boxes just set, without relying on a change
    // event.
    this.#choose();
  }
  /**
   * Brings button and effects in line with the choice. With nothing accepted the challenge is
   * disabled, which keeps the rule of at least one handicap.
   */
  #choose() {
    const { ui, chosen } = this;
    const effect = chosen.length > 1 ? BOTH : ONE;
    ui.BtnTiaoZhan.disabled = !chosen.length;
    for (const [n, box] of [ui.EffBox0, ui.EffBox1].entries()) {
      // Cleared before playing, otherwise a change from one handicap to two would leave the old
      // effect under the new one.
      box.destroyAll();
      if (chosen.includes(n)) ResUtils.playSkEffect(box, effect, 'texiao', true);
    }
  }
  override Draw({ floor, again }: Challenge) {
    const { ui } = this;
    const two = handicaps(floor);
    ui.TitleFloor.text = floorName(floor.floor);
    ui.labHint.text = again ? '接受两项限制，补领王者奖励' : '至少接受一项限制，两项皆受可得王者奖励';
    for (const [n, label] of [ui.BuffName0, ui.BuffName1].entries()) label.text = `【${two[n]?.name ?? ''}】`;
    for (const [n, text] of [ui.BuffDesc0, ui.BuffDesc1].entries()) text.html = two[n]?.desc ?? '';
    for (const [n, picture] of [ui.imgBG0, ui.imgBG1].entries()) showPicture(picture, png(two[n]?.icon), 'icon');
    // A repeated floor leaves out the low rewards, which were won the first time. The high ones
    // are copied before they are marked, so the items of the table row stay unchanged.
    ui.listPrivRwd.array = [...(again ? [] : floor.lowRwd), ...floor.highRwd.map((item) => ({ ...item, king: true }))];
  }
}

declare module '#gen/ui' {
  interface CellRecords {
    LianYuRwdCell: IdCount & { king?: boolean };
    LianYuFloorCell: { floor: number; open(): void };
    LianYuIconCell: Handicap;
  }
}
/** What only those win who accept both is marked. */
cell('LianYuRwdCell', (k, item, self) => {
  showReward(k, item, self);
  // Plain items carry no `king`, so the mark has to be hidden explicitly for them.
  k.Logo.visible = Boolean(item.king);
});
cell('LianYuIconCell', (k, { icon }) => showPicture(k.iconBuff, png(icon), 'icon'));

/** Floors that were passed with one handicap only. */
export class MgrLYRepeat extends TipsCmn<lianyuzhita2UI, { floors: readonly number[]; again(floor: number): void }> {
  static getMe = once(() => new MgrLYRepeat(lianyuzhita2UI));
  override Draw({ floors, again }: NonNullable<typeof this.m_Data>) {
    // Each row carries its own callback, so the cell needs to know nothing of the tower.
    this.ui.ListFloor.array = floors.map((floor) => ({ floor, open: () => again(floor) }));
    this.ui.labNone.visible = !floors.length;
  }
}
cell('LianYuFloorCell', (k, { floor, open }) => {
  k.labFloor.text = floorName(floor);
  k.btnAgain.tap = open;
});

/** Tells of both handicaps of a floor. */
export class LYbuffTip extends TipsCmn<BuffTipsUI, readonly Handicap[]> {
  static getMe = once(() => new LYbuffTip(BuffTipsUI));
  override Draw([one, two]: readonly Handicap[]) {
    const { ui } = this;
    // Both handicaps go through the same steps. A missing one empties its texts, so nothing
    // remains from a floor shown before. It shows `tip`, where the choosing screen shows `desc`.
    for (const [handicap, name, icon, desc] of [
      [one, ui.Name1, ui.Icon1, ui.Desc1],
      [two, ui.Name2, ui.Icon2, ui.Desc2],
    ] as const) {
      name.text = handicap?.name ?? '';
      showPicture(icon, png(handicap?.icon), 'icon');
      desc.html = handicap?.tip ?? '';
    }
  }
}
