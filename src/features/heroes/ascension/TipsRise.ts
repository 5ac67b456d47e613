// What one step of an ascension takes and brings.
import { TblCard, TblItem } from '#gen/tables';
import { jinengtips2UI } from '#gen/ui';
import { CardCampType, CommonColor, cStr, EntitySkill, GetFullShortNumStr, html, LT, once, priceOf, row, TipsCmn, ToXing } from '#kit';
import '../NVCell.ts';
import type { Step } from './MgrHeroFly.ts';
import { choosy, giftsOf } from './tasks.ts';

const { CC_Brown_L: NAME, VIVID: COUNT } = CommonColor;
/**
 * Keeps the part of the name before the first slash; an unknown item gives an empty name.
 */
const itemName = (id: number) => row(TblItem, { id })?.name.split('/')[0] ?? '';

export class TipsRise extends TipsCmn<jinengtips2UI, Step> {
  static getMe = once(() => new TipsRise(jinengtips2UI));
  override Draw({ hero, step, task }: Step) {
    if (!task) return;
    const { ui } = this;
    // Only the first skill offered is read. A step that offers none falls back to id 0, which
    // hides the skill box below.
    const [{ id = 0, cnt = 1 } = {}] = task.optBuff;
    const skill = id ? (hero.FlySkill.baseInfo ?? new EntitySkill(id, cnt).baseInfo) : undefined;
    // Gathers the whole price as pairs of name and count: named heroes, then any heroes of a camp
    // and star, then fixed items. Items of which the player may choose come last as one entry,
    // their names joined by slashes with one count for all.
    const needs: [name: string, count: number][] = [
      ...task.cardCost1.map(({ id: card, cnt: count }): [string, number] => {
        const tpl = row(TblCard, { id: card });
        return [ToXing(tpl?.star ?? 0) + (tpl?.name ?? ''), count];
      }),
      ...priceOf([], task.cardCost2).map(({ camp, star, count }): [string, number] => [
        ToXing(star) + CardCampType.getCampStr(camp) + LT('英雄#100778'),
        count,
      ]),
      ...[...task.itemCost1, ...task.itemCost2].map(({ id: item, cnt: count }): [string, number] => [itemName(item), count]),
      ...(choosy(task).length ? [[choosy(task).map(itemName).join('/'), task.itemCost3Num] as [string, number]] : []),
    ];
    ui.labName.text = `${ToXing(hero.Star)}·${LT('第&0&重', GetFullShortNumStr(step + 1))}`;
    ui.listAttrs.array = giftsOf(task);
    ui.listAttrs.visible = ui.listAttrs.array.length > 0;
    ui.boxBuff.visible = skill !== undefined;
    if (skill) ui.boxBuff.dataSource = { ...skill, icon: '', desc2: skill.desc, deep: false };
    // Each entry but the last is followed by a comma, the last by a full stop. Of three entries, 0
    // and 1 get commas and 2 the stop.
    ui.htmlCondi.html = html`${needs.map(([name, count], n) => html`${cStr(name, NAME)} ${cStr(count + LT('个'), COUNT)}${n < needs.length - 1 ? '，' : '。'}`)}`;
  }
}
