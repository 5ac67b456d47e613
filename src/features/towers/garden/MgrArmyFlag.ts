// The peach garden: five peaches a day, one after the other, each of them guarded.
import type { CmdIn } from '#gen/net';
import { TblIns, TblPeach, TblPeachRwd } from '#gen/tables';
import { pantaoUI, zhandou7UI } from '#gen/ui';
import {
  Cmd,
  cell,
  dayFlag,
  type FightResult,
  FlowTextUtils,
  FProcMgr,
  FunctionID,
  GetNextDayTime,
  GlobalData,
  GlobalRef,
  InsMapType,
  LT,
  MAIN,
  MgrCmn,
  once,
  row,
  rows,
  sendOnce,
  showSpoils,
  sorted,
} from '#kit';
import { LayTrainTower } from '../LayTrainTower.ts';

/**
 * What one box of the tree is drawn from; a place without a peach gets no such data.
 */
interface Peach {
  tpl: TblPeach;
  /** Taken today. */
  taken: boolean;
  /**
   * Marks the one peach that can be fought for now.
   */
  next: boolean;
  tap(): void;
}
declare module '#gen/ui' {
  interface CellRecords {
    PeachBox: Peach;
  }
}
const A_DAY = 5;
const GLOW = '11088';
const RIPE = 1000;
/** After a defeat, the peaches that are left light no dot for the rest of the day. */
const beaten = dayFlag('JunQi');
/**
 * The place of a peach in this list is its zero-based number on the tree, which the screen
 * compares with the count of the day.
 */
const peaches = (treeIndex: number) => rows(TblPeach, { treeIndex });
/**
 * All peaches of a tree are taken to share a level, so the first one answers for the tree; a tree
 * without rows gives 0.
 */
const levelOf = (tree: number) => peaches(tree)[0]?.lev ?? 0;

/**
 * The server's state arrives whole in `m_Info`, and the dots, the tree and the reward panel are
 * all worked out from it. A tap leads through `OnClickBox` to the panel of the fight, and the
 * result comes back as a new state.
 */
export class MgrArmyFlag extends MgrCmn<pantaoUI> {
  static getMe = once(() => new MgrArmyFlag(pantaoUI));
  override fun = FunctionID.PEACH;
  m_Info: CmdIn['7.26'] = { treeindex: 0, peachindex: 0, daygotpeachcount: 0, stepprizeindex: 0, hightreelev: 0 };
  /** The fifth peach was fought for on this screen: the tree celebrates it when the player comes back. */
  m_bPassed = false;
  override endsWithDay = true;
  /**
   * A new day clears only the count here; the tree and the claimed steps stay as they were.
   */
  override on = this.msgs({
    '2.47': () => this.ChkRD(),
    '7.26': (info) => this.#sync(info),
    '28.29': () => this.#sync({ ...this.m_Info, daygotpeachcount: 0 }),
  });
  /**
   * The count of taken peaches is also the place of the next one: after 2 peaches the button asks
   * for place 2, the third peach.
   */
  override tap = this.taps({
    btnClose: () => GlobalRef.m_InsMgr.leave(this),
    btnRwd: () => LayRwdArmyFlag.getMe().TurnOn(),
    btnChlg: () => this.OnClickBox(this.m_Info.daygotpeachcount),
  });

  override MgrInit() {
    GlobalRef.m_InsMgr.registerSysMan(FunctionID.PEACH, this, 'RedEm_Baozi');
  }
  override detour = () => GlobalRef.s_BaoziField.OpenByFighting();
  /** Milliseconds until the next day begins. */
  ChkTime() {
    return GetNextDayTime(false) - GlobalData.SvrSecs * 1000;
  }
  get #done() {
    return this.m_Info.daygotpeachcount >= A_DAY;
  }
  /** Steps of the garden are claimed one after the other. */
  get steps() {
    // With `stepprizeindex` 2, steps 1 and 2 count as claimed and step 3 is next. The claimed ones
    // are sorted behind the others.
    const { stepprizeindex, hightreelev } = this.m_Info;
    const steps = rows(TblPeachRwd).map(({ index, rwd, treeIndex }) => ({
      rwd,
      treeIndex,
      curIndex: stepprizeindex + 1,
      hasGet: index <= stepprizeindex,
      next: index === stepprizeindex + 1,
      reqLev: levelOf(treeIndex),
      curLev: levelOf(hightreelev),
    }));
    return sorted(steps, ({ hasGet }) => hasGet);
  }
  /**
   * The state must be stored first, since the dots, this screen and the reward panel all read it
   * from `m_Info`.
   */
  #sync(info: CmdIn['7.26']) {
    this.m_Info = info;
    this.ChkRD();
    this.Redraw();
    LayRwdArmyFlag.getMe().Redraw();
  }
  lost() {
    // The flag is set before the check, because `ChkRD` reads it to put the dot out.
    beaten.val = true;
    this.ChkRD();
  }
  /**
   * The first dot asks for peaches that are left today. The second is lit by a step that is
   * reached but not claimed: with step 1 claimed and tree 2 finished, a step 2 that needs tree 2
   * lights it. A defeat does not silence the second one.
   */
  override ChkRD() {
    const { stepprizeindex, hightreelev } = this.m_Info;
    this.dot(!this.#done && !beaten.val, 'RedEm_Baozi');
    this.dot(
      rows(TblPeachRwd).some(({ index, treeIndex }) => index > stepprizeindex && treeIndex <= hightreelev),
      'RedEm_Baozi1',
    );
  }

  /** Only the next peach can be fought for. */
  OnClickBox(place: number) {
    // A finished day is checked first, because `treeindex` may already point at the next tree,
    // whose peaches would otherwise be reported as taken.
    const { treeindex, daygotpeachcount } = this.m_Info;
    const peach = peaches(treeindex)[place];
    if (this.#done) FlowTextUtils.messageLocal('今日仙桃已全部摘取，请明日再来');
    else if (place !== daygotpeachcount) FlowTextUtils.messageLocal(place > daygotpeachcount ? '请先摘取前面的仙桃' : '该仙桃已摘取');
    else if (peach) this.#look(peach);
  }
  #look({ insId: ins, treeIndex: treeindex, order: peachindex, rwd: rwds }: TblPeach) {
    // Handed to the panel and to the formation screen alike, so both ways send the same request.
    const fight = () => {
      // Raised for every fight and before its result is known. That does no harm, since only
      // `#glow` reads it, and `DrawUI` calls that only when the day is done.
      this.m_bPassed = true;
      sendOnce(Cmd.fightInGarden, { treeindex, peachindex }, 'fight');
    };
    LayTrainTower.getMe().open({
      name: row(TblIns, ins)?.name ?? '',
      ins,
      rwds,
      lineUp: MAIN,
      fight,
      other: [LT('布阵'), () => GlobalRef.s_FormationMgr.Open(MAIN, fight)],
    });
  }
  /** When all five are taken, the tree shows those of tomorrow. */
  override DrawUI() {
    const { ui, m_Info } = this;
    const { treeindex: tree, daygotpeachcount: count } = m_Info;
    const done = this.#done;
    // There is no tree above this one.
    const last = !peaches(tree + 1).length;
    const there = peaches(tree);
    for (const [n, box] of [ui.box10, ui.box11, ui.box12, ui.box13, ui.box14].entries()) {
      const tpl = there[n];
      // On a finished day the count is 5, so no box is next, and `taken` is forced to false so
      // that the new tree looks untouched.
      box.dataSource = tpl && { tpl, taken: n < count && !done, next: n === count, tap: () => this.OnClickBox(n) };
    }
    // By then the server has moved on to the next tree, so the label steps back: finished today
    // with `treeindex` 3, it shows the level of tree 2 while the tip names that of tree 3.
    ui.labLev.text = levelOf(done && !last ? tree - 1 : tree) + LT('级#101841');
    ui.labTip.text = last ? LT('已到达最高等级的桃树') : done ? LT('明日可挑战的桃树：') + levelOf(tree) + LT('级#101841') : '';
    ui.imgTip.visible = last || done;
    ui.btnChlg.visible = !done;
    ui.btn2morow.visible = done;
    // Spoils of the next peach, or of the first one of tomorrow's tree when the day is done.
    showSpoils(ui.listRwd, there[done ? 0 : count]?.rwd ?? [], A_DAY);
    if (done) this.#glow();
  }
  #glow() {
    const { ui, untilClosed } = this;
    const shine = () => {
      for (const box of [ui.effBox0, ui.effBox1, ui.effBox2, ui.effBox3, ui.effBox4])
        if (!box.children.length) untilClosed.effect(box, GLOW, 'texiao1', true);
    };
    if (!this.m_bPassed) return shine();
    // Cleared before the delay starts, so that another redraw in the meantime cannot start the
    // celebration a second time.
    this.m_bPassed = false;
    untilClosed.once(RIPE, () => {
      for (const box of [ui.fzeffBox0, ui.fzeffBox1, ui.fzeffBox2, ui.fzeffBox3, ui.fzeffBox4]) untilClosed.effect(box, GLOW, 'texiao2');
      shine();
    });
  }
}
cell('PeachBox', (k, { taken, next, tap }, self) => {
  self.gray = taken;
  k.imgG.visible = next;
  self.tap = tap;
});

/** Rewards for trees of a certain level. */
export class LayRwdArmyFlag extends MgrCmn<zhandou7UI> {
  static getMe = once(() => new LayRwdArmyFlag(zhandou7UI));
  override cfg = { free: true, hideSheildTip: true };
  override Opened() {
    this.ui.labRwd.text = LT('阶段奖励');
    this.ui.labHint.text = '摘完一棵桃树，即可领取丰厚奖励';
    this.ui.listRwds.scrollTo(0);
  }
  override DrawUI() {
    this.ui.listRwds.array = MgrArmyFlag.getMe().steps;
  }
}

export class FLayArmyFlag extends FProcMgr {
  static getMe = once(() => new FLayArmyFlag(InsMapType.IMT_Baozi, { back: () => MgrArmyFlag.getMe() }));
  override FightRet(result: FightResult, ins: TblIns) {
    // Only a fight that came through without an error code and was not won counts as a defeat.
    if (!result.thecode && !result.win) MgrArmyFlag.getMe().lost();
    super.FightRet(result, ins);
  }
}
