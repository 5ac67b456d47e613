// The tab of an event that sells packs for money, which a column of its first line names.
import type { TplActivitySub } from '#gen/tables';
import type { Scene } from '../../engine/scene.ts';
import { MgrActBase } from './MgrActBase.ts';
import { type Pack, packsIn, soldLast } from './packs.ts';

interface Parts {
  listRwds: { array: readonly Pack[] };
}
export class PackTab extends MgrActBase<Parts> {
  constructor(
    scene: Scene<Parts>,
    readonly packs: (line: TplActivitySub) => string,
  ) {
    super(scene);
  }
  override onOpen = this.whileOpen({ lecgiftchange: () => this.Redraw() });
  override RedDot() {}
  override DrawUI() {
    const [line] = this.act.lines;
    this.ui.listRwds.array = soldLast(packsIn(line && this.packs(line)));
  }
}
