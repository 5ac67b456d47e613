// The icon of every item, hero, rune, gem, seal and skill.
import { ItemEm } from '../../define/ItemEm.ts';
import { Label } from '../../engine/controls.ts';
import { Node } from '../../engine/node.ts';
import { CellBox, View } from '../../engine/scene.ts';
import { set } from '../../engine/set.ts';
import type { Touch } from '../../engine/touch.ts';
import { GlobalRef } from '../../frame/GlobalRef.ts';
import type { AniSK } from '../effects/AniSK.ts';
import { ResUtils } from '../effects/ResUtils.ts';
import { RTImg } from './ImgApeIcon.ts';
import { countOf, type Face, type IconInfo, type IconRecord, type IconStyle, infoOf, type Looks, looksOf } from './icon.ts';

/** Side for which the places below are told. */
const SIDE = 114;
type Place = readonly [x: number, y: number, width: number, height: number];
/** From back to front. Marks of different kinds of things share the upper left corner. */
const PARTS: readonly (readonly [part: keyof Face, at: Place])[] = [
  ['quality', [0, 0, 114, 114]],
  ['picture', [15, 12, 84, 84]],
  ['lord', [4, 4, 30, 30]],
  ['starGround', [5, 84, 104, 24]],
  ['bound', [6, 80, 24, 28]],
  ['expires', [4, 4, 42, 42]],
  ['gemGround', [-2, -2, 44, 44]],
  ['gem', [2, 2, 30, 30]],
  ['camp', [-2, -2, 36, 36]],
  ['fragment', [74, 3, 36, 36]],
  ['skinFragment', [74, 3, 36, 36]],
  ['kind', [7, 7, 28, 28]],
  ['returns', [4, 5, 34, 34]],
];
const after = (part: keyof Face) => PARTS.findIndex(([name]) => name === part) + 0.5;
/** Faces fill their frame. */
const FACE: Place = [8, 8, 98, 98];
/** The stars overlap. */
const STAR = { side: 25, y: 84, step: 13 };
/** Beside a count they stand closer together, at the left. */
const STAR_BESIDE_COUNT = { side: 19, y: 87, step: 11 };
const STAR_ORDER = after('starGround');
const WORDS = { count: 84, level: 6 } as const;
const EFFECTS = { fate: after('picture'), effect: after('gem') } as const;
const NOTHING: Partial<Looks> = {};

/** Draws whatever a record says, and nothing of the record before. A tap shows what it is. */
export class IconGrid extends Node {
  /** Whether a tap opens the tips. Unless told, it does where neither its box nor its cell answers taps. */
  clickEnable: boolean | undefined;
  canOperate = true;
  #info: IconInfo | undefined;
  /** The style that it was given, and that with what the record adds. */
  #own: IconStyle = {};
  #style: IconStyle = {};
  /** Shown in place of the record's count. */
  #count: number | undefined;
  #pictures = new Map<string, RTImg>();
  #words = new Map<string, Label>();
  #effects = new Map<string, AniSK>();

  constructor(record?: IconRecord, width = SIDE, height = width, style: IconStyle = {}) {
    super();
    [this.width, this.height, this.#own] = [width, height, style];
    if (record) this.info = record;
  }
  get info(): IconInfo | undefined {
    return this.#info;
  }
  set info(record: IconRecord | undefined) {
    this.show(record, this.#own);
  }
  get id() {
    return this.#info?.dwBaseId ?? this.#info?.baseInfo?.id;
  }
  show(record: IconRecord | undefined, style: IconStyle = {}) {
    this.#info = record && infoOf(record);
    this.#own = style;
    this.#style = { ...style, ...(record?.blockQBg && { blockQBg: true }) };
    this.#count = undefined;
    this.infoUpdate();
  }
  /** Draws it anew, after the record was changed in place. */
  infoUpdate() {
    this.#draw(this.#info ? looksOf(this.#info, this.#style) : NOTHING);
  }
  /** Shows another count than the record's, until it gets another record. */
  updateCount(count: number) {
    this.#count = count;
    this.#write('count', countOf(count, this.#style));
  }

  override get touchable() {
    return super.touchable || this.#tells;
  }
  override answer(touch: Touch) {
    if (this.tap || !this.#tells) return super.answer(touch);
    this.clickHandler();
    return true;
  }
  clickHandler() {
    const item = this.#info;
    const tips = GlobalRef.SItemTips;
    const yzwupinInfo = item?.baseInfo;
    if (yzwupinInfo?.type === ItemEm.ItemEm_Yinzhang) tips?.showYZTips({ yzwupinInfo, yzinfo: { intenlev: item?.param1 ?? 0 } });
    else if (item) tips?.showTips(item, false);
  }

  /** Whether a tap shows what it is. */
  get #tells() {
    return this.canOperate && this.#info !== undefined && !this.#info.expired && (this.clickEnable ?? !this.#lies());
  }
  /** Whether what it lies on answers taps. */
  #lies() {
    for (let n = this.parent; n && !(n instanceof View); n = n.parent) {
      if (n.tap) return true;
      if (n instanceof CellBox) return false;
    }
    return false;
  }
  #draw({ face, person, camp, stars, gray = false, ...looks }: Partial<Looks>) {
    for (const [order, [part, at]] of PARTS.entries()) this.#show(part, order, face?.[part], part === 'picture' && person ? FACE : at);
    const picture = this.#pictures.get('picture');
    const quality = this.#info?.baseInfo?.quality ?? -1;
    if (picture) set(picture, { look: person ? 'face' : 'picture', about: { quality, ...(person && camp !== undefined && { camp }) } });

    const text = this.#count === undefined ? looks.count : countOf(this.#count, this.#style);
    const { count = 0, picture: star } = stars ?? {};
    const { side, y, step } = text ? STAR_BESIDE_COUNT : STAR;
    const left = text ? 6 : (SIDE - side - step * (count - 1)) / 2;
    for (let n = 0; n < 5; n++) this.#show(`star${n}`, STAR_ORDER, n < count ? star : '', [left + n * step, y, side, side]);

    this.#write('count', text);
    this.#write('level', looks.level);
    this.#play('fate', looks.fate);
    this.#play('effect', looks.effect);
    this.gray = gray;
  }
  #show(part: string, order: number, file: string | undefined, [x, y, width, height]: Place) {
    let image = this.#pictures.get(part);
    if (!image) {
      if (!file) return;
      image = this.add(set(new RTImg('', part !== 'picture' && part !== 'gem'), { zOrder: order }));
      this.#pictures.set(part, image);
    }
    const [across, down] = [this.width / SIDE, this.height / SIDE];
    set(image, { x: x * across, y: y * down, width: width * across, height: height * down, visible: Boolean(file) });
    image.resID = file ?? '';
  }
  #write(word: keyof typeof WORDS, text = '') {
    let label = this.#words.get(word);
    if (!label) {
      if (!text) return;
      const k = this.height / SIDE;
      const size = Math.max(18, Math.round(20 * k));
      label = set(new Label(), { zOrder: PARTS.length, width: this.width - 16 * k, height: size * 1.3, y: WORDS[word] * k });
      label.font = { ...label.font, size, style: 'count', align: 'right', lines: 1 };
      this.#words.set(word, this.add(label));
    }
    label.text = text;
  }
  /** One that runs already goes on. */
  #play(place: keyof typeof EFFECTS, id = 0) {
    const old = this.#effects.get(place);
    if (old?.resID === String(id)) return;
    old?.destroy();
    this.#effects.delete(place);
    const effect = ResUtils.playSkEffect(this, id, 'texiao', true);
    if (!effect) return;
    set(effect, { zOrder: EFFECTS[place], scaleX: this.width / SIDE, scaleY: this.height / SIDE });
    this.#effects.set(place, effect);
  }
}

/** An icon that leaves its taps to the cell that it lies in. */
export class BagGrid extends IconGrid {
  override clickEnable = false;
}
