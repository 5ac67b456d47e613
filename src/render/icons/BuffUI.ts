// The row that explains a status effect in the tips of skills.
import { type TblSkill, TblStatus } from '#gen/tables';
import { buffboxUI } from '#gen/ui';
import { CommonColor } from '../../define/CommonColor.ts';
import type { Node, Panel, VBox } from '../../engine/controls.ts';
import { layouts } from '../../engine/layout.ts';
import { html } from '../../engine/markup.ts';
import { View } from '../../engine/scene.ts';
import { row } from '../../tables/rows.ts';
import { cStr, cStr2 } from '../../utils/HttpTagUtils.ts';
import { LT, png } from '../../utils/StrUtils.ts';
import { cell } from '../windows/cell.ts';
import { showPicture } from './pictures.ts';

declare module '#gen/ui' {
  interface CellRecords {
    /** `deep`: it stands on a dark ground. */
    BuffBox: Pick<TblStatus, 'name' | 'icon' | 'resID' | 'desc' | 'desc2'> & { deep: boolean };
  }
}
const { CC_Huang, CC_Lianghuang, CC_Liangbai, STROKE_HEI } = CommonColor;
const COMPACT_WIDTH = 420;
/** Names of the immortal arts, whose icons have a second form for these rows. */
const IMMORTAL_ARTS = ['天罡诀', '地煞诀', '太极诀', '两仪诀', '四象诀'] as const;

function iconOf(name: string, file: string) {
  const art = name.replace(/\d+/g, '').replace(LT('级#101841'), '');
  return IMMORTAL_ARTS.some((id) => LT(id) === art) ? file.replace('.png', '_2.png') : file;
}
cell('BuffBox', ({ icon, desc }, status, self) => {
  const title = `[${status.name}] `;
  const margin = icon.y;
  showPicture(icon, iconOf(status.name, status.icon || png(status.resID)), 'icon');
  self.look = status.deep ? 'plaque' : 'note';
  desc.width = self.width - desc.x - icon.x;
  desc.font = { ...desc.font, lines: Number.POSITIVE_INFINITY, leading: status.deep ? 5 : 3 };
  desc.html = status.deep
    ? cStr2(html`${cStr(title, CC_Huang)}${cStr(status.desc2, CC_Liangbai)}`, STROKE_HEI, 4)
    : html`${cStr(title, CC_Lianghuang)}${status.desc}`;
  desc.height = desc.textHeight;
  self.height = Math.max(icon.height, desc.height) + 2 * margin;
  desc.y = (self.height - desc.height) / 2;
});

/** One status effect, as high as its text. */
export class BuffUI extends View<buffboxUI> {
  constructor() {
    super(layouts.scenes[buffboxUI.name]!);
  }
  /** Light rows are the narrower ones. */
  setData(status: TblStatus, deep = true) {
    const { boxCell } = this.ui;
    if (!deep) this.width = boxCell.width = COMPACT_WIDTH;
    boxCell.dataSource = { ...status, deep };
    this.height = boxCell.height;
  }
}
/** The status effects of a skill, one below the other; a list that is higher than `most` scrolls. */
export function showStatuses(ui: { boxBuff: Node; pBuff: Panel; bBuff: VBox }, skill: TblSkill | undefined, most: number) {
  const { boxBuff, pBuff, bBuff } = ui;
  const statuses = (skill?.showBuff ?? []).flatMap(({ id, cnt: level }) => row(TblStatus, id)?.[level] ?? []);
  bBuff.destroyAll();
  for (const status of statuses) bBuff.add(new BuffUI()).setData(status);
  bBuff.arrange();
  boxBuff.visible = statuses.length > 0;
  boxBuff.height = pBuff.height = Math.min(bBuff.height, most);
  pBuff.scrollBar.value = 0;
}
