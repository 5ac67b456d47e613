// The treasure raid: treasures are made of fragments, and those are taken from whoever has them.
import type { pbRTLog } from '#gen/net';
import { TblItem, TplRaiderMain, TplRaiderRobot } from '#gen/tables';
import { duobaoUI } from '#gen/ui';
import {
  askCost,
  atSecond,
  type CmdIn,
  cell,
  clock,
  DuelEnding,
  type FightRecord,
  FProcMgr,
  FunctionID,
  GlobalData,
  GlobalID,
  GlobalRef,
  html,
  type IdCount,
  InsMapType,
  LayGotItm,
  LT,
  leadTo,
  MgrCmn,
  once,
  ResUtils,
  row,
  rows,
  ShowPower,
  set,
  showIcon,
  showReward,
  sorted,
  summed,
  TipItm,
  unSrvName,
} from '#kit';
import { goods, type Happened, Report, who } from '../Report.ts';
import { buyEnergy } from './LayRaiderBuy.ts';
import { Ask, fragmentsOf, itemName, Outcome, raid, Setting, spoilsOf } from './Raid.ts';
import { RaiderTaskManager } from './RaiderTaskManager.ts';
import { RobFragTip } from './RobFragTip.ts';
import { RobRwdTip } from './RobRwdTip.ts';

const PER_ROW = 5;
/** With so much energy, the player is told that he can rob. */
const ENOUGH = 20;
/** How long the fragments take to come together. */
const MERGES = 2000;
/** So far above the middle of the treasure, its glow. */
const GLOWS = 15;
const SHOP = [1, 17] as const;
const LINE_UP = 1;
/** Around what is held; in the middle; as they come together. */
const Effect = { fragment: 11196, ready: 11190, merged: 11191 } as const;
/** Motions by place, as they rest. */
const RESTS = ['texiao2', 'texiao3', 'texiao1', 'texiao4'];
/** Motions by place, as they fly. */
const FLIES = ['texiao6', 'texiao7', 'texiao5', 'texiao8'];

/**
 * The window for treasures and their fragments. What the server sends goes into the shared state
 * of raid(), then #changed refreshes dot and window from there. Taps only send requests; the
 * window does not change counts by itself, but waits for the answers.
 */
export class MgrGrab extends MgrCmn<duobaoUI> {
  static getMe = once(() => new MgrGrab(duobaoUI));
  override fun = FunctionID.FID_Grab2;
  #chosen: TplRaiderMain | undefined;
  /** Fragments come together, or the server has not answered yet. */
  #merging = false;
  /** The treasure that is made. */
  #merges = 0;
  /** What the robbery that is seen has brought. */
  #spoils: readonly IdCount[] = [];
  readonly #energy = this.clock('labRecTime', { steps: [[0, '[hour]:[mm]:[ss]#101882']], end: '体力已满' }, (left) => {
    if (left > 0) this.ui.labRecTime.text += LT('后恢复#100158');
  });
  readonly #shield = this.clock('labAvoidTime', { steps: [[0, '[hour]:[mm]:[ss]#101882']] });
  readonly #field = once(
    () =>
      new FProcMgr(InsMapType.IMT_DuoBao, {
        back: () => this,
        over: ({ win, ins, record }) => this.#showEnding(win, ins.name, record),
      }),
  );
  override on = this.msgs({
    '2.47': () => {
      this.#merging = false; // a link that was lost may have taken the answer along
      this.Redraw();
    },
    '31.42': ({ opttype }) => {
      // Answers to other requests leave a merge that is still under way alone.
      if (opttype === Ask.merge) this.#merging = false;
      this.Redraw();
    },
    '31.43': ({ infos }) => {
      // These are totals, so they replace the old count, unlike a robbery, which adds one.
      for (const { pieceid, finalnum } of infos) raid().fragments.set(pieceid, finalnum);
      this.#changed();
    },
    '31.44': ({ loginfos }) => {
      // Newest first; an answer that comes after the window was closed is dropped.
      if (this.isOpen) Report.getMe().open('掠夺记录', sorted(loginfos, ({ logtime }) => -logtime).map(lineOf));
    },
    '31.45': (told) => this.#robbed(told),
    '31.46': (base) => {
      raid().base = base;
      this.#changed();
    },
    '31.47': (found) => this.isOpen && RobFragTip.getMe().open(found),
    '31.48': (tasks) => {
      raid().tasks = tasks;
      this.#changed();
      RaiderTaskManager.getMe().Redraw();
    },
    itemCmdUpdateBagItem: () => this.Redraw(),
  });
  override tap = this.taps({
    btnRec: () => raid().ask(Ask.records),
    btnTask: () => RaiderTaskManager.getMe().TurnOn(),
    btnShop: () => GlobalRef.s_ShopMgr.OpenType(...SHOP),
    btnGem: () => GlobalRef.s_FormationMgr.Open(LINE_UP),
    btnyz: () => leadTo(() => GlobalRef.l_yinzhang.TurnOn()),
    btnmanji: () => this.#chosen && TipItm.getIns().openId(this.#chosen.item),
    btnBuyTime: buyEnergy,
    btnFree: () => this.#askShield(),
    btnAuto: () => this.#chosen && raid().robAll(this.#chosen),
    btnMerge: () => this.#merge(),
  });

  override MgrInit() {
    this.#field(); // it is there before the first record
  }
  override detour = () => this.#field().OpenByFighting();
  /**
   * A field with an arrow function, so that the clock gets the same function each time and can
   * find it again to clear it. It calls itself when the next energy is due, which keeps label and
   * dot right without a message.
   */
  #changed = () => {
    const { nextEnergy } = raid();
    if (nextEnergy) atSecond(nextEnergy, this, this.#changed);
    else clock.clear(this, this.#changed);
    this.ChkRD();
    this.Redraw();
  };
  override ChkRD() {
    const state = raid();
    const ready = rows(TplRaiderMain).some((tpl) => state.canMerge(tpl));
    // Energy alone does not light the dot; the player must have some fragments as well.
    const fit = state.energy >= ENOUGH && state.fragments.size > 0;
    this.dot(ready || fit || state.hasPrize, 'RedEm_YZGrab');
  }

  #robbed({ fightresult, results, avoidfightendtick }: CmdIn['31.45']) {
    const { fragments, base } = raid();
    const [first] = results;
    const won = results.filter(({ resulttype }) => resulttype === Outcome.fragment);
    // Each result that brought a fragment counts one: two wins of the same piece raise it by 2.
    for (const { pieceid } of won) fragments.set(pieceid, (fragments.get(pieceid) ?? 0) + 1);
    if (won.length) RobFragTip.getMe().TurnOff();
    if (base) base.avoidfightendtick = avoidfightendtick;
    this.#changed();
    // A record means a fight to watch, and its spoils wait for the ending. Without one, the
    // results are listed in the open window, or added up in a plain gift window if it is closed.
    if (fightresult && first) {
      // Kept before the fight starts, because #showEnding reads it when the fight is over.
      this.#spoils = spoilsOf(first);
      // Has to come before the fight, which gets the same record with the robot's name and power
      // filled in.
      nameRobot(fightresult);
      this.#field().fight(fightresult, { skip: RobFragTip.getMe().skipBattle });
    } else if (this.isOpen) RobRwdTip.getMe().open(results.map((result, n) => ({ ...result, index: n + 1 })));
    else if (first) LayGotItm.getMe().OpenLay(summed(results.flatMap(spoilsOf)));
  }
  #showEnding(win: boolean, title: string, { leftside, rightside }: FightRecord) {
    DuelEnding.getMe().open(InsMapType.IMT_DuoBao, {
      win,
      title,
      caption: LT('战力：#100303'),
      items: this.#spoils,
      mine: { now: ShowPower(leftside?.fightscore ?? 0) },
      rival: {
        name: unSrvName(rightside?.playername ?? ''),
        now: ShowPower(rightside?.fightscore ?? 0),
        lev: rightside?.level ?? 1,
        head: rightside?.headid ?? 0,
        frame: rightside?.headframeid ?? 0,
      },
    });
  }
  #askShield() {
    const itemID = GlobalID.getVal(Setting.shield);
    askCost({ desc: html`${LT('是否使用#102091')}${itemName(itemID)}${LT('，进入免战状态？')}`, cost: { itemID, cost: 1 } }, () =>
      raid().ask(Ask.avoid, { param1: 1 }),
    );
  }
  /** The fragments fly together first. */
  #merge() {
    const tpl = this.#chosen;
    if (!tpl || this.#merging) return;
    this.#merging = true;
    // Draws with #merging already set, which locks the button and leaves out the resting glow
    // before the flying effects start.
    this.DrawUI();
    ResUtils.playBtnEff(this.ui.boxItem, Effect.merged);
    for (const [n, box] of this.#places.entries()) if (box.dataSource) ResUtils.playBtnEff(box, Effect.fragment, FLIES[n]);
    // Kept apart from #chosen, as the player may pick another treasure during the two seconds
    // before the request goes out.
    this.#merges = tpl.item;
    clock.once(MERGES, this, this.#askMerge);
  }

  #askMerge = () => raid().ask(Ask.merge, { param1: this.#merges, param2: 1 });

  get #places() {
    const { box1, box2, box3, box4 } = this.ui;
    return [box1, box2, box3, box4];
  }
  override InitLay() {
    this.ui.listEquip.selectHandler = (index) => {
      // The cells that fill up the last row hold nothing; choosing one keeps the treasure chosen
      // before.
      this.#chosen = (this.ui.listEquip.array[index] as Treasure | undefined)?.tpl ?? this.#chosen;
      this.Redraw();
    };
  }
  override DrawUI() {
    const { ui } = this;
    const state = raid();
    // Those that can be merged come first, then those with at least one fragment, then those with
    // none; within each group the table's index decides.
    const treasures = sorted(
      rows(TplRaiderMain).map((tpl) => ({ tpl, ready: state.canMerge(tpl), none: !fragmentsOf(tpl).some((id) => state.has(id)) })),
      ({ ready }) => !ready,
      ({ none }) => none,
      ({ tpl }) => tpl.index,
    );
    const shown = GlobalID.getVal(Setting.shown);
    const most = GlobalID.getVal(Setting.most);
    const tpl = (this.#chosen ??= treasures[0]?.tpl);
    // Adds as many empty cells as are missing to a multiple of five: 7 treasures get 28 % 5 = 3,
    // and 5 get none.
    ui.listEquip.array = [...treasures, ...Array((PER_ROW * treasures.length - treasures.length) % PER_ROW)]; // whole rows
    ui.listEquip.selectedIndex = treasures.findIndex((one) => one.tpl === tpl);
    ui.labFightTime.text = `${state.energy}/${most}`;
    ui.imgIconItem1.skin = row(TblItem, shown)?.icon ?? '';
    ui.labItemName.text = row(TblItem, shown)?.name ?? '';
    ui.labItemNum.text = String(GlobalData.GetBag.GetItemCnt(shown));
    this.#energy.runTo(state.nextEnergy);
    this.#shield.runTo(state.shieldedUntil);
    ui.imgTipTask.visible = state.hasPrize;
    if (tpl) this.#drawChosen(tpl);
  }
  #drawChosen(tpl: TplRaiderMain) {
    const { ui } = this;
    const state = raid();
    const ready = state.canMerge(tpl);
    ui.boxItem.dataSource = { id: tpl.item, cnt: 1 };
    // While fragments come together, the middle keeps the effect that #merge started; a redraw
    // from a message would otherwise replace it.
    if (!this.#merging) {
      const glow = ResUtils.playBtnEff(ui.boxItem, ready ? Effect.ready : 0, 'texiao', true);
      if (glow) glow.y -= GLOWS;
    }
    ui.iconname.text = row(TblItem, tpl.item)?.name ?? '';
    // A treasure may need fewer than four fragments; a place with 0 gets no data and is drawn as
    // locked.
    for (const [n, fragment] of [tpl.pos1, tpl.pos2, tpl.pos3, tpl.pos4].entries()) {
      const box = this.#places[n];
      if (box) box.dataSource = fragment ? { fragment, count: state.fragments.get(fragment) ?? 0, motion: RESTS[n] } : undefined;
    }
    // The two buttons exclude each other: robbing for it makes sense only until the treasure can
    // be merged.
    ui.btnAuto.disabled = ready;
    ui.btnMerge.disabled = !ready || this.#merging;
    ui.imgTipMerge.visible = ready;
  }
}
/** Robots come without a name, and all else that their table tells. */
function nameRobot({ rightside: side }: FightRecord) {
  // For a robot, onlyid is its index in the table. A side with a name is a player and stays as it
  // is, as does one without a matching row.
  const robot = side && !side.playername ? row(TplRaiderRobot, { index: Number(side.onlyid) }) : undefined;
  if (!side || !robot) return;
  const { name: playername, lev: level, cp: fightscore, headid, headframe: headframeid } = robot;
  set(side, { playername, level, fightscore, headid, headframeid });
}
function lineOf({ logtime: time, logtype, pieceid: id, piecenum: cnt, targetname }: pbRTLog): Happened {
  // Any logtype but 0 means that the player took the fragments; with 0 they were taken from him.
  const [before, after] = logtype ? (['您从', '处掠夺了'] as const) : (['您被', '掠夺了'] as const);
  return { time, words: [LT(before), who(unSrvName(targetname)), LT(after), goods([{ id, cnt }])] };
}

interface Treasure {
  /**
   * Kept whole, because the select handler takes the chosen treasure from the cell's data.
   */
  tpl: TplRaiderMain;
  ready: boolean;
  none: boolean;
}
interface Fragment {
  fragment: number;
  count: number;
  motion: string | undefined;
}
declare module '#gen/ui' {
  interface CellRecords {
    RaiderItemGrid: Treasure;
    RobFragGrid: Fragment;
  }
}
cell('RaiderItemGrid', {
  draw(k, { tpl, ready, none }, self) {
    showReward(k, { id: tpl.item, cnt: 1, clan: true, setGray: none }, self);
    k.tip.visible = ready;
  },
  empty(k, self) {
    showIcon(k.ctn, undefined);
    k.name.text = '';
    // A cell may have shown a treasure before, so mark, selection and gray all have to be undone.
    k.tip.visible = k.selectBox.visible = self.gray = false;
  },
});
cell('RobFragGrid', {
  draw(k, { fragment, count, motion }, self) {
    showIcon(k.ctn, count ? { id: fragment, cnt: 1 } : undefined);
    k.lock.visible = false;
    k.add.visible = !count;
    k.num.text = count ? `${count}/1` : '';
    ResUtils.playBtnEff(self, count ? Effect.fragment : 0, motion, true);
    // A missing fragment can be tapped to ask who has it; the answer, 31.47, opens RobFragTip. One
    // that is held does nothing.
    self.tap = count ? undefined : () => raid().ask(Ask.match, { param1: fragment });
  },
  empty(k, self) {
    showIcon(k.ctn, undefined);
    k.lock.visible = true;
    k.add.visible = false;
    k.num.text = '';
    ResUtils.playBtnEff(self, 0);
    // Without this, a cell that had shown a missing fragment would go on asking for it.
    self.tap = undefined;
  },
});
