// Has the player choose the one skill that an ascending hero carries.
import { TblCard, TplCardStar } from '#gen/tables';
import { yingxiongxinxi4UI } from '#gen/ui';
import { Cmd, cell, type EntityCard, EntityCardMgr, EntitySkill, MgrCmn, once, row, sendOnce, set, showPicture } from '#kit';
import { ASCENDS, skillsOf, tasksOf } from './tasks.ts';

interface Offer {
  skill: EntitySkill;
  /** He carries it now. */
  worn: boolean;
  choose(): void;
}
/**
 * The level has to match too: the same skill at another level does not count as carried, so it can
 * still be chosen.
 */
const carries = (hero: EntityCard | undefined, id: number, level: number) =>
  hero?.FlySkill.dwBaseId === id && hero.FlySkill.dwLevel === level;

/**
 * A tap on a skill only marks it here and redraws; the command goes out with the button. The hero
 * is kept by id and looked up anew each time, so every drawing uses his present state.
 */
export class TipsRiseSkill extends MgrCmn<yingxiongxinxi4UI> {
  static getMe = once(() => new TipsRiseSkill(yingxiongxinxi4UI));
  override cfg = { free: true };
  #who = 0;
  #chosen = 0;

  override onOpen = this.whileOpen({ '3.46': () => this.Redraw() });
  override tap = this.taps({ btnDone: () => this.#choose() });
  open(hero: EntityCard) {
    this.#who = hero.OnlyID;
    // #who must be set before this line, because #offers reads it. The skill he carries is marked
    // first, else the first one offered, else none.
    this.#chosen = hero.FlySkill.dwBaseId || (this.#offers.skills[0]?.id ?? 0);
    return this.TurnOn();
  }
  /** Who has just risen chooses among what the star before has offered. */
  get #offers() {
    const hero = EntityCardMgr.getMe().FindByOnlyID(this.#who);
    // Risen means a star above ASCENDS with no task done yet. His new card's tasks are still
    // ahead, so the skills come from the card of the same sign one star lower.
    const risen = !hero?.Task && (hero?.Star ?? 0) > ASCENDS;
    const card = risen ? row(TblCard, { sign: hero?.Sign ?? 0, star: (hero?.Star ?? 0) - 1 })?.id : hero?.CardID;
    // Before his first task is done, one who has not risen may look at the skills but not choose.
    return { hero, risen, can: risen || Boolean(hero?.Task), skills: skillsOf(tasksOf(row(TplCardStar, { id: card ?? 0 })?.id ?? 0)) };
  }
  #choose() {
    const { hero, skills, risen } = this.#offers;
    // Choosing what he already carries finds nothing here, so the window closes and no command is
    // sent.
    const skill = skills.find(({ id, cnt }) => id === this.#chosen && !carries(hero, id, cnt));
    this.TurnOff();
    if (!skill) return;
    const { id: immortskillid, cnt: immortskilllev, task: taskid } = skill;
    // The task is named only for a choice made during the ascension; for one who has risen it is
    // left out.
    sendOnce(Cmd.chooseAscensionSkill, { cardonlyid: this.#who, immortskillid, immortskilllev, ...(!risen && { taskid }) });
  }
  override DrawUI() {
    const { ui } = this;
    const { hero, can, skills } = this.#offers;
    ui.listSkill.array = skills.map(({ id, cnt }): Offer => {
      const skill = set(new EntitySkill(id, cnt), { act: can });
      return {
        skill,
        worn: carries(hero, id, cnt),
        choose: () => {
          this.#chosen = id;
          this.Redraw();
        },
      };
    });
    // Without a match this is -1, so no skill is found below and the name and description stay
    // empty.
    ui.listSkill.selectedIndex = skills.findIndex(({ id }) => id === this.#chosen);
    const shown = ui.listSkill.array[ui.listSkill.selectedIndex]?.skill.baseInfo;
    ui.labName.text = shown?.name ?? '';
    ui.htmlDesc.html = shown?.effSum ?? '';
    ui.boxSkill.visible = skills.length > 0;
    ui.imgNull.visible = !skills.length;
    ui.btnDone.visible = can;
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RiseSkillGrid: Offer;
  }
}
cell('RiseSkillGrid', (k, { skill, worn, choose }, self) => {
  const { baseInfo, act } = skill;
  showPicture(k.ctn, baseInfo?.resID);
  k.name.text = baseInfo?.name ?? '';
  k.equiped.visible = worn;
  self.gray = !act;
  self.tap = choose;
});
