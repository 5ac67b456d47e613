// A stage of the gem dungeon: what it asks, what it gives, and the way into its fight.
import { guanfuxuanshang4UI } from '#gen/ui';
import { CardFormatDefine, cell, LineUpEditor, LT, once, ShowCoinStr, TipsCmn } from '#kit';
import { ask, GemOpDef, hasStar, isPassed, STARS, type Stage, starsOf, tellCondition } from './stages.ts';

declare module '#gen/ui' {
  interface CellRecords {
    GemTask: { words: string; done: boolean };
  }
}
cell('GemTask', (k, { words, done }) => {
  k.star.gray = !done;
  k.desc.text = words;
});

export class LayGemChallenge extends TipsCmn<guanfuxuanshang4UI, Stage> {
  static getMe = once(() => new LayGemChallenge(guanfuxuanshang4UI));
  override tap = this.taps({ btnCha: () => this.m_Data && this.#arrange(this.m_Data) });
  /**
   * Opens the line-up editor instead of fighting at once; the fight is asked for only from its
   * saved callback, after this window has closed.
   */
  #arrange({ tpl }: Stage) {
    LineUpEditor.getMe().open({
      type: CardFormatDefine.CardFormatDefine_TEMP_GEM,
      tells: (heroes) => tellCondition(tpl, heroes),
      saved: () => {
        this.TurnOff();
        ask(GemOpDef.GOP_Fight, tpl.index);
      },
    });
  }
  override Draw(stage: Stage) {
    const { ui } = this;
    const { tpl } = stage;
    const perfect = starsOf(stage) === STARS;
    ui.labTitle.text = LT('第#100297') + tpl.chapter + LT('章#100322') + LT('第#100297') + tpl.pass + LT('关#100330');
    ui.labRecCp.text = `推荐战力：${ShowCoinStr(tpl.recCP)}`;
    // The order of the three lines is the order of the star bits. A done that ends in binary 011
    // marks the first two lines as met and leaves the third grey.
    ui.listCon.array = [LT('通关该关卡'), tpl.showCon1, tpl.showCon2].map((words, n) => ({ words, done: hasStar(stage, n) }));
    ui.listRwd.visible = !perfect;
    ui.imgFinal.visible = perfect;
    // Goes by the passed bit and not by the stars, so a stage that was won with one star already
    // shows its first reward as taken.
    ui.listRwd.array = tpl.firstRwd.map((item) => ({ ...item, hasGet: isPassed(stage) }));
  }
}
