// Numbers and words that rise from whoever is hit.
import { BattleDmgDefine as Dmg } from '../../define/BattleDefine.ts';
import { combatTimer } from '../../engine/clock.ts';
import { Image } from '../../engine/controls.ts';
import { Node } from '../../engine/node.ts';
import { set } from '../../engine/set.ts';
import { LT } from '../../utils/StrUtils.ts';
import { ResUtils } from '../effects/ResUtils.ts';
import type { Cue, Performer } from './plan/cues.ts';
import type { RTFightStage } from './RTFightStage.ts';

/** Digits are narrower than words. */
const DIGIT = 26;
const WORD = 36;
const HEIGHT = 44;
/** Letters stand closer than their pictures are wide. */
const TIGHT = 0.78;
const LINE = 36;
/** Milliseconds of the player's time until it has its size and place. */
const GROWS = 90;
/** Milliseconds for which it stands. */
const STANDS = 460;
/** Milliseconds in which it goes. */
const FADES = 200;
/** From the top of a slot to the first line. */
const CHEST = 100;
const REVIVES = '900010';
const STATE_WORDS: Readonly<Record<string, string>> = {
  'zt_mianyikongzhi.png': '免疫控制',
  'zt_chiyuan.png': '驰援',
  'zt_mianyi.png': '免疫',
  'zt_bigu.png': '辟谷',
  'zt_wudi.png': '无敌',
  'zt_mianyizhuangtai.png': '免疫状态',
};

/** Font and text of a number; `rising` where it comes from somebody immortal. */
function flyText(kind: number, change: number, rising = false): readonly [font: string, text: string] {
  const signed = change > 0 ? `+${change}` : change ? String(change) : '';
  switch (kind) {
    case Dmg.BattleDmgDefine_ZUDANG:
      return ['num_gedang', LT('格挡')];
    case Dmg.BattleDmgDefine_SHANBI:
      return ['num_shanbi', LT('闪避')];
    case Dmg.BattleDmgDefine_Normal:
    case Dmg.BattleDmgDefine_XI:
      return [change > 0 ? 'num_zlpz' : 'num_ptsh', signed];
    case Dmg.BattleDmgDefine_ZHUANGTAI:
    case Dmg.BattleDmgDefine_FANSHE:
      return [change > 0 ? 'num_zlpz' : 'num_ztpz', signed];
    case Dmg.BattleDmgDefine_BAOJI:
      return [rising ? 'num_baoji1' : 'num_baoji', change ? `${LT('暴击')}${change}` : ''];
    case Dmg.BAOJIZHILIAO:
      return ['num_zlpz', change > 0 ? `A${change}` : ''];
    case Dmg.BattleDmgDefine_FUHUO:
      return ['num_zlpz', `${LT('复活')}+${change}`];
    case Dmg.BattleDmgDefine_HUANYANG:
      return ['num_zlpz', `${LT('还阳')}+${change}`];
    case Dmg.BattleDmgDefine_YUANSU:
      return ['num_yuansu', `${LT('元素')}${change}`];
    default:
      return ['', ''];
  }
}

/** As wide as somebody's place in the line-up. */
const PLACE = 150;
/** A text in a font whose letters are pictures: each is drawn once, and all numbers are made of them. */
class Flying extends Node {
  override mouseEnabled = false;
  /** The height that it is on its way to. */
  goal = 0;
  #letters: Image[] = [];

  write(font: string, text: string) {
    let x = 0;
    for (const [n, letter] of [...text].entries()) {
      const image = (this.#letters[n] ??= this.add(set(new Image(), { look: 'numeral' })));
      const width = letter > '9' ? WORD : DIGIT;
      set(image, { x, width, height: HEIGHT, skin: font, text: letter, visible: true });
      x += width * TIGHT;
    }
    for (const image of this.#letters.slice(text.length)) image.visible = false;
    return set<Flying>(this, { width: x + DIGIT * (1 - TIGHT), height: HEIGHT, anchorX: 0.5, anchorY: 0.5, alpha: 1 });
  }
}

/** Each new line pushes older ones out of its way, and all stay long enough to be read at any speed. */
export class FlyWords implements Performer {
  #free: Flying[] = [];
  /** The newest comes first. */
  #flying: Flying[] = [];
  constructor(
    readonly layer: Node,
    readonly slots: ReadonlyMap<number, RTFightStage>,
  ) {}

  ShowDmg({ who, kind, change, from }: Cue<'ShowDmg'>) {
    const model = this.slots.get(who)?.model;
    const [font, text] = flyText(kind, change, from !== undefined && this.slots.get(from)?.isRising);
    this.#fly(who, font, text, kind === Dmg.BattleDmgDefine_BAOJI ? 1.1 : 1);
    if (model && (kind === Dmg.BattleDmgDefine_FUHUO || kind === Dmg.BattleDmgDefine_HUANYANG))
      ResUtils.playSkEffect(model, REVIVES, 'start');
  }
  DrawFlyStr({ who, image }: Cue<'DrawFlyStr'>) {
    this.#fly(who, 'state', STATE_WORDS[image] ?? '', 0.95);
  }
  clear() {
    for (const it of [...this.#flying]) this.#land(it);
  }

  #fly(who: number, font: string, text: string, size: number) {
    const { layer } = this;
    const root = this.slots.get(who)?.root;
    if (!root || !text) return;
    const it = (this.#free.pop() ?? new Flying()).write(font, text);
    const [x, y] = layer.fromStage(...root.toStage(root.width / 2, CHEST));
    const scale = Math.min(size, PLACE / it.width); // neighbours are hit, too
    const edge = (it.width * scale) / 2;
    const pace = combatTimer.scale;
    set(it, { x: Math.max(edge, Math.min(layer.width - edge, x)), y, goal: y, scaleX: scale * 1.4, scaleY: scale * 1.4 });
    this.#flying.unshift(layer.add(it));
    this.#makeRoom(pace);
    combatTimer.tween<Node>(it, { scaleX: scale, scaleY: scale }, GROWS * pace, { ease: 'backOut' });
    const goes = () => combatTimer.tween<Node>(it, { alpha: 0, y: it.goal - LINE }, FADES * pace, { done: () => this.#land(it) });
    combatTimer.once((GROWS + STANDS) * pace, it, goes);
  }
  /** Older lines rise until they cover no newer one. */
  #makeRoom(pace: number) {
    const placed: Flying[] = [];
    for (const it of this.#flying) {
      const { goal } = it;
      const covers = (other: Flying) =>
        Math.abs(other.goal - it.goal) < LINE - 1 && Math.abs(other.x - it.x) < (other.width + it.width) / 2;
      for (let other = placed.find(covers); other; other = placed.find(covers)) it.goal = other.goal - LINE;
      if (it.goal !== goal) combatTimer.tween<Node>(it, { y: it.goal }, (GROWS / 2) * pace, { beside: true });
      placed.push(it);
    }
  }
  #land(it: Flying) {
    combatTimer.forget(it);
    it.remove();
    this.#flying.splice(this.#flying.indexOf(it), 1);
    this.#free.push(it);
  }
}
