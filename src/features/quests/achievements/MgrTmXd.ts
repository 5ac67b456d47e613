// The page of all insights, by what they are good for.
import { shanghe4UI } from '#gen/ui';
import { Cmd, CommonColor, cell, FlowTextUtils, GlobalRef, LT, once, sendOnce, showSkill, sorted } from '#kit';
import { allInsights, canLearn, type Insight, showWearer } from './insights.ts';
import { MgrXdList } from './MgrXdList.ts';
import { Pages } from './Pages.ts';

/**
 * Values of `type` in the order of the tabs: kind 1 is page 0.
 */
const KINDS = [1, 2, 3, 4, 5];
const LEARNED_EFFECT = 11130;
const { CC_Lianglv: READY, CC_Hong: LACKING } = CommonColor;

/**
 * The pages are sorted anew from `allInsights` whenever they are asked for, so an insight moves up
 * or down as it becomes learnable, learned or worn.
 */
export class MgrTmXd extends Pages<shanghe4UI, Insight> {
  static getMe = once(() => new MgrTmXd(shanghe4UI, { father: 's_taskMap', box: 'boxCont', index: 3 }));
  protected readonly type = 'RedEm_TMxindeBook';
  protected readonly waits = canLearn;
  /**
   * Any result but 0 means that nothing was learned, and is passed over.
   */
  override on = this.msgs({ '2.6:9.40': ({ dwRet, nParam1 }) => dwRet || this.#learned(nParam1) });

  protected get parts() {
    const { tabT: bar, listSkill: list, dot0, dot1, dot2, dot3, dot4 } = this.ui;
    return { bar, list, dots: [dot0, dot1, dot2, dot3, dot4] };
  }
  pages() {
    // Earlier keys weigh more: what can be learned now leads, then learned ones that are free,
    // then those that are worn, and last what is still out of reach.
    const all = sorted(
      allInsights(),
      (one) => !canLearn(one),
      ({ learned }) => !learned,
      ({ wearer }) => wearer !== undefined,
    );
    return KINDS.map((kind) => all.filter(({ tpl }) => tpl.type === kind));
  }
  #learned(index: number) {
    // Searches learned and unlearned ones alike, so it does not depend on whether the store has
    // noted the news yet.
    const { skill } = allInsights().find(({ tpl }) => tpl.index === index) ?? {};
    FlowTextUtils.message(`${LT('心得')}【${skill?.baseInfo?.name ?? ''}】${LT('已解锁')}`);
    // The message appears anywhere, but the effect needs the open window to play in.
    if (this.isOpen) this.untilClosed.effect(this.ui.effbox, LEARNED_EFFECT);
  }
}

/** What an effect takes at least, and the room below it. */
const LOWEST = 80;
const BELOW = 16;
declare module '#gen/ui' {
  interface CellRecords {
    AchSkillBox: Insight;
  }
}
cell('AchSkillBox', (k, insight, self) => {
  const { tpl, skill, done, learned, wearer } = insight;
  const ready = canLearn(insight);
  const { baseInfo } = skill;
  showSkill(k.icon, skill.baseInfo);
  k.icon.gray = !learned;
  k.icon.tap = () => baseInfo && GlobalRef.SkillTips.open({ baseInfo });
  k.imgEquip.visible = wearer !== undefined;
  k.labName.text = baseInfo?.name ?? '';
  k.htmlDesc.html = baseInfo?.effSum ?? '';
  // Measured after the text is set. A text of 50 still gets 80, one of 120 gets 120; the card and
  // its cell then end 16 below that.
  k.htmlDesc.height = Math.max(LOWEST, k.htmlDesc.textHeight);
  self.height = k.imgCard.height = k.htmlDesc.y + k.htmlDesc.height + BELOW;
  k.learnProg.visible = !learned;
  k.learnProg.text = `${done}/${tpl.mission.length}`;
  k.learnProg.color = ready ? READY : LACKING;
  k.btnSet.visible = learned;
  k.btnLearn.visible = k.imgTip.visible = ready;
  // Stands in where neither of the other two buttons shows, and leads to the achievements that are
  // still needed.
  k.btnCond.visible = !learned && !ready;
  k.btnSet.tap = () => showWearer(insight);
  k.btnLearn.tap = () => sendOnce(Cmd.learnInsight, { skillid: tpl.index });
  k.btnCond.tap = () => MgrXdList.getMe().OpenType(insight);
});
