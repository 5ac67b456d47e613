// The page with the formation arts: one at a time, with what it gives and what it takes.
import type { CmdIn } from '#gen/net';
import { TplRelicCircle } from '#gen/tables';
import { zhugongzhenfaUI } from '#gen/ui';
import {
  affords,
  CardCampType,
  Cmd,
  CommonColor,
  type EntityLeadrole,
  EntityLeadroleMgr,
  FlowTextUtils,
  FunctionID,
  greyWhileAsked,
  HeroPrice,
  isUnlocked,
  LT,
  mayEnter,
  once,
  raise,
  row,
  rows,
  sendOnce,
  set,
  summed,
} from '#kit';
import { LordPage, LordTab } from '../LordPage.ts';
import { isActive } from '../lords.ts';
import { Arts, artAt, artStep, bindArts, CalcAbis, fullName, stepsIn, useLabel } from './arts.ts';
import './cells.ts';
import { LayBingFaChoose } from './LayBingFaChoose.ts';
import { TipBingFa } from './TipBingFa.ts';

/** What is asked for. */
export const Ask = { Activate: 0, Raise: 1, Use: 2 } as const;
/** What requests are about: an answer may put another deed in the place of the button that has asked. */
const ARTS = 'arts';
/** Result codes that change something; the last one without a word. */
const Code = { Done: 0, Activated: 1, Also: 18, Silent: 19 };

/**
 * #art is the art on view and #price holds the heroes picked to pay for it; #choose replaces both
 * together. The buttons only send requests: levels, active arts and the art in use change when an
 * answer arrives, and #changed then renews the dot and the page.
 */
export class MgrLordBingFa extends LordPage<zhugongzhenfaUI> {
  static getMe = once(() => new MgrLordBingFa(zhugongzhenfaUI, { father: 's_LordFrame', box: 'boxContent', index: LordTab.Art }));
  protected override readonly lords = 'tabRelic';
  /**
   * The one shared record. It is changed in place, because the cells and the attribute functions
   * of arts.ts read the same object.
   */
  readonly info = Arts.getMe();
  #art: TplRelicCircle | undefined;
  #price: HeroPrice | undefined;

  override on = this.msgs({
    '2.83': ({ lev, exp, actzhenfatype }) => {
      // A level of 0 counts as 1, the level Arts starts with.
      set(this.info, { lev: lev || 1, exp, actzhenfatype });
      this.#changed();
    },
    '2.82': (b) => this.#answered(b),
    ownedChanged: () => this.#changed(),
    '3.27': () => this.Redraw(),
  });
  override tap = this.taps({
    btnPrev: () => this.#step(-1),
    btnNext: () => this.#step(1),
    boxEffTri: () => this.#art && TipBingFa.getMe().open({ tpl: this.#art }),
    btnUp: () => sendOnce(Cmd.formationArt, { querytype: Ask.Raise }, ARTS),
    btnUse: () => this.#use(this.#art?.id),
    btnDrop: () => this.#use(0),
    btnChoose: () => this.#price?.ask(0, () => this.Redraw()),
    btnAct: () =>
      this.#price?.spend(({ Parm2OnlyId: Parm1OnlyId, Parm2Item }) => {
        // Each picked id counts as one, and equal ids are added up: two picks of the same item go
        // out as one entry with an itemcount of 2.
        const items = summed(Parm2Item.map((id) => ({ id, cnt: 1 }))).map(({ id: itemid, cnt: itemcount }) => ({ itemid, itemcount }));
        if (this.#art) sendOnce(Cmd.formationArt, { querytype: Ask.Activate, parm1: this.#art.id, Parm1OnlyId, Parm2Item: items }, ARTS);
      }),
  });
  override MgrInit() {
    bindArts();
  }
  override get offered() {
    return super.offered && isUnlocked(FunctionID.FID_Zhenfa);
  }
  override CanOpen() {
    return super.CanOpen() && mayEnter(FunctionID.FID_Zhenfa);
  }
  /**
   * 0 is a real value here and takes the art off; only undefined, when no art is on view, sends
   * nothing.
   */
  #use(parm1: number | undefined) {
    if (parm1 !== undefined) sendOnce(Cmd.formationArt, { querytype: Ask.Use, parm1, parm2: this.lord.index }, ARTS);
  }
  /**
   * The parms change their meaning with querytype. For Activate, parm1 is the art; for Raise,
   * parm2 is the new exp and parm3 the new level; for Use, parm1 is the art, or 0, and parm2 the
   * lord.
   */
  #answered({ thecode, querytype, parm1, parm2, parm3 }: CmdIn['2.82']) {
    const { info } = this;
    // After a Raise parm2 is exp, so this lord may be used only in the branch for Use.
    const lord = EntityLeadroleMgr.getMe().findEntity(parm2);
    // A successful Activate has code 0 like other deeds, and takes the text of code 1 to get words
    // of its own.
    if (thecode !== Code.Silent) FlowTextUtils.StrErr('2.82', !thecode && querytype === Ask.Activate ? Code.Activated : thecode);
    // Other codes end here, before anything is changed or redrawn.
    if (![Code.Done, Code.Also, Code.Silent].includes(thecode)) return;
    // The Set keeps an art from being listed twice if its activation is told again.
    if (querytype === Ask.Activate) info.actzhenfatype = [...new Set([...info.actzhenfatype, parm1])];
    if (querytype === Ask.Raise) set(info, { lev: parm3, exp: parm2 });
    if (querytype === Ask.Use && lord) {
      lord.m_ZhenFa = parm1;
      raise('circleUpdate');
    }
    this.#changed();
    LayBingFaChoose.getMe().Redraw();
  }
  #changed() {
    this.ChkRD();
    this.Redraw();
  }
  /** Whether a step is paid for that any active art can still take. */
  override ChkRD() {
    const { lev, actzhenfatype } = this.info;
    // False without an active art, and also when no active art has a row for the next level.
    const rises = actzhenfatype.some((art) => artAt(art, lev + 1));
    this.dot(rises && affords(...(artStep(lev)?.price ?? [])), 'RedEm_XQ9');
  }

  #step(by: number) {
    const { tabCircle } = this.ui;
    // Relies on the tab's selectHandler to reach #choose, and on Draw hiding the arrow at either
    // end to keep the index in range.
    tabCircle.selectedIndex += by;
  }
  #choose(index: number) {
    const art = rows(TplRelicCircle)[index];
    // The same art again changes nothing, so the heroes already picked for it are kept.
    if (!art || art === this.#art) return;
    this.#art = art;
    // The id of the cost is a number of stars, not of an item, and its cnt is how many such heroes
    // are needed.
    this.#price = HeroPrice.of([], [[CardCampType.CardCampType_ALL, art.cost?.id ?? 0, art.cost?.cnt ?? 0]], 0, { heroesFirst: true });
    this.Redraw();
  }
  override InitLay() {
    const { btnUp, btnAct, btnUse, btnDrop } = this.ui;
    super.InitLay();
    greyWhileAsked(ARTS, btnUp, btnAct, btnUse, btnDrop);
    this.ui.tabCircle.labels = rows(TplRelicCircle).map(({ name }) => name.slice(0, 2));
    this.ui.tabCircle.selectHandler = (index) => this.#choose(index);
  }
  override BeforeTurnOn() {
    super.BeforeTurnOn();
    // #choose ignores the art already on view, so without this reset the picks of the last visit
    // would stay.
    this.#art = undefined; // nobody is chosen yet
    this.greet();
  }
  /** First the art that the lord uses, else one that is active. */
  protected override greet() {
    const art = this.lord.m_ZhenFa || this.info.actzhenfatype[0];
    // With no art in use and none active, findIndex gives -1, and the first tab is taken.
    const index = Math.max(
      0,
      rows(TplRelicCircle).findIndex(({ id }) => id === art),
    );
    this.ui.tabCircle.selectedIndex = index;
    // Called outright, so that the choice does not depend on whether setting the index fires the
    // handler; a second call for the same art does nothing.
    this.#choose(index);
  }
  /** He could use an art that is there. */
  protected override isDue(lord: EntityLeadrole) {
    return isActive(lord) && !lord.m_ZhenFa && this.info.actzhenfatype.length > 0;
  }
  override Draw(lord: EntityLeadrole) {
    const { ui, info } = this;
    const art = this.#art;
    const level = art && artAt(art.id, info.lev);
    if (!art) return;
    const index = rows(TplRelicCircle).indexOf(art);
    const active = info.actzhenfatype.includes(art.id);
    ui.btnPrev.visible = index > 0;
    ui.btnNext.visible = index < rows(TplRelicCircle).length - 1;
    ui.boxEffTri.dataSource = { tpl: art, active };
    ui.labLord.text = `${lord.tblChar?.name ?? ''}：${row(TplRelicCircle, { id: lord.m_ZhenFa })?.name ?? '未使用阵法'}`;
    ui.labName.text = fullName(art, info.lev);
    ui.labLev.text = `阵法等级 ${info.lev}`;
    ui.htmlDesc.html = level?.desc2 ?? '';
    ui.boxUp.visible = active;
    ui.boxAct.visible = !active;
    this.#drawLevel(art);
    if (active) this.#drawDeeds(art);
    else this.#drawPrice(art);
  }
  /**
   * Compares what the steps done so far give with what one more would. If an attribute has 40 at
   * this level and gains 7 a step, then with 100 exp at 100 a step it shows 47 now and 54 next.
   */
  #drawLevel({ id }: TplRelicCircle) {
    const { ui, info } = this;
    const { lev, exp } = info;
    const now = artAt(id, lev);
    const next = artAt(id, lev + 1);
    const steps = next ? stepsIn(lev, exp) : 0;
    const need = artStep(lev)?.tpl.reqExp ?? 0;
    const has = new Map(now && CalcAbis(now, steps).map(({ type, value }) => [type, value]));
    ui.listAttrs.array = (now ? CalcAbis(now, steps + (next ? 1 : 0)) : []).map(({ type, value: nextValue }) => {
      const value = has.get(type) ?? 0;
      // 0 stands for no growth: for attributes the next step leaves alone, and for all of them at
      // the last level, where no step is added.
      return { type, value, nextValue: nextValue > value ? nextValue : 0 };
    });
    // The last level shows a full bar; a need of 0 is replaced by 1 to avoid dividing by zero.
    ui.imgProg.value = next ? exp / (need || 1) : 1;
    ui.labProg.text = next ? `${exp}/${need}` : '';
    ui.boxDesc3.visible = next !== undefined;
    // The text on the next level is kept in the row of the current one.
    ui.htmlDesc3.html = (next && now?.desc3) ?? '';
  }
  #drawDeeds({ id }: TplRelicCircle) {
    const { ui, info } = this;
    const { m_ZhenFa: worn } = this.lord;
    const next = artAt(id, info.lev + 1) !== undefined;
    const price = artStep(info.lev)?.price ?? [];
    ui.btnUp.visible = next;
    ui.labMax.visible = !next;
    ui.boxCost.dataSource = next ? price : undefined;
    ui.imgTipUp.visible = next && affords(...price);
    ui.btnDrop.visible = worn === id;
    ui.btnUse.visible = worn !== id;
    ui.btnUse.label = useLabel(worn);
  }
  /**
   * The picks are counted on the client: with a need of 2 the button stays disabled at 0/2 and
   * 1/2, and the number loses its warning colour at 2/2.
   */
  #drawPrice({ cost }: TplRelicCircle) {
    const { ui } = this;
    const chosen = this.#price?.chosen(0).length ?? 0;
    const need = cost?.cnt ?? 0;
    ui.labCostName.text = LT('任意&0&星英雄', cost?.id ?? 0);
    ui.labCostNum.text = `${chosen}/${need}`;
    ui.labCostNum.color = chosen >= need ? '' : CommonColor.CC_CNum4_NOK;
    ui.btnAct.disabled = chosen < need;
  }
}
