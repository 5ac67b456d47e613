// Icons of events and offers in the boxes of the home screen.
import type { TplBtnPos } from '#gen/tables';
import { type Box, type Button, GlobalData, type Label, LoginDefine, openEntry } from '#kit';

interface Icon {
  row: TplBtnPos;
  button: Button;
  box: Box;
}
/** Whoever wants to see an icon; a tap on it opens the window that asked for it last. */
interface Asker {
  TurnOn?(): unknown;
}
/** The edition for shops that forbid events has only these. */
const REDUCED = '1',
  ALWAYS = [1, 2];
const SIZE = 84;

/** Shows each icon while somebody wants it and the player is far enough, in the order of its row. */
export class Icons {
  #askers = new Map<number, Set<Asker>>();
  #icons = new Map<number, Icon>();

  /** May come long before there is a screen to show the icon on. */
  ask(id: number, show: boolean, asker: Asker) {
    const askers = this.#askers.get(id) ?? new Set<Asker>();
    if (show) askers.add(asker);
    else askers.delete(asker);
    this.#askers.set(id, askers);
    this.update();
  }
  register(row: TplBtnPos, button: Button, box: Box) {
    if (LoginDefine.s_VarsionType === REDUCED && !ALWAYS.includes(row.id)) return;
    Object.assign(button, { look: 'badge', size: 20, wordsAt: undefined, width: SIZE, height: SIZE, visible: true });
    button.remove();
    button.tap = () => openEntry(button.name, button.label, [...(this.#askers.get(row.id) ?? [])].findLast((a) => a.TurnOn)?.TurnOn);
    this.#icons.set(row.id, { row, button, box });
  }
  update() {
    for (const icon of this.#icons.values()) {
      const { row, button, box } = icon,
        wanted = this.#askers.get(row.id)?.size && GlobalData.MyLev() >= row.level && GlobalData.VipLev >= row.vip;
      if (!wanted) button.remove();
      else if (button.parent !== box) box.add(button, this.#placeOf(icon));
    }
  }
  #placeOf({ row, box }: Icon) {
    const later = new Set<unknown>([...this.#icons.values()].filter((i) => i.row.order > row.order).map((i) => i.button)),
      at = box.children.findIndex((child) => later.has(child));
    return at < 0 ? box.children.length : at;
  }
}
/** Writes how long something lasts below its icon. */
export function timeBelow(label: Label) {
  Object.assign(label, { x: -8, y: SIZE - 4, width: SIZE + 16, height: 24, color: '#fff6e3' });
  label.font = { ...label.font, size: 18, align: 'center' };
}
