// The page with the six places of the command, and its level.
import type { Id } from '#gen/net';
import { zhugongtongyuUI } from '#gen/ui';
import {
  affords,
  CardCampType,
  Cmd,
  cell,
  countStanding,
  type EntityCard,
  FlowTextUtils,
  GlobalRef,
  HeroPicker,
  LT,
  lacks,
  once,
  passedOver,
  raise,
  sendOnce,
  TabPage,
} from '#kit';
import { bindCommand, Command, level, lordBonus, moved, step } from './command.ts';

/**
 * A place without a hero has null here; `drop` then does nothing, while `open` still leads to the
 * picker.
 */
interface Place {
  hero: EntityCard | null;
  open(): void;
  drop(): void;
}
declare module '#gen/ui' {
  interface CellRecords {
    LordContrlZi1Hero: Place;
  }
}
/**
 * What a request wants: placing names the hero and the position, removing just the hero, raising
 * neither.
 */
const Ask = { Place: 0, Remove: 2, Raise: 3 };
const PLACES = [0, 1, 2, 3, 4, 5];
const RISEN = '11195';
export class MgrLordContrlZi1 extends TabPage<zhugongtongyuUI> {
  static getMe = once(() => new MgrLordContrlZi1(zhugongtongyuUI, { father: 's_LordContrl', box: 'boxTongYuContent', index: 0 }));
  /**
   * Set while a rise in level is awaited. Placing and removing are answered by the same message,
   * so without it they would play the effect too.
   */
  #rising = false;

  override on = this.msgs({
    '2.152': ({ info }) => {
      // Kept before it is overwritten, since `moved` compares the old places with the new ones.
      const before = Command.getMe().info;
      if (!info) return;
      Command.getMe().info = info;
      // Raised after the new info is stored, so that listeners who ask `isTongYu` get the new
      // answer.
      for (const hero of moved(before, info)) raise('cardrefresh', { onlyid: hero });
      // The tab is offered once there is info, so the buttons of the window need a refresh the
      // first time it arrives.
      if (!before) GlobalRef.s_LordFrame.refreshBtnState();
      this.#changed();
    },
    '2.6:2.154': ({ dwRet }) => {
      if (!dwRet && this.#rising && this.isOpen) this.untilClosed.effect(this.ui.effbox1, RISEN);
      // Cleared after a failure as well, or the next successful placing would show the effect.
      this.#rising = false;
    },
    '3.46': () => this.Redraw(),
    itemCmdUpdateBagItem: () => this.#changed(),
  });
  override tap = this.taps({
    btnUp: () => {
      if (lacks(...this.#price)) return;
      this.#rising = true;
      sendOnce(Cmd.commandSlots, { optype: Ask.Raise });
    },
  });
  override MgrInit() {
    bindCommand();
    // The ids are joined into one text that changes whenever a place does. An empty place leaves
    // an empty piece, so hero 7 in the second of three places reads ",7," and moving him also
    // changes it.
    countStanding(() =>
      Command.getMe()
        .heroes.map((hero) => hero?.OnlyID)
        .join(),
    );
  }
  override CanOpen() {
    return this.FuncOp();
  }

  // what others ask

  FuncOp() {
    return Command.getMe().info !== undefined;
  }
  isTongYu(hero: Id) {
    return Command.getMe().has(hero);
  }
  /** Who stands in each place; nothing before all has been told. */
  getTYHeroInfo() {
    return this.FuncOp() ? Command.getMe().heroes : null;
  }

  /**
   * An empty list means that there is no further step; the drawing and the red dot take it as the
   * sign of the highest level.
   */
  get #price() {
    return step(Command.getMe().lev)?.price ?? [];
  }
  #changed() {
    this.ChkRD();
    this.Redraw();
  }
  override ChkRD() {
    // The length is checked apart, so that the highest level, which costs nothing, lights no dot.
    this.dot(this.FuncOp() && this.#price.length > 0 && affords(...this.#price), 'RedEm_XQtongyu');
  }
  #choose(parm2: number) {
    HeroPicker.getMe().pick(
      (hero) => !hero.isTryUse && hero.Camp !== CardCampType.CardCampType_HUNDUN,
      (hero) => {
        // Confirming without a choice gives a hint and sends nothing.
        if (hero) sendOnce(Cmd.commandSlots, { optype: Ask.Place, parm1: Number(hero.OnlyID), parm2 });
        else FlowTextUtils.messageLocal('请先选择英雄#101142');
      },
      '选择一名英雄，由主公统御',
      { ignore: passedOver, best: true },
    );
  }
  override DrawUI() {
    const { ui } = this;
    const { lev, heroes, info } = Command.getMe();
    const [now, next] = [level(lev), level(lev + 1)];
    const full = !this.#price.length;
    for (const [pos, box] of [ui.box1, ui.box2, ui.box3, ui.box4, ui.box5, ui.box6].entries()) {
      const hero = heroes[pos] ?? null;
      box.dataSource = {
        hero,
        open: () => this.#choose(PLACES[pos]!),
        // The hero is the one of this drawing; the page is redrawn when new info comes, which
        // renews the closures.
        drop: () => hero && sendOnce(Cmd.commandSlots, { optype: Ask.Remove, parm1: Number(hero.OnlyID) }),
      };
    }
    ui.LabContrlLV.text = `${LT('统御')}${lev}${LT('级#101841')}`;
    ui.addLordAttrs.array = info ? lordBonus(info) : [];
    ui.labNoneLordAttr.visible = !ui.addLordAttrs.array.length;
    // With ratios of 1200 now and 1400 next this reads 12.00% → 14.00%; at the highest level the
    // arrow and the second number are left out.
    ui.labRatio.text = `主公继承 ${percent(now?.ratio)}${next && !full ? ` → ${percent(next.ratio)}` : ''}`;
    ui.addHeroAttrs.array = (now?.attr ?? []).map(({ type, value }) => {
      // 0 stands for no rise to show: at the highest level, when the next level lacks this
      // attribute, or when its value is the same.
      const nextValue = full ? 0 : (next?.attr.find((one) => one.type === type)?.value ?? 0);
      return { type, value, nextValue: nextValue === value ? 0 : nextValue };
    });
    ui.btnUp.visible = !full;
    ui.labMax.visible = full;
    ui.boxCost.dataSource = this.#price;
    ui.Dot.visible = !full && affords(...this.#price);
  }
}
/**
 * Ratios are in hundredths of a percent, so 1250 becomes 12.50%, and a missing one 0.00%.
 */
const percent = (ratio = 0) => `${(ratio / 100).toFixed(2)}%`;
cell('LordContrlZi1Hero', (k, { hero, open, drop }, self) => {
  k.head.visible = k.btnDrop.visible = hero !== null;
  k.head.dataSource = hero?.LB;
  k.head.mouseEnabled = false;
  k.labName.text = hero?.Name ?? '';
  k.btnDrop.tap = drop;
  self.tap = open;
});
