// What the rest of the client asks about the player's line-ups, and how it has him arrange them.
import { Cmd, type CmdIn, type Id } from '#gen/net';
import { provide } from '#refs';
import { listenAll } from '../../frame/hub.ts';
import { once } from '../../frame/once.ts';
import type { EntityCard } from '../../logic/entity/EntityCard.ts';
import { EntityCardMgr } from '../../logic/entity/EntityCardMgr.ts';
import { send } from '../../net/net.ts';
import { countStanding } from '../deals/lost.ts';
import { hiredHeroes } from './hired.ts';
import { LineUpDraft, lordScore, scoreIn } from './LineUpDraft.ts';
import { LineUpEditor, type LineUpMode, TABS } from './LineUpEditor.ts';
import { FULL, LineUps, MAIN, type Placed } from './LineUps.ts';
import { saveLineUp } from './saving.ts';

/** Line-ups of the player's own heroes. */
export class MgrFormation {
  static getMe = once(() => new MgrFormation());
  protected readonly all = LineUps.getMe();

  /** Has the player arrange one. With `saved` he does it for that: a fight, which begins as soon as the line-up is saved. */
  Open(type: number = MAIN, saved?: () => void) {
    return LineUpEditor.getMe().open(saved ? { type, saved } : { type });
  }
  get isOpen() {
    return LineUpEditor.getMe().isOpen;
  }
  /** Something that counts for the power of the line-up on the screen has changed. */
  outUpdateScore() {
    LineUpEditor.getMe().Redraw();
  }

  IsInFormation(hero: Id) {
    return this.GetHeroInFmt(hero).length > 0;
  }
  IsInFormationType(hero: Id, type: number) {
    return this.GetHeroInFmt(hero).includes(type);
  }
  /** The types that hold a hero, those in which he assists last. */
  GetHeroInFmt(hero: Id): number[] {
    return this.all.holding(hero).filter((type) => type < FULL);
  }
  /** Whether he assists in any. */
  isAssistCard(hero: Id) {
    return this.all.types.some((type) => type < FULL && this.all.of(type).assists.some((one) => one.hero === hero));
  }
  /** Takes a hero out of all, but for the last one of any. Where the player cannot put another in his place, somebody of the main one stands in. */
  leave(hero: number) {
    let stays = false;
    for (const type of this.GetHeroInFmt(hero)) {
      const draft = new LineUpDraft({ type }, this.all.of(type), (placed) => this.find(placed, type));
      const [last, ...more] = draft.placed;
      const other = this.GetHerosInType(MAIN).find((one) => !draft.has(one));
      if (TABS.includes(type) || last?.hero.OnlyID !== hero || more.length || !other) stays = true;
      else {
        draft.heroes[last.pos] = other;
        saveLineUp(draft);
      }
    }
    if (stays) send(Cmd.leaveLineUp, { cardonlyid: hero });
  }
  /** Everybody who has a place in any. */
  get Teams(): readonly Id[] {
    return [...new Set(this.all.types.flatMap((type) => (type < FULL ? this.all.of(type).heroes.map(({ hero }) => hero) : [])))];
  }
  /** Those who have a place in it; by place, with holes, if wanted. */
  GetHerosInType(type: number, byPos = false): EntityCard[] {
    const places: EntityCard[] = [];
    for (const placed of this.all.of(type).heroes) {
      const hero = this.find(placed, type);
      if (hero) places[placed.pos] = hero;
    }
    return byPos ? places : places.flat();
  }
  /** Those who assist in it. */
  GetAssistsInType(type: number): EntityCard[] {
    return this.all.of(type).assists.flatMap((placed) => this.find(placed, type) ?? []);
  }
  protected find({ hero }: Placed, _type: number) {
    return EntityCardMgr.getMe().getCard(hero);
  }
  /** Its power as the server has it, and the most that it ever was. */
  GetScore(type: number) {
    return this.all.score(type).now;
  }
  GetOldScore(type: number) {
    return this.all.score(type).top;
  }
  /** 0 for none. */
  GetLord(type: number) {
    return this.all.of(type).lord;
  }
  getZhenfa(type: number) {
    return this.all.of(type).art;
  }
}

/** Those who may stand in a line-up; a function where they are made only when they are needed. */
type Crew = readonly EntityCard[] | (() => readonly EntityCard[]);
/** Line-ups whose heroes keep their health from fight to fight, and may be lent by others. Types are told with or without `FULL`. */
export class MgrYZFormation extends MgrFormation {
  static override getMe = once(() => new MgrYZFormation());
  /** Who may stand in each, where that is not the player's heroes as they are. */
  readonly #heroes = new Map<number, Crew>();
  /** By the mode's number, as the server told them last. */
  readonly #hired = new Map<number, CmdIn['2.33']>();

  boot() {
    countStanding(() => (LineUpEditor.getMe().mode.saved ? '' : this.all.standing)); // whoever saves one for a fight has not fought yet
    listenAll({ '2.33': (b) => void this.#hired.set(b.funcType, b) });
  }
  /** Heroes for a mode: 0 is the expedition, 1 the endless trial, 2 the story. */
  hired(mode: number) {
    return hiredHeroes(this.#hired.get(mode));
  }
  SetDic(type: number, heroes: Crew) {
    this.#heroes.set(full(type), heroes);
  }
  OpenByFmt(type: number, heroes: Crew | null, saved: () => void, more: Partial<LineUpMode> = {}) {
    if (heroes) this.SetDic(type, heroes);
    return LineUpEditor.getMe().open({ type: full(type), heroes: () => this.#candidates(full(type)), saved, ...more });
  }
  TurnOff() {
    LineUpEditor.getMe().TurnOff();
  }
  #candidates(type: number) {
    const crew = this.#heroes.get(type) ?? EntityCardMgr.getMe().Cards;
    return typeof crew === 'function' ? crew() : crew;
  }
  override GetHeroInFmt(hero: Id) {
    return this.all.holding(hero).flatMap((type) => (type < FULL ? [] : type - FULL));
  }
  /** A hero of one of them is bound for all of them. */
  override IsInFormationType(hero: Id) {
    return this.IsInFormation(hero);
  }
  override GetHerosInType(type: number, byPos = false) {
    return super.GetHerosInType(full(type), byPos);
  }
  /** With what he has left of his health. */
  protected override find({ hero, owner, hprate }: Placed, type: number) {
    const found = this.#candidates(type).find(({ OnlyID, playerOnlyID }) => OnlyID === hero && playerOnlyID === owner);
    if (found && hprate !== undefined) found.ext.hprate = hprate;
    return found;
  }
  override GetScore(type: number) {
    const lord = this.GetLord(type);
    return lordScore(lord) + this.GetHerosInType(type).reduce((sum, hero) => sum + scoreIn(hero, full(type), lord), 0);
  }
  override GetLord(type: number) {
    return super.GetLord(full(type));
  }
  override getZhenfa(type: number) {
    return super.getZhenfa(full(type));
  }
}
const full = (type: number) => (type < FULL ? type + FULL : type);
provide('s_FormationMgr', MgrFormation.getMe);
provide('s_SetFormationMgr', MgrYZFormation.getMe);
