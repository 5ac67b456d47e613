// The bosses along the campaign's road, beaten one after the other.
import { TblCard, TblIns, TblInsMon, TblMonster, TplStageBoss } from '#gen/tables';
import { lilianboss1UI, lilianboss2UI, lilianboss3UI } from '#gen/ui';
import {
  cell,
  cStr,
  FeatureUtils,
  FlowTextUtils,
  LT,
  MgrCmn,
  once,
  Parse2Itm,
  type RoleBase,
  row,
  rows,
  send,
  showDesc,
  showIcon,
} from '#kit';
import { FightLay } from './FightLay.ts';
import { Hunt } from './Hunt.ts';

/**
 * Joins a boss's table row with the player's progress, which `bossOf` reads from `Hunt`. The list
 * window draws one cell for each such record, and the cell of the next boss due opens
 * `TipsStageBoss` with it. From there the player sends the challenge or looks at the line-up in
 * `TipsLiLianBoss`. A record is a snapshot: progress made later shows only once `bossOf` has run
 * again.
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
const ASK = 6,
  SHOWN = 7;
const bossOf = (tpl: TplStageBoss): Boss => {
  const { boss: curBoss, stage } = Hunt.getMe();
  // The current stage is not passed yet, so at stage 13 `cur` is 12. Bosses fall in order of id,
  // so one number tells which are beaten.
  return { tpl, comp: tpl.id <= curBoss, curBoss, cur: stage - 1 };
};

export class MgrLiLianBoss extends MgrCmn<lilianboss1UI> {
  static getMe = once(() => new MgrLiLianBoss(lilianboss1UI));
  override cfg = { free: true, hideSheildTip: true };
  override CanOpen() {
    return !FightLay.getMe().OpenByFighting();
  }
  override DrawUI() {
    // Beaten bosses sink to the end and each group keeps the order of ids: with 2 beaten out of 5,
    // the list runs 3, 4, 5, 1, 2.
    this.ui.listBoss.array = rows(TplStageBoss)
      .map(bossOf)
      .sort((a, b) => Number(a.comp) - Number(b.comp) || a.tpl.id - b.tpl.id);
  }
}
export const RTBOSSCellStage = cell('RTBOSSCellStage', (k, boss) => {
  // At most one boss is `next`. With boss 2 beaten and stage 12 passed, boss 3 of chapter 12 can
  // be fought. Boss 4 of chapter 12 is locked by its forerunner and one of chapter 15 by the
  // stage, and the two locks give different messages.
  const { tpl, comp, curBoss, cur } = boss,
    passed = tpl.chapterID <= cur,
    next = !comp && passed && tpl.id === curBoss + 1;
  // Each block of five letters or digits in a row becomes `head` and shorter rests stay:
  // `boss1_12` turns into `head_12`.
  showIcon(k.ctn, { baseInfo: { icon: tpl.pic.replace(/[a-zA-Z0-9]{5}/g, 'head') } });
  k.name.text = tpl.name;
  k.cp.text = String(tpl.cp);
  k.condi.html = cStr(tpl.desc, comp ? '#5c3b38' : passed ? '#29794f' : '#b93434');
  k.btnDone.visible = next;
  k.btnBeated.visible = comp;
  k.btnLocked.visible = !next && !comp;
  k.btnDone.tap = () => TipsStageBoss.getMe().open(boss);
  k.btnLocked.tap = () => FlowTextUtils.messageLocal(passed ? 100152 : 100151);
});

export class TipsStageBoss extends MgrCmn<lilianboss2UI> {
  static getMe = once(() => new TipsStageBoss(lilianboss2UI));
  override cfg = { free: true, hideSheildTip: true };
  #boss: Boss | undefined;
  #model: RoleBase | undefined;
  override tap = this.taps({
    btnDone: () => {
      // Set before the request goes out, so that the answer already finds it.
      FightLay.getMe().OpenWhenGetMsg = true;
      send('7.14', { opttype: ASK });
    },
    btnFormat: () => TipsLiLianBoss.getMe().open(this.#boss?.tpl.insID ?? 0),
    TipsBtn: () => showDesc(102009),
  });

  open(boss: Boss) {
    this.#boss = boss;
    this.TurnOn();
  }
  /** The next one whom the player has not beaten. */
  autoOpen() {
    // Takes the first row past the last beaten boss, which is the next one only as long as the
    // table runs in ascending ids. When all are beaten, nothing opens.
    const next = rows(TplStageBoss).find(({ id }) => id > Hunt.getMe().boss);
    if (next) this.open(bossOf(next));
  }
  override DrawUI() {
    const { ui } = this,
      { tpl, cur = 0 } = this.#boss ?? {};
    if (!tpl) return;
    const locked = cur < tpl.chapterID,
      title = row(TblCard, { sign: Number.parseInt(tpl.model.slice(0, 4), 10) })?.title ?? '';
    ui.labCP.text = String(tpl.cp);
    ui.labName.text = `${title}·${tpl.name}`;
    ui.listUP.array = Parse2Itm(tpl.effAdd);
    ui.listRwd.array = Parse2Itm(tpl.rwd);
    // The window is reused, so without this each redraw would leave one more model in the box.
    this.#model?.destroy();
    this.#model = ui.boxModel.add(FeatureUtils.getUIModel(tpl.model));
    // Middle of the lower edge: in a box of 300 by 400 the model is put at 150, 400.
    [this.#model.x, this.#model.y] = [ui.boxModel.width / 2, ui.boxModel.height];
    ui.labDesc.visible = ui.btnDone.disabled = locked;
    ui.labDesc.text = tpl.desc;
    ui.btnDone.label = locked ? LT(100461) + tpl.chapterID + LT(100330) : LT(100469);
  }
}
/** Who stands with a boss, and where. */
export class TipsLiLianBoss extends MgrCmn<lilianboss3UI> {
  static getMe = once(() => new TipsLiLianBoss(lilianboss3UI));
  override cfg = { free: true };
  #ins = 0;
  open(ins: number) {
    this.#ins = ins;
    this.TurnOn();
  }
  override DrawUI() {
    // `monInfo` lists pairs of monster and place: `1001_1|1002_3` puts 1001 on place 1 and 1002 on
    // place 3. Pairs after the seventh are dropped, and of two on the same place the later one
    // stays. A missing row comes out as id 0 on place 0.
    const { ListBox } = this.ui,
      units = (row(TblInsMon, this.#ins)?.monInfo ?? '')
        .split('|')
        .slice(0, SHOWN)
        .map((pair) => pair.split('_').map(Number)),
      at = new Map(units.map(([id = 0, pos = 0]) => [pos, row(TblMonster, { id })]));
    // The place is what follows the first four characters of the box's name, so `unit3` is place
    // 3. Empty places are passed on too, because the boxes may still show the boss before.
    for (const [name, box] of Object.entries(ListBox.ui)) {
      const tpl = at.get(Number(name.slice(4)));
      showIcon(box, tpl && { baseInfo: { icon: tpl.icon, quality: tpl.quality, name: tpl.name }, cardInfo: { lev: tpl.level } });
    }
    void TblIns;
  }
}
