// Announces the events that are about to begin, the next one first.
import { TplActivityNotice } from '#gen/tables';
import { huodongyugaoUI } from '#gen/ui';
import {
  ButtonIdDefine,
  cell,
  DAY,
  FlowTextUtils,
  FunctionID,
  GlobalData,
  isUnlocked,
  MgrCmn,
  once,
  rows,
  ShowLeftStrBySec,
  sorted,
} from '#kit';

interface Notice {
  tpl: TplActivityNotice;
  /** Milliseconds until it begins. */
  left: number;
}
/**
 * Works the list out anew on each call, so that left always fits the present server time.
 */
function coming(): readonly Notice[] {
  const all = rows(TplActivityNotice)
    .filter((tpl) => GlobalData.SvrOpenDay > tpl.isOpen)
    .map((tpl) => {
      // openSrvSec is multiplied by DAY, so it counts days from the server's opening. At 0 or
      // absent, beginTime holds; without that too, the notice counts as long begun and is dropped.
      const begins = tpl.openSrvSec ? GlobalData.SvrOpenTime + tpl.openSrvSec * DAY : (tpl.beginTime ?? 0);
      return { tpl, left: (begins - GlobalData.SvrSecs) * 1000 };
    });
  return sorted(
    all.filter(({ left }) => left > 0),
    ({ left }) => left,
  );
}
export class MgrACPreview extends MgrCmn<huodongyugaoUI> {
  static getMe = once(() => new MgrACPreview(huodongyugaoUI));
  override cfg = { free: true };
  override endsWithDay = true;
  override on = this.msgs({
    '2.47': () => this.ChkRD(),
    '28.29': () => this.ChkRD(),
    UIE_MainPlayerAttChange: () => this.ChkRD(),
  });
  /**
   * The icon depends on the unlock alone, so it may stand there with nothing to announce; CanOpen
   * then refuses.
   */
  override ChkRD() {
    this.homeBtn(ButtonIdDefine.BID_ActNotice, isUnlocked(FunctionID.FID_Huodongyugao));
  }
  /**
   * Asking has an effect: a refusal also shows the player a message.
   */
  override CanOpen() {
    if (coming().length) return true;
    FlowTextUtils.messageLocal('暂无即将开启的活动');
    return false;
  }
  /**
   * Redrawing twice a second moves the countdowns and drops events that have begun.
   */
  override Opened() {
    this.untilClosed.loop(500, () => this.Redraw());
  }
  override DrawUI() {
    const notices = coming();
    // Once the last event has begun, the window closes itself.
    if (notices.length) this.ui.listImage.array = notices;
    else this.TurnOff();
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RTHDNoticeB: Notice;
  }
}
cell('RTHDNoticeB', (k, { tpl, left }) => {
  k.imgBg.skin = tpl.picRes;
  k.labTickAct.text = `${ShowLeftStrBySec(left)}后开始`;
});
