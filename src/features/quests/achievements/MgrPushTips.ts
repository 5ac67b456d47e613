// Tells of what was just achieved, one after the other.
import { TblAch } from '#gen/tables';
import { shanghe7UI } from '#gen/ui';
import {
  clock,
  GlobalRef,
  html,
  type IdCount,
  inFull,
  LT,
  layers,
  type Markup,
  MgrCmn,
  once,
  row,
  ShowPrice,
  StrReplaceByParm,
  showIcon,
  stageMgr,
} from '#kit';

interface News {
  desc: string | Markup;
  limit: number | string;
  rwd: readonly IdCount[];
  name?: string;
  point?: number;
  /** What it counts, and from which level on. */
  type?: number;
  least?: number;
}
const SHOWN_MS = 3000;
const GAP_MS = 400;
const SHINE = 11110;
const TOP = 150;

/** They wait until the player has left the field, and the windows that they would cover. */
export class MgrPushTips extends MgrCmn<shanghe7UI> {
  static getMe = once(() => new MgrPushTips(shanghe7UI));
  override cfg = { uiStage: layers.tips, noShield: true, strict4Close: true, inPos: { y: TOP } };
  readonly #line: News[] = [];
  override on = this.msgs({
    '9.41': ({ doneindex }) => {
      for (const index of [...doneindex].sort((a, b) => a - b)) {
        const tpl = row(TblAch, { index, tasktype: 1 });
        if (tpl)
          this.openCarry({
            desc: tpl.name,
            limit: ShowPrice(inFull(tpl.type, tpl.cnt4Cpl)),
            rwd: tpl.rwd,
            name: tpl.achname,
            point: tpl.achpoint,
            type: tpl.type,
            least: tpl.moreval,
          });
      }
    },
    UIE_MapChanged: () => this.later(this.#next),
  });
  override CanOpen() {
    return this.#line.length > 0;
  }
  openCarry(news: News) {
    const lower = this.#line.findIndex(({ type, least }) => type && type === news.type && least === news.least); // the highest step tells of those below it
    if (lower >= 0) this.#line.splice(lower, 1);
    this.#line.push(news);
    this.#next();
  }
  #next = () => {
    if (!this.#line.length || this.isOpen || GlobalRef.s_HandleFight.CurFightLay) return;
    if (stageMgr.isCovered) clock.once(GAP_MS, this, this.#next);
    else this.TurnOn();
  };
  override DrawUI() {
    const { ui } = this;
    const news = this.#line.shift();
    if (!news) return;
    showIcon(ui.icon, news.rwd[0]);
    ui.icon.mouseEnabled = false; // whoever taps there means what lies below
    ui.htmlName.html = news.name ? html`【${news.name}】${LT('成就点')}+${news.point ?? 0}` : '';
    ui.htmlDesc.html = StrReplaceByParm(news.desc, news.limit);
    this.untilClosed.effect(ui.effBox, SHINE, 'texiao1');
    this.untilClosed.once(SHOWN_MS, () => this.TurnOff());
  }
  override Closed() {
    clock.once(GAP_MS, this, this.#next);
  }
}
