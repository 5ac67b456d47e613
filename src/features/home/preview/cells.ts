// Lines of what is open at set times, and of what is still closed.
import {
  actionOf,
  CommonColor,
  cell,
  cStr,
  GameAction,
  GlobalData,
  html,
  LT,
  lengthText,
  mayEnter,
  set,
  showDesc,
  type TextId,
  type TextName,
} from '#kit';
import type { Preview } from './FunPre.ts';
import { type Announced, LayFunListTip, running, untilOpen } from './LayACPreview.ts';

declare module '#gen/ui' {
  interface CellRecords {
    RTACEnter: Announced;
    LayFunListBox: Announced;
    FunPreCell: Preview;
  }
}
const CLOCK = '[hh]:[mm]:[ss]';
/** Where its own action leads nowhere, the function itself is opened. */
function go({ tpl }: Announced) {
  if (!mayEnter(tpl.id)) return;
  LayFunListTip.getMe().TurnOff(); // first: what opens with an answer comes only where the window that led there still stands
  GameAction.doAction(GameAction.way(tpl.action) ? tpl.action : actionOf(tpl.id));
}

cell('RTACEnter', (k, announced, self) => {
  const left = untilOpen(announced);
  k.imgFunc.skin = announced.tpl.res;
  k.labName.text = announced.tpl.name;
  k.labOpen.text = left ? lengthText(CLOCK, left) : '';
  set(k.labState, { text: left ? '' : running(announced), color: CommonColor.CC_Huang, visible: !left });
  self.tap = () => go(announced);
});
cell('LayFunListBox', (k, announced) => {
  const left = untilOpen(announced);
  k.labTitle.text = announced.tpl.name;
  k.labState.text = left ? LT('倒计时') : running(announced);
  k.labTime.text = left ? lengthText(CLOCK, left) : '';
  k.btnGo.tap = () => go(announced);
});

/** How far the player is on the way to a condition. */
const progress = (words: TextName, value: number, reached: boolean) =>
  cStr(LT(words, value), reached ? CommonColor.CC_Lianglv : CommonColor.CC_Lianghong, 20);
cell('FunPreCell', (k, { tpl, fun }) => {
  const level = GlobalData.MyLev();
  const day = GlobalData.SvrOpenDay;
  const byLevel = fun !== undefined && fun.dwOpenLevel > 1;
  const byDay = fun !== undefined && fun.daysOpen > 0;
  const items = tpl.rwd;
  k.funBg.skin = tpl.ImgFunBg;
  k.labName.text = fun?.funcName ?? '';
  k.limit.html = tpl.OpenLimit;
  k.prog.html = html`${byLevel ? progress('当前等级&0&', level, level >= fun.dwOpenLevel) : ''}${byLevel && byDay ? '，' : ''}${
    byDay ? progress(byLevel ? '开服第&0&天#200295' : '当前开服第&0&天', day, fun.daysOpen < day) : ''
  }`;
  k.item.array = items;
  k.imgCangetTip.visible = items.length > 0;
  k.btnTip.tap = () => showDesc(tpl.DescID as TextId);
});
