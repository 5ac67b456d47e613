// Functions that are still closed, and what they will bring.
import { FunPreTpl, TplFuncOpen } from '#gen/tables';
import { BtnFunPreUI, FunPreUI } from '#gen/ui';
import {
  clock,
  EntityCardMgr,
  type EntityItem,
  FunctionID,
  fitSnugly,
  GlobalData,
  GlobalRef,
  ItemEm,
  isUnlocked,
  MgrCmn,
  type Node,
  once,
  row,
  rows,
  SrvSaveDefine,
  type SrvSaveKey,
  set,
} from '#kit';

const MOST = 6;
/** So many deputies, or well-forged pieces of equipment, show that the player knows about them. */
const ENOUGH = 2;
const FORGED = 5;
/** Kinds of equipment that are forged. */
const KINDS = [1, 2, 4, 5];
const SLOTS = [0, 1, 2, 3, 4, 5, 6, 7, 8];
const RISE_MS = 300;
const NEXT_MS = 100;

export interface Preview {
  tpl: FunPreTpl;
  fun: TplFuncOpen | undefined;
}

const isForged = (item: EntityItem | null | undefined) => Boolean(item && (item.swlev || item.param1) >= FORGED);
const isForgeable = ({ baseInfo: tpl }: EntityItem) => tpl?.type === ItemEm.ItemEm_Wuqi && KINDS.includes(tpl.subType);
/** Has the server keep a value, and tells whether it keeps any. */
function kept(key: SrvSaveKey, value?: number) {
  const { s_SomeMgr } = GlobalRef;
  const before = s_SomeMgr.GetSvrVar(key);
  if (value !== undefined && value !== before) s_SomeMgr.SaveSvrVar(key, value);
  return before !== 0;
}
function knowsDeputies() {
  const enough = EntityCardMgr.getMe().Cards.filter((card) => card.sisCards.length).length >= ENOUGH;
  return kept(SrvSaveDefine.FunPre_FuJiang, enough ? 1 : undefined) || enough;
}
/** What the first line-up wears counts while it is worn; only pieces in the bag count for good. */
function knowsForging() {
  const { s_FormationMgr, s_CEquipMgr } = GlobalRef;
  const spare = [...GlobalData.GetBag.items.values()].filter((item) => isForgeable(item) && isForged(item)).length;
  const worn = s_FormationMgr
    .GetHerosInType(0)
    .flatMap(({ OnlyID }) => SLOTS.filter((slot) => isForged(s_CEquipMgr.getEquip(OnlyID, slot))));
  const enough = spare + worn.length >= ENOUGH;
  return kept(SrvSaveDefine.FunPre_ZhuangBei, enough ? Number(spare >= ENOUGH) : undefined) || enough;
}
function isNews({ FunID }: FunPreTpl) {
  if (FunID === FunctionID.FID_FuJiang) return !knowsDeputies();
  if (FunID === FunctionID.FID_ZhuangBeiQiangHua) return !knowsForging();
  return !isUnlocked(FunID);
}

/** The list of what is still to come; it keeps the button that opens it on the home screen. */
export class FunPre extends MgrCmn<FunPreUI> {
  static getMe = once(() => new FunPre(FunPreUI));
  override cfg = { free: true, noTween: true, hideSheildTip: true };
  showList: readonly Preview[] = [];

  override on = this.msgs({
    HomeReady: () => this.updateShowList(),
    UIE_ConInited: () => this.later(this.updateShowList),
    '2.148': () => this.later(this.updateShowList),
    '28.29': () => this.updateShowList(),
    '3.46': () => this.later(this.updateShowList),
  });

  updateShowList = () => {
    this.showList = rows(FunPreTpl)
      .filter(isNews)
      .map((tpl) => ({ tpl, fun: row(TplFuncOpen, { funcID: tpl.FunID }) }));
    this.HideEnter();
    this.Redraw();
  };
  HideEnter() {
    const HaveUnopenFun = this.showList.length > 0;
    if (!HaveUnopenFun) this.TurnOff();
    BtnFunPre.getMe().show(HaveUnopenFun && isUnlocked(FunctionID.FID_FunPre));
  }

  override Opened() {
    this.updateShowList();
    if (this.isOpen) this.OpenAni();
  }
  override DrawUI() {
    this.ui.FunList.array = this.showList.slice(0, MOST);
    fitSnugly(this);
  }
  /** One line after the other rises to its place; until the last one stands, the list takes no taps. */
  OpenAni() {
    const { FunList: list } = this.ui;
    list.scrollTo(0);
    list.refresh();
    list.mouseEnabled = false;
    for (const [n, line] of list.cells.entries()) {
      set(line, { alpha: 0, y: (n + 1) * list.pitch });
      clock.tween<Node>(line, { alpha: 1, y: n * list.pitch }, RISE_MS, { ease: 'backOut', delay: n * NEXT_MS });
    }
    clock.once(list.cells.length * NEXT_MS, this, this.#stands);
  }
  #stands = () => {
    this.ui.FunList.mouseEnabled = true;
  };
}

/** Stands on the home screen while something is still closed. */
export class BtnFunPre extends MgrCmn<BtnFunPreUI> {
  static getMe = once(() => new BtnFunPre(BtnFunPreUI));
  override tap = this.taps({ btnFunPre: () => FunPre.getMe().TurnOn() });
  show(on: boolean) {
    const home = GlobalRef.s_HDEntry.view;
    if (!on || !home) return this.TurnOff();
    this.cfg = { uiStage: home.ui.boxFunPre, fixUI: true };
    if (!this.isOpen) this.TurnOn();
  }
}
