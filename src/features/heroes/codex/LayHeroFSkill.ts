// What the peerless artifacts can do, group by group.
import { TplWsLibra } from '#gen/tables';
import { wushuangtujianUI } from '#gen/ui';
import { cell, EntitySkill, type IdCount, MgrCmn, once, rows, showIcon } from '#kit';

/**
 * Rows of this type hold skill ids with levels; in the others the same pairs are items with
 * counts.
 */
const SKILLS = 0;

export class LayHeroFSkill extends MgrCmn<wushuangtujianUI> {
  static getMe = once(() => new LayHeroFSkill(wushuangtujianUI));
  override InitLay() {
    // Each group sets its own height below, so the list cannot reckon with one height for all.
    this.ui.listGroups.uneven = true;
    this.ui.listGroups.array = rows(TplWsLibra);
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RTFskillCell: TplWsLibra;
    ArtifactCell: IdCount;
  }
}
/** Their names begin with what they all are. */
cell('ArtifactCell', (k, { id, cnt }) => {
  // Takes the part after the first dot: "无双.承影/剑" becomes "承影/剑". A name without a dot stays
  // whole.
  const { name = '' } = showIcon(k.ctn, { id, cnt })?.info?.baseInfo ?? {};
  k.name.text = name.split('.')[1] ?? name;
});
/** As high as its icons need. */
cell('RTFskillCell', (k, { type, name, content }, self) => {
  const skills = content.flatMap(({ id, cnt }) => {
    const { baseInfo } = type === SKILLS ? new EntitySkill(id, cnt) : {};
    return baseInfo ? { baseInfo, act: true } : [];
  });
  const list = type === SKILLS ? k.listSkill : k.listItem;
  k.lev.text = name;
  // Both lists are written for either type, so a cell that is filled again keeps nothing of its
  // last row.
  k.listSkill.array = skills;
  k.listItem.array = type === SKILLS ? [] : content;
  k.listSkill.visible = type === SKILLS;
  k.listItem.visible = type !== SKILLS;
  // Full rows count: five entries at four across need two rows, so twice the pitch.
  list.height = Math.ceil(content.length / list.across) * list.pitch;
  self.height = list.y + list.height;
});
