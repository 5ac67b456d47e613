// The page with the frames around the head. Those that the player owns make his heroes stronger, some for a time only.
import { TplPortBorder } from '#gen/tables';
import { changeappearance3UI } from '#gen/ui';
import { AttrUtils, cell, DAY, FeatureUtils, FlowTextUtils, GameAction, LT, lengthText, once, row, rows, SexKind, sorted } from '#kit';
import { type Listed, LookPage } from './LookPage.ts';
import { frameAttrs, isListed, left } from './looks.ts';

declare module '#gen/ui' {
  interface CellRecords {
    RTPlayerBorder: Listed<TplPortBorder>;
  }
}

export class MgrHeadBorder extends LookPage<changeappearance3UI, TplPortBorder> {
  static getMe = once(() => new MgrHeadBorder(changeappearance3UI, { father: 's_FeatureMgr', box: 'boxContent', index: 1 }));
  protected override readonly setting = 'headframeid';
  /** Those that he owns, with the time at which they run out. */
  readonly #owned = new Map<number, number>();

  override on = this.msgs({
    '2.69': ({ infos }) => {
      // A frame without expireT is kept with 0, whatever count came with it. Frames that a message
      // doesn't name stay as they were.
      for (const { id, cnt } of infos) this.#owned.set(id, row(TplPortBorder, { id })?.expireT ? cnt : 0);
      this.Redraw();
    },
    '2.27': () => this.Redraw(),
    UIE_Feature: () => this.Redraw(),
  });
  override tap = this.taps({
    btnChange: () => {
      // A frame that he lacks leads to where it can be got, or has its description told if there
      // is no such way.
      const { chosen } = this;
      if (!chosen) FlowTextUtils.messageLocal('请选择头像框');
      else if (this.isActive(chosen.id)) this.wear(chosen);
      else (GameAction.way(chosen.action) ?? (() => FlowTextUtils.message(chosen.desc)))();
    },
  });
  override MgrInit() {
    // His own frames are read anew from the map at each call, while those of a shown player come
    // from the information sent about that player.
    AttrUtils.bindFuncExt('hero', () => frameAttrs(this.#owned));
    AttrUtils.bindFuncExt('shownHero', (_, { displayInfo } = {}) =>
      frameAttrs((displayInfo?.headframeinfos ?? []).map(({ id, cnt }) => [id, cnt])),
    );
  }
  /** Everybody has the plain one. */
  isActive(id: number) {
    // Being in the map is not enough: a frame whose time has run out stays there but no longer
    // counts as active. Frame 0 needs no entry at all.
    const ends = this.#owned.get(id);
    const tpl = row(TplPortBorder, { id });
    return id === 0 || (ends !== undefined && tpl !== undefined && left(tpl, ends) > 0);
  }
  /**
   * 0 stands both for a frame without an end and for one that he doesn't own, so isActive has to
   * tell them apart.
   */
  GetExpireTime(id: number) {
    return this.#owned.get(id) ?? 0;
  }
  protected override get all() {
    const listed = rows(TplPortBorder).filter((tpl) => isListed(tpl, this.isActive(tpl.id)));
    // False comes before true: first the worn frame, then the other active ones, then the rest,
    // each group by sortIndex.
    return sorted(
      listed,
      ({ id }) => id !== this.current,
      ({ id }) => !this.isActive(id),
      ({ sortIndex }) => sortIndex,
    );
  }
  override isOpen4Me({ id }: TplPortBorder) {
    return this.isActive(id);
  }
  /**
   * A frame that is not in the map is either not yet won or, with id 0, the plain one that lasts
   * for ever. An owned one is then permanent, run out, or counted down.
   */
  #time(tpl: TplPortBorder) {
    const ends = this.#owned.get(tpl.id);
    const secs = left(tpl, ends ?? 0);
    if (ends === undefined) return LT(tpl.id ? '未获得#100651' : '永久#100650');
    if (!tpl.expireT || secs <= 0) return LT(tpl.expireT ? '已过期' : '永久#100650');
    // Above a day it shows days and hours, below that hours and minutes. The seconds are
    // multiplied because lengthText takes milliseconds.
    return lengthText(LT(secs > DAY ? '[day]天[hh]小时#101429' : '[hour]小时[mm]分钟'), 1000 * secs);
  }
  override DrawUI() {
    const { ui, chosen } = this;
    const worn = chosen?.id === this.current;
    const active = chosen !== undefined && this.isActive(chosen.id);
    SexKind.SetIconByHead(ui.imgIcon);
    FeatureUtils.setCosPortBorder(ui.imgBorder, chosen?.id);
    ui.labelName.text = chosen?.name ?? '';
    ui.labRestT.text = chosen ? this.#time(chosen) : '';
    ui.labDesc.html = chosen?.desc ?? '';
    ui.listAttr.array = chosen?.attr ?? [];
    // The list and the note for a frame without attributes take turns; exactly one of them is
    // visible.
    ui.listAttr.visible = ui.listAttr.array.length > 0;
    ui.labNil.visible = !ui.listAttr.visible;
    ui.listBorder.array = this.listed;
    // A frame that isn't active keeps the button while it has an action to go to; without one
    // there is nothing left to press for.
    ui.btnChange.disabled = worn || (!active && !chosen?.action);
    ui.btnChange.label = LT(worn ? '使用中' : active ? '更换' : chosen?.action ? '前往#100265' : '已结束');
  }
}
cell('RTPlayerBorder', (k, { tpl, open, chosen, choose }, self) => {
  FeatureUtils.setCosPortBorder(k.imgBorder, tpl.id);
  k.imgBorder.gray = !open;
  k.labName.text = tpl.name;
  k.imgMask.visible = chosen;
  // The tap is set with each drawing, since choose belongs to the record that the cell shows at
  // that time.
  self.tap = choose;
});
