// Commands of events.
import { send } from '../net/net.ts';

/** Commands of events, and what the client's own parts tell each other of them. */
export const HDCmd = {
  // notices inside the client
  LAYEVENT_CHARGEGIFT_CHANGE: 'lecgiftchange',
  LAYEVENT_DAYJX_CHANGE: 'mrjxchange',
  // day change
  RET_PASS_DAY: '28.29',
  // activation code
  CSMsg_JiHuoMa: '23.1',
  CSMsg_JiHuoRet: '23.2',
  // event framework
  CSMsg_ACMainInfo: '28.4',
  CSMsg_GetShouChong: '28.5',
  CSMsg_UpdateOAState: '28.10',
  CSMsg_QueryACByMainID: '28.11',
  CSMsg_ClickOAItm: '28.12',
  CSMsg_ClickOAItmRet: '28.12',
  CSMsg_UpdateSubACState: '28.20',
  CSMsg_QueryACDetail: '28.21',
  CSMsg_UpdateSubAc: '28.22',
  CSMsg_SvrValueChangeSingle: '28.27',
  CSMsg_GotItms: '28.30',
  CSMsg_Block: '28.122',
  // paid and free packs
  CSMsg_RmbPacks: '28.14',
  CSMsg_SingleRmbPack: '28.15',
  CSMsg_QueryFreePack: '28.16',
  // resources and counters
  CSMsg_SyncRes: '13.40',
  CSMsg_ShengXingGift: '13.47',
  CSMsg_SyncLoopEvent: '13.50',
  CSMsg_TongYongUpSync: '28.106',
  // lucky-cat slot
  CSMsg_FatCat: '28.38',
  CSMsg_FatCatSync: '28.39',
  CSMsg_FatCatLogs: '28.40',
  // treasure pavilion
  CSMsg_CBGChouKa: '28.49',
  CSMsg_CBGInfo: '28.50',
  CSMSG_CBGTask: '28.51',
  // best sellers
  CSMSG_RecommGift: '28.52',
  CSMSG_RecommSyncInfo: '28.53',
  // reward tasks
  CSMSG_RewardKaoShang: '28.54',
  // spending tasks
  CSMsg_ZhuLiReq: '28.79',
  CSMsg_ZhuLiRet: '28.79',
  CSMsg_ZhuLiGet: '28.80',
  CSMsg_ZhuLiGetRet: '28.80',
  // yin-yang hero exchange
  CSMsg_QueryYYTrans: '28.81',
  CSMsg_YYTransRet: '28.82',
  CSMsg_YYTransUnSaved: '28.83',
  // flower gifting
  CSMsg_KFAct: '28.91',
  CSMsg_520: '28.92',
  // multi-draw event
  CSMsg_SyncDD2: '28.98',
  CSMsg_DD2Req: '28.99',
  CSMsg_DD2Ret: '28.99',
  // costume lottery
  CSMsg_ReqFashionAgain: '28.109',
  CSMsg_RetFashionAgain: '28.110',
  CSMsg_FashionAgainSync: '28.111',
  // invitations and sharing
  CSMsg_ReportInviter: '2.114',
  CSMsg_NoticeInviter: '2.115',
  CSMsg_QueryWeChatShareData: '2.116',
  CSMsg_ReqWCShare: '28.116',
  CSMsg_RetWCShare: '28.116',
  CSMsg_SyncWCShare: '28.117',
  // free-choice lottery
  CSMsg_ReqChooseLot: '28.118',
  CSMsg_RetChooseLot: '28.118',
  CSMsg_SyncLot: '28.119',
  // war lords
  CSMsg_QXReq: '28.125',
  CSMsg_RetQX: '28.125',
  CSMsg_QXInfo: '28.126',
  // returning players
  CSMsg_SyncHuiGui: '28.129',
  CSMsg_RetHuiGui: '28.130',
  CSMsg_HuiGuiDetail: '28.130',
  CSMsg_HuiGuiReq: '28.131',
  CSMsg_HuiGuiRet: '28.131',
  // dice board
  CSMSG_ShakeRequset: '28.148',
  CSMSG_ShakeHD: '28.149',
  CSMSG_ShakeTask: '28.150',
  CSMSG_ShakeLog: '28.151',
  // scratch cards
  CSMSG_GuaGuaNumber: '28.166',
  CSMSG_GuaReturn: '28.167',
  CSMSG_GuaRequset: '28.168',
  CSMSG_GuaReturnPlayer: '28.169',
  CSMSG_GuaInfo: '28.170',
  CSMSG_GuaRwdRecord: '28.171',

  /** Claims an entry of an event; the answer comes under the same command. */
  getSubActRwd: (mainid: number, subid: number) => send('28.12', { mainid, subid }),
} as const;
