// All that is seen of a fight, put together: each part shows the cues that concern it.
import type { zhandouUI } from '#gen/ui';
import { GlobalRef } from '#refs';
import { combatTimer } from '../../engine/clock.ts';
import type { Node } from '../../engine/node.ts';
import { set } from '../../engine/set.ts';
import type { RecordCret } from '../../logic/role/RecordCret.ts';
import { ResUtils } from '../effects/ResUtils.ts';
import { Banners } from './Banners.ts';
import { BattleShow, CreateObjSingle } from './BattleShow.ts';
import { FieldHead } from './FieldHead.ts';
import type { FProcMgr } from './FProcMgr.ts';
import { LordSkills } from './LordSkills.ts';
import { type Cue, type Performer, perform } from './plan/cues.ts';
import { SLOTS } from './plan/troops.ts';
import { Reserves } from './Reserves.ts';

const BEGINS = '11034';
const UNVEILS = 600;

export class Field implements Performer {
  readonly show: BattleShow;
  readonly head: FieldHead;
  readonly reserves: Reserves;
  readonly #lords: LordSkills;
  readonly #banners: Banners;
  readonly #parts: readonly Performer[];

  /** With `hideFoeLord`, nothing is seen of the right side's lord. */
  constructor(
    readonly ui: zhandouUI,
    readonly owner: FProcMgr,
    readonly hideFoeLord: boolean,
  ) {
    this.show = new BattleShow(ui);
    this.head = new FieldHead(ui);
    this.reserves = new Reserves(ui, this.show);
    this.#lords = new LordSkills(ui);
    this.#banners = new Banners(ui, owner);
    // The field is one of its own parts, so `DrawRound`, `UpdateHP` and `changeRole` below receive
    // cues the same way as the reserves, lords and banners. `show` is not listed because `play`
    // calls it directly, ahead of the others.
    this.#parts = [this, this.reserves, this.#lords, this.#banners];
    ui.boxRelicStageMy.visible = ui.boxFightStartEff.visible = ui.boxRsEff1.visible = true;
    ui.boxRelicStageFoe.visible = !hideFoeLord;
    this.clear();
  }
  play(cue: Cue) {
    this.show.play(cue);
    for (const part of this.#parts) perform(part, cue);
  }
  /** After a loading screen the field comes out of the dark. */
  unveil(veiled: boolean) {
    const { imgFightStartMask: veil } = this.ui;
    set(veil, { visible: veiled, alpha: 1 });
    // The fade runs on the veil, not on the manager, so `clear` has to stop it separately before
    // it hides the veil.
    if (veiled) combatTimer.tween<Node>(veil, { alpha: 0 }, UNVEILS, { done: () => (veil.visible = false) });
  }
  /** Everybody takes his place, or waits beside the field. */
  DrawObjs() {
    const { ui, owner, show } = this;
    const { all, backups } = owner.troops;
    // Units are created for everyone but the lords, including those set aside: they get no slot
    // yet, but the reserves need them.
    const units = new Map<number, RecordCret>();
    for (const troop of all.values())
      if (!troop.lord) units.set(troop.id, CreateObjSingle(troop.card));
      else {
        show.attachLord(troop, troop.left ? ui.boxRelicStageMy : ui.boxRelicStageFoe);
        if (troop.left || !this.hideFoeLord) this.#lords.DrawObjRS(troop);
      }
    // Placing goes through the owner, so a mode that overrides `RebureObj` also sees the units
    // that stand here from the start.
    for (const [id, unit] of units) if (!all.get(id)?.aside) owner.RebureObj(unit);
    const waiting = backups.flatMap(({ id }) => units.get(id) ?? []);
    // A backup can also have an index from `SLOTS` upwards; leaving out `waiting` keeps him from
    // being handed over twice.
    const assists = [...units.values()].filter((unit) => unit.index >= SLOTS && !waiting.includes(unit));
    this.reserves.draw(assists, waiting);
    this.DrawCampFmt();
    this.drawBoss();
    if (owner.isOpen) ResUtils.playBtnEff(ui.boxFightStartEff, BEGINS);
  }
  DrawCampFmt() {
    // Left comes first, as in the sides of `FieldHead`. A slot without a unit adds nothing.
    this.head.DrawCampFmt([this.show.left, this.show.right].map((slots) => slots.flatMap((slot) => slot.cret ?? [])));
  }
  clear() {
    const { ui } = this;
    for (const part of [this.show, this.head, this.reserves, this.#lords, this.#banners]) part.clear();
    ui.boxFightStartEff.destroyAll();
    combatTimer.stop(ui.imgFightStartMask);
    this.unveil(false);
    // This comes after the parts are cleared, since the camps are read from the slots.
    this.DrawCampFmt();
  }

  DrawRound({ round }: Cue<'DrawRound'>) {
    this.head.DrawRound(round, this.owner.maxRound);
  }
  drawBoss() {
    for (const who of this.show.slots.keys()) this.UpdateHP({ who });
  }
  /** What is left of a boss stands above the field. */
  UpdateHP({ who }: { who: number }) {
    const unit = this.show.slots.get(who)?.cret;
    const tpl = unit?.GetLBObj();
    // `Number` matters where the column holds text: '0' would count as true by itself. While the
    // view is closed nothing is drawn; `Opened` catches up through `drawBoss`.
    if (unit && tpl && 'showHurtDmg' in tpl && Number(tpl.showHurtDmg) && this.owner.isOpen)
      GlobalRef.s_Combat?.UpdateTarHP(unit.curHP, unit.maxHP);
  }
  changeRole({ who, index }: Cue<'changeRole'>) {
    const unit = this.reserves.units.get(who);
    if (!unit) return;
    // The index must be new before `DrawCampFmt` runs, which passes it on as the position. The
    // `true` below sends him in through the reserves instead of `walkIn`.
    unit.index = index;
    this.owner.RebureObj(unit, true);
    this.DrawCampFmt();
    this.UpdateHP({ who });
  }
}
