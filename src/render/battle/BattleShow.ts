// Plays what the plan of a fight says on the battlefield.
import type { pbCardObjOnMap, pbStatusChangeDetail } from '#gen/net';
import { TblChar, type TblSkill } from '#gen/tables';
import type { zhandouUI } from '#gen/ui';
import {
  combatTimer,
  BattleDmgDefine as Dmg,
  GlobalRef,
  IsMonsterCard,
  ActionBuffUpdateKind as Kind,
  LT,
  type Node,
  RecordCret,
  RecordRole,
  ResUtils,
  type RoleBase,
  RoleProxy,
  row,
  TweenForYY,
} from '#kit';
import { FlyWords } from '../runtime/fight/FlyWords.ts';
import { RTFightStage } from '../runtime/fight/RTFightStage.ts';
import { Banners, type BannerUI } from './Banners.ts';
import type { Cue, CueKinds, CueName, Place } from './plan/cues.ts';
import type { Troop, Troops } from './plan/troops.ts';

/** Who is above whom on the ground: those who act stand before the others, and in the dark only they are seen. */
const BELOW = -1,
  MASK = 5000,
  LIT = 10_000,
  ABOVE = 20_000;
/**
 * Both are heights in different spaces: shots aim at CHEST, measured from the target model's
 * origin, while words rise from HEAD, measured in the slot's root. ENTERS is in milliseconds.
 */
const CHEST = -80,
  HEAD = 30,
  ENTERS = 1000;
/** What a battle needs of its view. */
export type Ground = Pick<
  zhandouUI,
  | 'boxAniRoot'
  | 'boxLowEffLayer'
  | 'boxHighEffLayer'
  | 'boxWordLayer'
  | 'imgFuryMask'
  | 'boxRelicStageMy'
  | 'boxRelicStageFoe'
  | 'boxZhuzhanL'
  | 'boxZhuzhanR'
  | 'imgAstL'
  | 'imgAstR'
> &
  BannerUI;
/**
 * One handler for each cue name, with that cue's own data. A new cue kind without a method of the
 * same name in the class below fails to compile.
 */
type Play = { [K in CueName]: (cue: CueKinds[K]) => void };

export class BattleShow implements Play {
  /** By the unit that they show. */
  readonly slots = new Map<number, RTFightStage>();
  readonly left: RTFightStage[];
  readonly right: RTFightStage[];
  /**
   * Lords have no slot. They are kept here by unit id, so handlers that serve both kinds must look
   * in both maps.
   */
  #lords = new Map<number, RoleBase>();
  #words: FlyWords;
  #banners: Banners;

  constructor(
    readonly ui: Ground,
    /** Told of rounds, damage and the lords' strength. */
    readonly told: Partial<Pick<Play, 'round' | 'damage' | 'tili' | 'lord' | 'story'>>,
  ) {
    // Picks the stages out of the view by the start of their names. Their order in the view
    // becomes their place in the array, and that is what a troop's `index` refers to.
    const { boxAniRoot, boxLowEffLayer, boxHighEffLayer, boxWordLayer, imgFuryMask } = ui,
      stages = (names: string) =>
        Object.entries(ui).flatMap(([name, node]) => (name.startsWith(names) && node instanceof RTFightStage ? [node] : []));
    this.left = stages('boxSelfStage');
    this.right = stages('boxTarStage');
    for (const [side, slots] of [this.left, this.right].entries())
      for (const [n, slot] of slots.entries()) {
        slot.checkInit(side > 0, n);
        boxAniRoot.add(slot); // all on one ground, so that those in front cover those behind
        this.#home(slot);
      }
    // Units at rest take their `y` as `zOrder`, so these numbers must stay clear of that range:
    // low effects beneath everybody, the mask over those at rest but under those raised by LIT,
    // high effects and words on top.
    const layers = [
      [boxLowEffLayer, BELOW],
      [imgFuryMask, MASK],
      [boxHighEffLayer, ABOVE],
      [boxWordLayer, ABOVE + 1],
    ] as const;
    for (const [layer, zOrder] of layers) {
      Object.assign(layer, { x: 0, y: 0, width: boxAniRoot.width, height: boxAniRoot.height, zOrder, mouseEnabled: false, visible: true });
      boxAniRoot.add(layer);
    }
    // Has to follow the loop, which sets `y` to 0 and makes every layer visible. The negative `y`
    // undoes the offset of the ground, so that the dark begins at the top of its parent.
    Object.assign(imgFuryMask, { look: 'night', alpha: 0.75, visible: false, y: -boxAniRoot.y, height: 1600 });
    this.#words = new FlyWords(boxWordLayer);
    this.#banners = new Banners(ui);
  }
  play(cue: Cue) {
    // The cue's name is the method's name. The cast is needed because the compiler cannot tie the
    // name to the matching data within the union.
    (this[cue.do] as (cue: Cue) => void)(cue);
  }

  // who stands where

  /** Places everybody as he is now. */
  place(troops: Troops, enters: boolean) {
    // Index 0 to 9 stands on the field, 10 and up waits beside it. A troop that is no lord and has
    // a negative index is not drawn.
    for (const troop of troops.all.values()) {
      if (troop.lord) this.#placeLord(troop);
      else if (troop.index >= 0 && troop.index < 10) this.attach(troop, enters);
      else if (troop.index >= 10) this.#waits(troop, true);
    }
  }
  attach(troop: Troop, enters: boolean, hideHud = false) {
    const slot = this.slotAt(troop);
    if (!slot) return;
    // A slot shows one unit, so whoever was registered for it is dropped first; otherwise cues for
    // the old id would move the newcomer.
    for (const [id, other] of this.slots) if (other === slot) this.slots.delete(id);
    const cret = unitOf(troop);
    slot.attachCret(cret, hideHud);
    cret.onCombat = true;
    this.slots.set(troop.id, slot);
    if (!enters || !slot.model) return;
    slot.model.MoveAPlay(true, 'yidong', true);
    // With `from`, the given `x` is the start and not the goal: the figure slides in from 300
    // behind its place. It runs while it does so and then falls back to idling.
    combatTimer.tween<Node>(slot.root, { x: -300 * slot.facing }, ENTERS, {
      from: true,
      ease: 'circOut',
      done: () => slot.model?.MoveAPlay(true, 'daiji', true),
    });
  }
  slotAt({ left, index }: Place) {
    return (left ? this.left : this.right)[index];
  }
  clear() {
    for (const slot of [...this.left, ...this.right]) slot.removeCret();
    for (const lord of this.#lords.values()) lord.destroy();
    this.#lords.clear();
    this.slots.clear();
    this.#words.clear();
    this.#banners.clear();
    const { boxLowEffLayer, boxHighEffLayer, imgFuryMask, boxZhuzhanL, boxZhuzhanR } = this.ui;
    // Iterates over a copy, since destroying a child may change the list that is being walked.
    for (const layer of [boxLowEffLayer, boxHighEffLayer]) for (const child of [...layer.children]) child.destroy();
    imgFuryMask.visible = boxZhuzhanL.visible = boxZhuzhanR.visible = false;
  }
  #placeLord({ id, left, card }: Troop) {
    const { boxRelicStageMy, boxRelicStageFoe } = this.ui,
      box = left ? boxRelicStageMy : boxRelicStageFoe,
      model = row(TblChar, card.cardid)?.sceneEff;
    // A lord without a scene model is never registered, and later cues for him find nothing to
    // move.
    if (!model) return;
    const lord = RoleProxy.GetPlayerRole({ arModels: [Number(model)] });
    [lord.x, lord.y] = [box.width / 2, box.height];
    lord.changeDir(left ? 0 : 1);
    box.visible = true;
    this.#lords.set(id, box.add(lord));
  }
  /** Somebody waits beside the field. */
  #waits({ left, card }: Troop, on: boolean) {
    const { boxZhuzhanL, boxZhuzhanR, imgAstL, imgAstR } = this.ui;
    (left ? boxZhuzhanL : boxZhuzhanR).visible = on;
    (left ? imgAstL : imgAstR).skin = new RecordCret(card.cardid).GetLBObj()?.icon ?? '';
  }
  #home(slot: RTFightStage) {
    // Whoever stands lower on the screen covers those further up.
    slot.zOrder = slot.y;
  }

  // what they do

  act({ who, motion }: CueKinds['act']) {
    const model = this.#lords.get(who) ?? this.slots.get(who)?.model;
    if (model && !model.dead) model.MoveAPlay(false, motion, true, true);
  }
  run({ who, spot, skill }: CueKinds['run']) {
    const slot = this.slots.get(who),
      to = this.slotAt(spot);
    if (!slot || !to) return;
    slot.move2Target(to, skill);
    // The runner must be drawn before the one he runs to: from 400 to a target at 600 he gets 601.
    // The maximum keeps a higher order that `light()` gave him.
    slot.zOrder = Math.max(slot.zOrder, to.zOrder + 1);
  }
  home({ who }: CueKinds['home']) {
    this.slots.get(who)?.MoveBefore();
  }
  dodge({ who }: CueKinds['dodge']) {
    this.slots.get(who)?.checkDodge();
  }
  float({ who, script }: CueKinds['float']) {
    this.slots.get(who)?.toFloat(script);
  }
  puppet({ who, to }: CueKinds['puppet']) {
    const ward = this.slots.get(to);
    if (ward) this.slots.get(who)?.genPuppet(ward);
  }
  breakPuppet({ who }: CueKinds['breakPuppet']) {
    this.slots.get(who)?.breakPuppet();
  }
  /** The next hero comes in for one who fell. */
  replace({ who }: CueKinds['replace'], troops?: Troops) {
    // `play()` hands over the cue alone, and then nothing happens here. The owner of the troops
    // has to call this method directly and pass them.
    const troop = troops?.get(who);
    if (!troop) return;
    this.#waits(troop, false);
    this.attach(troop, true);
  }

  // effects

  effect({ who, place, list }: CueKinds['effect']) {
    // A unit's slot or a lord's figure tells where the effect belongs and which way it faces;
    // offsets in the rows are written for somebody who faces right and are mirrored for the
    // others.
    const slot = this.slots.get(who),
      model = slot?.model ?? this.#lords.get(who),
      facing = slot?.facing ?? (this.#lords.get(who)?.dir ? -1 : 1);
    if (!model) return;
    for (const [id, x = 0, y = 0, layer = 0] of effects(list)) {
      // Screen effects are placed from a fixed point of the ground, with `y` growing downwards. On
      // a figure `y` counts upwards, and a hit turns the picture around but not its offset.
      if (place === 'screen') this.#put(this.ui.boxHighEffLayer, id, this.ui.boxAniRoot, [375 + x * facing, 390 + y], facing);
      else this.#put(this.#layer(layer) ?? model, id, model, [-x * facing, -y], place === 'hit' ? -facing : facing);
    }
  }
  burst({ spot, list }: CueKinds['burst']) {
    // Aims at a place and not at a unit, so it works on an empty slot too. Offsets start at the
    // middle of the slot's lower edge.
    const slot = this.slotAt(spot);
    if (!slot) return;
    for (const [id, x = 0, y = 0, layer = 0] of effects(list))
      this.#put(this.#layer(layer) ?? this.ui.boxLowEffLayer, id, slot, [slot.width / 2 - x * slot.facing, slot.height - y], slot.facing);
  }
  #put(layer: Node, id: number | undefined, from: Node, [x, y]: readonly [number, number], facing: number) {
    const effect = ResUtils.playSkRtEff(layer, id, 'texiao', false, 0, false);
    if (!effect) return;
    // Layer and origin have different coordinates, so the point goes through those of the stage.
    [effect.x, effect.y] = layer.fromStage(...from.toStage(x, y));
    effect.scaleX = facing;
  }
  /** Numbers that rows use: below the units, above them, above the dark. Without one, the effect is on the figure. */
  #layer(n: number): Node | undefined {
    // 0 and numbers beyond the list give undefined, and the caller picks its own fallback:
    // `effect()` the figure, `burst()` the low layer.
    return [undefined, this.ui.boxLowEffLayer, this.ui.boxHighEffLayer, this.ui.boxHighEffLayer][n];
  }
  /**
   * Sends a shot from the caster to the target's chest. The caster may be a lord, the target must
   * stand in a slot.
   */
  fly({ who, to, skill }: CueKinds['fly']) {
    const model = this.slots.get(who)?.model ?? this.#lords.get(who),
      target = this.slots.get(to)?.model,
      layer = this.ui.boxHighEffLayer;
    if (!model || !target) return;
    const facing = model.dir ? -1 : 1;
    for (const [id, x = 0, y = 0] of effects(skill.flyEff)) {
      const shot = ResUtils.playSkEffect(layer, id, 'texiao', true, 0, false);
      if (!shot) continue;
      const [fromX, fromY] = layer.fromStage(...model.toStage(x * facing, y)),
        [toX, toY] = layer.fromStage(...target.toStage(0, CHEST)),
        turn = Math.atan2(toY - fromY, toX - fromX);
      Object.assign(shot, { x: fromX, y: fromY, rotation: (turn * 180) / Math.PI });
      // Stops `flyEndOffLen` short of the chest, along the line of flight. From (100, 300) to
      // (400, 300) with 50 the angle is 0 and the shot ends at (350, 300).
      const goal = { x: toX - skill.flyEndOffLen * Math.cos(turn), y: toY - skill.flyEndOffLen * Math.sin(turn) };
      combatTimer.tween<Node>(shot, goal, skill.flyT, { done: () => shot.destroy() });
    }
  }
  shake({ x, y, ms }: CueKinds['shake']) {
    TweenForYY.shake(this.ui.boxAniRoot, { x, y }, ms, combatTimer);
  }
  sound({ name }: CueKinds['sound']) {
    GlobalRef.s_Sound?.PlayEffVoice(name);
  }

  // numbers and words

  number({ who, kind, change, risen }: CueKinds['number']) {
    const [font, text] = flyText(kind, change, risen),
      large = kind === Dmg.BattleDmgDefine_BAOJI ? 1.25 : 1;
    if (text) this.#fly(who, font, text, large);
  }
  word({ who, image }: CueKinds['word']) {
    this.#fly(who, 'state', STATE_WORDS[image] ?? '', 0.9);
  }
  #fly(who: number, font: string, text: string, scale: number) {
    const slot = this.slots.get(who);
    if (!slot) return;
    // Measured from the root, which is the part that `attach()` slides, so that words appear over
    // the figure where it is now.
    const [x, y] = this.ui.boxWordLayer.fromStage(...slot.root.toStage(slot.width / 2, HEAD));
    this.#words.fly(x, y, font, text, scale);
  }
  banner({ who, word }: CueKinds['banner']) {
    const slot = this.slots.get(who),
      lord = this.#lords.get(who);
    // The slot decides the side; without one the lord's direction does, 0 being left. An id that
    // is in neither map counts as left.
    this.#banners.show(word, slot ? !slot.isFoe : !lord?.dir, slot?.cret?.GetLBObj()?.skillPort ?? '');
  }
  total({ who, amount }: CueKinds['total']) {
    // `who` is the one who was hit: damage to a foe is summed on the left, that of the striker.
    this.#banners.add(amount, this.slots.get(who)?.isFoe === true);
  }

  // what is left

  values({ who, hp, shield, energy }: CueKinds['values']) {
    const slot = this.slots.get(who),
      cret = slot?.cret;
    if (!slot || !cret) return;
    // Must be worked out before `curHP` is overwritten. It holds only for the step from above zero
    // to zero or less, so that a later report of the same death, as from `settle()`, does not
    // repeat the dying words.
    const died = hp !== undefined && hp <= 0 && cret.curHP > 0;
    // Undefined means unchanged, while 0 is a real value; a plain truth test would lose it.
    if (hp !== undefined) cret.curHP = hp;
    if (shield !== undefined) cret.curShield = shield;
    if (energy !== undefined) cret.curFury = energy;
    slot.refreshHPNFury();
    if (died)
      for (const { templateInfo } of cret.stateArr)
        if (templateInfo && templateInfo.dieWord !== '0') this.banner({ who, word: templateInfo.dieWord });
    const tpl = cret.GetLBObj();
    // Just some kinds of rows have this column, hence the test with `in`.
    if (tpl && 'showHurtDmg' in tpl && Number(tpl.showHurtDmg)) GlobalRef.s_Combat?.UpdateTarHP(cret.curHP, cret.maxHP);
  }
  status({ who, change }: { who: number; change: pbStatusChangeDetail }) {
    const slot = this.slots.get(who);
    if (change.changetype === Kind.ActionBuffUpdateKind_RoundChange) slot?.changeStateRound(change.statusid, change.statuslv);
    else if (change.changetype === Kind.ActionBuffUpdateKind_Expire || change.changetype === Kind.ActionBuffUpdateKind_Delete)
      slot?.deleteStatus(change.statusid);
    else slot?.attachStatus(change);
  }

  // actions

  light({ who, targets, dark }: CueKinds['light']) {
    const { imgFuryMask } = this.ui;
    imgFuryMask.visible = dark;
    for (const id of [who, ...targets]) {
      const slot = this.slots.get(id);
      // Worked out from `y` each time, so repeated ids or cues do not add up. In the dark, with
      // all at 500, the caster gets 11500 and a target 10500, while the others stay at 500 under
      // the mask at 5000.
      if (slot) slot.zOrder = slot.y + (dark ? LIT : 0) + (id === who ? 1000 : 0);
    }
  }
  /**
   * Ends an action: the final values replace whatever single cues left behind, and figures return
   * to their places.
   */
  settle({ all }: CueKinds['settle']) {
    this.ui.imgFuryMask.visible = false;
    this.#banners.end();
    for (const left of all) {
      this.values(left);
      this.slots.get(left.who)?.recoverStagePos();
    }
    // Goes over all slots, not just those in `all`, because `light()` and `run()` may have raised
    // others.
    for (const slot of this.slots.values()) this.#home(slot);
  }

  /**
   * These draw nothing here and are passed to the owner, who may leave out any of them.
   */
  round = (cue: CueKinds['round']) => this.told.round?.(cue);
  story = (cue: CueKinds['story']) => this.told.story?.(cue);
  damage = (cue: CueKinds['damage']) => this.told.damage?.(cue);
  tili = (cue: CueKinds['tili']) => this.told.tili?.(cue);
  lord = (cue: { who: number; skill: TblSkill }) => this.told.lord?.(cue);
}
/** The unit's record as screens know it. */
function unitOf({ id, left, index, card, hp, shield, energy }: Troop) {
  // The left side gets the record of a role, the right that of a creature. A monster's level comes
  // from its own row if that has one, otherwise from the card.
  const cret = left ? new RecordRole(card.cardid) : new RecordCret(card.cardid),
    tpl = cret.GetLBObj(),
    models = modelsOf(card);
  return Object.assign(cret, {
    tmpID: id,
    index,
    name: tpl?.name ?? '',
    level: IsMonsterCard(card.cardid) && tpl && 'level' in tpl ? tpl.level : card.cardlev,
    curHP: hp,
    maxHP: card.maxhp,
    curShield: shield,
    curFury: energy,
    insData: card,
    ...(models.length && { arModels: [...models], origModels: models }),
  });
}
/**
 * A list of nothing but zeros counts as empty, and `unitOf()` then leaves the models of the record
 * as they are.
 */
const modelsOf = ({ feature }: pbCardObjOnMap) => (feature.some(Boolean) ? feature : []);
/**
 * Effects are parted by `|`, their numbers by `_`: `12_30_40_1|15` gives [12, 30, 40, 1] and [15].
 * Numbers left out are filled in by the callers' defaults; an empty list or `0` means no effects.
 */
const effects = (list: string) => (list && list !== '0' ? list.split('|') : []).map((part) => part.split('_').map(Number));

const STATE_WORDS: Readonly<Record<string, string>> = {
  'zt_mianyikongzhi.png': '免疫控制',
  'zt_chiyuan.png': '持援',
  'zt_mianyi.png': '免疫',
  'zt_bigu.png': '辟谷',
  'zt_wudi.png': '无敌',
  'zt_mianyizhuangtai.png': '免疫状态',
};
/** Font and text of a number. */
export function flyText(kind: number, change: number, risen = false): readonly [font: string, text: string] {
  // A gain gets its plus sign here, a loss brings its own minus, and zero becomes an empty text,
  // which `number()` does not show.
  const signed = change > 0 ? `+${change}` : change ? String(change) : '';
  switch (kind) {
    case Dmg.BattleDmgDefine_ZUDANG:
      return ['num_gedang', LT(100550)];
    case Dmg.BattleDmgDefine_SHANBI:
      return ['num_shanbi', LT(100553)];
    case Dmg.BattleDmgDefine_Normal:
    case Dmg.BattleDmgDefine_XI:
      return [change > 0 ? 'num_zlpz' : 'num_ptsh', signed];
    case Dmg.BattleDmgDefine_ZHUANGTAI:
    case Dmg.BattleDmgDefine_FANSHE:
      return [change > 0 ? 'num_zlpz' : 'num_ztpz', signed];
    case Dmg.BattleDmgDefine_BAOJI:
      // `change` keeps its sign behind the label, and zero shows nothing. `risen` changes the font
      // alone.
      return [risen ? 'num_baoji1' : 'num_baoji', change ? `${LT(100554)}${change}` : ''];
    case Dmg.BAOJIZHILIAO:
      return ['num_zlpz', change > 0 ? `A${change}` : ''];
    case Dmg.BattleDmgDefine_FUHUO:
      return ['num_zlpz', `${LT(100556)}+${change}`];
    case Dmg.BattleDmgDefine_HUANYANG:
      return ['num_zlpz', `${LT(100557)}+${change}`];
    case Dmg.BattleDmgDefine_YUANSU:
      return ['num_yuansu', `${LT(100558)}${change}`];
    default:
      // Kinds without a case give no text, so nothing flies up for them.
      return ['', ''];
  }
}
