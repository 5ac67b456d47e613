// Raises a skill that is used in fights, and gives up all that was learned.
import { guildskill2UI, guildskill3UI } from '#gen/ui';
import { ActionTip, CardJobDefine, Cmd, LT, once, ResTypeEm, richText, sendOnce, ToLev } from '#kit';
import { costsOf, type Resetting, SkillKind, type SkillTree, skillOf } from './SkillTree.ts';

/**
 * Goes out as opttype with the same command that raises a skill, which sends none. A reset names
 * no skill, since it takes back all levels of the job.
 */
const RESET = 1;
const WAIT = 5000;

interface Raising {
  tree: SkillTree;
  job: number;
  skill: number;
}
export class TipsSkillUp extends ActionTip<guildskill3UI, Raising> {
  static getMe = once(() => new TipsSkillUp(guildskill3UI));
  /**
   * A raise is not shown by the tap itself: the open card is drawn again when one of these
   * messages or events comes in.
   */
  override onOpen = this.whileOpen({ '6.113': () => this.Redraw(), UIE_URes: () => this.Redraw(), gradedClan: () => this.Redraw() });
  override tap = this.taps({
    btnUp: this.action(({ tree, job: jobtype, skill: skillid }) => {
      // The next level is looked up at the tap and not taken from the last drawing, so a level
      // gained in between counts. Nothing is sent while lacksFor names something as lacking.
      if (!tree.lacksFor(tree.next(jobtype, skillid))) sendOnce(Cmd.guildSkill, { clanskilltype: SkillKind.fight, jobtype, skillid });
    }),
  });
  override Draw({ tree, job, skill }: Raising) {
    const { ui } = this;
    const level = tree.level(job, skill);
    const now = tree.fight(job, skill, level);
    const next = tree.next(job, skill);
    // Either side may be missing: at the highest level there is no next, and a skill not yet
    // learned may have no current row. The icon needs whichever of the two exists.
    const shown = next ?? now;
    const known = now && skillOf(now);
    const coming = next && skillOf(next);
    ui.imgIcon.skin = (shown && skillOf(shown))?.resID ?? '';
    // Level 0 is falsy, so the name is followed by the word for "not learned" instead of a level.
    ui.labName.text = `${(known ?? coming)?.name ?? ''}${level ? `·${ToLev(level)}` : LT('（未学习）')}`;
    ui.boxLev.visible = next !== undefined;
    ui.labMaxLev.visible = !next;
    ui.labLev1.text = ui.labMaxLev.text = `Lv.${level}`;
    ui.labLev2.text = `Lv.${level + 1}`;
    ui.html1.html = known?.effSum ?? '';
    ui.html1.visible = known !== undefined;
    ui.labAttrNil.visible = !known;
    ui.html2.html = next ? (coming?.effSum ?? '') : richText('已达到最高等级');
    ui.boxCost.dataSource = next && costsOf(next);
    ui.btnUp.disabled = !next;
    ui.btnUp.label = LT(next ? '升级#100527' : '已满级#100528');
  }
}

export class TipsSkillReset extends ActionTip<guildskill2UI, Resetting> {
  static getMe = once(() => new TipsSkillReset(guildskill2UI));
  override endsWithDay = true;
  /**
   * The callback keeps the button disabled as long as time is left, while its label counts down to
   * the plain word.
   */
  m_Timer = this.clock('btnDone', { steps: [[0, '重置([ss])']], end: '重置' }, (left) => {
    this.ui.btnDone.disabled = left > 0;
  });
  override tap = this.taps({
    btnDone: this.lastAction(({ job: jobtype, kind: clanskilltype }) =>
      sendOnce(Cmd.guildSkill, { clanskilltype, jobtype, opttype: RESET }),
    ),
    btnCancel: () => this.TurnOff(),
  });
  override Opened() {
    super.Opened();
    // The wait starts anew with each opening, so a reset cannot be confirmed by a hasty second
    // tap.
    this.m_Timer.run(WAIT);
  }
  override Draw({ job, price, back }: Resetting) {
    const { ui } = this;
    const name = CardJobDefine.getName(job);
    ui.htmlDesc.html = richText('确定重置&0&的公会技能吗？重置后该职业的技能等级归零，并返还部分消耗。', name);
    ui.labJob.text = name + LT('技能重置');
    // Price and refund come ready made with the request; nothing is worked out here.
    ui.boxCost.dataSource = { coinType: ResTypeEm.RTE_YB, cost: price };
    ui.listBack.array = back;
  }
}
