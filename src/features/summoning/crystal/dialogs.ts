// What the crystal asks: who goes in, what that does to his level, and how a price is paid.
import { globals } from '#gen/globals';
import { kaiqitishiUI, yuanlishuijing1UI, yuanlishuijing5UI } from '#gen/ui';
import {
  ActionTip,
  Cmd,
  type Cost,
  type Counting,
  CountTip,
  EntityCard,
  FlowTextUtils,
  GlobalID,
  html,
  LT,
  lacks,
  once,
  ResTypeEm,
  ShowCoinStr,
  sendOnce,
  sorted,
  TipsCmn,
  type Words,
} from '#kit';

interface Choice {
  heroes(): readonly EntityCard[];
  done(hero: EntityCard): void;
}
export class LayChooseHero extends TipsCmn<yuanlishuijing5UI, Choice> {
  static getMe = once(() => new LayChooseHero(yuanlishuijing5UI));
  #chosen = 0;
  override onOpen = this.whileOpen({ cardrefresh: () => this.Redraw(), formatrefresh: () => this.Redraw() });
  override tap = this.taps({ btnCancel: () => this.TurnOff(), btnConfirm: () => this.#confirm() });
  override BeforeTurnOn() {
    this.#chosen = 0;
  }
  #confirm() {
    const hero = this.m_Data?.heroes().find(({ OnlyID }) => OnlyID === this.#chosen);
    if (!hero) return FlowTextUtils.messageLocal('请选择英雄#101513');
    this.TurnOff();
    this.m_Data?.done(hero);
  }
  override Draw({ heroes }: Choice) {
    const { ui } = this;
    const all = sorted(
      heroes(),
      ({ Star }) => -Star,
      ({ Camp }) => Camp,
      ({ CardID }) => -CardID,
    );
    ui.listCard.visible = all.length > 0;
    ui.labNoCardTip.visible = !all.length;
    ui.btnConfirm.gray = !all.some(({ OnlyID }) => OnlyID === this.#chosen);
    ui.listCard.array = all.map((of) => ({
      of,
      chosen: of.OnlyID === this.#chosen,
      held: false,
      choose: () => {
        this.#chosen = of.OnlyID;
        this.Redraw();
      },
    }));
  }
}

interface Levels {
  title: string;
  hero: EntityCard;
  now: number;
  after: number;
  words: Words;
  /** Asked for before it happens; without this it only tells. */
  go?(): void;
}
/** A hero with his level before and after. */
export class TipLevels extends ActionTip<yuanlishuijing1UI, Levels> {
  static getMe = once(() => new TipLevels(yuanlishuijing1UI));
  override tap = this.taps({ btnCancel: () => this.TurnOff(), btnConfirm: this.lastAction(({ go }) => go?.()) });
  override Draw({ title, hero: { CardID: cardid, GLev: insqua }, now, after, words, go }: Levels) {
    const { ui } = this;
    ui.labTitle.text = title;
    ui.boxNow.dataSource = new EntityCard({ cardid, insqua, lev: now });
    ui.boxThen.dataSource = new EntityCard({ cardid, insqua, lev: after });
    ui.labNow.text = `Lv.${now}`;
    ui.labThen.text = `Lv.${after}`;
    ui.htmlDesc.html = html`${words}`;
    ui.btnCancel.visible = go !== undefined;
  }
}

/** Where the price in items stands: beside the other, or alone. */
const BESIDE = 317;
const MIDDLE = 167;
interface Ways {
  title: string;
  ask: string;
  /** Some have no price in currency. */
  coin: Cost | undefined;
  item: Cost;
  pay(way: 1 | 2): void;
}
/** A price in currency, or in items. */
export class TipTwoWays extends ActionTip<kaiqitishiUI, Ways> {
  static getMe = once(() => new TipTwoWays(kaiqitishiUI));
  override onOpen = this.whileOpen({ ownedChanged: () => this.Redraw() });
  override tap = this.taps({
    btnByRes: this.action(({ coin, pay }) => this.#pay(coin, () => pay(1))),
    btnByItem: this.action(({ item, pay }) => this.#pay(item, () => pay(2))),
  });
  #pay(price: Cost | undefined, go: () => void) {
    if (!price || lacks(price)) return;
    this.TurnOff();
    go();
  }
  override Draw({ title, ask, coin, item }: Ways) {
    const { ui } = this;
    ui.labTitle.text = title;
    ui.labAsk.text = ask;
    ui.boxRes.visible = coin !== undefined;
    ui.boxTool.x = coin ? BESIDE : MIDDLE;
    ui.boxCoin.dataSource = coin;
    ui.boxItem.dataSource = item;
  }
}

/** Makes an item of the experience of heroes, where it is known which, and of how much. It is opened with the most that can be made at once. */
export class ConvertExp extends CountTip<number> {
  static getMe = once(() => new ConvertExp());
  protected override counting(max: number): Counting {
    const rate = GlobalID.getVal(globals.crystalRate);
    const exp = () => ResTypeEm.GetOwnResNum(ResTypeEm.RTE_KAPAIJINGYAN);
    const affordable = Math.min(max, Math.floor(exp() / rate));
    return {
      title: '经验转化',
      item: { id: GlobalID.getVal(globals.crystalStuff), cnt: 1 },
      caption: LT('数量：#100737'),
      ok: '转化',
      none: LT('数量不能为0'),
      min: 0,
      max,
      start: affordable,
      cost: (count) => ({
        item: ResTypeEm.GetResItemID(ResTypeEm.RTE_KAPAIJINGYAN),
        text: ShowCoinStr(count * rate),
        short: count * rate > exp(),
      }),
      refuse: (count) => lacks({ coinType: ResTypeEm.RTE_KAPAIJINGYAN, cost: count * rate }),
      done: (nNum) => sendOnce(Cmd.turnExpIntoItems, { nNum }),
    };
  }
}
