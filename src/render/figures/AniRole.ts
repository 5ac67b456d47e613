// The body of a figure: skeletons on top of each other, which do the same at the same time.
import type { TblModelConfig } from '#gen/tables';
import { combatTimer } from '../../engine/clock.ts';
import type { Filter } from '../../engine/filters.ts';
import { Node } from '../../engine/node.ts';
import { ColorDyeAide } from '../../utils/ColorDyeAide.ts';
import { logger } from '../../utils/log/Logger.ts';
import { VQFilter } from '../effects/VQFilter.ts';
import { AnimateDollWarbeamEff, AniRoleUnit, timeOf } from './AniRoleUnit.ts';
import { MotionConfig } from './MotionConfig.ts';

/** The part that tells when a motion is over. */
const BODY = '0';
/** Effects around the figure: they play on, whatever it does. */
const EFFECTS = ['2', '5'];
const FLASH = 200;
/** For motions of which the tables tell no length; for some, such as walking, they have no column. */
const USUAL = 400;
/** What was missed already: a figure that walks would miss it at each step. */
const missed = new Set<string>();

/** Tells `MComp` when a motion that plays once is over. */
export class AniRole extends Node {
  motion = '';
  loop = true;
  /** Milliseconds of a round of the motion. */
  cycleTime = 0;
  /** Whoever has the figure move sets `cycleTime` himself. */
  cusCycle = false;
  config: TblModelConfig | undefined;
  #units = new Map<string, AniRoleUnit>();
  #dye: Filter | undefined;
  #lit = false;
  #white = false;

  /** Gives a part another model, or with "0" takes it away. */
  ChangeUnitByName(name: string, model: string) {
    const old = this.#units.get(name);
    if (isNone(model)) {
      old?.dispose();
      this.#units.delete(name);
      return;
    }
    const unit = old ?? this.#add(name);
    unit.resID = model;
  }
  Change(motion: string, loop: boolean, force = false) {
    if (motion === this.motion && loop === this.loop && !force) return;
    [this.motion, this.loop] = [motion, loop];
    if (!this.cusCycle && !motion.includes(MotionConfig.FLOAT)) this.cycleTime = this.GetActTime(motion);
    if (motion === MotionConfig.BEATEN) this.#flash();
    for (const [name, unit] of this.#units) this.#play(name, unit, force);
  }
  /** Takes over the lengths of another model's motions. */
  SetCfg(config: TblModelConfig) {
    this.config = config;
    this.cycleTime = this.GetActTime(this.motion);
    for (const [name, unit] of this.#units) this.#play(name, unit, false);
  }
  /** How many milliseconds a motion takes. */
  GetActTime(motion: string) {
    if (!motion || motion === '0') return 0;
    const time = timeOf(this.config, motion);
    if (time) return time;
    const { config } = this;
    const name = `${config?.id}:${motion}`;
    if (config && motion in config && !missed.has(name)) {
      missed.add(name);
      logger.error(`AniRole 没有找到act数据当执行 GetActTime ${name}`);
    }
    return USUAL;
  }
  GetAniYifu() {
    return this.#units.get(BODY);
  }
  IsMotionComp() {
    return this.GetAniYifu()?.IsMotionEnd ?? true;
  }
  pause() {
    for (const unit of this.#units.values()) unit.ExtPause = true;
  }
  resume() {
    for (const unit of this.#units.values()) unit.ExtPause = false;
  }
  /** A colour by its number, 0 for its own. */
  dye(kind: number) {
    this.#dye = ColorDyeAide.GetCFilter(kind);
    this.#tint();
  }
  /** Brighter than the others. */
  set lit(on: boolean) {
    this.#lit = on;
    this.#tint();
  }

  #add(name: string) {
    const unit = EFFECTS.includes(name) ? new AnimateDollWarbeamEff() : new AniRoleUnit();
    this.#units.set(name, unit);
    if (name === BODY) unit.on('MComp', (motion) => this.emit('MComp', motion));
    if (this.motion) this.#play(name, unit, false);
    return this.add(unit, name === BODY ? 0 : undefined);
  }
  #play(name: string, unit: AniRoleUnit, force: boolean) {
    if (EFFECTS.includes(name)) return unit.Change(MotionConfig.EFF, true, force);
    unit.circleT = this.cycleTime;
    unit.Change(this.motion, this.loop, force);
  }
  /** Whoever is hit turns white for a moment. */
  #flash() {
    this.#white = true;
    this.#tint();
    combatTimer.once(FLASH, this, this.#fade);
  }
  #fade = () => {
    this.#white = false;
    this.#tint();
  };
  #tint() {
    const all = [this.#dye, this.#lit && VQFilter.GetNoBrightFilter(), this.#white && VQFilter.s_BaiFilter].filter((f) => !!f);
    this.filters = all.length ? all : undefined;
  }
}
export const isNone = (model: string | number) => ['', '0', '0-0'].includes(String(model));
