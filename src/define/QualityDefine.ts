// Qualities of items, heroes, runes and skills: their names, colours and pictures.

import { GResPath } from '../logic/loader/ResKind.ts';
import { words } from '../utils/words.ts';
import { CommonColor as C } from './CommonColor.ts';

/** A lookup by quality. The list begins at -1, and its last entry stands for all above it. */
const from = (list: readonly string[], other: string) => (quality: number) =>
  quality < -1 ? other : (list[Math.min(quality + 1, list.length - 1)] ?? other);
/** `name` with its number; 0 for none, '' for no picture. */
const pictures = (name: string, numbers: readonly (number | '')[], other: number | '' = '') => {
  const file = (n: number | '') => (n === '' ? '' : `${name}${n || ''}.png`);
  return from(numbers.map(file), file(other));
};

export const QualityDefine = {
  ...({ BG_None: -1, BG_Lv: 0, BG_Lan: 1, BG_Cheng: 2, BG_Ju: 3, BG_Hong: 4, BG_Caise: 5, BG_shen: 6, ColorMax: 5 } as const),

  GetQuaColorStr: words(['绿色', '蓝色', '紫色', '橙色', '红色']),
  /** Colours of names, on dark grounds and on light ones. */
  GetColorByQua: from(
    [C.CC_P_Bai, C.CC_P_Lv, C.CC_P_Lan, C.CC_P_Fen, C.CC_P_Ju, C.CC_P_Hong, C.CC_P_Cai, C.CC_P_shenbing, C.CC_P_Bai],
    C.CC_P_Bai,
  ),
  GetColorBigIn: from([C.CC_P_LBai, C.CC_P_LLv, C.CC_P_LLan, C.CC_P_LFen, C.CC_P_Lju, C.CC_P_LHong], C.CC_P_LBai),
  /** Frames of icons. */
  GetGridColorByQua: pictures('icon', [0, 1, 2, 3, 4, 5, 6, 7, 5]),
  GetGridColorByIcon2: pictures('icon', [0, 1, 2, 3, 4, 5, '']),
  GetYuanIcon: pictures('yicon', ['', 1, 2, 3, 4, 5, 5, 7, 5]),
  GetTianshuBG: pictures('xicon', ['', 1, 2, 3, 4, 5, 5, 7, 5]),
  /** Frames and grounds of heroes. */
  GetCardGridIconStr: pictures('zxicon', [6, 1, 2, 3, 4, 5, 6], 6),
  GetTouXiangKuangIconByQua: pictures('headicon', ['', 5, 4, 3, 1, 2, 6]),
  GetCardBG: pictures('img_kapaidi', [5, 0, 1, 2, 3, 4, 5], 5),
  GetZhenYingColorRes: pictures('img_mingkedi', [4, 4, 4, 4, '', 1], 4),
  getTitleImgRes: pictures('img_tipspz', ['', 1, 2, 3, 4, 5, 6, 7]),

  /** Ground of a head, by star. */
  GetCardBgByStar: (star: number) => (star < 2 || star > 15 ? '' : `img_tipspz${star > 10 ? 6 : Math.min(star - 1, 5)}.png`),
  /** Marks and frames of heads, whose grades go from 3 to 11 and above. */
  GetXingxingIconResName: (quality: number) => `icon_head${{ 3: 1, 4: 2, 5: 3 }[quality] ?? (quality < 11 ? 4 : 5)}.png`,
  GetStarColorResByQua: (quality: number) => `headicon${{ 3: 4, 4: 3, 5: 1 }[quality] ?? (quality < 11 ? 2 : 6)}.png`,
  /** Ground of a gem, square or round. */
  GetBaoshiBGResName: (quality: number, round = false) =>
    quality === 3 || quality === 4 ? GResPath('uiACBase', `img_baoshidi${quality - (round ? 0 : 2)}.png`) : '',
};
