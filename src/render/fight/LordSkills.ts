// The skills that the lords have chosen, which of them rest, and the strength that each side has for them.
import { TblSkill, TplRelicSkill } from '#gen/tables';
import type { zhandouUI } from '#gen/ui';
import { row } from '../../tables/rows.ts';
import { ResUtils } from '../effects/ResUtils.ts';
import { type LordSkill, playEff } from './cells.ts';
import type { Cue, Performer } from './plan/cues.ts';
import type { Troop } from './plan/troops.ts';
import { FULL_ENERGY } from './RTFightStage.ts';

/** The rank with which a lord gets each of his four places. */
const _lockRs = ['1阶', '2阶', '3阶', '4阶'];
const FIRE = '11004';

/**
 * Cues change the round, the lords or their casts, and #draw then builds the lists anew from
 * these, so no cell keeps a state of its own.
 */
export class LordSkills implements Performer {
  /**
   * The round last told by DrawRound. Casts are stamped with it, so a round's cue has to come
   * before the casts made in it.
   */
  #round = 0;
  /**
   * Left is 0 and right is 1, the same index that each lord keeps as `side`.
   */
  readonly #sides;
  /** By the lord's unit: his side, his skills, and the rounds in which he last cast them. */
  #lords = new Map<number, { side: 0 | 1; skills: readonly LordSkill[]; casts: Map<number, number> }>();

  constructor({ boxRs1, boxRs2, listRS1, listRS2, labEnergy1, labEnergy2, imgFire, imgFire2, progMyEnergy, progFoeEnergy }: zhandouUI) {
    this.#sides = [
      { box: boxRs1, list: listRS1, vitality: labEnergy1, fire: imgFire, energy: progMyEnergy },
      { box: boxRs2, list: listRS2, vitality: labEnergy2, fire: imgFire2, energy: progFoeEnergy },
    ] as const;
    progMyEnergy.skin = progFoeEnergy.skin = 'energy';
  }
  DrawObjRS({ id, left, card }: Troop) {
    const side = left ? 0 : 1;
    const { box, fire } = this.#sides[side];
    // A place without a usable skill keeps its lock text, so there are four entries whatever
    // `castorder` holds.
    this.#lords.set(id, { side, skills: _lockRs.map((lock, n) => chosen(card.castorder[n]) ?? { lock }), casts: new Map() });
    box.visible = true;
    ResUtils.playBtnEff(fire, FIRE, 'texiao', true);
    this.#draw();
  }
  clear() {
    this.#round = 0;
    this.#lords.clear();
    for (const { box, fire, vitality, energy } of this.#sides) {
      box.visible = false;
      vitality.text = '';
      energy.value = 0;
      fire.destroyAll();
    }
  }

  DrawRound({ round }: Cue<'DrawRound'>) {
    this.#round = round;
    this.#draw();
  }
  DrawVitality({ left, right }: Cue<'DrawVitality'>) {
    this.#sides[0].vitality.text = String(left);
    this.#sides[1].vitality.text = String(right);
  }
  UpdateEng({ who, energy }: Cue<'UpdateEng'>) {
    const lord = this.#lords.get(who);
    // Units that are no lords are passed over. An energy of 2,500 fills a quarter of the bar.
    if (lord) this.#sides[lord.side].energy.value = energy / FULL_ENERGY;
  }
  castRSSkillRount({ who, skill }: Cue<'castRSSkillRount'>) {
    const lord = this.#lords.get(who);
    if (!lord) return;
    lord.casts.set(skill.id, this.#round);
    this.#draw();
    // Cells and skills share their index, as #draw leaves no place out. A skill not found gives
    // -1, hence no cell and no effect.
    const cell = this.#sides[lord.side].list.cells[lord.skills.findIndex((slot) => 'skill' in slot && slot.skill.id === skill.id)];
    if (cell?.stage) playEff(cell);
  }
  #draw() {
    for (const { side, skills, casts } of this.#lords.values())
      this.#sides[side].list.array = skills.map((slot) => {
        const cast = 'skill' in slot && casts.get(slot.skill.id);
        // Cast in round 3 with a `cd` of 2, it rests 2, then 1 in round 4, and 0 from round 5 on.
        return cast ? { ...slot, rests: Math.max(0, cast + slot.skill.cd - this.#round) } : slot;
      });
  }
}
/**
 * An id of 0, or a missing row or level, gives undefined, which the caller turns into a locked
 * place.
 */
function chosen(id = 0): LordSkill | undefined {
  const rsTpl = id ? row(TplRelicSkill, id) : undefined;
  const [skillID = 0, level = 1] = rsTpl?.skillInfo ?? [];
  // A `skillID` of 0 would come through as 0 without the last part.
  const skill = (skillID && row(TblSkill, skillID)?.[level]) || undefined;
  return rsTpl && skill && { rsTpl, skill, rests: 0 };
}
