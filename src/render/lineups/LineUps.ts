// The line-ups that the server keeps for the player, one of each type.
import type { CmdIn, Id } from '#gen/net';
import { listenAll, raise } from '../../frame/hub.ts';
import { once } from '../../frame/once.ts';
import { EntityCardMgr } from '../../logic/entity/EntityCardMgr.ts';
import { GlobalData } from '../../logic/GlobalData.ts';
import { FightRes, figureFile } from '../fight/FightRes.ts';

declare module '#refs' {
  interface HeroExt {
    /** Power of a hero who is lent, as his owner has it. */
    hireScoreVal?: number;
  }
  interface UiEvents {
    /** The player's line-ups were told anew. */
    formatrefresh: undefined;
    /** A lord has learnt another formation art. */
    circleUpdate: undefined;
  }
}
/** The line-up that fights for the player. */
export const MAIN = 0;
/** From here on heroes keep their health from fight to fight, and may be lent by others. */
export const FULL = 10_000;

export interface Placed {
  /** Unique id, among the heroes of his owner. */
  hero: number;
  /** Another player who lends him, or 0. */
  owner: Id;
  pos: number;
  /** What he has left of his health, where that is kept. */
  hprate?: number;
}
export interface LineUp {
  readonly heroes: readonly Placed[];
  readonly assists: readonly Placed[];
  /** 0 for none, as all of these. */
  readonly lord: number;
  readonly art: number;
  readonly shape: number;
}
const NOBODY: LineUp = { heroes: [], assists: [], lord: 0, art: 0, shape: 0 };
const own = (hero: number, pos: number): Placed => ({ hero, owner: 0, pos });

export class LineUps {
  static getMe = once(() => new LineUps());
  readonly #all = new Map<number, LineUp>();
  readonly #scores = new Map<number, { now: number; top: number }>();
  readonly #figures = new FightRes();

  boot() {
    listenAll({
      '7.1': (b) => this.#tellAll(b),
      '7.5': (b) => this.#tellFull(b),
      '2.60': ({ scores, topscores }) => {
        for (const [type, score] of scores.entries()) this.#score(type, score, topscores[type]);
      },
    });
  }
  /** Who stands where, by types. */
  get standing() {
    const placed = (heroes: readonly Placed[]) => heroes.map(({ hero, pos }) => `${hero}@${pos}`).sort();
    const all = [...this.#all].map(([type, { heroes, assists, lord, art, shape }]) => [
      type,
      lord,
      art,
      shape,
      placed(heroes),
      placed(assists),
    ]);
    return all.sort().join(';');
  }
  of(type: number): LineUp {
    return this.#all.get(type) ?? NOBODY;
  }
  get types() {
    return [...this.#all.keys()];
  }
  score(type: number) {
    return this.#scores.get(type) ?? { now: 0, top: 0 };
  }
  /** The types that hold one of the player's heroes: first where he has a place, then where he assists. */
  holding(hero: Id) {
    const inside = (part: 'heroes' | 'assists') =>
      [...this.#all].flatMap(([type, lineUp]) => (lineUp[part].some((one) => one.hero === hero && !one.owner) ? type : []));
    return [...inside('heroes').sort((a, b) => a - b), ...inside('assists').sort((a, b) => a - b)];
  }

  /** A team without heroes is none. */
  #tellAll({ teams }: CmdIn['7.1']) {
    for (const type of this.#all.keys()) if (type < FULL) this.#all.delete(type);
    for (const { infos, afinfos, godweapon: lord, zhenfatype: art, zhenxingindex: shape, fightscore } of teams) {
      const type = infos[0]?.belongtype;
      if (type === undefined) continue;
      const heroes = infos.map(({ cardonlyid, postype }) => own(cardonlyid, postype));
      const assists = afinfos.map(({ cardonlyid, afpostype }) => own(cardonlyid, afpostype));
      this.#all.set(type, { heroes, assists, lord, art, shape });
      this.#score(type, fightscore);
    }
    this.#holdFigures();
    raise('formatrefresh');
  }
  #tellFull({ allformation }: CmdIn['7.5']) {
    for (const { formationType, publicinfo, leadcard, cardinfos } of allformation) {
      const placed = (assists: boolean) =>
        cardinfos.flatMap(({ isafcard, cardinfo, playeronlyid, cardpos: pos, curhp: hprate }) =>
          isafcard === assists && cardinfo
            ? { hero: cardinfo.cardonlyid, owner: playeronlyid === GlobalData.Only64ID ? 0 : playeronlyid, pos, hprate }
            : [],
        );
      this.#all.set(FULL + formationType, {
        heroes: placed(false),
        assists: placed(true),
        lord: leadcard?.godweaponindex ?? 0,
        art: publicinfo?.zhenfatype ?? 0,
        shape: publicinfo?.zhenxingindex ?? 0,
      });
    }
    raise('formatrefresh');
  }
  #score(type: number, now: number, top = Math.max(now, this.score(type).top)) {
    const before = this.#scores.get(type)?.now;
    this.#scores.set(type, { now, top });
    if (type !== MAIN || before === now) return;
    GlobalData.Ability.FightScore = GlobalData.role.cp = now;
    raise('UIE_AbiChange');
  }
  /** Who fights every day need not be loaded each time. */
  #holdFigures() {
    const models = this.of(MAIN).heroes.flatMap(({ hero }) => EntityCardMgr.getMe().getCard(hero)?.LB?.sceneModel || []);
    this.#figures.hold(0, models.map(figureFile));
  }
}
