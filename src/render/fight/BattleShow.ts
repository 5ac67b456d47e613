// The ground of a battle: who stands where, and what he does there.
import type { zhandouUI } from '#gen/ui';
import { IsMonsterCard } from '../../define/CretKind.ts';
import { combatTimer } from '../../engine/clock.ts';
import type { Point } from '../../engine/matrix.ts';
import type { Node } from '../../engine/node.ts';
import { set } from '../../engine/set.ts';
import { RecordCret, RecordRole } from '../../logic/role/RecordCret.ts';
import { TweenForYY } from '../effects/TweenForYY.ts';
import type { RoleBase } from '../figures/RoleBase.ts';
import { RoleProxy } from '../figures/RoleProxy.ts';
import { foreshadow } from '../people/FeatureUtils.ts';
import { BattleTextSpeakBubble } from './BattleTextSpeakBubble.ts';
import { FlyWords } from './FlyWords.ts';
import { type Cue, type Performer, type Place, perform } from './plan/cues.ts';
import type { Troop } from './plan/troops.ts';
import { RTFightStage } from './RTFightStage.ts';
import { COMPANION, lordOf } from './roster.ts';
import { SkillEffects } from './SkillEffects.ts';

/** What a battle needs of its view, beside the slots `boxSelfStage0` … and `boxTarStage0` … */
export type Ground = Pick<zhandouUI, 'boxAniRoot' | 'boxLowEffLayer' | 'boxHighEffLayer' | 'boxWordLayer' | 'imgFuryMask'>;
/** What lies above what. Within each of these, who stands in front covers who stands behind. */
const Z = { low: -1, acts: 2000, mask: 5000, lit: 10_000, high: 20_000, words: 20_001 };
const DARK = 0.75;
const DARKENS = 150;
const LIGHTENS = 250;
/** The dark stays for whatever follows at once: a little longer than the longest pause between two actions. */
const LINGERS = 650;
/** The mask reaches beyond the tallest stage. */
const BEYOND = 600;
/** How many times their usual size fighters have, and at most on a tall stage. */
const SIZE = 1.12;
const GIANT = 1.25;
/** How far behind a lord his companion stands, and how much smaller. */
const HEELS = 44;
const SMALL = 0.4;
/** From a speaker's feet to the foot of his bubble. */
const MOUTH = [25, -160] as const;

export class BattleShow implements Performer {
  /** By the unit that they show. */
  readonly slots = new Map<number, RTFightStage>();
  readonly left: RTFightStage[];
  readonly right: RTFightStage[];
  /** The bubble that was shown last. */
  bubble: BattleTextSpeakBubble | undefined;
  #lords = new Map<number, RoleBase>();
  /** Who acts, and who stands out in the dark. */
  #acts: number | undefined;
  #lit: readonly number[] = [];
  #effects: SkillEffects = new SkillEffects(this);
  #words: FlyWords;
  /** Where slots stand on the lowest stage, and how high their ground is there. */
  #homes = new Map<RTFightStage, Point>();
  readonly #high: number;

  constructor(readonly ui: Ground) {
    const { boxAniRoot: root, boxLowEffLayer, boxHighEffLayer, boxWordLayer, imgFuryMask } = ui;
    const { width, height } = root;
    this.#high = height;
    this.left = this.#side('boxSelfStage', false);
    this.right = this.#side('boxTarStage', true);
    for (const [layer, zOrder] of [
      [boxLowEffLayer, Z.low],
      [imgFuryMask, Z.mask],
      [boxHighEffLayer, Z.high],
      [boxWordLayer, Z.words],
    ] as const)
      root.add(set(layer, { x: 0, y: 0, width, height, zOrder, mouseEnabled: false, visible: true }));
    // a small picture, stretched
    set(imgFuryMask, { look: 'night', width: 20, height: 20, x: width / 2, alpha: 0, visible: false });
    this.#spread();
    root.on('resize', () => this.#spread());
    this.#words = new FlyWords(boxWordLayer, this.slots);
  }
  /** All slots stand on one ground, whichever side they belong to. */
  #side(names: string, isFoe: boolean) {
    const slots = Object.entries(this.ui).flatMap(([name, node]) => (name.startsWith(names) && node instanceof RTFightStage ? node : []));
    for (const [index, slot] of slots.entries()) {
      slot.checkInit(isFoe, index);
      slot.zOrder = slot.y;
      this.#homes.set(slot, [slot.x + slot.width / 2, slot.y + slot.height]);
      this.ui.boxAniRoot.add(slot);
    }
    return slots;
  }
  /** On a taller stage the rows stand further apart, and whoever stands there is larger. */
  #spread() {
    const { boxAniRoot, imgFuryMask } = this.ui;
    const { width, height } = boxAniRoot;
    const apart = height / this.#high;
    const size = Math.min(GIANT, SIZE * (1 + (apart - 1) / 2));
    for (const [slot, [middle, feet]] of this.#homes) {
      const reach = (slot.width * size) / 2;
      const x = Math.max(reach, Math.min(width - reach, middle)) - slot.width / 2;
      set(slot, { scaleX: size, scaleY: size, x, y: feet * apart - (slot.height * (size + 1)) / 2 });
    }
    imgFuryMask.y = height / 2;
    imgFuryMask.scaleX = imgFuryMask.scaleY = (height + 2 * BEYOND) / 16;
  }
  /** What would be over before anybody looks is left out while nobody does. */
  play(cue: Cue) {
    perform(this, cue);
    if (!this.ui.boxAniRoot.stage) return;
    perform(this.#effects, cue);
    perform(this.#words, cue);
  }

  // who stands where

  slotAt({ left, index }: Place) {
    return (left ? this.left : this.right)[index];
  }
  /** The figure of a unit or a lord. */
  modelOf(who: number) {
    return this.#lords.get(who) ?? this.slots.get(who)?.model;
  }
  /** Puts a unit into its slot, in place of whoever stood there. */
  attach(unit: RecordCret, hideHud = false) {
    const slot = this.slotAt({ left: unit instanceof RecordRole, index: unit.index });
    if (!slot) return undefined;
    if (slot.cret) this.slots.delete(slot.cret.tmpID);
    unit.onCombat = true;
    slot.attachCret(unit, hideHud);
    this.slots.set(unit.tmpID, slot);
    return slot;
  }
  /** A lord has no slot: he stands at the foot of a box beside the field, and whoever comes with him at his heels. */
  attachLord({ id, left, card }: Troop, box: Node) {
    const model = card.feature[0] || lordOf(card.cardid)?.sceneEff;
    if (!model) return;
    const stand = (id: number, at: Node, x: number, y: number) => {
      const figure = RoleProxy.GetPlayerRole({ arModels: [id], point: { x, y } });
      figure.changeDir(left ? 0 : 1);
      foreshadow(figure, box);
      return at.add(figure);
    };
    const lord = stand(model, box, box.width / 2, box.height);
    const companion = card.feature[COMPANION];
    if (companion) set(stand(companion, lord, left ? -HEELS : HEELS, 0), { scaleX: SMALL, scaleY: SMALL });
    this.#lords.set(id, lord);
  }
  /** Somebody says something above his head; `done` follows when it has been read. */
  DoTalk(who: number, words: string, done?: () => void) {
    const { boxWordLayer } = this.ui;
    const [x, y] = this.slots.get(who)?.spotIn(boxWordLayer) ?? [];
    this.bubble?.terminate();
    if (x === undefined || y === undefined) done?.();
    else this.bubble = new BattleTextSpeakBubble().showBubble(words, boxWordLayer, [x + MOUTH[0], y + MOUTH[1]], done);
  }
  /** The first of these stands before all others; in the dark only they are seen. */
  light(lit: readonly number[], dark: boolean) {
    this.#acts = lit[0];
    if (dark) {
      this.#lit = lit;
      combatTimer.tween<Node>(set(this.ui.imgFuryMask, { visible: true }), { alpha: DARK }, DARKENS);
    } else {
      this.#lit = [...this.#lit, ...lit];
      this.brighten(0);
    }
    this.#order();
  }
  /** The dark goes, unless something follows for which it stays. */
  brighten(delay = LINGERS) {
    const { imgFuryMask: mask } = this.ui;
    const done = () => {
      mask.visible = false;
      this.#lit = [];
      this.#order();
    };
    if (mask.visible) combatTimer.tween<Node>(mask, { alpha: 0 }, LIGHTENS, { delay, done });
  }
  #order() {
    const { imgFuryMask: mask, boxLowEffLayer } = this.ui;
    boxLowEffLayer.zOrder = mask.visible ? Z.mask + 1 : Z.low;
    for (const [id, slot] of this.slots) {
      const zOrder = slot.y + (mask.visible && this.#lit.includes(id) ? Z.lit : 0) + (id === this.#acts ? Z.acts : 0);
      if (slot.zOrder !== zOrder) slot.zOrder = zOrder;
    }
  }
  /** Nothing more happens: it is light, nobody waits for another, and whoever speaks falls silent. */
  rest() {
    this.bubble?.terminate();
    for (const { model } of this.slots.values()) model?.halt(false);
    this.brighten(0);
  }
  clear() {
    const { boxAniRoot, boxLowEffLayer, boxHighEffLayer, imgFuryMask } = this.ui;
    combatTimer.stop(imgFuryMask);
    set(imgFuryMask, { visible: false, alpha: 0 });
    [this.#acts, this.#lit] = [undefined, []];
    this.#order();
    TweenForYY.stopShake(boxAniRoot);
    this.bubble?.terminate();
    this.bubble = undefined;
    this.#words.clear();
    for (const slot of [...this.left, ...this.right]) slot.removeCret();
    for (const node of [...this.#lords.values(), ...boxLowEffLayer.children, ...boxHighEffLayer.children]) node.destroy();
    this.#lords.clear();
    this.slots.clear();
  }

  // the course of a round

  DrawRound({ round }: Cue<'DrawRound'>) {
    if (round > 1) for (const slot of this.slots.values()) slot.updateStatesAfterRound();
  }
  Step1({ who, targets, dark }: Cue<'Step1'>) {
    this.light([who, ...targets], dark);
  }
  EndStep({ all }: Cue<'EndStep'>) {
    for (const { who, hp: curHP, shield: curShield, energy: curFury } of all) {
      this.#set(who, { curHP, curShield, curFury });
      this.slots.get(who)?.recoverStagePos();
    }
    this.#acts = undefined;
    this.#order();
    this.brighten();
  }

  // moves

  MoveAPlay({ who, motion }: Cue<'MoveAPlay'>) {
    const model = this.modelOf(who);
    if (!model?.dead && !this.slots.get(who)?.floating) model?.force(motion);
  }
  move2Target({ who, spot, skill }: Cue<'move2Target'>) {
    const slot = this.slots.get(who);
    const to = this.slotAt(spot);
    if (!slot || !to) return;
    slot.move2Target(to, skill);
    slot.zOrder = Math.max(slot.zOrder, to.zOrder + 1);
  }
  MoveBefore({ who }: Cue<'MoveBefore'>) {
    this.slots.get(who)?.MoveBefore();
  }
  checkDodge({ who }: Cue<'checkDodge'>) {
    this.slots.get(who)?.checkDodge();
  }
  toFloat({ who, script }: Cue<'toFloat'>) {
    this.slots.get(who)?.toFloat(script);
  }
  genPuppet({ who, to }: Cue<'genPuppet'>) {
    const slot = this.slots.get(who);
    const ward = this.slots.get(to);
    if (!slot || !ward) return;
    slot.genPuppet(ward);
    slot.zOrder = Math.max(slot.zOrder, ward.zOrder + 1);
  }
  breakPuppet({ who }: Cue<'breakPuppet'>) {
    this.slots.get(who)?.breakPuppet();
  }

  // what is left

  UpdateHP({ who, hp }: Cue<'UpdateHP'>) {
    this.#set(who, { curHP: hp });
  }
  UpdateShield({ who, shield }: Cue<'UpdateShield'>) {
    this.#set(who, { curShield: shield });
  }
  UpdateEng({ who, energy }: Cue<'UpdateEng'>) {
    this.#set(who, { curFury: energy });
  }
  attachStatus({ who, change }: Cue<'attachStatus'>) {
    this.slots.get(who)?.attachStatus(change);
  }
  deleteStatus({ who, status }: Cue<'deleteStatus'>) {
    this.slots.get(who)?.deleteStatus(status);
  }
  changeStateRound({ who, status, rounds }: Cue<'changeStateRound'>) {
    this.slots.get(who)?.changeStateRound(status, rounds);
  }
  #set(who: number, values: Partial<Pick<RecordCret, 'curHP' | 'curShield' | 'curFury'>>) {
    const slot = this.slots.get(who);
    if (slot?.cret) Object.assign(slot.cret, values);
    slot?.refreshHPNFury();
  }
}

/** A unit as screens know it, the way it comes into the fight. */
export function CreateObjSingle(card: Troop['card']) {
  const { tmpid, cardid, cardlev, cardpos, isplayerteam, nowhp, maxhp, xsenergy, feature, fashionTpl } = card;
  const unit = isplayerteam ? new RecordRole(cardid) : new RecordCret(cardid);
  const tpl = unit.GetLBObj();
  const arModels = feature[0] ? [...feature] : unit.arModels;
  return set(unit, {
    tmpID: tmpid,
    index: cardpos,
    name: tpl?.name ?? '',
    level: IsMonsterCard(cardid) && tpl && 'level' in tpl ? tpl.level : cardlev,
    curHP: nowhp,
    maxHP: maxhp,
    curFury: xsenergy,
    insData: card,
    fashionTpl,
    arModels,
    origModels: [...arModels],
  });
}
