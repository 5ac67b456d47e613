// All about one seal: what it does by itself, and what its level adds.
import type { TplYinZhangQiangHua } from '#gen/tables';
import { TblSkill } from '#gen/tables';
import { yinzhangtipsUI } from '#gen/ui';
import { EntityItem, type IconInfo, once, QualityDefine, row, set, showBagGrid, TipsCmn } from '#kit';
import { baseOf, gains, levelOf, scoreAt, scoreOf } from './seals.ts';

interface Told {
  yzwupinInfo?: IconInfo['baseInfo'];
  yzinfo: { intenlev: number };
}
export class YinZhangRunTips extends TipsCmn<yinzhangtipsUI, Told> {
  static getMe = once(() => new YinZhangRunTips(yinzhangtipsUI));

  /**
   * Hands over to `scoreAt`, which returns `score` unchanged when either level row is missing.
   */
  jisuanPinfen(first: TplYinZhangQiangHua | undefined, now: TplYinZhangQiangHua | undefined, score: number) {
    return scoreAt(first, now, score);
  }
  override Draw({ yzwupinInfo, yzinfo: { intenlev } }: Told) {
    const { ui } = this;
    const baseid = yzwupinInfo?.id ?? 0;
    const base = baseOf(baseid);
    // The row of level 0 is the baseline: what the level adds is read off as the difference
    // between these two rows. At level 0 both are the same row and the additions are 0.
    const [first, now] = [levelOf(baseid, 0), levelOf(baseid, intenlev)];
    const rowsOf = (kind: 'zgdec' | 'wjdec') => {
      // `gains` follows the order of `first`, so `more[n]` belongs to the nth attribute even if
      // the higher level lists them otherwise. With 100 and 50 at level 0 and 160 and 80 now,
      // `QHval` becomes 60 and 30.
      const more = gains(first?.[kind] ?? [], now?.[kind] ?? []);
      return (first?.[kind] ?? []).map((attr, n) => ({ ...attr, QHval: more[n]?.value ?? 0 }));
    };
    // The `cnt` of the skill entry serves as the skill's level here.
    const skill = base?.skill && row(TblSkill, { id: base.skill.id, level: base.skill.cnt });
    showBagGrid(ui.imgCtn, set(new EntityItem(baseid), { param1: intenlev }));
    ui.labName.text = `${base?.name ?? ''}${intenlev ? `+${intenlev}` : ''}`;
    ui.labName.color = QualityDefine.GetColorByQua(base?.pinzhi ?? 0);
    ui.labType.text = yzwupinInfo?.typeName ?? '';
    ui.labCP.text = String(scoreOf({ baseid, intenlev }));
    ui.listAttr.array = rowsOf('zgdec');
    ui.listWuJiang.array = rowsOf('wjdec');
    ui.boxSkills.visible = Boolean(skill);
    ui.listSkill.array = skill ? [{ baseInfo: skill, bindTip: this }] : [];
    ui.htmlDesc.html = base?.desc ?? '';
  }
}
