// Ascension: the ten steps from one star to the next, and the tribulation at their end.
import { TblCard, TplCardStar } from '#gen/tables';
import { yingxiongxinxi2UI } from '#gen/ui';
import {
  affords,
  BitUtils,
  Cmd,
  cell,
  clock,
  type EntityCard,
  EntitySkill,
  FlowTextUtils,
  FProcMgr,
  GetFullShortNumStr,
  GlobalRef,
  HeroPage,
  HeroPrice,
  HeroTab,
  InsMapType,
  LT,
  lacks,
  leadTo,
  once,
  richText,
  row,
  sendOnce,
  showPicture,
  stageMgr,
  TipBox,
  ToXing,
} from '#kit';
import { Payment, slotsOf } from '../CardStarBox.ts';
import { fighter, LayFlayFormation } from './LayFlayFormation.ts';
import { TipsRise } from './TipsRise.ts';
import { TipsRiseSkill } from './TipsRiseSkill.ts';
import { ASCENDS, capOf, currentOf, giftsOf, itemsOf, takenOf, tasksOf } from './tasks.ts';

/**
 * The star page of a hero who can ascend. The number of tasks done decides what Draw shows: the
 * next task with its price, then the tribulation if his card has one, else the note that he is at
 * the full.
 */
export class MgrHeroFly extends HeroPage<yingxiongxinxi2UI> {
  static getMe = once(() => new MgrHeroFly(yingxiongxinxi2UI, HeroTab.Star));
  /**
   * Built at once, since the once() is called on the spot. Its way back reads fighter.val only
   * when it is taken, so it opens the page of whoever was sent to fight last.
   */
  readonly field = once(
    () =>
      new FProcMgr(InsMapType.IMT_JieShu, {
        back: () => ({
          TurnOn() {
            GlobalRef.s_CardBagMgr.TurnOn();
            GlobalRef.MgrHeroLay.OpenCardTabByOid(fighter.val, HeroTab.Star);
            leadTo(() => stageMgr.CloseFloats(GlobalRef.MgrHeroLay)); // the list waits: who is led there comes back to him first
          },
        }),
      }),
  )();
  /**
   * Outlives each redraw, so the heroes chosen as payment stay chosen while the page refreshes.
   */
  readonly #payment = new Payment();

  override tap = this.taps({
    btnAttr: () => this.hero && GlobalRef.LayHeroAbi.open({ card: this.hero, title: 0 }),
    btnChange: () => this.hero && TipsRiseSkill.getMe().open(this.hero),
    btnDone: () => this.hero && this.#commit(this.hero),
    btnChlg: () => this.hero && !this.field.OpenByFighting() && LayFlayFormation.getMe().open(this.hero),
  });
  StarCanFly(card: number) {
    return (row(TblCard, { id: card })?.star ?? 0) >= ASCENDS;
  }
  override suits({ CardID, OnlyID, isTryUse }: EntityCard) {
    return OnlyID > 0 && !isTryUse && this.StarCanFly(CardID);
  }
  /**
   * Works on a fresh price, so asking whether he can go on leaves alone what the player has chosen
   * on the page.
   */
  override canDo(hero: EntityCard) {
    const task = currentOf(hero);
    return task !== undefined && !this.#lacksCrystal(hero) && affords(...itemsOf(task)) && this.#newPrice(hero).payable;
  }
  /** The level that the crystal lacks, 0 when it is high enough. */
  #lacksCrystal({ CardID }: EntityCard) {
    // With level 200 needed, a crystal at 180 gives 200 and one at 200 gives 0. A card without a
    // row needs 0. The number serves both as a condition and as the level named in the tip.
    const lev = row(TplCardStar, CardID)?.lev ?? 0;
    return GlobalRef.s_Crystal.SJLev < lev ? lev : 0;
  }
  #newPrice(hero: EntityCard) {
    const { cardCost1 = [], cardCost2 = [] } = currentOf(hero) ?? {};
    return HeroPrice.of(cardCost1, cardCost2, hero.OnlyID);
  }
  override Opened() {
    // Clears only the key of the deed. The old price stays until Draw begins the payment again, so
    // Draw has to run before #commit may spend it.
    this.#payment.forget();
  }
  /**
   * The checks stop at the first obstacle: crystal level, then service as a lieutenant, then
   * items. Only after them is the price asked to spend, and its request is merged into the
   * command.
   */
  #commit(hero: EntityCard) {
    const task = currentOf(hero);
    const { price } = this.#payment;
    const crystal = this.#lacksCrystal(hero);
    if (!task) return;
    if (crystal)
      TipBox.STip(richText('水晶等级达到&1&级后才能&0&，是否前往提升？', LT('飞升'), crystal), () => GlobalRef.s_Crystal.TurnOn());
    else if (GlobalRef.s_FJGrid.isSISCard(hero.OnlyID)) FlowTextUtils.messageLocal('该英雄是副将，无法飞升');
    else if (!lacks(...itemsOf(task)))
      price.spend((request) =>
        sendOnce(
          Cmd.doAscensionTask,
          { taskID: task.id, onlyID: hero.OnlyID, ...request, Parm3Item: takenOf(task) },
          `hero ${hero.OnlyID}`,
        ),
      );
  }

  override Draw(hero: EntityCard) {
    const { ui } = this;
    const tasks = tasksOf(hero.CardID);
    // Counts the set bits, so it does not matter which ones they are. Three set bits make tasks[3]
    // the next task; once all are done the index runs past the end and task is undefined.
    const done = BitUtils.getOneNum(hero.Task);
    const task = tasks[done];
    const boxes = [ui.box0, ui.box1, ui.box2, ui.box3, ui.box4, ui.box5, ui.box6, ui.box7, ui.box8, ui.box9];
    for (const [step, box] of boxes.entries()) box.dataSource = { hero, step, done, task: tasks[step] };
    ui.boxTask.visible = ui.btnDone.visible = ui.boxCost.visible = task !== undefined;
    ui.btnChlg.visible = ui.boxChlg.visible = !task && Boolean(hero.Tpl?.riseIns);
    ui.labFull.visible = !task && !ui.boxChlg.visible;
    ui.boxPath.visible = !ui.labFull.visible;
    ui.listAttrs.array = task ? giftsOf(task, capOf(hero)) : [];
    if (task) {
      // The key changes with the hero, his card or the task. A redraw for the same task keeps the
      // choices, while finishing it starts a new price.
      this.#payment.begin(`${hero.OnlyID} ${hero.CardID} ${task.id}`, () => this.#newPrice(hero));
      ui.listCardStar.array = slotsOf(this.#payment.price, () => this.Redraw(), !this.#lacksCrystal(hero));
      ui.listCardStar.visible = ui.listCardStar.array.length > 0;
      ui.boxCost.dataSource = itemsOf(task);
    }
    // The next star is a card of its own with the same sign. Where there is none, the list of
    // rewards is empty.
    const next = row(TblCard, { sign: hero.Sign, star: hero.Star + 1 });
    ui.htmlChlg.html = richText('完成挑战后，英雄将由&0&升至&1&', ToXing(hero.Star), ToXing(hero.Star + 1));
    ui.listRwds.array = next?.riseRwd ?? [];
  }
}

/** A step of a hero. */
export interface Step {
  hero: EntityCard;
  /** From 0. */
  step: number;
  /** How many he has done. */
  done: number;
  task: ReturnType<typeof tasksOf>[number] | undefined;
}
declare module '#gen/ui' {
  interface CellRecords {
    RiseEffBox: Step;
  }
}
const PULSE = 800;
/** The step that he stands before pulses; one that offers skills shows the one that he has. */
cell('RiseEffBox', (k, step, self) => {
  // With done at 3, boxes 0 to 2 count as done, box 3 pulses and the later ones are gray. A gray
  // box with a task can still be tapped.
  const { hero, step: at, done, task } = step;
  const [offered] = task?.optBuff ?? [];
  const own = hero.FlySkill.baseInfo;
  // Before he has a skill, the first one offered stands in as a sample.
  const skill = offered && (own ?? new EntitySkill(offered.id, offered.cnt).baseInfo);
  const now = task !== undefined && at === done;
  showPicture(k.icon, skill?.resID);
  k.icon.visible = skill !== undefined;
  k.done.visible = !skill;
  k.done.gray = at >= done;
  k.select.visible = now;
  // The cell is drawn again and again. Without the stop and the full alpha, an earlier pulse would
  // run on after the step is done, or leave the frame half faded.
  clock.stop(k.select);
  k.select.alpha = 1;
  if (now) clock.tween(k.select, { alpha: 0.2 }, PULSE, { endless: 'sway' });
  k.num.text = GetFullShortNumStr(at + 1);
  self.gray = at > done || !task;
  // Leads to the choice of a skill while he has none and this step offers some, otherwise to the
  // details of the step.
  self.tap = task && (() => (offered && !own ? TipsRiseSkill.getMe().open(hero) : TipsRise.getMe().open(step)));
});
