// Draws towards a hero: the player names him, and after so many draws he is sure to come.
import type { TplActivityMain } from '#gen/tables';
import { TblSummon } from '#gen/tables';
import type { dianjiang3UI } from '#gen/ui';
import {
  CardCampType,
  CardJobDefine,
  Draws,
  draw,
  drawCost,
  entryOf,
  FlowTextUtils,
  type Hub,
  html,
  LT,
  ladderOf,
  playerValue,
  richText,
  row,
  type Scene,
  showIcon,
  showModel,
  showPicture,
  type TextName,
} from '#kit';
import { HeroBag, heroOf, type Wanted } from './HeroBag.ts';
import { Lottery, showPrices } from './Lottery.ts';

/** What sets one such event apart from another. */
interface Aim extends Hub {
  /** The kind of the event that has the ladder; the one before it tells what is drawn from. */
  ladder: number;
  /** The pool, while no event names one. Its draws are counted under this type, whichever is drawn from. */
  pool: number;
  heroes(): readonly Wanted[];
  /** Where the item of the chosen hero is kept. */
  kept: string;
  title: TextName;
  /** What a draw is called when its price is asked for. */
  called: TextName;
  /** How often the player has drawn. */
  drawn(told: NonNullable<Draws['told']>): number;
  /** Which reward shows when all of a round are claimed. */
  rests: 0 | -1;
}
type Parts = Pick<
  dianjiang3UI,
  | ('btnAdd' | 'boxCard' | 'imgType' | 'imgJob' | 'labName' | 'listStar' | 'boxModel' | 'htmlTip')
  | ('imgItem' | 'imgTip' | 'labPro' | 'labFree' | 'imgTipFree' | 'boxCost1' | 'boxCost10' | 'btnOne' | 'btnTen')
>;

export abstract class Towards<U extends Parts> extends Lottery<U> {
  readonly #kept: { val: number };
  constructor(
    scene: Scene<U>,
    readonly aim: Aim,
  ) {
    super(scene, aim);
    Draws.getMe(); // it hears the counts first
    this.#kept = playerValue<number>(aim.kept, 0);
  }
  override on = this.msgs({
    '3.64': () => this.#changed(),
    ownedChanged: () => this.#changed(),
  });
  override onOpen = this.whileOpen({ UIE_URes: () => this.Redraw() });
  /** What the buttons do that all such windows have. */
  protected readonly deeds = {
    btnAdd: () => this.#choose(),
    btnChange: () => this.#choose(),
    boxPmodel: () => this.#choose(),
    btnOne: () => this.#draw(false),
    btnTen: () => this.#draw(true),
  };
  #changed() {
    this.light();
    this.Redraw();
  }
  protected override choose(open: readonly TplActivityMain[]) {
    return open.find(({ subType }) => subType === this.aim.ladder);
  }
  override Opened() {
    super.Opened();
    this.light(false); // what the server called for, the player sees now
  }
  /** What there is to be drawn. */
  protected get offer() {
    return this.act && entryOf(this.act.tpl.mainID - 1)?.lines[0];
  }
  protected get pool() {
    return row(TblSummon, { type: Number.parseInt(this.offer?.param4Desc ?? '', 10) || this.aim.pool });
  }
  protected get drawn() {
    const { told } = Draws.getMe();
    return told ? this.aim.drawn(told) : 0;
  }
  get #free() {
    return this.pool !== undefined && Draws.getMe().free(this.aim.pool, this.pool.type) > 0;
  }
  get #goals() {
    return this.act?.detail ? ladderOf(this.act, this.drawn).goals : [];
  }
  protected override get calls() {
    return this.opened && (this.#free || this.#goals.some(({ can }) => can));
  }
  /** Whom the player has chosen, as long as he can be had. */
  protected get wanted() {
    const { val } = this.#kept;
    return val ? this.aim.heroes().find(({ item }) => item === val) : undefined;
  }
  #choose() {
    const choose = ({ item }: Wanted) => {
      this.#kept.val = item;
      this.Redraw();
    };
    HeroBag.getMe().open({ title: LT(this.aim.title), heroes: this.aim.heroes(), chosen: this.wanted, choose });
  }
  #draw(ten: boolean) {
    const { pool, wanted } = this;
    const how = { called: richText(this.aim.called), counted: this.aim.pool, again: (more: boolean) => this.#draw(more) };
    if (!wanted) FlowTextUtils.messageLocal('请先选择英雄#101060');
    else if (pool) draw(pool.type, ten, { herocardid: wanted.item }, how);
  }
  override DrawUI() {
    const ui: Parts = this.ui;
    const { pool } = this;
    const goals = this.#goals;
    const next = goals.find(({ got }) => !got) ?? goals.at(this.aim.rests);
    showIcon(ui.imgItem, next?.tpl.rwd0[0]);
    this.#drawHero(ui);
    ui.labPro.text = next ? `${next.count}/${next.tpl.param1}` : '';
    ui.imgTip.visible = goals.some(({ can }) => can);
    showPrices(ui, (times) => (pool && drawCost(pool, times > 1)) ?? { cost: 0 }, this.#free);
    ui.labFree.visible = ui.imgTipFree.visible = this.#free;
    this.light();
  }
  #drawHero(ui: Parts) {
    const { wanted } = this;
    const hero = wanted && heroOf(wanted);
    ui.boxCard.visible = hero !== undefined;
    ui.btnAdd.visible = !hero;
    ui.btnOne.gray = ui.btnTen.gray = !hero;
    ui.htmlTip.html = richText('请选择心仪的英雄');
    if (!wanted || !hero) return;
    const left = wanted.after - (Draws.getMe().countsOf(this.aim.pool)?.oainstime ?? 0);
    const name = `【${hero.Name}】`;
    ui.htmlTip.html = left > 0 ? html`${LT('剩余：#100563')}${left}${LT('次#100354')}${LT('必得')}${name}` : LT('下次招募必得') + name;
    ui.labName.text = hero.Name;
    ui.listStar.Star = hero.Star;
    showPicture(ui.imgType, CardCampType.getCampIconName(hero.Camp));
    showPicture(ui.imgJob, CardJobDefine.getIcon(hero.job));
    showModel(ui.boxModel, hero.ModelUI);
  }
}
