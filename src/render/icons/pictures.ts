// Pictures that cells are put together from.
import type { TblSkill } from '#gen/tables';
import { RankEm } from '../../define/RankEm.ts';
import type { Image, Label } from '../../engine/controls.ts';
import { set } from '../../engine/set.ts';
import { pictureIn } from '../../logic/loader/ResKind.ts';
import { GetShopVip } from '../../utils/StrUtils.ts';

/** Shows a part of the common interface, or else an icon; without a name, nothing. */
export function showPicture(image: Image, name = '', kind: 'baseUI' | 'icon' = 'baseUI') {
  image.look = 'picture';
  image.skin = pictureIn(kind, name);
}
/** Somebody's head, by the name of its icon. */
export function showHead(image: Image, name = '', about: Image['about'] = undefined) {
  image.look = 'face';
  image.skin = pictureIn('icon', name);
  image.about = about;
}
/** The picture of a skill; without one, an empty place. */
export function showSkill(image: Image, skill: TblSkill | undefined) {
  image.skin = skill?.resID ?? '';
  image.about = { quality: skill?.quality ?? 0 };
}
/** Somebody's VIP level; nothing for who hides it. */
export function showVip(image: Image, level: number | undefined) {
  set(image, { look: 'vip', text: GetShopVip(level ?? 0), visible: Boolean(level) });
}
const NUMBER = 26;
/** Characters are twice as wide as figures. */
const ems = (text: string) => [...text].reduce((sum, c) => sum + (c > '\u2e80' ? 1 : 0.5), 0);
/** The first three have a medal, all others a number, or words in its place. */
export function showRank(image: Image | undefined, label: Label | undefined, rank: number, text = String(rank)) {
  const medal = image ? RankEm.GetRankIconStr(rank) : '';
  if (image) set(image, { look: 'picture', skin: medal, visible: medal !== '' });
  if (!label) return;
  label.visible = !medal;
  label.text = medal ? '' : text;
  label.font = { ...label.font, size: Math.min(NUMBER, Math.floor(label.width / ems(text)) - 1) }; // words are longer than numbers
}
