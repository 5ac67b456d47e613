// Entries of the manual, and their targets.
import {
  Cmd,
  CommonColor,
  cell,
  claim,
  cStr,
  FlowTextUtils,
  GameAction,
  GlobalRef,
  inFull,
  LT,
  ShowOf,
  StrReplaceByParm,
  sendOnce,
} from '#kit';
import { type Entry, opensWhenInBrief, type Target } from './entries.ts';

declare module '#gen/ui' {
  interface CellRecords {
    SysGuideItmBox: Entry;
    SysGuideTarBox: { target: Target; entry: Entry };
  }
}
cell('SysGuideItmBox', (k, { tpl, fun, isOpen, taskArr }, self) => {
  k.imgFun.skin = tpl.showImg;
  k.labItmName.text = fun?.funcName ?? '';
  self.gray = !isOpen;
  k.imgTip.visible = taskArr.some((t) => t.canget);
  // every() is true of an empty list, so an entry without targets needs the length check to go
  // without the done mark.
  k.imgHasDone.visible = taskArr.length > 0 && taskArr.every((t) => t.log);
});

cell('SysGuideTarBox', (k, { target: t, entry }) => {
  // The count is capped at what the target asks: 15 of 10 reads 10/10.
  const progress = ShowOf(inFull(t.achTarType, Math.min(t.val, t.cnt4Cpl)), inFull(t.achTarType, t.cnt4Cpl));
  const got = t.log !== 0;
  const way = GameAction.way(t.ach?.gameactionID ?? 0);
  const name = t.ach?.name ?? '';
  k.TarDesc.html = StrReplaceByParm(name, cStr(progress, CommonColor.CC_Lianglv));
  k.labrate.text = LT('进度：#102062') + progress;
  k.labrate.visible = !String(name).includes('&0&'); // that tells it already
  k.rwds.array = t.ach?.rwd ?? [];
  k.btnBuy.visible = t.canget || got;
  // At most one of the two buttons shows. With no way, guide 0 counts as none and hides this one
  // too.
  k.btnGo.visible = !k.btnBuy.visible && Boolean(way ?? t.guide);
  claim(k.btnBuy, { got, can: t.canget }, () => sendOnce(Cmd.claimManualTask, { index: t.taskid }), k.tip);
  k.btnGo.tap = () => {
    // A closed function only gets the toast; neither its way nor its guide starts.
    if (!entry.isOpen) return FlowTextUtils.message(opensWhenInBrief(entry.fun));
    way?.();
    if (t.guide) GlobalRef.s_YinDao.AddGuide(t.guide);
  };
});
