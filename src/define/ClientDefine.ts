// Small things that many screens name: sounds, and values kept on the server.

/** Files of sounds; some moments have none. */
export const ESoundNames = {
  ESoundNames_UIOAndC: 'vqty_kaiguan.mp3', ESoundNames_BtnSound: 'vqty_dianji.mp3', ESoundNames_Succ: 'vqty_shengli.mp3',
  ESoundNames_ZhuCheng: 'vqbg_zhucheng.mp3', ESoundNames_LevUp: 'vqty_shengji.mp3', ESoundNames_GotItem: 'vqty_huode.mp3',
  ESoundNames_TaskDone: '', ESoundNames_ShiBai: 'vqty_shibai.mp3', ESoundNames_ZhaoHuanStart: '', ESoundNames_ZhaoHuanMiddle: '',
  ESoundNames_ZHaoHuanEnd: '', ESoundNames_ZhaoHuanOpen: '', ESoundNames_XuYuan: '', ESoundNames_ZHENGZHAN: 'vqty_zhengzhan.mp3',
  ESoundNames_MERGE_SUC: 'vqty_hechengzb.mp3', ZM_PAPER: 'vqty_zhaomu1.mp3', ZM_VIDEO: 'vqty_zhaomu2.mp3',
  ZM_SINGLE: 'vqty_zhaomudan.mp3', ZM_TEN: 'vqty_zhaomuduo.mp3', ZM_NOR: 'vqty_zhaomufanpaiPT.mp3', ZM_SP: 'vqty_zhaomufanpaiXY.mp3',
  CLICK_TUJIAN: 'vqty_huode.mp3', ESoundNames_TowerDoor: 'vqty_shilianta.mp3', ESoundNames_WishEff: 'vqty_xuyuanshu.mp3',
  ESoundNames_HeroDesc: 'vqty_jianjiezhi.mp3', ESoundNames_RideUpgrade: 'vqty_zuiqijinjie.mp3',
  ESoundNames_FlagMove: 'vqty_qiziyidong.mp3', ESoundNames_YZGONEXT: 'vqty_xuanwo.mp3',
} as const;

/** Keys of the small numbers that the client keeps on the server (2.147), each for one feature alone. */
export const SrvSaveDefine = {
  VIP_DOT: 1, FMT_ALL: 2, Relic_DOT: 3, Recharge_DOT: 4, FunPre_FuJiang: 5, FunPre_ZhuangBei: 6, REPORT_DAY: 10, REPORT_TIME: 11,
} as const;
export type SrvSaveKey = (typeof SrvSaveDefine)[keyof typeof SrvSaveDefine];
