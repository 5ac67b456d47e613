// Pellets: each kind raises one attribute for good, as often as the table allows.
import { peiyangUI } from '#gen/ui';
import { type IdCount, LT, lacks, once, playEff, TipsCmn } from '#kit';

/** Whoever eats them: a hero, or the lords' mounts. */
interface Eater {
  title: string;
  words: string;
  eaten(): readonly IdCount[];
  limits(): readonly IdCount[];
  /** What one of a kind adds to its attribute. */
  gain(kind: number): number;
  item: number;
  eat(): void;
}
const counts = (eaten: readonly IdCount[]) => new Map(eaten.map(({ id, cnt }) => [id, cnt]));
/** Whether any kind can still be eaten. */
export function hasRoom(eaten: readonly IdCount[], limits: readonly IdCount[]) {
  const had = counts(eaten);
  return limits.some(({ id, cnt }) => (had.get(id) ?? 0) < cnt);
}

export class PelletPanel extends TipsCmn<peiyangUI, Eater> {
  static getMe = once(() => new PelletPanel(peiyangUI));
  override onOpen = this.whileOpen({
    itemCmdUpdateBagItem: () => this.Redraw(),
    'EntityEvent.RIDE_PELLET_RES': () => this.Redraw(),
    '3.46': () => this.Redraw(),
  });
  override tap = this.taps({ btnUse: this.action(({ item: itemID, eat }) => lacks({ itemID, cost: 1 }) || eat()) });

  override BeforeTurnOn() {
    this.ui.listAttrs.array = [];
  }
  override Draw({ title, words, item, ...eater }: Eater) {
    const { ui } = this;
    const had = counts(eater.eaten());
    const rows = eater.limits().flatMap(({ id: type, cnt }) => {
      const each = eater.gain(type);
      return cnt ? [{ type, value: (had.get(type) ?? 0) * each, max: cnt * each, useLabName: true }] : [];
    });
    const full = rows.length > 0 && !hasRoom(eater.eaten(), eater.limits());
    const before = ui.listAttrs.array;
    ui.labTitle.text = title;
    ui.htmlDesc.html = words;
    ui.boxCost.dataSource = { itemID: item, cost: 1 };
    ui.boxCost.visible = rows.length > 0 && !full;
    ui.btnUse.visible = rows.length > 0;
    ui.btnUse.label = full ? '已服满' : LT('使用');
    ui.btnUse.disabled = full;
    if (rows.length !== before.length) ui.listAttrs.array = rows;
    else
      for (const [n, bar] of ui.listAttrs.cells.entries()) if (rows[n] && rows[n].value !== before[n]?.value) playEff(bar, rows[n].value); // it grows before the player's eyes
  }
}
