// All skills that a lord can learn, and the order in which he uses his own: one is dragged onto another to change places.
import { TplRelicSkill } from '#gen/tables';
import { keji2UI } from '#gen/ui';
import { Cmd, Drag, type EntityLeadrole, FlowTextUtils, once, row, rows, sendOnce, set, TipsCmn } from '#kit';
import { isActive } from '../lords.ts';
import { skillIn } from '../techs.ts';

const ABOVE = 999;
export class RSSumPanel extends TipsCmn<keji2UI, EntityLeadrole> {
  static getMe = once(() => new RSSumPanel(keji2UI));
  #seen: readonly number[] = [];

  override onOpen = this.whileOpen({ '3.27': () => this.Redraw() });
  override open(lord: EntityLeadrole) {
    if (isActive(lord)) return super.open(lord);
    FlowTextUtils.messageLocal('请先激活主公');
    return false;
  }
  get #places() {
    const { boxSkill0, boxSkill1, boxSkill2, boxSkill3 } = this.ui;
    return [boxSkill0, boxSkill1, boxSkill2, boxSkill3];
  }
  override InitLay() {
    for (const [from, box] of this.#places.entries()) {
      // The home position, read once before anything can be dragged; each drag ends by going back
      // to it.
      const { x, y } = box;
      box.on('drag', () => {
        box.zOrder = ABOVE;
      });
      box.on('dragEnd', () => {
        // The drop point is the middle of the box and must be taken before the box is put back.
        // Once it is home, the box covers that point only if it was dropped on its own place, and
        // `#swap` ignores that.
        const there = box.toStage(box.width / 2, box.height / 2);
        set(box, { x, y, zOrder: 0 });
        this.#swap(
          from,
          this.#places.findIndex((other) => other.covers(...other.fromStage(...there))),
        );
      });
    }
  }
  #swap(from: number, to: number) {
    const { index: godindex, m_SkillOrder: order } = this.m_Data!;
    const [one, other] = [order[from], order[to]];
    // A drop beside all places gives -1 and ends quietly. This has to come before the check for
    // empty places, which would otherwise complain about it.
    if (to < 0 || to === from) return;
    if (!one || !other) return FlowTextUtils.messageLocal('空技能位不能交换');
    // `with` copies, so the lord's own order stays as it is. Dragging the first of 11, 12, 13, 14
    // onto the third sends 13, 12, 11, 14; an id without a row goes out as 0.
    const tecid = order
      .with(from, other)
      .with(to, one)
      .map((id) => (id && row(TplRelicSkill, { id }) ? id : 0));
    sendOnce(Cmd.orderLordSkills, { godindex, tecid });
  }
  override Draw(lord: EntityLeadrole) {
    const { ui } = this;
    const { m_SkillOrder: order, tblChar } = lord;
    const skills = rows(TplRelicSkill, { relicID: lord.index }).filter(skillIn);
    ui.labRelicName.text = tblChar?.name ?? '';
    // The set keeps the order in which ranks first appear, and a rank whose techs only bring
    // attributes gets no row.
    ui.listGradeRS.array = [...new Set(skills.map(({ charGrade }) => charGrade))].map((rank) => ({
      rank,
      techs: skills.filter(({ charGrade }) => charGrade === rank).map((tpl) => ({ tpl, relicIns: lord })),
    }));
    for (const [index, box] of this.#places.entries()) {
      box.dataSource = { ins: lord, index, fresh: order[index] !== this.#seen[index] };
      // An empty place cannot be picked up, though something may still be dropped on it.
      box.drags = order[index] ? new Drag(box) : undefined;
    }
    // A copy, so that a later change within the lord's own array would still be noticed.
    this.#seen = [...order];
  }
}
