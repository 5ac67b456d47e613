// The lottery of costumes: tickets or premium currency, a free draw each day, and a ladder that begins anew.
import { Cmd, type CmdIn, type stFashionItem } from '#gen/net';
import { TblItem } from '#gen/tables';
import { huodongzi12UI } from '#gen/ui';
import {
  ActivityDefine,
  affords,
  askDraws,
  ButtonIdDefine,
  type Cost,
  cStr,
  GlobalID,
  html,
  LT,
  ladderOf,
  once,
  PanelIntro,
  PanelRMBGift,
  PlatformInterface,
  packsIn,
  QualityDefine,
  ResTypeEm,
  richText,
  row,
  send,
  showIcon,
} from '#kit';
import { Lottery, openLadder, showLog, showPrices } from '../Lottery.ts';
import { again, effectIn } from '../Show.ts';

/**
 * Sub types of the two events that belong together: the first is the lottery itself, the second
 * carries the packs for btnGift.
 */
const Kind = { draws: 84, packs: 85 };
/** Global values. */
const PRICE = 472;
/**
 * Both numbers are keys, not values: this one yields the item id of a ticket, the one above the
 * price of a single draw.
 */
const TICKET = 473;
const APPEARS = 50031;
/** The request tells at once how the player stands. */
const ASK = 1;
/**
 * The server's field names are turned into those that the log window reads.
 */
const drawnOf = ({ thetime: logtime, itemid, num: itemnum, name: playername }: stFashionItem) => ({ logtime, itemid, itemnum, playername });

/**
 * A draw goes out through #draw, and its prizes come back as 28.110. That message says nothing of
 * the new total or the free draw, so #ask fetches them, and 28.111 brings them into #told, from
 * which the window is drawn.
 */
export class MgrFashionRecome extends Lottery<huodongzi12UI> {
  static getMe = once(
    () =>
      new MgrFashionRecome(huodongzi12UI, {
        big: [ActivityDefine.AD_SHIZHUANG],
        dot: 'RedEm_Shizhuang2',
        icon: ButtonIdDefine.BID_SzZhanling,
      }),
  );
  /**
   * Undefined until the first 28.111; till then the total counts as 0 and no draw as free.
   */
  #told: CmdIn['28.111'] | undefined;
  /** Whether ten were asked for last. */
  #ten = false;
  override on = this.msgs({
    '28.111': (b) => {
      this.#told = b;
      this.light();
      this.Redraw();
    },
    '28.110': ({ errcode, item }) => {
      if (errcode) return;
      this.#ask();
      // Kept in a constant because the offer to draw again is used later, when the field may
      // already belong to another draw.
      const ten = this.#ten;
      this.show.play(
        item,
        this.view && effectIn(this, this.ui.boxEff, APPEARS),
        again(ten, () => this.#draw(ten), this.#price(ten ? 10 : 1)),
      );
    },
  });
  override onOpen = this.whileOpen({
    // The price shown depends on the tickets in hand, so it has to be drawn anew when they change.
    ownedChanged: () => this.Redraw(),
  });
  override tap = this.taps({
    btn1: () => this.#draw(false),
    btn10: () => this.#draw(true),
    imgItem: () => openLadder(this.act, () => this.#total),
    btnGift: () => PanelRMBGift.getMe().open({ title: LT('时装礼包'), packs: () => packsIn(this.part(Kind.packs)?.lines[0]?.plain) }),
    btnRecord: () => showLog((this.#told?.selflogs ?? []).map(drawnOf), (this.#told?.svrlogs ?? []).map(drawnOf)),
    btnIntro: () =>
      PanelIntro.getMe().showDescStr(
        html`${LT('活动期间可使用许愿灯或元宝抽奖，每日首次单抽免费。累计抽取达…')}<br/><br/>${LT('获得概率月下霓裳*1：1%高级招募令*10：2%元宝*300…')}`,
      ),
  });
  get #total() {
    return this.#told?.timetotal ?? 0;
  }
  get #free() {
    // Zero means that today's free draw has not been used. The strict comparison keeps an unknown
    // state from counting as free.
    return this.#told?.free === 0;
  }
  get #goals() {
    return this.act?.detail ? ladderOf(this.act, this.#total).goals : [];
  }
  protected override get calls() {
    return this.#free || this.#goals.some(({ can }) => can);
  }
  /**
   * Both events may be open at once; without this choice the one with the packs could be taken for
   * the lottery.
   */
  protected override choose(open: Parameters<Lottery['choose']>[0]) {
    return open.find(({ subType }) => subType === Kind.draws);
  }
  /** Tickets, or else premium currency. */
  #price(times: number): Cost {
    // Payment is never mixed: with 9 tickets, ten draws are priced wholly in currency, at a unit
    // price of 200 thus 2000.
    const tickets = { itemID: GlobalID.getVal(TICKET), cost: times };
    return affords(tickets) ? tickets : { coinType: ResTypeEm.RTE_YB, cost: times * GlobalID.getVal(PRICE) };
  }
  #draw(ten: boolean) {
    const cnt = ten ? 10 : 1;
    const { itemID, cost } = this.#price(cnt);
    const go = () => {
      // Set here and not before the question, so that a question the player declines leaves the
      // last draw's size alone.
      this.#ten = ten;
      this.show.ask(Cmd.drawCostume, { ntype: Number(ten), operate: 0 });
    };
    // Tickets and the free single draw go out at once; spending currency is asked about first. Ten
    // draws are not free, even while the free one is unused.
    if (itemID || (!ten && this.#free)) go();
    else askDraws({ price: cost, cnt }, go, richText('时装抽奖'));
  }
  override Opened() {
    super.Opened();
    this.light(false); // what the server called for, the player sees now
    this.#ask();
  }
  #ask() {
    send(Cmd.drawCostume, { ntype: 0, operate: ASK });
  }
  override DrawUI() {
    const { ui } = this;
    const goals = this.#goals;
    // The first goal not yet claimed is shown, even if it is long reached: after 11 draws the
    // label reads 11/5 until the goal at 5 is claimed, then 11/20. If all are claimed, the first
    // one shows again.
    const next = goals.find(({ got }) => !got) ?? goals[0];
    showIcon(ui.imgItem, next?.tpl.rwd0[0]);
    ui.htmlJL.html = this.act?.tpl.desc ?? '';
    // Copied before it is reversed, as reverse works in place and would turn the stored list round
    // with each redraw.
    ui.listRec.array = [...(this.#told?.svrlogs ?? [])].reverse().map((one) => ({ desc: lineOf(one) }));
    ui.labPro.text = next ? `${next.count}/${next.tpl.param1}` : '';
    ui.imgTipGoal.visible = next?.can ?? false;
    showPrices(ui, (times) => this.#price(times), this.#free);
    ui.labFree.visible = ui.imgTipFree.visible = this.#free;
    this.light();
  }
}
function lineOf({ name, itemid, num }: stFashionItem) {
  // An item missing from the table gets an empty name and quality -1 instead of breaking the whole
  // list.
  const { name: prize = '', quality = -1 } = row(TblItem, itemid) ?? {};
  return html`${PlatformInterface.getMe().unSrvName(name)}${LT('获得了')}${cStr(`${prize}*${num}`, QualityDefine.GetColorBigIn(quality))}`;
}
