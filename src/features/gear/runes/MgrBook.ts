// The runes that the player has: those in the rune bag, and those that heroes wear.
import type { CardJueXue, CmdIn, Id, RuneInfo } from '#gen/net';
import {
  AttrUtils,
  CardUtils,
  Cmd,
  countHeld,
  countStanding,
  type EntityCard,
  EntityCardMgr,
  GlobalRef,
  MgrCmn,
  once,
  raise,
  runeSealed,
  SkyBook,
  sendOnce,
  sorted,
} from '#kit';
import { given, likelyRune } from './runes.ts';

declare module '#refs' {
  interface ShownHero {
    amulets?: readonly RuneInfo[];
    juexue?: readonly CardJueXue[];
  }
}
/** Places for runes on a hero. */
const PLACES = [0, 1];
/** What answers with `nRetVal` call a success. */
const Done = 5;
const qualityOf = ({ tpl }: SkyBook) => tpl?.quality ?? 0;

export class MgrBook extends MgrCmn {
  static getMe = once(() => new MgrBook());
  /** The whole bag, the best first. */
  allRune: readonly SkyBook[] = [];
  /** Wish points. */
  score = 0;
  /** Recasts on the way to a guaranteed one, by the grade of the runes. */
  readonly #counts = new Map<number, number>();
  override on = this.msgs({
    '3.33': (b) => this.#sync(b),
    '3.73': ({ changed, isadd }) => {
      const gone = new Set(changed.map(({ onlyid }) => onlyid));
      const others = this.allRune.filter(({ onlyid }) => !gone.has(onlyid));
      this.#fill(isadd ? [...others, ...changed.map((rune) => new SkyBook(rune))] : others);
    },
    '3.61': ({ thecode, amuletonlyid }) => {
      if (!thecode) this.#fill(this.allRune.filter(({ onlyid }) => onlyid !== amuletonlyid));
    },
    '3.88': (b) => this.#recast(b),
    '3.151': ({ thecode, newamulet }) => {
      if (!thecode && newamulet) GlobalRef.LayGotEasy.OpenLay([new SkyBook(newamulet)]);
    },
    '3.145': (b) => this.#operated(b),
    '3.147': (b) => this.#operated(b),
    '3.149': (b) => this.#operated(b),
    UIE_Rune: ({ finalValue }) => {
      this.score = finalValue;
      raise('UIE_RUNEUPDATE');
    },
    HeroShown: (hero) => {
      this.dot(this.better(hero, 0), 'RedEm_Shenshi1');
      this.dot(this.better(hero, 1), 'RedEm_Shenshi2');
    },
  });
  override MgrInit() {
    countHeld(() => this.allRune.map(({ baseid: id }) => ({ id, cnt: 1 })));
    countStanding(() => {
      const all = [...this.allRune, ...EntityCardMgr.getMe().Cards.flatMap(({ rune }) => rune)];
      return String(
        all.filter(({ tmpattrs, tmprefine, tmpskills }) => [tmpattrs, tmprefine, tmpskills].some(({ length }) => length)).length,
      );
    });
    AttrUtils.bindFuncExt('hero', (id) => {
      const hero = EntityCardMgr.getMe().getCard(id);
      return hero ? given(hero.rune, hero.JueXue) : [];
    });
    AttrUtils.bindFuncExt('shownHero', ({ amulets = [], juexue }) =>
      given(
        amulets.map((rune) => new SkyBook(rune)),
        juexue,
      ),
    );
    CardUtils.getMe().bindTip((hero) => PLACES.some((place) => this.better(hero, place)));
  }

  /** Without those that only give experience. */
  get runeBag() {
    return this.allRune.filter(({ tpl }) => !tpl?.isExp);
  }
  exitBag(id: Id) {
    return this.allRune.some(({ onlyid }) => onlyid === id);
  }
  wearer(id: Id) {
    return EntityCardMgr.getMe().Cards.find(({ rune }) => rune.some(({ onlyid }) => onlyid === id));
  }
  /** A rune of the player as it is now, wherever it lies. */
  find(id: Id) {
    return [...this.allRune, ...(this.wearer(id)?.rune ?? [])].find(({ onlyid }) => onlyid === id);
  }
  /** What a rune might be like that nobody has yet. */
  RndData(baseid: number, pos: number) {
    return likelyRune(baseid, pos);
  }
  GetCntByQua(grade: number) {
    return this.#counts.get(grade) ?? 0;
  }
  /** Whether the bag has something better for a hero's place. */
  better(hero: EntityCard, place: number) {
    const worn = hero.rune.find(({ pos }) => pos === place);
    const [best] = this.runeBag;
    return Boolean(best && !hero.isTryUse && !runeSealed(place, hero) && (!worn || qualityOf(worn) < qualityOf(best)));
  }

  #sync({ amulets, amuletpoint, refreshtimes }: CmdIn['3.33']) {
    this.score = amuletpoint;
    this.#counts.clear();
    for (const { itemid, itemcount } of refreshtimes) if (!this.#counts.has(itemid)) this.#counts.set(itemid, itemcount);
    this.#fill(amulets.map((rune) => new SkyBook(rune)));
  }
  #fill(runes: readonly SkyBook[]) {
    this.allRune = sorted(runes, (rune) => -qualityOf(rune));
    raise('UIE_RUNEUPDATE');
  }
  /** Whoever has the rune has it as it was told last. */
  UpdateBook(told: RuneInfo) {
    const hero = this.wearer(told.onlyid);
    const amulets = hero?.Data.amulets?.map((rune) => (rune.onlyid === told.onlyid ? { ...told, pos: rune.pos } : rune));
    if (hero && amulets) {
      EntityCardMgr.getMe().CardUpdate(hero, { ...hero.Data, amulets });
      GlobalRef.MgrHeroLay.refresh();
    }
    this.#fill(this.allRune.map((rune) => (rune.onlyid === told.onlyid ? new SkyBook(told) : rune)));
  }
  #recast({ thecode, target, optype, refreshtype, refreshtime }: CmdIn['3.88']) {
    if (thecode || !target) return;
    if (!optype) this.#counts.set(refreshtype, refreshtime);
    this.UpdateBook(target);
  }
  #operated({ nRetVal, newInfo }: CmdIn['3.145']) {
    if (nRetVal === Done && newInfo) this.UpdateBook(newInfo);
  }
}
/** They close what asks for them as soon as the server has said yes. */
export const takeOff = (amuletonlyid: Id) =>
  sendOnce(Cmd.takeOffRune, { amuletonlyid, cardonlyid: MgrBook.getMe().wearer(amuletonlyid)?.OnlyID ?? 0 });
export const wear = (amuletonlyid: Id, pos: number) =>
  sendOnce(Cmd.wearRune, { amuletonlyid, pos, cardonlyid: GlobalRef.MgrHeroLay.currID });
