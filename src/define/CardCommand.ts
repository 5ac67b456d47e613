// Heroes' commands, and the events by which screens hear of heroes and line-ups.

export const CardCommand = {
  MSG_BAG_INFO: '3.45', MSG_CARD_UPDATE: '3.46', REQ_BUY_BAG: '3.36', RET_BUY_BAG: '3.37', MSG_DEL_CARD: '3.21', REQ_UPGRADE: '3.32',
  RET_UPGRADE: '3.32', MSG_EQUIP_CARD: '3.24', MSG_EQUIP_BAG: '3.25', MSG_UPDATE_EQUIP: '3.28', REQ_UPSTAR: '3.56', REQ_STAR_TASK: '3.55',
  REQ_TAKE_ON: '3.6', RET_TAKE_ON: '3.19', REQ_TAKE_OFF: '3.7', RET_TAKE_OFF: '3.16', REQ_TAKE_ALL: '3.17', RET_TAKE_ALL: '3.18',
  REQ_BACK: '3.79', REQ_SKILL_LEARN: '3.97', REQ_SKILL_RESET: '3.98', REQ_SKILL_UP: '3.99', REQ_CARD_OPER: '3.122',
  MSG_EXTRA_INFO: '3.123', MSG_FASHION: '2.62', REQ_ACT_FASHION: '2.63', RET_ACT_FASHION: '2.64', REQ_TAKE_FASHION: '2.65',
  RET_TAKE_FASHION: '2.66', REQ_TAKE_OFF_FASHION: '2.67', RET_TAKE_OFF_FASHION: '2.68', UPDATE_PORT_BORDER: '2.69',
  REQ_UP_FASHION: '2.122', RET_UP_FASHION: '2.123', REQ_CARD_REBORN: '3.129', REQ_CARD_RECOVERY: '3.130', REQ_CARD_RESOLVE: '3.187',
  REQ_SEL_SKILL: '3.181', RET_SEL_SKILL: '3.182',
  // events of the client
  CARD_REFRESH: 'cardrefresh', FORMAT_REFRESH: 'formatrefresh', BAG_REFRESH: 'bagRefresh', EQUIP_BAG_REFRESH: 'equipBagRefresh',
} as const;

/** How a lord's mount took a grade or a pellet, and which of the two was asked. */
export const RideType = {
  pbLordRideQueryRet_SUCC: 0, pbLordRideQueryRet_NOLORD: 1, pbLordRideQueryRet_MAXLEV: 2, pbLordRideQueryRet_NOITEMORRES: 3,
  pbLordRideQueryRet_NODRAG: 4, pbLordRideQueryRet_FULLDRAG: 5, pbLordRideQueryRet_NODATA: 6, pbLordRideQueryRet_ETC: 15,
  pbLordRideQuery_QueryType_Grade: 0, pbLordRideQuery_QueryType_Drag: 1,
} as const;

/** The lord whom everybody has from the start. */
export const FIRST_LORD = 10001;

/** Places in the list of a figure's models; 0 there is none. */
export const ModelSlots = {
  Mod_Yifu: 0, Mod_ChiBang: 1, Mod_Bo: 2, Mod_WuQi: 3, Mod_Bolls: 4, Mod_Quanshen: 5, TYPE_NUM: 6,
  GetInitModelArray: () => [0, 0, 0, 0, 0],
} as const;
