// What a hero who helps in the trial brings, and what he would bring next.
import { TplSLBuff } from '#gen/tables';
import { TsukaLevUI } from '#gen/ui';
import { LT, once, richText, rows, TipsCmn } from '#kit';

/** Opened for the best hero who helps, 0 for none. */
export class NewCardHelpTip extends TipsCmn<TsukaLevUI, number> {
  static getMe = once(() => new NewCardHelpTip(TsukaLevUI));
  override Draw(hero: number) {
    const { ui } = this;
    const buffs = rows(TplSLBuff);
    const at = buffs.findLastIndex(({ cardid }) => cardid <= hero);
    ui.desc.html = richText('拥有指定英雄可获得助力效果，英雄星级越高，助力等级越高。');
    ui.Lev.text = LT('&0&级', buffs[at]?.Lev ?? 0);
    ui.NowBuff.html = buffs[at]?.desc ?? richText('暂无助力效果');
    ui.NextBuff.html = buffs[at + 1]?.desc ?? richText('已达最高等级');
  }
}
