// The player chooses two skills: for a recast, or for the rune that he wishes for.
import { TplRuneSkill } from '#gen/tables';
import { fuwen3UI } from '#gen/ui';
import { cell, EntitySkill, FlowTextUtils, GlobalRef, LT, once, rows, set, TipsCmn, tellHeld } from '#kit';

/**
 * What the opener hands over, kept as m_Data while the window is open. The order of the two flags
 * in raised is that of the places in #chosen: flag 0 belongs to imgSkill1 and flag 1 to imgSkill2.
 * The window closes before done is called, and done gets exactly two skills in the order of their
 * places.
 */
interface Choosing {
  /** Which of the two gains a level by the rune. */
  raised: readonly [boolean, boolean];
  done: (chosen: readonly TplRuneSkill[]) => void;
}
declare module '#gen/ui' {
  interface CellRecords {
    SelectRuneBox: { skill: TplRuneSkill; chosen: boolean };
  }
}
const TWO = 2;
/** A skill as the rune would have it. */
export const raisedSkill = ({ id, lev }: TplRuneSkill, raised = false) => new EntitySkill(id, lev + Number(raised));
/**
 * Shows the skill at its own level, even where the chosen place would raise it; without baseInfo
 * nothing opens.
 */
const tell = (skill: TplRuneSkill) => {
  const { baseInfo } = raisedSkill(skill);
  if (baseInfo) GlobalRef.SkillTips.open({ baseInfo, act: true });
};
cell('SelectRuneBox', (k, { skill, chosen }) => {
  const { baseInfo } = raisedSkill(skill);
  set(k.ctn, { skin: baseInfo?.resID ?? '', about: { quality: baseInfo?.quality } });
  k.name.text = baseInfo?.name ?? '';
  k.state.visible = chosen;
});

export class ManagerRuneSkill extends TipsCmn<fuwen3UI, Choosing> {
  static getMe = once(() => new ManagerRuneSkill(fuwen3UI));
  /** By their places: one may be empty. */
  #chosen: (TplRuneSkill | undefined)[] = [];
  override tap = this.taps({
    imgSkill1: () => this.#free(0),
    imgSkill2: () => this.#free(1),
    btnComp: () => {
      // An empty place becomes an empty list, which flatMap drops: [undefined, B] gives [B], one
      // skill, and the player is told to choose two.
      const chosen = this.#chosen.flatMap((skill) => skill ?? []);
      const { m_Data: choosing } = this;
      if (chosen.length < TWO) return FlowTextUtils.messageLocal('请选择2个技能');
      this.TurnOff();
      choosing?.done(chosen);
    },
  });
  override InitLay() {
    const { listSkill } = this.ui;
    listSkill.selectHandler = (index) => {
      const skill = listSkill.array[index]?.skill;
      // Cleared once the skill is read, so that the row does not stay selected and can be tapped
      // again to undo the choice.
      listSkill.selectedIndex = -1;
      if (skill) this.#toggle(skill);
    };
    tellHeld(listSkill, (held) => tell(held.skill));
  }
  override BeforeTurnOn() {
    // There is one window for all openings, so the last choice would otherwise still be there.
    this.#chosen = [];
  }
  #free(place: number) {
    // Leaves a gap instead of closing up: the other skill must keep its place, since raised goes
    // by place.
    this.#chosen[place] = undefined;
    this.Redraw();
  }
  #toggle(skill: TplRuneSkill) {
    // #chosen may be shorter than two, and indexOf finds no gap in an empty list. Copied to full
    // length, [] becomes [undefined, undefined] and the first free place is 0.
    const places = Array.from({ length: TWO }, (_, n) => this.#chosen[n]);
    const known = places.findIndex((one) => one?.id === skill.id);
    const free = places.indexOf(undefined);
    if (known < 0 && free < 0) return FlowTextUtils.messageLocal('最多选择2个技能');
    // A known skill is put out of its place, a new one takes the first free place. With
    // [undefined, B], choosing A gives [A, B]; choosing B gives two empty places.
    this.#chosen[known < 0 ? free : known] = known < 0 ? skill : undefined;
    this.Redraw();
  }
  override Draw({ raised }: Choosing) {
    const { ui } = this;
    const chosen = this.#chosen;
    for (const [n, [image, words]] of (
      [
        [ui.imgSkill1, ui.labSkill1],
        [ui.imgSkill2, ui.labSkill2],
      ] as const
    ).entries()) {
      const skill = chosen[n];
      set(image, { look: skill ? 'picture' : 'slot', skin: (skill && raisedSkill(skill, raised[n]).baseInfo?.resID) ?? '' });
      words.text = raised[n] ? LT('技能等级+1') : '';
    }
    ui.listSkill.array = rows(TplRuneSkill, { select: 1 }).map((skill) => ({ skill, chosen: chosen.some((one) => one?.id === skill.id) }));
    ui.btnComp.disabled = chosen.filter(Boolean).length < TWO;
  }
}
