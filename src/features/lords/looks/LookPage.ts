// The window in which the player chooses how others see him, and what its pages have in common: a list of which he uses one.
import type { TplFeature } from '#gen/tables';
import { changeappearancezhuUI } from '#gen/ui';
import { cell, FeatureUtils, GlobalRef, once, showHead, TabFrame, TabPage } from '#kit';
import { heroOf, SKIN } from './looks.ts';

export class ManagerFeature extends TabFrame<changeappearancezhuUI> {
  static getMe = once(() => new ManagerFeature(changeappearancezhuUI, 'tabFeature'));
}
export interface Listed<T> {
  tpl: T;
  open: boolean;
  chosen: boolean;
  choose(): void;
}
export abstract class LookPage<U extends object, T extends { id: number }> extends TabPage<U> {
  #chosen = 0;
  /** The player's setting that holds it. */
  protected abstract readonly setting: string;
  /** As they are listed. */
  protected abstract get all(): readonly T[];
  abstract isOpen4Me(tpl: T): boolean;

  /** The one that he uses. */
  get current() {
    return GlobalRef.s_RoleCfgMgr.getSetting(this.setting);
  }
  get chosen(): T | undefined {
    return this.all.find(({ id }) => id === this.#chosen) ?? this.all[0];
  }
  protected get listed(): Listed<T>[] {
    const { chosen } = this;
    return this.all.map((tpl) => ({ tpl, open: this.isOpen4Me(tpl), chosen: tpl === chosen, choose: () => this.choose(tpl) }));
  }
  protected choose(tpl: T) {
    this.#chosen = tpl.id;
    this.Redraw();
  }
  override BeforeTurnOn() {
    this.#chosen = this.current;
  }
  protected wear({ id }: T) {
    GlobalRef.s_RoleCfgMgr.changeSetting(this.setting, id);
    ManagerFeature.getMe().TurnOff();
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    LookCell: Listed<TplFeature> & { head?: boolean };
  }
}
cell('LookCell', (k, { tpl, open, chosen, choose, head }, self) => {
  if (head) FeatureUtils.setHeadIcon(k.icon, tpl.id);
  else showHead(k.icon, (tpl.type !== SKIN && heroOf(tpl)?.icon) || tpl.headFrame);
  k.icon.gray = k.whd.visible = !open;
  k.imgMask.visible = chosen;
  k.name.text = tpl.ShowName;
  self.tap = choose;
});
