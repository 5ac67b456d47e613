import { xianshizi15UI } from '#gen/ui';
import {
  type ActEntry,
  countStanding,
  EntityCard,
  EntityCardMgr,
  FeatureUtils,
  GlobalRef,
  LT,
  leadTo,
  MgrActBase,
  once,
  pictureIn,
  png,
  showFigure,
  take,
} from '#kit';

/** The first number of an event's first line is his card. */
export const heroOf = (act: ActEntry) => new EntityCard({ cardid: Number.parseInt(act.lines[0]?.plain ?? '0', 10) });

/** All that he can: he is lent as he is meant to be. */
export const skillsOf = (hero: EntityCard) => hero.showSkills.map((skill) => ({ ...skill, act: true }));

export class MgrFreeCard extends MgrActBase<xianshizi15UI> {
  static getMe = once(() => new MgrFreeCard(xianshizi15UI));
  override tap = this.taps({
    btnSee: () => leadTo(() => GlobalRef.s_CardBagMgr.TurnOn()),
    btnGet: () => {
      const [line] = this.act.lines;
      if (line) take(line, 1);
      this.tabDot(false);
    },
  });
  override MgrInit() {
    countStanding(() => `${EntityCardMgr.getMe().lent.length}`);
  }
  /** For this kind of event the server counts where it marks lines elsewhere. */
  get #got() {
    return (this.act.detail?.awardedBit ?? 0) >= (this.act.lines[0]?.limitCnt ?? 1);
  }
  override RedDot() {
    this.tabDot(!this.#got);
  }
  override DrawUI() {
    const { ui } = this;
    const hero = heroOf(this.act);
    showFigure(ui.boxModel, FeatureUtils.getUIModel(hero.ModelUI));
    ui.listSkill.array = skillsOf(hero);
    ui.imgName.skin = pictureIn('huodong', png(this.act.lines[0]?.bgRes));
    ui.labName.text = ui.imgName.skin ? '' : hero.Name;
    ui.labWhere.visible = ui.btnSee.visible = this.#got;
    ui.btnGet.disabled = this.#got;
    ui.btnGet.label = LT(this.#got ? '已领取#100254' : '领取试用');
    ui.imgTip.visible = !this.#got;
  }
}
