// The page with the six worn seals, and what the chosen one does.
import type { SignetInfo } from '#gen/net';
import { zhugongyinzhangUI } from '#gen/ui';
import {
  affords,
  askReturns,
  Cmd,
  cell,
  costOf,
  countHeld,
  FunctionID,
  GlobalRef,
  isUnlocked,
  LT,
  lacks,
  leadTo,
  once,
  sendOnce,
  set,
  showIcon,
  TabPage,
} from '#kit';
import { MgrYZDiaoKe } from './MgrYZDiaoKe.ts';
import { MgrYZShengJie } from './MgrYZShengJie.ts';
import { MgrYZTuJian } from './MgrYZTuJian.ts';
import { MgrYZZGInfo } from './MgrYZZGInfo.ts';
import { Ask, about, asItem, baseOf, bindSeals, gains, isTop, levelOf, type Seal, Seals } from './seals.ts';
import { YinZhangBag } from './YinZhangBag.ts';
import { YinZhangRunTips } from './YinZhangRunTips.ts';

/**
 * What one of the six boxes needs to draw itself; DrawUI builds it anew for each place on every
 * redraw.
 */
interface Place {
  seal: Seal | undefined;
  chosen: boolean;
  /** It is free, and the bag has a seal for it. */
  due: boolean;
  choose(): void;
  change(): void;
}
declare module '#gen/ui' {
  interface CellRecords {
    YinZhangBoxItem: Place;
  }
}

/**
 * Shows the seal in the place #place and lets it be raised, moved up a grade or reset. The seals
 * live in the shared Seals object, which the bag and the grade window read as well: '3.190' fills
 * its bag and '3.193' its places. The buttons only send commands, and the page follows when those
 * messages arrive.
 */
export class MgrYZScene extends TabPage<zhugongyinzhangUI> {
  static getMe = once(() => new MgrYZScene(zhugongyinzhangUI, { father: 's_LordContrl', box: 'boxTongYuContent', index: 1 }));
  override fun = FunctionID.FID_YZ;
  readonly #seals = Seals.getMe();
  #place = 0;

  override on = this.msgs({
    '3.190': ({ items }) => this.#told({ bag: items }),
    '3.193': ({ items }) => this.#told({ places: items }),
    itemCmdUpdateBagItem: () => this.Redraw(),
  });
  override tap = this.taps({
    btndiaoke: () => MgrYZDiaoKe.getMe().TurnOn(),
    btntujian: () => MgrYZTuJian.getMe().TurnOn(),
    btnzginfo: () => MgrYZZGInfo.getMe().open(this.#seals.worn),
    btndb: () => leadTo(() => GlobalRef.s_Grab.TurnOn()),
    btnUp: () => {
      if (this.#seal && !lacks(...this.#price)) sendOnce(Cmd.seal, { optype: Ask.Raise, parm1: this.#seal.oid }, about(this.#seal));
    },
    btnupjie: () => this.#seal && MgrYZShengJie.getMe().open(this.#seal.oid),
    btnchongzhi: () => {
      // Kept in a constant, so the confirmation resets the seal that was asked about even if
      // another place is chosen meanwhile.
      const seal = this.#seal;
      if (seal)
        askReturns({ title: '印章重置', words: '印章将失去等级与星级，并返还以下物品', items: returns(seal) }, () =>
          sendOnce(Cmd.seal, { optype: Ask.Reset, parm1: seal.oid }, about(seal)),
        );
    },
  });
  override MgrInit() {
    bindSeals();
    // Each seal in the bag counts as one item of its baseid; the list leaves out the places, so
    // worn seals add nothing here.
    countHeld(() => this.#seals.bag.map(({ baseid: id }) => ({ id, cnt: 1 })));
    MgrYZDiaoKe.getMe(); // which tells when something can be carved
  }
  override get offered() {
    return isUnlocked(FunctionID.FID_YZ);
  }

  /** A seal is shown, if any is worn. */
  override BeforeTurnOn() {
    // A place without a baseid is empty. A chosen place that holds a seal stays chosen, and with
    // nothing worn findIndex gives -1 and #place is left alone.
    const first = this.#seals.places.findIndex(({ baseid }) => baseid);
    if (!this.#seal && first >= 0) this.#place = first;
  }

  // what others ask

  BagInfo() {
    return { items: this.#seals.bag };
  }
  UseInfo() {
    return { items: this.#seals.places };
  }
  drawYZName(place: number) {
    this.#place = place;
    this.Redraw();
  }

  get #seal() {
    return this.#seals.at(this.#place);
  }
  get #price() {
    const { baseid = 0, intenlev = 0 } = this.#seal ?? {};
    const cost = levelOf(baseid, intenlev)?.qhdec;
    // No cost, or a count of 0, gives an empty list, which hides the cost box in #drawSeal.
    return cost?.cnt ? [costOf(cost)] : [];
  }
  #told(told: { bag?: SignetInfo[]; places?: SignetInfo[] }) {
    set(this.#seals, told);
    this.ChkRD();
    this.Redraw();
  }
  override ChkRD() {
    this.dot(this.#seals.fits, 'RedEm_YZTAP');
  }
  #change(place: number) {
    // The place is chosen first, so the page behind the bag already shows the place that is being
    // filled.
    this.drawYZName(place);
    YinZhangBag.getMe().open(place);
  }
  /** A tap on the seal that is shown tells all of it. */
  #choose(place: number) {
    const seal = this.#seals.at(place);
    if (!seal) return this.#change(place);
    // Compared before drawYZName overwrites #place; otherwise the first tap on any seal would
    // already open its tips.
    if (place === this.#place) YinZhangRunTips.getMe().open({ yzwupinInfo: asItem(seal).baseInfo, yzinfo: seal });
    this.drawYZName(place);
  }
  override DrawUI() {
    const { ui } = this;
    const seal = this.#seal;
    for (const [place, box] of [ui.box1, ui.box2, ui.box3, ui.box4, ui.box5, ui.box6].entries())
      box.dataSource = {
        seal: this.#seals.at(place),
        chosen: place === this.#place,
        due: this.#seals.fits && !this.#seals.at(place),
        choose: () => this.#choose(place),
        change: () => this.#change(place),
      };
    this.#drawSeal(seal);
    ui.btnUp.disabled = !seal || isTop(seal);
    ui.btnupjie.disabled = !(seal && baseOf(seal.baseid)?.newid);
    ui.btnchongzhi.disabled = !(seal && returns(seal).length);
    // Reads btnUp.disabled, so it must follow the line that sets it.
    ui.Dot.visible = !ui.btnUp.disabled && affords(...this.#price);
  }
  #drawSeal(seal: Seal | undefined) {
    const { ui } = this;
    const now = seal && levelOf(seal.baseid, seal.intenlev);
    const next = seal && levelOf(seal.baseid, seal.intenlev + 1);
    const [cost] = this.#price;
    const rowsOf = (kind: 'zgdec' | 'wjdec') => {
      const more = gains(now?.[kind] ?? [], next?.[kind] ?? []);
      // The increase is found at the same position in more: a value of 100 with an increase of 20
      // gives a nextValue of 120. Where there is none, nextValue is 0.
      return (now?.[kind] ?? []).map(({ type, value }, n) => ({ type, value, nextValue: more[n]?.value ? value + more[n].value : 0 }));
    };
    ui.LabContrlLV.text = seal ? nameOf(seal) : LT('未佩戴印章');
    ui.addLordAttrs.array = rowsOf('zgdec');
    ui.addHeroAttrs.array = rowsOf('wjdec');
    ui.labNoneLord.visible = ui.labNoneHero.visible = !seal;
    ui.boxCost.visible = cost !== undefined;
    if (cost) ui.boxCost.dataSource = cost;
    ui.labDesc.visible = seal !== undefined && isTop(seal);
  }
}
const nameOf = ({ baseid, intenlev }: Seal) => `${baseOf(baseid)?.name ?? ''}${intenlev ? `+${intenlev}` : ''}`;
/**
 * Joins what the level gives back with what the base seal gives back; an empty result disables the
 * reset button.
 */
const returns = ({ baseid, intenlev }: Seal) => [...(levelOf(baseid, intenlev)?.qhbackdec ?? []), ...(baseOf(baseid)?.fanhui ?? [])];
cell('YinZhangBoxItem', (k, { seal, chosen, due, choose, change }) => {
  showIcon(k.ctn, seal && asItem(seal));
  k.ctn.tap = choose;
  k.select.visible = chosen;
  k.btnChange.label = seal ? '更换' : '佩戴';
  k.btnChange.tap = change;
  k.tip.visible = due;
});
