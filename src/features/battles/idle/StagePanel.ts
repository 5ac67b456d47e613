// Below the idle battle: what the stage brings, the next boss, and the chest that fills meanwhile.
import { TblQuanju, TplStageBoss } from '#gen/tables';
import type { zhandou3UI } from '#gen/ui';
import {
  BitUtils,
  cell,
  EntityLeadroleMgr,
  FmtDateMs,
  GetNumArr,
  guardPower,
  type IconRecord,
  LT,
  ResTypeEm,
  ResUtils,
  row,
  ShowPower,
  set,
  showHead,
  showIcon,
  showPicture,
  sorted,
} from '#kit';
import { EXP, GOLD } from './claims.ts';
import { Hunt } from './Hunt.ts';

declare module '#gen/ui' {
  interface CellRecords {
    RTDropItm: IconRecord;
  }
}
const CHEST = '11008';
/** The setting that tells after how many seconds the chest grows; it does so three times. */
const CHEST_TIMES = 597;
const GROWS = 3;
/** A lord acts when these are done, a bit each. */
const TASKS = [0, 1, 2, 3];

export class StagePanel {
  /** How full the chest looks. */
  m_TreasureIdx = -1;
  readonly m_TreasureData = sorted(GetNumArr(row(TblQuanju, CHEST_TIMES)?.desc, '|'), (secs) => secs).slice(0, GROWS);
  readonly #hunt = Hunt.getMe();

  constructor(readonly ui: zhandou3UI) {
    showPicture(ui.imgExp, ResTypeEm.GetResItemSmallIconStr(EXP));
    showPicture(ui.imgGold, ResTypeEm.GetResItemSmallIconStr(GOLD));
  }
  DrawStage() {
    const { listDropItems, btnChlg, imgChlg, labNeed } = this.ui;
    const { stageTpl: tpl, finished, ready, lacksLevel, preview } = this.#hunt;
    if (!tpl) return;
    listDropItems.array = preview;
    imgChlg.visible = labNeed.visible = ready;
    labNeed.text = `推荐战力 ${ShowPower(guardPower(tpl.insID))}`;
    set(btnChlg, { disabled: finished, gray: lacksLevel > 0 });
    btnChlg.label = ready ? '' : finished ? LT('已通关#100468') : lacksLevel + LT('级开启');
    this.DrawBoss();
    this.DrawExpNGoldEff();
  }
  DrawBoss() {
    const { ui } = this;
    const { boss, passed } = this.#hunt;
    const tpl = row(TplStageBoss, { id: boss + 1 });
    ui.boxBoss1.visible = tpl !== undefined;
    if (!tpl) return;
    showHead(ui.imgBoss, tpl.pic);
    ui.labBossName.text = tpl.name;
    const waits = tpl.chapterID <= passed;
    ui.labBossProg.text = waits ? '' : `${passed}/${tpl.chapterID}`;
    ui.labBossChlg.visible = ui.imgCanChlg.visible = waits;
    ui.htmlBossDesc.html = waits ? '首领已在阵前等候' : tpl.desc;
  }
  DrawExpNGoldEff() {
    const hunt = this.#hunt;
    this.ui.labExpEff.text = `经验 +${hunt.yieldOf('expEff')}/${hunt.interval}秒`;
    this.ui.labGoldEff.text = `铜钱 +${hunt.yieldOf('goldEff')}/${hunt.interval}秒`;
  }
  /** While a lord is yet to be won, his entry tells how many of his tasks are done. */
  DrawLord() {
    const { progRelic, labRelic } = this.ui;
    const tasksOf = ({ task }: { task: number }) => TASKS.filter((bit) => BitUtils.getBit(task, bit)).length;
    const done = [...EntityLeadroleMgr.getMe().dict.values()].map(tasksOf).find((n) => n < TASKS.length);
    progRelic.visible = labRelic.visible = done !== undefined;
    progRelic.value = (done ?? 0) / TASKS.length;
    labRelic.text = `${done ?? 0}/${TASKS.length}`;
  }
  /** Returns the time as it shows it. */
  RunTime(elapsed: number) {
    const { ui } = this;
    const { maxHuntT, interval } = this.#hunt;
    const ms = Math.min(elapsed, maxHuntT);
    const secs = Math.floor(ms / 1000);
    ui.progHuntT.value = ms / maxHuntT || 0;
    ui.imgTipRwd.visible = secs >= interval;
    this.DrawEffBox_Treasure(this.m_TreasureData.filter((from) => secs >= from).length);
    return (ui.labHuntTime.text = FmtDateMs(LT('[hour]:[mm]:[ss]#101882'), ms, true));
  }
  DrawEffBox_Treasure(full: number) {
    if (full === this.m_TreasureIdx) return;
    this.m_TreasureIdx = full;
    ResUtils.playBtnEff(this.ui.imgTrea, full ? CHEST + full : CHEST, `baozang${full + 1}`, true);
  }
}
cell('RTDropItm', (k, drop) => void showIcon(k.ctn, drop));
