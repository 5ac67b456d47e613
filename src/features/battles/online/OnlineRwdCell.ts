// A step of the time online, with its reward.
import { Cmd, CommonColor, cell, clock, LT, lengthText, type Node, sendOnce, set, showIcon } from '#kit';
import type { Step } from './MgrOnlineRwd.ts';

declare module '#gen/ui' {
  interface CellRecords {
    OnlineRwdCell: Step;
  }
}
const { CC_Lianglv: GREEN, CC_Brown_L: BROWN } = CommonColor;

cell('OnlineRwdCell', (k, { tpl, got, left, showTime }, self) => {
  const can = !left && !got;
  const wait = showTime ? lengthText('[hh]:[mm]:[ss]', left) : tpl.time / 60 + LT('分钟');
  const icon = showIcon(k.ctn, tpl.rwd[0]);
  k.ctn.disabled = k.imgstate.visible = got;
  if (icon) icon.clickEnable = !can; // before that, a tap tells what it is
  set(k.stage, { text: got ? LT('已领取#100254') : can ? LT('可领取#200361') : wait, color: can || showTime ? GREEN : BROWN });
  if (can !== k.LEDborder.visible || !self.tap) {
    k.LEDborder.visible = can;
    k.LEDborder.alpha = 1;
    if (can) clock.tween<Node>(k.LEDborder, { alpha: 0 }, 1000, { endless: 'sway' });
    else clock.stop(k.LEDborder);
  }
  self.tap = () => sendOnce(Cmd.claimOnlineTime, { prizeindex: tpl.index }); // the server says whether it is time
});
