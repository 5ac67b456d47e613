// What members learn for the heroes of each job.
import { TblCard, type TblSkill } from '#gen/tables';
import { juntuanjinengUI } from '#gen/ui';
import {
  AttrKind,
  type AttrPair,
  AttrUtils,
  by,
  CardJobDefine,
  Cmd,
  cell,
  EntityCardMgr,
  FlowTextUtils,
  LT,
  once,
  row,
  sendOnce,
  showPicture,
  ToLev,
} from '#kit';
import { GuildPanel } from '../GuildPanel.ts';
import { ACTIVE, costsOf, JOBS, PASSIVE, SkillKind, SkillTree, skillOf } from './SkillTree.ts';
import { TipsSkillReset, TipsSkillUp } from './tips.ts';

declare module '#refs' {
  interface ShownHero {
    /** Lit nodes by job, where his player has a guild. */
    clanskill?: number[];
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    /**
     * Serves two kinds of boxes: for a node, num is its layer and next marks the one to light; for
     * a strengthening skill, num is its level and next marks the chosen one.
     */
    ClanSkillNode: { icon: string; num: number; lit: boolean; next: boolean };
    ClanSkillBattle: { skill: TblSkill | undefined; level: number };
  }
}
/** In the order of the tabs: their jobs, titles and emblems. */
const TABS = [
  { job: CardJobDefine.CJ_ZHANSHI, title: '战士技能' },
  { job: CardJobDefine.CJ_FASHI, title: '法师技能' },
  { job: CardJobDefine.CJ_RUNDUN, title: '坦克技能' },
  { job: CardJobDefine.CJ_FUZHU, title: '辅助技能' },
] as const;
/** Nodes of a layer. */
const LAYER = 6;
/** How far a layer is, as the text of a node tells it. */
const FIGURE = /\d+\/\d+/;
const TOP_LAYER = 40;
/**
 * An attribute that is not in the list counts as 0, so totals can be compared before anything was
 * learned.
 */
const amountOf = (attrs: readonly AttrPair[], type: number) => attrs.find((one) => one.type === type)?.value ?? 0;

/**
 * Shows the skill tree and asks the server for steps in it. State comes in by message 6.113 alone:
 * a tap sends a request and changes nothing here, and the answer's new state redraws the screen.
 * The job tab, the type tab and the chosen skill together decide which step is drawn, priced and
 * raised.
 */
export class MgrClanSkill extends GuildPanel<juntuanjinengUI> {
  static getMe = once(() => new MgrClanSkill(juntuanjinengUI));
  override cfg = { beside: ['s_ClanMgr'], hideSheildTip: true } as const;
  readonly tree = new SkillTree();
  /** Of the skills that strengthen in fights, the one that is raised. */
  #chosen: number = PASSIVE[0];

  override on = this.msgs({
    '6.113': (told) => {
      this.tree.told = told;
      this.#changed();
    },
    // What he can afford decides the red dot and the hints, so both are worked out again when his
    // resources change.
    UIE_URes: () => this.#changed(),
  });
  override tap = this.taps({
    btnUP: () => this.#raise(),
    btnReset: () => TipsSkillReset.getMe().open(this.#fights ? this.tree.resetFights(this.#job) : this.tree.resetNodes(this.#job)),
  });
  override MgrInit() {
    // Without a guild the list is empty, so the bonus ends with membership even while the tree
    // still holds what was told.
    AttrUtils.bindFuncExt('hero', (id) => {
      const hero = this.guild.ClanName ? EntityCardMgr.getMe().FindByOnlyID(id) : undefined;
      return hero ? this.tree.attrs(hero.job) : [];
    });
    AttrUtils.bindFuncExt('shownHero', ({ cardid, clanskill }) => {
      const job = row(TblCard, cardid)?.job ?? 0;
      // The 0 matters: attrs() replaces an undefined count by the player's own lit nodes, which
      // would then strengthen a hero shown from somebody else.
      return this.tree.attrs(job, clanskill?.[job] ?? 0);
    });
  }
  #changed() {
    this.ChkRD();
    this.Redraw();
  }
  override ChkRD() {
    const can = this.belongs && JOBS.some((job) => this.tree.canLight(job) || this.tree.canFight(job));
    this.dot(can, 'RedEm_Clan3');
  }

  /**
   * The index of a tab is not the number of its job, so it goes through TABS; with no tab selected
   * the job is 0.
   */
  get #job(): number {
    return TABS[this.ui.tabClanSkill.selectedIndex]?.job ?? 0;
  }
  /** The skills for fights between players are shown. */
  get #fights() {
    return this.ui.tabType.selectedIndex === 1;
  }
  override InitLay() {
    const { tabClanSkill, tabType } = this.ui;
    tabClanSkill.selectHandler = () => {
      // The new job's chain may be too short for fights although the last one was long enough, so
      // the view falls back to the nodes.
      if (this.#fights && !this.tree.opened(this.#job)) tabType.selectedIndex = 0;
      this.#choose(PASSIVE[0]);
    };
    tabType.selectHandler = () => {
      if (this.#fights && !this.tree.opened(this.#job)) {
        // The level is the layer of the first node past the threshold: with 12 nodes needed,
        // ceil(13 / 6) = 3. TOP_LAYER caps it.
        FlowTextUtils.message(LT('基础技能需达到') + ToLev(Math.min(TOP_LAYER, Math.ceil((this.tree.opensAt + 1) / LAYER))));
        tabType.selectedIndex = 0;
      }
      this.#choose(PASSIVE[0]);
    };
  }
  #choose(skill: number) {
    this.#chosen = skill;
    this.Redraw();
  }
  override Opened() {
    this.ui.tabClanSkill.selectedIndex = this.ui.tabType.selectedIndex = 0;
  }
  #raise() {
    const { tree } = this;
    const jobtype = this.#job;
    // Stops only where the price alone is missing. A step that the other skills don't allow yet
    // passes, and the server answers it.
    if (tree.lacksFor(this.#fights ? tree.next(jobtype, this.#chosen) : tree.node(jobtype, tree.lit(jobtype) + 1))) return;
    // A chain has just one next node, so a request for it needs no more than the job; a skill for
    // fights has to be named.
    if (this.#fights) sendOnce(Cmd.guildSkill, { clanskilltype: SkillKind.fight, jobtype, skillid: this.#chosen });
    else sendOnce(Cmd.guildSkill, { jobtype });
  }

  override DrawUI() {
    const { ui, tree } = this;
    const job = this.#job;
    const fights = this.#fights;
    ui.boxBase.visible = !fights;
    ui.boxPVP.visible = fights;
    showPicture(ui.imgMark, CardJobDefine.getIcon(job));
    ui.Jobtask.text = LT(TABS.find((tab) => tab.job === job)?.title ?? '战士技能');
    ui.imgTip1.visible = tree.canLight(job);
    ui.imgTip2.visible = tree.canFight(job);
    for (const [n, tip] of [ui.tip0, ui.tip1, ui.tip2, ui.tip3].entries()) {
      const of = TABS[n]!.job;
      tip.visible = tree.canLight(of) || tree.canFight(of);
    }
    // Either drawing returns the step that the button would take. With undefined, the end is
    // reached: button and costs go, and the notice of completion appears.
    const next = fights ? this.#drawFights(job) : this.#drawNodes(job);
    ui.btnUP.visible = next !== undefined;
    ui.imgFull.visible = !next;
    ui.imgFull.text = fights ? '已满级' : '已全部点亮';
    ui.imgTip.visible = tree.can(next);
    ui.boxCost.dataSource = next && costsOf(next);
  }
  #drawNodes(job: number) {
    const { ui, tree } = this;
    const lit = tree.lit(job);
    const next = tree.node(job, lit + 1);
    const now = tree.attrs(job);
    // With 6 lit, node 7 is next and layer 2 is shown with its first box marked. With all 60 lit
    // there is no next node, so the last layer, 60 / 6 = 10, stays in view.
    const layer = Math.max(1, next ? Math.floor(lit / LAYER) + 1 : Math.ceil(lit / LAYER));
    const first = (layer - 1) * LAYER;
    const icons = tree.node(job, 1)?.pic ?? [];
    // Types come from the end of the first layer, so the list has its rows before a single node is
    // lit.
    const types = tree.attrs(job, LAYER).map(({ type }) => type);
    const desc = (next ?? tree.node(job, lit))?.desc ?? '';
    const [told = ''] = desc.match(FIGURE) ?? [];
    // The text of the next node holds the count so far, such as 3/60 for node 4. At 0 the leading
    // number is forced to 0, and at the end the figure is built anew, since the last node's own
    // text may lag behind.
    const figure = next ? (lit ? told : told.replace(/^\d+/, '0')) : `${lit}/${tree.length(job)}`;
    for (const [n, box] of [ui.box0, ui.box1, ui.box2, ui.box3, ui.box4, ui.box5].entries())
      box.dataSource = { icon: icons[n] ?? '', num: layer, lit: first + n < lit, next: next !== undefined && first + n === lit };
    ui.labProgress.text = figure;
    ui.btnReset.visible = lit > 0;
    ui.htmlDesc.html = desc.replace(FIGURE, figure);
    ui.listAttr.array = types
      .sort(by((type) => type))
      .map((type) => attrRow(type, amountOf(now, type), next && amountOf(next.attrs, type)));
    ui.boxNext.visible = next !== undefined;
    // A node's attributes are totals of the chain up to it, so its gain is the difference from
    // now; types without a gain are dropped.
    ui.listAttr2.array = (next?.attrs ?? []).flatMap(({ type, value }) => {
      const more = value - amountOf(now, type);
      return more ? attrRow(type, more) : [];
    });
    return next;
  }
  #drawFights(job: number) {
    const { ui, tree } = this;
    const learned = PASSIVE.map((skill) => tree.fight(job, skill, tree.level(job, skill)));
    const now = AttrKind.AddAttrsByArray(
      [],
      learned.flatMap((one) => one?.attrs ?? []),
    );
    // Taken from level 1 of each skill, so that skills not learned yet have their rows too.
    const types = [...new Set(PASSIVE.flatMap((skill) => tree.fight(job, skill, 1)?.attrs.map(({ type }) => type) ?? []))];
    const next = tree.next(job, this.#chosen);
    const raised = tree.fight(job, this.#chosen, tree.level(job, this.#chosen))?.attrs ?? [];
    for (const [n, box] of [ui.radio1, ui.radio2, ui.radio3, ui.radio4].entries()) {
      const skill = PASSIVE[n]!;
      const level = tree.level(job, skill);
      box.dataSource = { icon: tree.fight(job, skill, level)?.pic[0] ?? '', num: level, lit: level > 0, next: skill === this.#chosen };
      box.tap = () => this.#choose(skill);
    }
    for (const [n, box] of [ui.boxSkill1, ui.boxSkill2].entries()) {
      const skill = ACTIVE[n]!;
      const level = tree.level(job, skill);
      // An unlearned skill shows the name and icon of its level 1, in gray.
      const step = tree.fight(job, skill, level || 1);
      box.dataSource = { skill: step && skillOf(step), level };
      box.tap = () => TipsSkillUp.getMe().open({ tree, job, skill });
    }
    // Only strengthening skills count here, whereas the reset button below also looks at the used
    // ones.
    const sum = PASSIVE.reduce((all, skill) => all + tree.level(job, skill), 0);
    const top = PASSIVE.reduce((all, skill) => all + tree.topLevel(job, skill), 0);
    ui.labProgress.text = `${LT('技能总等级：')}${sum}/${top}`;
    ui.btnReset.visible = [...PASSIVE, ...ACTIVE].some((skill) => tree.level(job, skill) > 0);
    ui.listAttr3.array = types.sort(by((type) => type)).map((type) => {
      const own = amountOf(raised, type);
      const value = amountOf(now, type);
      // The sum covers four skills, but the step replaces the share of one. With 600 in all from a
      // skill whose next level gives 900, the result is 600 + 900 - 600 = 900, shown as +300.
      return attrRow(type, value, next?.attrs.some((one) => one.type === type) ? value + amountOf(next.attrs, type) - own : undefined);
    });
    return next;
  }
}
/** An attribute, and what the next step adds. */
const attrRow = (type: number, value: number, next = value) => ({
  name1: AttrKind.GetAttrName(type),
  attr: AttrKind.GetAttrShowStr(type, value),
  add: next === value ? '' : `(+${AttrKind.GetAttrShowStr(type, next - value)})`,
});

cell('ClanSkillNode', (k, { icon, num, lit, next }) => {
  k.icon.skin = icon;
  k.icon.gray = !lit;
  k.num.text = ToLev(num);
  k.selectBox.visible = next;
});
cell('ClanSkillBattle', (k, { skill, level }, self) => {
  k.icon.skin = skill?.resID ?? '';
  k.name.text = skill?.name ?? '';
  k.lev.text = ToLev(level);
  self.gray = !level;
});
