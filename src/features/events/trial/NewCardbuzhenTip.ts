// A stage of the hero trial before it is fought: who stands against whom, and what the first victory brings.
import { NewCardbuzhenUI } from '#gen/ui';
import { GlobalData, guardPower, guardsOf, type LineUpDraft, LineUpEditor, once, TipsCmn } from '#kit';
import { lentFor, type Stage } from './lent.ts';

/** No line-up of the player's is kept under it. */
const TYPE = 72;
interface Duel {
  stage: Stage;
  /** Begins it, with the heroes as the player has placed them. */
  fight(draft: LineUpDraft): void;
}
export class NewCardbuzhenTip extends TipsCmn<NewCardbuzhenUI, Duel> {
  static getMe = once(() => new NewCardbuzhenTip(NewCardbuzhenUI));
  override tap = this.taps({
    btnChlg: () => {
      const duel = this.m_Data;
      this.TurnOff();
      if (duel) arrange(duel);
    },
  });
  override Draw({ stage }: Duel) {
    const { ui } = this;
    const { fixed, pos } = lentFor(stage);
    const heroes = Array.from({ length: pos + 1 }, (_, n) => (n === pos ? fixed : undefined));
    ui.boxLeft.dataSource = { name: GlobalData.name, heroes }; // others join him: his power alone would frighten
    ui.boxRight.dataSource = { ...guardsOf(stage.fightId), cp: guardPower(stage.fightId) };
    ui.listRwds.array = stage.rwd;
  }
}
/** The preset hero stays where he is; saving begins the fight. */
function arrange({ stage, fight }: Duel) {
  const { fixed, pos, pool, assist } = lentFor(stage);
  LineUpEditor.getMe().open({
    type: TYPE,
    noLord: '当前无法选择主公',
    assists: assist !== undefined,
    heroes: () => [fixed, ...pool],
    stays: (hero) => (hero === fixed || hero === assist ? '预设英雄不可下阵' : undefined),
    begin(draft) {
      draft.heroes[pos] = fixed;
      draft.assists[0] = assist;
    },
    save: fight,
    saved() {},
  });
}
