// Seven days of a new hero: what each brings to those who come, and what is sold on it.
import { TblFragment, TplReCharge } from '#gen/tables';
import { leijidenglu2UI, leijidengluUI } from '#gen/ui';
import {
  askReturns,
  type DayTile,
  EconomySrv,
  html,
  type IdCount,
  infoOf,
  LT,
  MgrActBase,
  once,
  onPaper,
  openCodex,
  Parse2Itm,
  PlatformInterface,
  row,
  rows,
  take,
  tellItem,
} from '#kit';

const WEEK = 7;

/** The hero that a fragment is of. */
const heroOf = (item: IdCount | undefined) => rows(TblFragment, { id: item?.id ?? 0 })[0]?.products[0];

/** What the days have in common: a picture of the hero, and seven places. */
abstract class Days<U extends leijidenglu2UI> extends MgrActBase<U> {
  protected abstract days(): readonly DayTile[];
  override DrawUI() {
    const { box1, box2, box3, box4, box5, box6, box7 }: leijidenglu2UI = this.ui;
    const days = this.days();
    for (const [n, box] of [box1, box2, box3, box4, box5, box6, box7].entries()) box.dataSource = days[n];
  }
}
/** Each day is claimed. */
export class MgrLoginAct extends Days<leijidenglu2UI> {
  static getMe = once(() => new MgrLoginAct(leijidenglu2UI));
  protected days() {
    return this.goals().map((goal, n) => {
      const [item] = goal.tpl.rwd0;
      return {
        ...goal,
        day: n + 1,
        item,
        ...(heroOf(item) && { picture: goal.tpl.bgRes }),
        ...(goal.can && { tap: () => void take(goal.tpl) }),
      };
    });
  }
}

/** The days are shown first; each has a pack, which is sold once the player has come that often. */
export class MgrPreSell extends Days<leijidengluUI> {
  static getMe = once(() => new MgrPreSell(leijidengluUI));
  #came = 0;
  /** The packs that were bought, by the bit of their day. */
  #bought = 0;
  /** The pack that he has chosen; until he does, the next one. */
  #chosen: number | undefined;
  /** Packs that he has looked at want nothing more. */
  readonly #seen = new Set<number>();
  override on = this.msgs({
    '28.94': ({ logindays, buylog }) => {
      if (buylog !== this.#bought) this.#chosen = undefined; // what he has chosen is sold
      [this.#came, this.#bought] = [logindays, buylog];
      this.Redraw();
    },
  });
  override tap = this.taps({ btnGet: () => this.#buy(this.#day) });
  override InitLay() {
    this.ui.tabAddLogin.selectHandler = () => this.Redraw();
  }
  override Opened() {
    super.Opened();
    this.#chosen = undefined;
    this.ui.tabAddLogin.selectedIndex = 0;
  }
  /** Its lines behind the first week. */
  get #packs() {
    return this.act.lines.slice(WEEK).map((tpl, n) => {
      const got = (this.#bought & (1 << (n + 1))) !== 0;
      return { tpl, got, can: !got && this.#came > n };
    });
  }
  /** The first pack that can be bought; else the first that is still to come. */
  get #day() {
    const packs = this.#packs;
    const open = packs.findIndex((pack) => pack.can);
    const later = packs.findIndex((pack) => !pack.got);
    return this.#chosen ?? (open >= 0 ? open : later >= 0 ? later : packs.length - 1);
  }
  protected days() {
    const { tabAddLogin } = this.ui;
    return tabAddLogin.selectedIndex === 1 ? this.#sale() : this.#preview();
  }
  #preview(): DayTile[] {
    return this.act.lines.slice(0, WEEK).map(({ plain, bgRes }, n) => {
      const [item] = Parse2Itm(plain, '|', ':');
      const hero = heroOf(item);
      return { day: n + 1, item, got: false, can: false, ...(hero && { picture: bgRes, tap: () => openCodex(hero.id) }) };
    });
  }
  #sale(): DayTile[] {
    return this.#packs.map(({ tpl, got, can }, n) => {
      const [item] = tpl.rwd0;
      const tap = () => {
        this.#chosen = n;
        this.Redraw();
        if (can) this.#ask(n);
        else tellItem(item);
      };
      return { day: n + 1, item, got, can: can && !this.#seen.has(n), chosen: n === this.#day, tap };
    });
  }
  override DrawUI() {
    const { tabAddLogin, btnGet, htmlStr, imgTip } = this.ui;
    const selling = tabAddLogin.selectedIndex === 1;
    const pack = this.#packs[this.#day];
    const goods = pack && row(TplReCharge, pack.tpl.param2);
    if (selling) this.#seen.add(this.#day);
    super.DrawUI();
    btnGet.visible = selling && goods !== undefined;
    btnGet.label = pack?.got ? LT('已购买') : PlatformInterface.getMe().RmbDesc(goods?.needMoney ?? 0);
    btnGet.disabled = !pack?.can;
    htmlStr.visible = selling;
    htmlStr.html = this.act.tpl.desc;
    imgTip.visible = this.#waits;
    this.tabDot(this.#waits);
  }
  get #waits() {
    return this.#packs.some(({ can }, n) => can && !this.#seen.has(n));
  }
  override RedDot() {} // it comes with the drawing
  #ask(day: number) {
    const { tpl } = this.#packs[day] ?? {};
    const [item] = tpl?.rwd0 ?? [];
    const price = PlatformInterface.getMe().RmbDesc(row(TplReCharge, tpl?.param2 ?? 0)?.needMoney ?? 0);
    if (!item) return;
    const { descLight = '', useFor = '' } = infoOf(item).baseInfo ?? {};
    const words = html`${descLight ? onPaper(descLight) : useFor}<br/>价格：${price}`;
    askReturns({ title: LT('购买#101063'), words, items: [item], ok: LT('购买#101063') }, () => this.#buy(day));
  }
  #buy(day: number) {
    const pack = this.#packs[day];
    if (pack?.can) EconomySrv.rechargeGoods(pack.tpl.param2);
  }
}
