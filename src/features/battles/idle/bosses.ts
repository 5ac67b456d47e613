// The bosses along the campaign's road, beaten one after the other.
import { TblCard, TblInsMon, TblMonster, TplStageBoss } from '#gen/tables';
import { lilianboss1UI, lilianboss2UI, lilianboss3UI } from '#gen/ui';
import {
  Cmd,
  CommonColor,
  cell,
  cStr,
  FeatureUtils,
  FlowTextUtils,
  LT,
  MgrCmn,
  once,
  row,
  rows,
  ShowPower,
  sendOnce,
  showFigure,
  showHead,
  showSpoils,
  TipsCmn,
} from '#kit';
import { FightLay } from './FightLay.ts';
import { Hunt } from './Hunt.ts';
import './LayPveBox1.ts';
import { Ask } from './rules.ts';

/**
 * A snapshot, not a live view: curBoss and cur are copied from Hunt when bossOf runs. After a
 * victory the list and the dialog have to build new ones, or their buttons go by old progress.
 */
interface Boss {
  tpl: TplStageBoss;
  comp: boolean;
  /** The last one beaten, and the last stage passed. */
  curBoss: number;
  cur: number;
}
declare module '#gen/ui' {
  interface CellRecords {
    RTBOSSCellStage: Boss;
  }
}
const SHOWN = 7;
const PER_ROW = 5;
const bossOf = (tpl: TplStageBoss): Boss => {
  const { boss: curBoss, passed: cur } = Hunt.getMe();
  return { tpl, comp: tpl.id <= curBoss, curBoss, cur };
};

export class MgrLiLianBoss extends MgrCmn<lilianboss1UI> {
  static getMe = once(() => new MgrLiLianBoss(lilianboss1UI));
  override cfg = { free: true, hideSheildTip: true };
  override onOpen = this.whileOpen({ '7.16': () => this.Redraw() });
  override detour = () => FightLay.getMe().OpenByFighting();
  override DrawUI() {
    // Bosses still to be beaten come first, and within each half the lower id. With 2 of 4 beaten
    // the order is 3, 4, 1, 2.
    this.ui.listBoss.array = rows(TplStageBoss)
      .map(bossOf)
      .sort((a, b) => Number(a.comp) - Number(b.comp) || a.tpl.id - b.tpl.id);
  }
}
cell('RTBOSSCellStage', (k, boss) => {
  const { tpl, comp, curBoss, cur } = boss;
  const passed = tpl.chapterID <= cur;
  // At most one boss can be challenged. With boss 2 beaten, boss 3 is next once its stage is
  // passed, while boss 4 stays locked even if its own stage is passed too.
  const next = !comp && passed && tpl.id === curBoss + 1;
  showHead(k.ctn, tpl.pic.replace(/[a-zA-Z0-9]{5}/g, 'head'));
  k.name.text = tpl.name;
  k.cp.text = ShowPower(tpl.cp);
  k.condi.html = cStr(tpl.desc, comp ? CommonColor.CC_Brown_L : passed ? CommonColor.CC_Lianglv : CommonColor.CC_Lianghong);
  k.btnDone.visible = next;
  k.btnBeated.visible = comp;
  k.btnLocked.visible = !next && !comp;
  k.btnDone.tap = () => TipsStageBoss.getMe().open(boss);
  // The missing stage is named first; the bosses before this one are mentioned only when the stage
  // is no longer the obstacle.
  k.btnLocked.tap = () => FlowTextUtils.messageLocal(passed ? '请先击败前面的首领' : '请先通关所需关卡');
});

export class TipsStageBoss extends TipsCmn<lilianboss2UI, Boss> {
  static getMe = once(() => new TipsStageBoss(lilianboss2UI));
  override onOpen = this.whileOpen({ '7.16': () => this.Redraw() });
  override cfg = { free: true, hideSheildTip: true };
  override tap = this.taps({
    btnDone: () => sendOnce(Cmd.campaign, { opttype: Ask.AOT_LILIANBOSS }, 'fight'),
    btnFormat: () => TipsLiLianBoss.getMe().open({ pvpID: this.m_Data?.tpl.insID ?? 0 }),
    btnAll: () => {
      this.TurnOff();
      MgrLiLianBoss.getMe().TurnOn();
    },
  });

  /** Whoever was beaten as the link broke is not fought again. */
  protected override now({ tpl }: Boss) {
    // Only the table row is taken from the old snapshot; progress is read anew from Hunt, so a
    // boss beaten meanwhile yields undefined.
    const boss = bossOf(tpl);
    return boss.comp ? undefined : boss;
  }
  /** The next one whom the player has not beaten. */
  autoOpen() {
    // Takes the first match, so the table has to be in ascending order of id. The stage is not
    // checked here: the dialog may open on a boss that is still locked, and Draw then disables its
    // button.
    const next = rows(TplStageBoss).find(({ id }) => id > Hunt.getMe().boss);
    if (next) this.open(bossOf(next));
  }
  override Draw({ tpl, cur }: Boss) {
    const { ui } = this;
    const locked = cur < tpl.chapterID;
    // The first four characters of the model are read as the number of a card; without such a card
    // the title is empty and the name begins with the dot.
    const title = row(TblCard, { sign: Number.parseInt(tpl.model.slice(0, 4), 10) })?.title ?? '';
    ui.labCP.text = ShowPower(tpl.cp);
    ui.labName.text = `${title}·${tpl.name}`;
    showSpoils(ui.listUP, tpl.effAdd, PER_ROW);
    showSpoils(ui.listRwd, tpl.rwd, PER_ROW);
    showFigure(ui.boxModel, FeatureUtils.getUIModel(tpl.model));
    // The description tells what is still required, so it shows only together with the disabled
    // button.
    ui.labDesc.visible = ui.btnDone.disabled = locked;
    ui.labDesc.text = String(tpl.desc);
    ui.btnDone.label = locked ? LT('主线') + tpl.chapterID + LT('关#100330') : LT('挑战#100469');
  }
  override Closed() {
    showFigure(this.ui.boxModel, undefined);
  }
}

/** Who stands with a boss, and where. */
export class TipsLiLianBoss extends TipsCmn<lilianboss3UI, { pvpID: number }> {
  static getMe = once(() => new TipsLiLianBoss(lilianboss3UI));
  override Draw({ pvpID }: { pvpID: number }) {
    // An id without a row, such as the 0 passed when the dialog has no data, gives an empty
    // line-up.
    const guards = row(TblInsMon, pvpID)?.monInfo ?? [];
    // In these rows cnt is used as the place of a guard, not as a number of guards.
    const card = guards.slice(0, SHOWN).map(({ id, cnt: fightpos }) => ({ tpl: row(TblMonster, id), fightpos }));
    this.ui.ListBox.dataSource = { card, fightpos: true };
  }
}
