// Those who wait beside the field, and how they come in.
import type { zhandouUI } from '#gen/ui';
import { combatTimer } from '../../engine/clock.ts';
import { type RecordCret, RecordRole } from '../../logic/role/RecordCret.ts';
import type { BattleShow } from './BattleShow.ts';
import type { Performer } from './plan/cues.ts';
import type { RTFightStage } from './RTFightStage.ts';
import { put } from './SkillEffects.ts';

/** Milliseconds from the call until each thing happens. */
const AT = { leaves: 200, gone: 450, gate: 450, steps: 650 };
/** Then he walks. */
const WALKS = 700;
const LEAVES = 1170;
const GATE = { front: 1171, back: 1172, behind: 100, up: 150 };

export class Reserves implements Performer {
  /** Assist heroes and backups, by their ids. */
  readonly units = new Map<number, RecordCret>();
  #backups: readonly RecordCret[] = [];
  readonly #sides;

  constructor(
    ui: zhandouUI,
    readonly show: BattleShow,
  ) {
    this.#sides = [
      { box: ui.boxZhuzhanL, icon: ui.imgAstL, panel: ui.imgMyAlters, list: ui.listMyAlters, call: 1173, x: 350 },
      { box: ui.boxZhuzhanR, icon: ui.imgAstR, panel: ui.imgFoeAlters, list: ui.listFoeAlters, call: 1174, x: 400 },
    ] as const;
  }
  draw(assists: readonly RecordCret[], backups: readonly RecordCret[]) {
    this.units.clear();
    for (const unit of [...assists, ...backups]) this.units.set(unit.tmpID, unit);
    this.#backups = backups;
    for (const [n, { box, icon, panel, list }] of this.#sides.entries()) {
      const own = (unit: RecordCret) => unit instanceof RecordRole === !n;
      const assist = assists.findLast(own);
      box.visible = assist !== undefined;
      icon.skin = assist?.GetLBObj()?.icon ?? '';
      list.array = backups.filter(own);
      panel.visible = backups.some(own);
    }
  }
  clear() {
    combatTimer.clear(this);
    this.draw([], []);
  }

  /** Everybody is seen and holds still, while he leaves his picture and steps out of a gate of light. */
  CretIn(slot: RTFightStage) {
    const { show } = this;
    const { root, cret } = slot;
    const { box, icon, panel, call, x } = this.#sides[slot.isFoe ? 1 : 0];
    const layer = show.ui.boxHighEffLayer;
    const waited = cret && this.#backups.includes(cret) ? panel : icon;
    const at = (ms: number, run: () => void) => combatTimer.once(ms, this, run);
    show.light([...show.slots.keys()], show.ui.imgFuryMask.visible);
    for (const other of show.slots.values()) if (other !== slot) other.model?.halt(true);
    root.visible = false;
    put(layer, call, [x, layer.height / 2]);
    at(AT.leaves, () => put(layer, LEAVES, layer.fromStage(...waited.toStage(waited.width / 2, waited.height / 2))));
    if (waited === icon) at(AT.gone, () => (box.visible = false));
    at(AT.gate, () => {
      put(show.ui.boxLowEffLayer, GATE.back, slot.spotIn(layer, -GATE.behind, -GATE.up), slot.facing);
      put(layer, GATE.front, slot.spotIn(layer, -GATE.behind, -GATE.up), slot.facing);
    });
    at(AT.steps, () => slot.walkIn(GATE.behind, WALKS));
  }
  /** He stands in his place, however much time has passed at once. */
  backOK({ who }: { who: number }) {
    const { show } = this;
    const slot = show.slots.get(who);
    combatTimer.clear(this);
    show.brighten();
    for (const other of show.slots.values()) other.model?.halt(false);
    slot?.recoverStagePos();
    if (slot?.cret && !this.#backups.includes(slot.cret)) this.#sides[slot.isFoe ? 1 : 0].box.visible = false;
    this.EndStep();
  }
  /** The backups' pictures tell who fights and who has fallen. */
  EndStep() {
    if (this.#backups.length) for (const { list } of this.#sides) list.refresh();
  }
}
