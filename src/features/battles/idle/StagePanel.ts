// Below the idle battle: what the stage brings, the next boss, and the chest that fills meanwhile.
import { TblChar, TblQuanju, TplStageBoss } from '#gen/tables';
import type { zhandou3UI } from '#gen/ui';
import {
  cell,
  GetNumArr,
  GlobalRef,
  guardPower,
  type IconRecord,
  LT,
  lengthText,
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
/** A lord acts when so many are done. */
const TASKS = 4;

export class StagePanel {
  /** How full the chest looks. */
  m_TreasureIdx = -1;
  readonly m_TreasureData = sorted(GetNumArr(row(TblQuanju, CHEST_TIMES)?.desc, '|'), (secs) => secs).slice(0, GROWS);
  readonly #hunt = Hunt.getMe();

  constructor(readonly ui: zhandou3UI) {
    showPicture(ui.imgExp, ResTypeEm.GetResItemSmallIconStr(EXP));
    showPicture(ui.imgGold, ResTypeEm.GetResItemSmallIconStr(GOLD));
    const radius = ui.imgLord.width / 2;
    ui.imgLord.mask = { shapes: [{ pie: { x: radius, y: radius, radius } }] };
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
  /** While a lord is yet to be won, his entry shows him, and how many of his tasks are done. */
  DrawLord() {
    const { btnRelic, imgLord, progRelic, labRelic } = this.ui;
    const { Acting: next, CurrRelic: lord } = GlobalRef.s_Lord;
    btnRelic.label = next ? '激活主公' : '主公';
    showHead(imgLord, (next ? row(TblChar, { relicID: next.index, grade: 1 }) : lord?.tblChar)?.icon);
    progRelic.visible = labRelic.visible = Boolean(next);
    progRelic.value = (next?.val ?? 0) / TASKS;
    labRelic.text = `${next?.val ?? 0}/${TASKS}`;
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
    return (ui.labHuntTime.text = lengthText(LT('[hour]:[mm]:[ss]#101882'), ms));
  }
  DrawEffBox_Treasure(full: number) {
    if (full === this.m_TreasureIdx) return;
    this.m_TreasureIdx = full;
    ResUtils.playBtnEff(this.ui.imgTrea, full ? CHEST + full : CHEST, `baozang${full + 1}`, true);
  }
}
cell('RTDropItm', (k, drop) => void showIcon(k.ctn, drop));
