// A run against the horde, sixty ticks a second. It knows no picture: the field looks at it after each frame.
import { GCEquipTbl, GCMonsTbl, type GecaoTbl } from '#gen/tables';
import { GlobalID, row, set } from '#kit';
import { Block, Contacts } from './boxes.ts';

export const TICKS = 60;
/**
 * The kind sets the size of the body, and minions carry no blades.
 */
export enum Kind {
  Hero = 0,
  Elite = 1,
  Boss = 2,
  Minion = 3,
}
/**
 * Barrel has to stay 0 and the others 1 to 5: a kind is tested for truth to tell barrels from
 * things to pick up, and an opened barrel draws a number from 1 to 5.
 */
export enum PropKind {
  Barrel = 0,
  Heal = 1,
  Wisdom = 2,
  Fury = 3,
  Haste = 4,
  Steel = 5,
}
/** Blows that it takes. */
export const BARREL = 3;
/** What the player is to see of it, and where. */
export type News = 'level' | 'boss' | 'clash' | 'steel' | 'won' | 'lost';

const WIDTH = 750;
const HEIGHT = 1334;
/** Foes come from the corners, barrels stand about the edges. */
const EDGE = 200;
const MAX_LEV = 20;
const MOST_BLADES = 6;
const REFORGE = 5 * TICKS;
const DROP = 50;
/**
 * Shares are counted in ten-thousandths, so 2500 is a quarter.
 */
const WHOLE = 10000;
/** From the middle of the fighter to that of his blade. */
const REACH = 170;
const LEAN = 5;
const TURN = Math.PI / 180;
/**
 * These are the ids under which GlobalID keeps the values, not the values themselves.
 */
const Values = { heal: 879, wisdom: 880, fury: 881, haste: 882, barrels: 883, lasts: 884 };

export class Blade {
  /** In degrees, clockwise from the top. */
  constructor(
    readonly block: Block,
    public angle: number,
  ) {}
}
export class Fighter {
  x = 0;
  y = 0;
  left = false;
  walks = false;
  blades: Blade[] = [];
  level = 1;
  speed = 0;
  atkSpd = 0;
  constructor(
    readonly kind: Kind,
    readonly body: Block,
    readonly tpl: GCMonsTbl | undefined,
  ) {}
}
export class Prop {
  health = BARREL;
  constructor(
    readonly kind: PropKind,
    readonly block: Block,
  ) {}
}
/** For a time it makes the hero faster. */
interface Boost {
  by: number;
  /**
   * The tick on which it ends; on that tick the plain value holds again.
   */
  until: number;
}

/**
 * Time passes only through step. What is hit is first marked gone and leaves the lists after all
 * contacts of the tick are done. Whoever draws the run can tell by the same mark which pictures to
 * take away.
 */
export class Horde {
  readonly hero: Fighter;
  foes: Fighter[] = [];
  props: Prop[] = [];
  /**
   * Raised by experience. The number of blades hangs on hero.level instead, which steel raises.
   */
  lev = 1;
  exp = 0;
  curHP: number;
  kills = 0;
  over = false;
  #tick = 0;
  #ids = 0;
  /** As many as the stage lets stand; each kill makes room for one more. */
  #crowd = 0;
  #fury: Boost = { by: 0, until: 0 };
  #haste: Boost = { by: 0, until: 0 };
  /**
   * The tick on which the hero gets new blades after losing his last. Ticks start at 1, so 0 means
   * that none is due.
   */
  #reforge = 0;
  /**
   * False while something marked gone may still be in the lists.
   */
  #swept = true;
  readonly #contacts = new Contacts();
  readonly #elites: ReadonlyMap<number, number>;

  constructor(
    readonly stage: GecaoTbl,
    readonly tell: (news: News, at: Fighter) => void,
    readonly random = Math.random,
  ) {
    this.#elites = new Map(stage.elite.map(([lev = 0, monster = 0]) => [lev, monster]));
    this.hero = new Fighter(Kind.Hero, this.#block(50, 70), undefined);
    this.hero.speed = stage.spd;
    this.hero.level = stage.eLev;
    this.curHP = stage.hp;
    // Needs the hero's level, which gives the number of blades.
    this.forge(this.hero);
  }
  #block(w: number, h: number) {
    return new Block(++this.#ids, w, h);
  }
  get levT() {
    return row(GCEquipTbl, this.lev);
  }
  #boosted(value: number, { by, until }: Boost) {
    // A value of 300 with a boost of 2000 becomes 360.
    return until > this.#tick ? (value * (WHOLE + by)) / WHOLE : value;
  }
  get speed() {
    return this.#boosted(this.hero.speed, this.#haste);
  }
  get atkSpd() {
    return this.#boosted(this.levT?.spd ?? 0, this.#fury);
  }

  /** One tick on; the stick says where the hero goes, 1 at most. */
  step(x: number, y: number) {
    if (this.over) return;
    this.#tick++;
    // Contacts are judged by where the last tick left everything; only then do blades turn and
    // fighters move.
    this.#collide();
    this.#spin(this.hero, this.atkSpd);
    for (const foe of this.foes) this.#spin(foe, foe.atkSpd);
    this.#walk(x, y);
    for (const foe of this.foes) this.#chase(foe);
    if (this.#tick === this.#reforge) this.forge(this.hero);
    // The first foes come on tick 1, the next on 61 and 121.
    if (this.#tick % TICKS === 1) this.#spawn();
  }

  /** Gives a fighter all his blades anew. */
  forge(fighter: Fighter) {
    // Level 4 gives four blades 90 degrees apart; level 9 still gives six, 60 degrees apart.
    const count = fighter.kind === Kind.Minion ? 0 : Math.min(MOST_BLADES, fighter.level);
    for (const { block } of fighter.blades) block.gone = true;
    fighter.blades = Array.from({ length: count }, (_, n) => new Blade(this.#block(35, 70), (360 / count) * n));
    // A speed of 0 turns nothing but puts the new blocks in their places round the fighter.
    this.#spin(fighter, 0);
  }
  #spin(fighter: Fighter, speed: number) {
    for (const blade of fighter.blades) {
      // Speed is in hundredths of a degree a tick: 300 makes 3 degrees, or 180 in a second.
      blade.angle += speed / 100;
      const lean = blade.angle * TURN;
      const sin = Math.sin(lean);
      const cos = Math.cos(lean);
      // y grows downwards. At 0 degrees the blade is 170 above the fighter and 5 to the left; at
      // 90 degrees it is 170 to the right and 5 above.
      blade.block.put(fighter.x + REACH * sin - LEAN * cos, fighter.y - REACH * cos - LEAN * sin, lean);
    }
  }
  #walk(x: number, y: number) {
    const { hero } = this;
    // At a speed of 400, a full push of the stick moves him 4 a tick, or 240 a second.
    const pace = this.speed / 100;
    hero.walks = x !== 0 || y !== 0;
    if (!hero.walks) return;
    hero.left = x <= 0;
    hero.x += x * pace;
    hero.y += y * pace;
    hero.body.put(hero.x, hero.y);
  }
  /** Straight at the hero, but never quite. */
  #chase(foe: Fighter) {
    const dx = this.hero.x - foe.x;
    const dy = this.hero.y - foe.y;
    const pace = foe.speed / 100;
    // The random part bends the path a little. Dividing by the hypotenuse keeps the length of the
    // step at pace: with dx 30, dy 40 and no bend, x moves by 0.6 of it and y by 0.8. With dx 0
    // the foe goes straight up or down.
    const slope = dx ? dy / dx + 0.1 * this.random() : 0;
    const step = dx ? (Math.sign(dx) * pace) / Math.hypot(1, slope) : 0;
    foe.x += step;
    foe.y += dx ? step * slope : Math.sign(dy) * pace;
    foe.left = step <= 0;
    foe.body.put(foe.x, foe.y - (foe.kind === Kind.Elite ? 0 : 20));
  }

  #collide() {
    this.#contacts.begin();
    this.#meetAll(this.hero.body);
    for (const blade of this.hero.blades) this.#meetAll(blade.block, blade);
    this.#contacts.end();
    // Comes after the loops, so that no list is filtered while it is being walked.
    if (!this.#swept) this.#sweep();
  }
  /** The hero, or a blade of his, meets foes, their blades, and what lies about. */
  #meetAll(own: Block, blade?: Blade) {
    const contacts = this.#contacts;
    for (const foe of this.foes) {
      for (const other of foe.blades)
        if (contacts.meet(own, other.block)) {
          if (blade) this.#clash(blade, foe, other);
          else this.#hurt();
        }
      if (!contacts.meet(own, foe.body)) continue;
      if (blade) this.#kill(foe);
      else this.#hurt();
    }
    // A prop that #open adds goes to the end of this same array, so the loop still reaches it.
    for (const prop of this.props)
      if (contacts.meet(own, prop.block)) {
        // Only the hero's body picks things up, and only blades break barrels, at the third blow.
        if (!blade && prop.kind) this.#take(prop);
        if (blade && !prop.kind && --prop.health <= 0) this.#open(prop);
      }
  }
  #sweep() {
    const { hero } = this;
    // Read before the blades are filtered, because only the loss of the last one starts the wait:
    // lost on tick 1000, they are back on 1300.
    const armed = hero.blades.length > 0;
    this.#swept = true;
    this.foes = this.foes.filter(({ body }) => !body.gone);
    this.props = this.props.filter(({ block }) => !block.gone);
    for (const fighter of [hero, ...this.foes]) fighter.blades = fighter.blades.filter(({ block }) => !block.gone);
    if (armed && !hero.blades.length) this.#reforge = this.#tick + REFORGE;
  }
  #remove(block: Block) {
    block.gone = true;
    this.#swept = false;
  }
  #hurt() {
    // Each hit costs one point. Once the run is over nothing more is taken off, so the defeat is
    // told once.
    if (this.over || --this.curHP > 0) return;
    this.over = true;
    this.tell('lost', this.hero);
  }
  /**
   * Both blades are lost, whatever the levels of their owners; foe only tells where it happened.
   */
  #clash(blade: Blade, foe: Fighter, other: Blade) {
    this.#remove(blade.block);
    this.#remove(other.block);
    this.tell('clash', foe);
  }
  #kill(foe: Fighter) {
    const { tpl } = foe;
    if (this.over || !tpl) return;
    this.#remove(foe.body);
    for (const { block } of foe.blades) this.#remove(block);
    this.#crowd--;
    // The boss ends the run at once, without drops, experience or a further kill on the count.
    if (tpl.index === this.stage.bossID) {
      this.over = true;
      this.tell('won', foe);
      return;
    }
    // Zeros are skipped, and the drops lie side by side: the third is 100 to the right of the
    // first.
    for (const [n, kind] of tpl.itm.filter(Boolean).entries()) this.setProp(foe.x + DROP * n, foe.y, kind);
    this.kills++;
    this.#learn(tpl.exp);
  }
  /** One level at a time; what is left over counts for the next one. */
  #learn(exp: number) {
    // If the level needs 100, a gain of 50 on top of 80 leaves 30 for the next. Where the table
    // has no next level, a gain that would fill the bar is not added.
    const rest = this.exp + exp - (this.levT?.exp ?? 0);
    if (rest < 0) this.exp += exp;
    if (rest < 0 || !row(GCEquipTbl, { index: this.lev + 1 })) return;
    this.exp = rest;
    this.lev++;
    this.forge(this.hero);
    this.tell('level', this.hero);
    const elite = this.#elites.get(this.lev);
    if (elite) this.randomEnm(Kind.Elite, elite);
    // If the boss has no row in the table, the news is told at the hero instead.
    if (this.lev === MAX_LEV) this.tell('boss', this.randomEnm(Kind.Boss, this.stage.bossID) ?? this.hero);
  }

  #take({ kind, block }: Prop) {
    // A value of 10 lasts 600 ticks. A second boost of the same kind replaces the first and is not
    // added to it.
    const lasts = this.#tick + GlobalID.getVal(Values.lasts) * TICKS;
    this.#remove(block);
    // Healing has no upper limit here, and it can leave a fraction: a quarter of 10 adds 2.5.
    if (kind === PropKind.Heal) this.curHP += (this.stage.hp * GlobalID.getVal(Values.heal)) / WHOLE;
    if (kind === PropKind.Wisdom) this.#learn(GlobalID.getVal(Values.wisdom));
    if (kind === PropKind.Fury) this.#fury = { by: GlobalID.getVal(Values.fury), until: lasts };
    if (kind === PropKind.Haste) this.#haste = { by: GlobalID.getVal(Values.haste), until: lasts };
    if (kind !== PropKind.Steel) return;
    this.hero.level++;
    // From level 6 on a full set stays as it is, while a hero who has lost some blades gets all
    // six again.
    if (Math.min(MOST_BLADES, this.hero.level) !== this.hero.blades.length) this.forge(this.hero);
    this.tell('steel', this.hero);
  }
  #open({ block }: Prop) {
    this.#remove(block);
    this.setProp(block.x, block.y, 1 + Math.floor(this.random() * 5));
  }
  setProp(x: number, y: number, kind: PropKind = PropKind.Barrel) {
    const block = this.#block(50, 50);
    block.put(x, y);
    this.props.push(new Prop(kind, block));
  }

  /** Once a second. */
  #spawn() {
    const { respawn, max, monid: minions } = this.stage;
    for (let n = 0; n < respawn && this.#crowd <= max; n++) {
      this.#crowd++;
      this.randomEnm(Kind.Minion, minions[Math.floor(this.random() * minions.length)] ?? 0);
    }
    // With a value of 2500, a barrel comes in one second out of four on average.
    if (this.random() * WHOLE < GlobalID.getVal(Values.barrels)) this.#randomProp();
  }
  /** At one of the four corners of the screen. */
  randomEnm(kind: Kind, monster: number) {
    const tpl = row(GCMonsTbl, monster);
    const from = (side: number) => {
      // For a side of 750 this gives -375 to -175 or 175 to 375, measured from the hero in the
      // middle.
      const in_ = this.random() * EDGE;
      return (this.random() < 0.5 ? in_ : side - in_) - side / 2;
    };
    if (!tpl) return undefined;
    const foe = new Fighter(kind, this.#block(50, kind === Kind.Elite ? 70 : 50), tpl);
    set(foe, { walks: true, speed: tpl.spd, atkSpd: tpl.atkSpd, level: tpl.eLev });
    foe.x = this.hero.x + from(WIDTH);
    foe.y = this.hero.y + from(HEIGHT);
    foe.body.put(foe.x, foe.y);
    // Comes after level and position, since the blades are counted by the one and placed by the
    // other.
    this.forge(foe);
    this.foes.push(foe);
    return foe;
  }
  /** Across the upper edge, or beside the screen. */
  #randomProp() {
    const x = this.random() * (WIDTH + 2 * EDGE) - EDGE;
    const inside = x > 0 && x <= WIDTH;
    // x runs from -200 to 950. Within the width of the screen the barrel lands at most 200 above
    // or below the upper edge; beside it, any height from -200 to 1534 will do.
    const y = inside ? (this.random() * 2 - 1) * EDGE : this.random() * (HEIGHT + 2 * EDGE) - EDGE;
    this.setProp(this.hero.x + x - WIDTH / 2, this.hero.y + y - HEIGHT / 2);
  }
}
