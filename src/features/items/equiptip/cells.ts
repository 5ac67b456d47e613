// The head and the rows of the equipment tip.
import type { TplEquipSuit } from '#gen/tables';
import {
  AttrKind,
  CommonColor,
  cell,
  type EntityItem,
  GlobalData,
  GlobalRef,
  type Image,
  type Label,
  LT,
  showBlock,
  showPicture,
  ToLev,
} from '#kit';

declare module '#gen/ui' {
  interface CellRecords {
    EquipBlock: EntityItem;
    /** What one job gains; `isshow` marks the wearer's. */
    AbiC6: { job: number; property: number; value: number; isshow: boolean };
    SuitStageCell: { stage: TplEquipSuit; active: boolean };
  }
}
const { CC_Lv, CC_Lianglv, CC_Hong, PENDING } = CommonColor;
const JOBS = ['坦', '战', '法', '辅'];
const GAP = 10;

/** Green with a lit dot while it is in force, else grey. */
function light(on: boolean, dot: Image, ...labels: Label[]) {
  showPicture(dot, on ? 'tipsdian2.png' : 'tipsdian1.png');
  for (const label of labels) label.color = on ? CC_Lianglv : PENDING;
}

/** It is there, but neither in the player's keeping nor worn by one of his. */
const isTheirs = ({ i64Id }: EntityItem) =>
  Boolean(i64Id) &&
  ![GlobalData.GetBag, GlobalData.Vault].some(({ items }) => items.has(i64Id)) &&
  GlobalRef.s_CEquipMgr.GetOidByEquip(i64Id) === -1;
/** The item block on a dark ground, on which the tip writes name and score itself. */
cell('EquipBlock', (k, item) => {
  const owned = isTheirs(item) ? 0 : GlobalData.GetBag.GetItemCnt(item.dwBaseId);
  const reqLev = item.baseInfo?.reqLev ?? 0;
  showBlock(k, item);
  k.num.text = owned ? LT('拥有：') + owned + LT('个') : '';
  k.reqLev.text = reqLev > 1 ? `需求${ToLev(reqLev)}` : '';
  k.reqLev.color = GlobalData.MyLev() >= reqLev ? CC_Lv : CC_Hong;
});

cell('AbiC6', ({ tipimg, labType, labName, labAttr }, { job, property, value, isshow }) => {
  labType.text = `[${JOBS[job] ?? JOBS[0]}]`;
  labName.text = `${AttrKind.GetAttrName(property)}:`;
  labAttr.text = AttrKind.GetAttrShowStr(property, value);
  labAttr.x = labName.x + labName.textWidth + GAP;
  light(isshow, tipimg, labType, labName, labAttr);
});

cell('SuitStageCell', ({ dot, labName, labAttr }, { stage, active }) => {
  labName.text = stage.desc;
  labAttr.text = stage.attrs.map(({ type, value }) => AttrKind.GetAttrShowDesc(type, value, '：')).join('  ');
  light(active, dot, labName, labAttr);
});
