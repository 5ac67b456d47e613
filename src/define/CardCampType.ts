// Heroes by camp, job and line-up: their names and pictures.

import { words } from '../utils/words.ts';
import { CommonColor } from './CommonColor.ts';
import { look } from './look.ts';

/** Pictures of the real camps go by the camp's number; some of the others have one, too. */
const pictures =
  (name: string, ending: '.png' | '.jpg', others: { readonly [camp: number]: string } = {}) =>
  (camp: number) =>
    others[camp] ?? (camp >= 0 && camp < 7 ? name + camp + ending : '');
const flags = pictures('head_job', '.png', { 101: 'img_linshi.png', 102: 'img_linshi.png', 103: 'head_job6.png' });

const Camps = {
  CardCampType_WEI: 0,
  CardCampType_SHU: 1,
  CardCampType_WU: 2,
  CardCampType_QUN: 3,
  CardCampType_YIN: 4,
  CardCampType_YANG: 5,
  CardCampType_HUNDUN: 6,
  CardCampType_NORMALNUM: 7,
  CardCampType_CAMPNUM: 7,
  CardCampType_ENUMMAX: 7,
  CardCampType_MAX: 10,
  CardCampType_TONGYONG: 100,
  CardCampType_ALL: 101,
  CardCampType_NORMALFOR: 102,
  CardCampType_YINJIAYANG: 103,
} as const;
/** Camps, and groups of camps from 100 on. */
export const CardCampType = {
  ...Camps,
  /** Camps in the orders in which screens list them. */
  CardCampType_YINYANGARRAY: [5, 4],
  CardCampType_NORMAL_ARRAY: [1, 0, 2, 3],
  CardCampType_CAMPARRAY: [0, 1, 2, 3, 4, 5, 6],
  CardCampType_ALLCAMP_ARRAY: [101, 1, 0, 2, 3, 5, 4, 6],
  /** Of camps that are equally strong, the first here counts. */
  CardCampType_SORTED_CAMPARRAY: [4, 5, 1, 0, 2, 3],
  CardCampType_SPE_CAMP: [6],
  /** Those with items that stand in for their heroes. */
  ITEM_CAMP: [101, 1, 0, 2, 3, 5, 4, 6, 103, 102],

  isNor: (camp: number) => camp >= 0 && camp < 4,
  getCampNameInLocalText: words({ 0: '魏', 1: '蜀', 2: '吴', 3: '群', 4: '阴', 5: '阳', 6: '混沌', 101: '混沌' }),
  getCampStr: words({ 0: '魏国', 1: '蜀国', 2: '吴国', 3: '群雄', 4: '阴系', 5: '阳系', 6: '混沌', 101: '任意阵营', 103: '阴阳系' }),
  getCampIconName: pictures('head_job', '.png', { 102: 'head_job7.png', 103: 'tx_shenmo.png' }),
  getAtoRes: flags,
  getFlagRes1: flags,
  getImgJobByCamp2: pictures('img_job', '.png', { 103: 'img_job6.png' }),
  getCampButtonRes: pictures('btn_job', '.png'),
  getBackGroundImage: pictures('yxbg', '.jpg', { 6: 'yxbg5.jpg', 101: 'yxbg0.jpg', 102: 'bg_sixiang.png', 103: 'yxbg6.jpg' }),
  /** The status of a hero of the camp who has risen in a fight. */
  getCampBuffID: (camp: number) => (camp >= 0 && camp < 7 ? 700000 + 10000 * camp : 0),
  getImgNameFilterByStar: (star: number) => (star > 15 ? 'img_moon.png' : `img_star${['', '', 1, 2][Math.ceil(star / 5)] ?? ''}.png`),
  /** Formation arts have no pictures. */
  GetZhenFaRes: (_type: number, _flag = false) => '',
};

export const CardJobDefine = {
  ...({ CJ_RUNDUN: 0, CJ_ZHANSHI: 1, CJ_FASHI: 2, CJ_FUZHU: 3, CJ_JobMax: 4 } as const),
  getName: words(['坦克', '战士', '法师', '辅助']),
  getIcon: look(['img_tan.png', 'img_zhan.png', 'img_fa.png', 'img_fu.png'], ''),
  GetModIcon: look(['img_ta1.png', 'img_zhan1.png', 'img_fa1.png', 'img_fu1.png'], ''),
  /** Colour of the words that tell a hero's role, by `jobNameColor` of his row. */
  getDutyColor: look({ 1: CommonColor.DUTY1, 2: CommonColor.DUTY2, 3: CommonColor.DUTY3, 4: CommonColor.DUTY4 }, ''),
};
