// The field of the horde: the player steers, his blades do the rest.
import { GecaoTbl } from '#gen/tables';
import { type Cell, minigecaoUI } from '#gen/ui';
import {
  CasualEnding,
  clock,
  FeatureUtils,
  GlobalData,
  GlobalRef,
  layers,
  MgrCmn,
  MotionConfig,
  type Node,
  once,
  ResUtils,
  type RoleBase,
  row,
  set,
  setState,
  stage,
  unSrvName,
} from '#kit';
import { BARREL, type Blade, type Fighter, Horde, Kind, type News, type Prop, PropKind, TICKS } from './Horde.ts';
import { Stick } from './Stick.ts';

/**
 * The length of a tick in milliseconds, about 16.7.
 */
const FRAME = 1000 / TICKS;
/** After a long frame the run does not catch up. */
const MOST_TICKS = 5;
const TILE = { width: 800, height: 1700 };
const FIGURE = { width: 200, height: 170 };
/** From the middle of a fighter down to his feet, and the name above him. */
const FEET = 26;
/** A glaive is drawn on the slant. */
const BLADE = { side: 200, slant: 40 };
const SIZES = { [Kind.Hero]: 0.9, [Kind.Elite]: 0.9, [Kind.Boss]: 1, [Kind.Minion]: 0.8 };
const PICTURES: Record<PropKind, string> = {
  [PropKind.Barrel]: '酒坛.png',
  [PropKind.Heal]: '丹药.png',
  [PropKind.Wisdom]: '手册.png',
  [PropKind.Fury]: '宝剑.png',
  [PropKind.Haste]: '战马.png',
  [PropKind.Steel]: '精铁.png',
};
const EFFECTS: Partial<Record<News, string>> = { level: '19991', boss: '19995', clash: '19993', steel: '19983' };

/**
 * Holds one run, moves it on in ticks of fixed length and then draws its state. Fighters, props
 * and blades are themselves the keys to their nodes: a node is made when its owner is first drawn
 * and destroyed once the owner's block is gone.
 */
export class MgrGecaoGame extends MgrCmn<minigecaoUI> {
  static getMe = once(() => new MgrGecaoGame(minigecaoUI));
  override cfg = { uiStage: layers.microGame, strict4Close: true, noTween: true };
  #run: Horde | undefined;
  #stick: Stick | undefined;
  /**
   * Milliseconds that have passed but are not yet played as ticks.
   */
  #late = 0;
  started = false;
  readonly #figures = new Map<Fighter, Cell<'GCRoleBox'>>();
  /**
   * Held weakly, so a model's entry goes with its fighter and Closed has nothing to clear here.
   */
  readonly #models = new WeakMap<Fighter, RoleBase>();
  readonly #props = new Map<Prop, Cell<'GCPropBox'>>();
  readonly #blades = new Map<Blade, Node>();
  /** The city stays away, also when a lost link is back. */
  override onOpen = this.whileOpen({ ChangeState: (state) => state === 'normal' && setState('enterMicroGame') });
  override tap = this.taps({ btnPause: () => this.#pause(this.started) });

  openID(index: number) {
    const tpl = row(GecaoTbl, index);
    if (!tpl) return false;
    // The run is made before the page turns on, since the frames do nothing without one.
    this.#run = new Horde(tpl, (news, at) => this.#tell(news, at));
    return this.TurnOn();
  }
  override InitLay() {
    const { item0, item1, item2, item3, boxHud } = this.ui;
    for (const tile of [item0, item1, item2, item3]) set(tile, TILE);
    this.standAt(0, 0);
    boxHud.x = (stage.width - boxHud.width) / 2;
    this.#stick = new Stick(this.ui);
  }
  override Opened() {
    const { boxField, boxControl } = this.ui;
    setState('enterMicroGame');
    const fill = () => {
      for (const box of [boxField, boxControl]) set(box, { y: -stage.safeTop, height: stage.height }); // the ground goes on behind the notch
      this.#stick?.rest();
    };
    fill();
    this.ending(stage.on('resize', fill));
    this.#late = 0;
    this.#pause(false);
    this.untilClosed.loop(1, () => this.#frame());
  }
  override Closed() {
    // Destroys all nodes and empties the maps, so the next run starts with a bare field.
    for (const shown of [this.#figures, this.#props, this.#blades]) {
      for (const node of shown.values()) node.destroy();
      shown.clear();
    }
    this.#run = undefined;
    this.started = false;
    setState('normal');
  }
  #pause(pauses: boolean) {
    this.started = !pauses;
    // The label names what the next tap will do, not the present state.
    this.ui.btnPause.label = pauses ? '继续' : '暂停';
  }

  #frame() {
    const run = this.#run;
    const stick = this.#stick;
    if (!run || !stick || !this.started) return;
    // At most five ticks are owed, about 83 milliseconds. Of a frame of 200 the rest is dropped.
    this.#late = Math.min(this.#late + clock.delta, MOST_TICKS * FRAME);
    // A frame of 40 milliseconds plays two ticks and carries about 6.7 over to the next.
    for (; this.#late >= FRAME && !run.over; this.#late -= FRAME) run.step(stick.x, stick.y);
    // Asked again because the steps call back into #tell, and a closed page has neither run nor
    // nodes.
    if (this.isOpen && this.#run) this.#show(run);
  }
  #show(run: Horde) {
    const { ui } = this;
    const { hero, levT } = run;
    // The ground moves against the hero, which keeps him in the middle: in a field 750 wide, with
    // him at 100, it lies at 275.
    ui.boxBg.x = ui.boxField.width / 2 - hero.x;
    ui.boxBg.y = ui.boxField.height / 2 - hero.y;
    for (const [n, tile] of [ui.item0, ui.item1, ui.item2, ui.item3].entries()) {
      // With the hero at 900, the two columns lie at -100 and 700 and cover the field from -100 to
      // 1500.
      tile.x = around((n % 2) * TILE.width - hero.x, TILE.width);
      tile.y = around(Math.floor(n / 2) * TILE.height - hero.y, TILE.height);
    }
    // What is gone is cleared before anything is placed. A Map allows the current entry to be
    // deleted while it is being walked.
    for (const [fighter, node] of this.#figures) if (fighter.body.gone) this.#leave(this.#figures, fighter, node);
    for (const [blade, image] of this.#blades) if (blade.block.gone) this.#leave(this.#blades, blade, image);
    for (const [prop, node] of this.#props) if (prop.block.gone) this.#leave(this.#props, prop, node);
    this.#place(hero);
    for (const foe of run.foes) this.#place(foe);
    for (const prop of run.props) (this.#props.get(prop) ?? this.#lay(prop)).ui.hp.scaleX = prop.health / BARREL;
    ui.labLev.text = `${run.lev}级`;
    // The 1 avoids a division by zero, or by nothing when the level has no row.
    ui.progExp.value = run.exp / (levT?.exp || 1);
    ui.labEnm.text = `击败 ${run.kills}`;
  }
  #leave<T>(shown: Map<T, Node>, one: T, node: Node) {
    node.destroy();
    shown.delete(one);
  }
  #enter(fighter: Fighter) {
    const { kind, tpl } = fighter;
    const box = this.ui.listRoles.make();
    // The hero has no tpl, so his model comes from the stage and his name from the player.
    const figure = FeatureUtils.getMonsterModel(tpl?.model ?? this.#run?.stage.model ?? 0);
    const size = SIZES[kind];
    box.ui.figure.add(set(figure, { x: FIGURE.width / 2, y: FIGURE.height - 14, scaleX: size, scaleY: size }));
    this.#models.set(fighter, figure);
    box.ui.labName.text = tpl ? tpl.monName : unSrvName(GlobalData.name);
    box.ui.barHp.visible = kind === Kind.Hero;
    box.ui.hp.anchorX = 0;
    this.#figures.set(fighter, box);
    return this.ui.boxBg.add(box);
  }
  #place(fighter: Fighter) {
    const { x, y, left, walks, blades, kind } = fighter;
    const node = this.#figures.get(fighter) ?? this.#enter(fighter);
    const { figure, hp } = node.ui;
    node.x = x - FIGURE.width / 2;
    // The node is placed by its upper left corner: 144 above y, so that its lower edge is 26
    // below.
    node.y = y - FIGURE.height + FEET;
    // Whoever stands lower on the screen is drawn in front.
    node.zOrder = y;
    // Turns the holder round; the size set in #enter belongs to the model inside and is kept.
    figure.scaleX = left ? -1 : 1;
    this.#models.get(fighter)?.MoveAPlay(true, walks ? MotionConfig.RUN : MotionConfig.IDLE);
    // Healing can lift curHP above the stage's hp, and a last hit can take it below 0, so the bar
    // is held between 0 and 1.
    if (kind === Kind.Hero && this.#run) hp.scaleX = Math.max(0, Math.min(1, this.#run.curHP / this.#run.stage.hp));
    for (const blade of blades) {
      const image = this.#blades.get(blade) ?? this.#draw(blade);
      image.x = x;
      image.y = y;
      // The picture turns about its lower left corner, which lies on the fighter. Taking off the
      // slant of 40 makes an angle of 40 the unturned picture.
      image.rotation = blade.angle - BLADE.slant;
    }
  }
  /**
   * A prop does not move, so it is placed once here, while fighters are placed anew in each frame.
   */
  #lay(prop: Prop) {
    const { kind, block } = prop;
    const box = this.ui.listProps.make();
    box.ui.picture.skin = PICTURES[kind];
    box.ui.barHp.visible = kind === PropKind.Barrel;
    set(box.ui.hp, { skin: 'foe', anchorX: 0 });
    this.#props.set(prop, box);
    return this.ui.boxBg.add(set(box, { x: block.x - 45, y: block.y - 59, zOrder: block.y }));
  }
  #draw(blade: Blade) {
    const box = set(this.ui.listBlades.make(), { pivotX: 0, pivotY: BLADE.side });
    this.#blades.set(blade, box);
    return this.ui.boxBg.add(box);
  }

  #tell(news: News, at: Fighter) {
    const node = this.#figures.get(at) ?? this.ui.boxField; // the boss is heard before he is seen
    const effect = EFFECTS[news];
    // Read now, because Closed clears the run before the player can ask for another try.
    const index = this.#run?.stage.index ?? 0;
    if (effect) ResUtils.playSkEffect(node, effect);
    if (news !== 'won' && news !== 'lost') return;
    // Put off because the news comes from within a step, and #frame is still working with the run
    // that TurnOff would clear.
    this.later(() => {
      this.TurnOff();
      const win = news === 'won';
      // A win offers no second try; it is passed on to the page of stages, which stores and
      // reports it.
      CasualEnding.getMe().open({ win, again: win ? undefined : () => this.openID(index) });
      if (win) GlobalRef.m_gecaoEnter.succRet(index);
    });
  }
}
/** The place of a tile that comes round again, one tile before the screen at least. */
const around = (at: number, side: number) => (((at % (2 * side)) + 2 * side) % (2 * side)) - side;
