// The colours of texts. On paper CC_Brown_L is the ink, and CC_Lianglv, CC_Lianghong and CC_Lianghuang stand out as green, red and yellow;
// on dark grounds CC_Lv, CC_Hong and CC_Huang do. CC_P_ are those of qualities, with an L on paper.
// Of a cost, OK and NOK tell whether the player has enough, on four kinds of ground.
export const CommonColor = {
  CC_Bai: '#ffffff', CC_Hei: '#1d1921', CC_Huang: '#ffe59e', CC_Hui: '#c5c5c5', CC_Anhui: '#9b9b9b',
  CC_Lv: '#4bae79', CC_Fen: '#a6a5d6', CC_Ju: '#e5b98a', CC_Hong: '#c45050', CC_Liangbai: '#fff5e3',
  CC_Brown_L: '#5c3b38', CC_Lianglv: '#29794f', CC_Lianghong: '#b93434', CC_Lianglan: '#605f93', CC_Lianghuang: '#aa6c47',
  CC_MiBai: '#e1d2ba', CC_P_Bai: '#a6a49f', CC_P_Lv: '#52c88a', CC_P_Lan: '#6097cc', CC_P_Fen: '#ae72eb',
  CC_P_Ju: '#dd983e', CC_P_Hong: '#eb5253', CC_P_Cai: '#3de3ae', CC_P_LBai: '#646169', CC_P_LLv: '#2d8858',
  CC_P_LLan: '#376693', CC_P_LFen: '#7845ab', CC_P_Lju: '#a87130', CC_P_LHong: '#b93434', CC_P_Zhezhao: '#15131a',
  CC_P_shenbing: '#ffc45d', DUTY1: '#ff7373', DUTY2: '#59d5a5', DUTY3: '#ffe59e', DUTY4: '#a4a1ee',
  CC_Exp: '#6097cc', CC_YB: '#4bae79', CC_Res: '#c45050', CC_CNum_OK: '#fff5e3', CC_CNum_NOK: '#c45050',
  CC_CNum1_OK: '#fff5e3', CC_CNum1_NOK: '#c45050', CC_CNum2_OK: '#5c3b38', CC_CNum2_NOK: '#c45050', CC_CNum3_OK: '#4bae79',
  CC_Cnum3_NOK: '#c45050', CC_CNum4_OK: '#fff5e3', CC_CNum4_NOK: '#b93434', STROKE_HEI: '#1d1921',
  // Of our own: in words on paper, what stands out and what is not reached yet; the level of a hero whom the crystal raises.
  VIVID: '#2d8858', PENDING: '#646169', IN_CRYSTAL: '#ffe59e',
} as const;
