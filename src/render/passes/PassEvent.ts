// The event that a pass belongs to: whether it runs, until when, and what its points cost.
import type { Panel } from '#refs';
import { ResTypeEm } from '../../define/ResTypeEm.ts';
import { raise } from '../../frame/hub.ts';
import { serverTime } from '../../logic/serverTime.ts';
import { ActEntry, take } from '../activity/ActEntry.ts';
import { ActWindow } from '../activity/ActWindow.ts';
import type { PointSale } from './PassPage.ts';

/**
 * Until an entry has its detail the getters give harmless values: no sale, and an end that is now.
 * Message 28.22 is offered to the entry, and passChanged, on which PassPage redraws, goes out only
 * if the entry accepts it.
 */
export class PassEvent extends ActWindow {
  #act: ActEntry | undefined;
  constructor(
    big: number,
    readonly kind: number,
    /** Its icon on the home screen opens the pass. */
    icon?: { id: number; opens: () => Panel },
  ) {
    super(undefined, { big: [big], dot: 'NONE', ...(icon && { icon: icon.id }) });
    if (icon) this.TurnOn = () => icon.opens().TurnOn();
  }
  override on = this.msgs({
    '28.22': (b) => this.#act?.take(b) && raise('passChanged'),
  });
  protected override announced() {
    if (this.opened) this.ask(this.hub.big);
    raise('passChanged');
  }
  protected override changed() {
    const tpl = this.events.find(({ tpl: { subType } }) => subType === this.kind)?.tpl;
    // The entry is replaced only when the row is another one, so a repeated change keeps the
    // detail it holds. With no event of this kind it becomes undefined.
    if (tpl !== this.#act?.tpl) this.#act = tpl && new ActEntry(tpl);
    this.#act?.ask();
  }
  get name() {
    return this.#act?.tpl.name ?? '';
  }
  get picture() {
    return this.#act?.tpl.picRes ?? '';
  }
  get ends() {
    // What is left is divided by 1000 to fit the seconds of the clock: 90000 left ends at now +
    // 90.
    return serverTime.now + (this.#act?.detail ? this.#act.left / 1000 : 0);
  }
  get sale(): PointSale | undefined {
    const line = this.#act?.detail && this.#act.lines[0];
    const item = line?.rwd0[0];
    if (!line || !item) return undefined;
    return {
      price: { coinType: ResTypeEm.RTE_YB, cost: line.param1 },
      points: item,
      buy: () => take(line),
    };
  }
}
