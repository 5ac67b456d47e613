// The idle stage: the player's heroes fight wave after wave, and what they win flies into the chest.
import type { pbCardObjOnMap, pbSingleRound } from '#gen/net';
import { TblCard, TblInsMon, TblItem, TblQuanju } from '#gen/tables';
import { zhandou1UI } from '#gen/ui';
import {
  BattleShow,
  CreateObjSingle,
  clock,
  combatTimer,
  EntityCardMgr,
  GlobalID,
  GlobalRef,
  ImgApeIcon,
  InsMapType,
  LT,
  MapSwitchUtils,
  MgrCmn,
  made,
  type Node,
  once,
  png,
  Replay,
  row,
  stepsOf,
  Troops,
} from '#kit';
import { Hunt } from './Hunt.ts';
import { MgrGuaJi } from './MgrGuaJi.ts';

/** Where heroes and monsters stand, and the jobs in the order in which they take these places. */
const PLACES = [3, 4, 8, 9],
  JOBS = [1, 2, 0, 3],
  MONSTERS = 20,
  WALK_IN = 2000,
  CRITICAL = 4;
/**
 * Gives undefined for an empty list, which callers have to handle.
 */
const pick = <T>(all: readonly T[]) => all[Math.floor(Math.random() * all.length)];

export class ManagerAutoHunting extends MgrCmn<zhandou1UI> {
  static getMe = once(() => new ManagerAutoHunting(zhandou1UI));
  override cfg = { fixUI: true };
  #hunt = Hunt.getMe();
  /**
   * The stage the running battle was set up for; it differs from Hunt's stage only until the next
   * #start.
   */
  #stage = 0;
  #troops = new Troops([]);
  #show: BattleShow | undefined;
  /**
   * Two callbacks drive the battle: one plays each cue and lets loot fall when a unit's health
   * reaches 0, the other deals the next wave, so the fight keeps going.
   */
  #replay = new Replay(
    (cue) => {
      this.#show?.play(cue);
      if (cue.do === 'UpdateHP' && cue.hp === 0) this.#drop(cue.who);
    },
    () => this.#wave(),
  );
  override on = this.msgs({
    '7.16': () => {
      // Message 7.16 can arrive with the stage unchanged, and a restart then would cut the current
      // wave short.
      if (this.isOpen && this.#hunt.stage !== this.#stage) this.#start();
    },
  });

  get stageID() {
    return this.#hunt.stage;
  }
  get bossIndex() {
    return this.#hunt.boss;
  }
  get huntInfo() {
    return this.#hunt.info;
  }
  /** The line-up is another one, or looks different. */
  checkRefreshAutoHunting() {
    if (this.isOpen) this.#start();
  }
  SFreeSummonVis({ show }: { show: boolean }) {
    if (this.view) this.ui.btnFree.visible = show;
  }

  override InitLay() {
    this.#show = new BattleShow(this.ui);
    this.ui.btnFree.visible = false;
  }
  override Opened() {
    MapSwitchUtils.handleMapChange({ mapActType: InsMapType.IMT_GuaJi });
    this.view?.parent?.add(this.view, 0);
    // The replay moves by combatTimer's delta, so the speed and pause set in MgrGuaJi act on it.
    // Its key differs from 'wave', which lets #clean cancel a pending wave and keep this loop.
    combatTimer.loopFrames(1, this, () => this.#replay.advance(combatTimer.delta), { key: 'play' });
    this.#start();
    GlobalRef.s_Fight5?.TurnOn();
  }
  override Closed() {
    GlobalRef.s_Fight5?.TurnOff();
    // The map is reset only while it is still the idle one; if another act has taken over already,
    // it must stay.
    if (MapSwitchUtils.isInAct(InsMapType.IMT_GuaJi)) MapSwitchUtils.handleMapChange();
    this.#clean();
    combatTimer.clear(this);
  }
  /**
   * Clearing the show also makes the next #wave attach the heroes afresh, since it looks at
   * whether any slots are left.
   */
  #clean() {
    this.#replay.stop();
    combatTimer.clear(this, 'wave');
    this.#show?.clear();
  }

  #start() {
    const { stageTpl } = this.#hunt;
    this.#clean();
    this.#stage = this.#hunt.stage;
    this.ui.imgField.skin = stageTpl ? `map/${stageTpl.mapRes}/${stageTpl.mapRes}.jpg` : '';
    this.#wave();
  }
  /** New monsters come in; a little later the heroes strike them down, one after the other. */
  #wave() {
    const heroes = this.#heroes(),
      { stageTpl } = this.#hunt,
      monsters = (row(TblInsMon, stageTpl?.insID ?? 0)?.monInfo ?? '').split('|').map((pair) => Number(pair.split('_')[0]));
    if (!heroes.length || !monsters[0]) return;
    // There are never more foes than heroes. Foes are numbered from 20 and heroes from 1, so their
    // ids cannot clash within a wave.
    const foes = monsters.slice(0, heroes.length).map((id, n) => this.#unit(MONSTERS + n, id, PLACES[n]!, false)),
      known = this.#show?.slots.size !== 0;
    this.#troops = new Troops([...heroes, ...foes]);
    // Heroes stay on the field between waves; they are attached only when the show was empty.
    if (!known) for (const hero of heroes) this.#show?.attach(CreateObjSingle(hero), true);
    for (const foe of foes) this.#show?.attach(CreateObjSingle(foe), true)?.walkIn(300, 1000);
    if (Math.random() < GlobalID.getVal(268) / 10_000) this.#talk();
    // The blows wait two seconds while the foes walk in. The key lets #clean cancel them if the
    // stage changes meanwhile.
    combatTimer.once(WALK_IN, this, () => this.#replay.play(stepsOf(this.#fight(heroes, foes), 2, this.#troops).slice(1)), { key: 'wave' });
  }
  /**
   * Heroes strike in random order, one blow per foe, and each blow takes the foe's whole nowhp.
   * With three heroes and two foes, the third in the shuffled order stays idle.
   */
  #fight(heroes: readonly pbCardObjOnMap[], foes: readonly pbCardObjOnMap[]): pbSingleRound {
    const turns = [...heroes].sort(() => Math.random() - 0.5),
      actions = foes.map(({ tmpid, nowhp }, n) => {
        const hero = turns[n % turns.length]!,
          skill = (row(TblCard, hero.cardid)?.huntingSkill ?? '').split('_').map(Number);
        return made.cast(hero.tmpid, skill, [made.target({ tmpid, attackertmpid: hero.tmpid, changehp: -nowhp, damagemask: CRITICAL })]);
      });
    return made.round(actions);
  }
  #heroes() {
    const cards = EntityCardMgr.getMe().Cards.flatMap(({ CardID, Lev }) => {
      const tpl = row(TblCard, { id: CardID });
      return tpl ? [{ tpl, Lev }] : [];
    });
    // The four highest levels are chosen first and only then ordered by job. Jobs 3, 0, 1, 2
    // become 1, 2, 0, 3 and stand at places 3, 4, 8, 9. A job that JOBS lacks sorts to the front.
    return cards
      .sort((a, b) => b.Lev - a.Lev)
      .slice(0, PLACES.length)
      .sort((a, b) => JOBS.indexOf(a.tpl.job) - JOBS.indexOf(b.tpl.job))
      .map(({ tpl, Lev }, n) => this.#unit(n + 1, tpl.id, PLACES[n]!, true, Lev));
  }
  #unit(tmpid: number, cardid: number, cardpos: number, isplayerteam: boolean, cardlev = 1) {
    // A dmgSec of [100, 300] and a random 0.5 give 200 health. Without a stage row both bounds are
    // 1, and the result is never below 1.
    const [least = 1, most = 1] = this.#hunt.stageTpl?.dmgSec ?? [],
      maxhp = Math.max(1, Math.round(least + Math.random() * (most - least)));
    return made.unit({ tmpid, cardid, cardlev, cardpos, isplayerteam, maxhp });
  }

  /** Icons fall from a beaten monster, and fly into the chest. */
  #drop(who: number) {
    const slot = this.#show?.slots.get(who),
      chest = MgrGuaJi.getMe().view?.ui.imgTrea,
      { value = 0, desc = '' } = row(TblQuanju, { id: 267 }) ?? {},
      icons = desc.split('_').flatMap((id) => row(TblItem, { id: Number(id) })?.icon ?? []),
      layer = this.ui.boxHighEffLayer;
    // The chest belongs to MgrGuaJi's view, so nothing falls while that view is absent.
    if (!slot || !chest || !icons.length) return;
    // Both points go through stage coordinates, because monster, chest and effect layer each have
    // their own.
    const [x, y] = layer.fromStage(...slot.toStage(slot.width / 2, slot.height * 0.4)),
      [toX, toY] = layer.fromStage(...chest.toStage(chest.width / 2, chest.height / 2));
    for (let n = 0; n < value; n++) {
      const icon = layer.add(
        Object.assign(new ImgApeIcon(png(pick(icons) ?? ''), false, false), {
          width: 52,
          height: 52,
          x: x - 26 + (Math.random() - 0.5) * 120,
          y: y - 60,
        }),
      );
      clock.tween<Node>(icon, { y: y + 60 }, 600, { ease: 'bounceOut' });
      // Starts 900 ms in, after the 600 ms bounce, and ends at 1600 ms, when the icon is
      // destroyed. Subtracting 26, half of its width, centres it on the chest.
      clock.tween<Node>(icon, { x: toX - 26, y: toY - 26 }, 700, { beside: true, delay: 900, ease: 'circIn', done: () => icon.destroy() });
    }
  }
  #talk() {
    // Foes are left out, so only heroes speak; with no hero on the field pick gives undefined and
    // nobody talks.
    const speaker = pick([...(this.#show?.slots.values() ?? [])].filter((slot) => !slot.isFoe)),
      words = pick(LT(100163).split('|')) ?? '';
    if (speaker?.cret && words) this.#show?.DoTalk(speaker.cret.tmpID, words);
  }
}
