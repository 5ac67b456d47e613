// Line-ups by their type.
import { LT } from '../utils/StrUtils.ts';
import { words } from '../utils/words.ts';

export const CardFormatDefine = {
  ...({
    CardFormatDefine_Normal: 0,
    CardFormatDefine_PVP_ATTACK: 1,
    CardFormatDefine_PVP_DEFENSE: 2,
    CardFormatDefine_TEMP_FEISHENG: 3,
    CardFormatDefine_TEMP_STORY: 4,
    CardFormatDefine_GRABE: 5,
    CardFormatDefine_TEMP_GEM: 6,
    CardFormatDefine_Max: 7,
    CardFormatDefine_LianYuTa: 8,
    CardFormatDefine_ShiLianTa: 10,
  } as const),
  /** The one that the inspection of a player shows. */
  m_SelectedFormation: 0,
  /** Line-ups that have no name of their own give none. */
  getFmtName: words({ 0: '主线', 2: '竞技场', 5: '夺宝', 6: '宝石副本', 7: '个人', 8: '炼狱塔', 9: '个人', 10: '试炼塔#100464' }),
};
/** Kinds of the full line-up. */
export const FullFormationDef = {
  ...({ FF_UnEnd: 0, FF_YuanZheng: 1, FF_Story: 3 } as const),
  getName: (kind: number) => words(['无尽试炼', '远征'])(kind) || LT('剧情'),
};
