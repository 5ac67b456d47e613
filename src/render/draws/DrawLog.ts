// Who has drawn what of late: the player, and everybody on his server.
import { TblItem } from '#gen/tables';
import { FateLogUI } from '#gen/ui';
import { QualityDefine } from '../../define/QualityDefine.ts';
import { html } from '../../engine/markup.ts';
import { once } from '../../frame/once.ts';
import { PlatformInterface } from '../../logic/plat/PlatformInterface.ts';
import { row } from '../../tables/rows.ts';
import { by } from '../../utils/by.ts';
import { cStr } from '../../utils/HttpTagUtils.ts';
import { LT } from '../../utils/StrUtils.ts';
import { momentText } from '../../utils/TimerOfSvr.ts';
import { fitSnugly } from '../dialogs/TipsCmn.ts';
import { cell } from '../windows/cell.ts';
import { MgrCmn } from '../windows/MgrCmn.ts';

export interface Drawn {
  /** Seconds. */
  readonly logtime: number;
  readonly playername: string;
  readonly itemid: number;
  readonly itemnum: number;
}
/**
 * Ties the cell's name to its record, so that the drawing function below gets typed fields.
 */
declare module '#gen/ui' {
  interface CellRecords {
    DrawLogCell: Drawn;
  }
}
/**
 * Sorts a copy, as `sort` would reorder the caller's own list. The minus puts later times first:
 * 200 becomes -200 and comes before -100.
 */
const newestFirst = (records: readonly Drawn[]) => [...records].sort(by(({ logtime }) => -logtime));

export class DrawLog extends MgrCmn<FateLogUI> {
  static getMe = once(() => new DrawLog(FateLogUI));
  override cfg = { free: true };
  myLog: readonly Drawn[] = [];
  /** None where only the player's own draws are told. */
  svrLog: readonly Drawn[] | undefined;

  /**
   * Without `all` the server's log stays undefined, which is not the same as empty: undefined
   * hides that half, an empty list shows it with its picture for nothing drawn. Both lists are set
   * before the window opens, because `DrawUI` reads them.
   */
  openByme(own: readonly Drawn[], all?: readonly Drawn[]) {
    this.myLog = newestFirst(own);
    this.svrLog = all && newestFirst(all);
    this.TurnOn();
  }
  override DrawUI() {
    const { ui, svrLog } = this;
    ui.listSelf.array = this.myLog;
    ui.listAll.array = svrLog ?? [];
    ui.imgNoneSelf.visible = !this.myLog.length;
    // With no server log this compares undefined with 0, so the picture stays hidden too.
    ui.imgNoneAll.visible = svrLog?.length === 0;
    ui.labAll.visible = ui.listAll.visible = svrLog !== undefined;
    // Comes last, since the height depends on what has just been filled, shown or hidden.
    fitSnugly(this);
  }
}
cell('DrawLogCell', (k, { logtime, playername, itemid, itemnum }) => {
  // An item without a row still gets its line, with an empty name and quality -1.
  const { name = '', quality = -1 } = row(TblItem, itemid) ?? {};
  const time = momentText(LT('[momo]-[dd] [hh]:[mm]'), logtime);
  k.htmlLog.html = html`${time} ${LT('玩家')}${PlatformInterface.getMe().unSrvName(playername)}${LT('获得#100543')}${cStr(name, QualityDefine.GetColorBigIn(quality))}*${itemnum}`;
});
