// The idle stage: the player's heroes fight wave after wave, and what they win flies into the chest.
import { TblInsMon, TblItem, TblMonster, TblQuanju } from '#gen/tables';
import { zhandou1UI } from '#gen/ui';
import {
  BattleShow,
  CreateObjSingle,
  type Cue,
  clock,
  combatTimer,
  FightRes,
  figureFile,
  GetNumArr,
  GlobalID,
  GlobalRef,
  ImgApeIcon,
  InsMapType,
  LT,
  MAIN,
  MapSwitchUtils,
  MgrCmn,
  made,
  modelNo,
  type Node,
  once,
  Replay,
  row,
  set,
  skillOf,
  sorted,
  Troops,
} from '#kit';
import { Hunt } from './Hunt.ts';
import { MgrGuaJi } from './MgrGuaJi.ts';
import { MgrGuaJiAbove } from './MgrGuaJiAbove.ts';
import { attackHuntingTarget, type Hunter } from './wave.ts';

/** Where heroes and monsters stand. */
const FMT_D = [3, 4, 8, 9];
/** The jobs in the order in which they take these places. */
const CARD_ORDER = [1, 2, 0, 3];
/** Monsters walk so far to their places. */
const WALK = 300;
const EASE_IN_TIME = 1000;
/** Milliseconds for which they stand there. */
const STANDS = 1000;
/** Setting: what a monster drops. */
const DROPS = 267;
/** Setting: in how many of a hundred waves somebody speaks, times a hundred. */
const TALK_RATE = 268;
/** A drop falls from above the monster, lies there, and flies into the chest. */
const DROP = { side: 53, spread: 160, height: 200, falls: 600, lies: 600, flies: 1000 };
const pick = <T>(all: readonly T[]) => all[Math.floor(Math.random() * all.length)];

export class ManagerAutoHunting extends MgrCmn<zhandou1UI> {
  static getMe = once(() => new ManagerAutoHunting(zhandou1UI));
  override cfg = { fixUI: true };
  show: BattleShow | undefined;
  readonly #hunt = Hunt.getMe();
  readonly #models = new FightRes();
  readonly #replay = new Replay(
    (cue) => this.#perform(cue),
    () => this.finishHuntingRound(),
  );
  /** The stage that is shown. */
  #stage = 0;
  #troops = new Troops([]);
  #hunters: Hunter[] = [];
  #freeSummon = false;
  /** Drops on their way; they pass over all that stands on the screen. */
  readonly #drops = new Set<Node>();
  override onOpen = this.whileOpen({
    '7.16': () => this.stageID === this.#stage || this.#start(),
    formatrefresh: () => this.checkRefreshAutoHunting(),
  });
  override tap = this.taps({ btnFree: () => GlobalRef.s_FreeSummon.TurnOn() });

  get stageID() {
    return this.#hunt.stage;
  }
  get bossIndex() {
    return this.#hunt.boss;
  }
  get huntInfo() {
    return this.#hunt.info;
  }
  get totalCnt() {
    return this.#hunt.totalCnt;
  }
  get usedCnt() {
    return this.#hunt.usedCnt;
  }
  /** The line-up is another one, or looks different. */
  checkRefreshAutoHunting() {
    if (this.isOpen) this.#start();
  }
  SFreeSummonVis({ show }: { show: boolean }) {
    this.#freeSummon = show;
    this.Redraw();
  }

  override InitLay() {
    this.show = new BattleShow(this.ui);
  }
  override Opened() {
    MapSwitchUtils.handleMapChange({ mapActType: InsMapType.IMT_GuaJi });
    this.view?.parent?.add(this.view, 0);
    this.#start();
    MgrGuaJiAbove.getMe().TurnOn();
  }
  override DrawUI() {
    this.ui.btnFree.visible = this.#freeSummon;
  }
  override Closed() {
    MgrGuaJiAbove.getMe().TurnOff();
    if (MapSwitchUtils.isInAct(InsMapType.IMT_GuaJi)) MapSwitchUtils.handleMapChange();
    this.cleanField();
    this.#models.ReleaseFightResRef();
  }
  #start() {
    this.cleanField();
    this.#stage = this.stageID;
    this.refreshFieldBg();
    this.changeModelRef();
    combatTimer.loopFrames(1, this, () => this.#replay.advance(combatTimer.delta));
    this.respawnAutoHuntTroops();
    this.respawnAutoHuntMons();
  }
  cleanField() {
    this.#replay.stop();
    combatTimer.clear(this);
    this.show?.clear();
    for (const drop of this.#drops) drop.destroy();
    this.#drops.clear();
  }
  refreshFieldBg() {
    const map = this.#hunt.stageTpl?.mapRes;
    this.ui.imgField.skin = map ? `map/${map}/${map}.jpg` : '';
  }
  /** The figures of the stage's monsters stay loaded from wave to wave, in place of those of the stage before. */
  changeModelRef() {
    const models = this.#monsters.flatMap((id) => row(TblMonster, id)?.sceneModel || []);
    this.#models.hold(0, models.map(figureFile));
  }
  get #monsters() {
    const tpl = this.#hunt.stageTpl;
    return (tpl && row(TblInsMon, tpl.insID)?.monInfo)?.map(({ id }) => id) ?? [];
  }

  // waves

  respawnAutoHuntTroops() {
    const heroes = sorted(GlobalRef.s_FormationMgr.GetHerosInType(MAIN), ({ job }) => CARD_ORDER.indexOf(job)).slice(0, FMT_D.length);
    this.#troops = new Troops([]);
    this.#hunters = heroes.flatMap(({ CardID, Lev, Tpl, ModelScene }, n) => {
      const place = FMT_D[n] ?? 0;
      const card = made.unit({ tmpid: place, cardid: CardID, cardlev: Lev, cardpos: place, isplayerteam: true });
      const { id: skillid = 0, cnt: skilllv = 1 } = Tpl?.huntingSkill ?? {};
      card.fashionTpl = (Tpl && GlobalRef.s_CardDisTip.GetFashionLB(Tpl)) ?? undefined;
      card.feature = card.feature.with(0, modelNo(ModelScene) || (card.feature[0] ?? 0));
      this.show?.attach(CreateObjSingle(card), true);
      const troop = this.#troops.join(card);
      const skill = skillOf(troop, { skillid, skilllv });
      return skill ? { troop, skill } : [];
    });
  }
  /** As many as there are heroes. Their health is the number that flies when they fall. */
  respawnAutoHuntMons() {
    const [least = 100, most = least] = this.#hunt.stageTpl?.dmgSec ?? [];
    const monsters = this.#monsters.slice(0, this.#hunters.length).map((cardid, n) => {
      const maxhp = Math.round(least + Math.random() * (most - least)) || 1;
      const card = made.unit({ tmpid: -n || 0, cardid, cardpos: FMT_D[n] ?? 0, maxhp });
      this.show?.attach(CreateObjSingle(card), true)?.walkIn(WALK, EASE_IN_TIME);
      return this.#troops.join(card);
    });
    if (!monsters.length) return;
    combatTimer.once(EASE_IN_TIME + STANDS, this, () => this.#replay.play([attackHuntingTarget(this.#troops, this.#hunters, monsters)]));
  }
  /** Now and then a hero has something to say while the next monsters come. */
  finishHuntingRound() {
    const speaker = pick(this.#hunters);
    const phrase = pick(LT('看招！|胜利属于我们！|别想逃！|再来一个！|这点本事也敢来？').split('|'));
    this.respawnAutoHuntMons();
    if (speaker && phrase && Math.random() * 100 < GlobalID.getVal(TALK_RATE) / 100) this.show?.DoTalk(speaker.troop.id, phrase);
  }
  #perform(cue: Cue) {
    this.show?.play(cue);
    if (cue.do === 'UpdateHP' && !cue.hp) this.cretBeaten(cue.who);
  }
  /** Icons fall from a beaten monster, and fly into the chest. */
  cretBeaten(who: number) {
    const slot = this.show?.slots.get(who);
    const hud = MgrGuaJi.getMe().view;
    const { value: count = 0, desc } = row(TblQuanju, DROPS) ?? {};
    const icons = GetNumArr(desc).flatMap((id) => row(TblItem, id)?.icon ?? []);
    if (!slot || !hud?.stage || !icons.length) return;
    const { side, spread, height, falls, lies, flies } = DROP;
    const chest = hud.ui.imgHuntTreasure;
    const [x, y] = slot.spotIn(hud);
    const [toX, toY] = hud.fromStage(...chest.toStage(chest.width / 2, chest.height / 2));
    for (let n = 0; n < count; n++) {
      const icon = hud.add(new ImgApeIcon(pick(icons) ?? '', false, false));
      const done = () => {
        this.#drops.delete(icon);
        icon.destroy();
      };
      set(icon, { width: side, height: side, anchorX: 0.5, anchorY: 0.5, mouseEnabled: false });
      [icon.x, icon.y] = [x + (Math.random() - 0.5) * spread, y - height];
      this.#drops.add(icon);
      clock.tween<Node>(icon, { y }, falls, {
        ease: 'bounceOut',
        done: () => clock.tween<Node>(icon, { x: toX, y: toY }, flies, { delay: lies, ease: 'circIn', done }),
      });
    }
  }
}
