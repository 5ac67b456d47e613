// A bubble beside the manual's button.
import { shouceBubbleUI } from '#gen/ui';
import { device, FunctionID, GlobalRef, LoginDefine, MgrCmn, once, richText, sorted } from '#kit';
import type { Entry } from './entries.ts';

const GAP = 4;
/**
 * The login id is part of the key, so players who share a device keep separate lists.
 */
const key = () => `${LoginDefine.s_LoginOnlyID}_${FunctionID.FID_ShouCe}`;
/** Functions that this player was pointed at before. */
function seen(): readonly unknown[] {
  // Whatever else lies in the storage, or nothing at all, counts as an empty list.
  const kept = device.storage.get(key());
  return typeof kept === 'object' && kept && 'clickarr' in kept && Array.isArray(kept.clickarr) ? kept.clickarr : [];
}

/** Points at the function that has opened last, until the player has looked at it. */
export class BubbleShouce extends MgrCmn<shouceBubbleUI> {
  static getMe = once(() => new BubbleShouce(shouceBubbleUI));
  #open: readonly number[] = [];
  #news: Entry | undefined;

  override on = this.msgs({ HomeReady: () => GlobalRef.sys_guide.opSysBubble() });
  override tap = this.taps({
    btnBub: () => {
      const fun = this.#news?.tpl.funId ?? 0;
      // Marks all open functions and not just the one named, so the bubble does not go on to the
      // older ones.
      this.saw(this.#open);
      this.TurnOff();
      GlobalRef.sys_guide.open(fun);
    },
  });
  saw(functions: readonly number[]) {
    device.storage.set(key(), { clickarr: [...new Set([...seen(), ...functions])] });
  }
  open(entries: readonly Entry[]) {
    const home = GlobalRef.s_HDEntry.view;
    const known = seen();
    const open = entries.filter((e) => e.isOpen);
    this.#open = open.map((e) => e.tpl.funId);
    // Among the open functions not seen yet, the highest dwOpenLevel wins, and a missing one
    // counts as 0. With levels 10, 20 and 30, of which 30 is known, it is 20.
    [this.#news] = sorted(
      open.filter((e) => !known.includes(e.tpl.funId)),
      ({ fun }) => -(fun?.dwOpenLevel ?? 0),
    );
    if (!this.#news || !home) return this.TurnOff();
    this.cfg = { uiStage: home.ui.boxLDV, fixUI: true };
    if (this.isOpen) this.Redraw();
    else this.TurnOn();
  }
  /** The menus that it stands beside fold or unfold. */
  Vis(visible: boolean) {
    if (this.view) this.ui.btnBubble.visible = visible;
  }
  override DrawUI() {
    const { btnSysGuide } = GlobalRef.s_HDEntry.view?.ui ?? {};
    const { btnBubble, htmltip } = this.ui;
    htmltip.html = richText('新功能「&0&」已开启，快来看看吧', this.#news?.fun?.funcName ?? '');
    // Stands to the left of the button, level with its middle: for a button at y 100 and 80 high,
    // a bubble 60 high gets y 110.
    if (btnSysGuide) this.standAt(btnSysGuide.x - btnBubble.width - GAP, btnSysGuide.y + (btnSysGuide.height - btnBubble.height) / 2);
  }
}
