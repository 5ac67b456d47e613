// Functions that are still closed, and what they will bring.
import { FunPreTpl, TplFuncOpen } from '#gen/tables';
import { BtnFunPreUI, FunPreUI } from '#gen/ui';
import { appear, EntityCardMgr, FunctionID, GlobalData, GlobalRef, ItemEm, MgrCmn, once, row, rows } from '#kit';

const MOST = 6,
  /** So many deputies, or well-forged pieces of equipment, show that the player knows about them. */
  ENOUGH = 2,
  FORGED = 5;
/** Where the server keeps that he does. */
const KNOWS_DEPUTIES = 5,
  KNOWS_FORGING = 6;
/** Kinds of equipment that are forged. */
const KINDS = [1, 2, 4, 5];

export interface Preview {
  tpl: FunPreTpl;
  fun: TplFuncOpen | undefined;
}

/** The list of what is still to come; it keeps the button that opens it on the home screen. */
export class FunPre extends MgrCmn<FunPreUI> {
  static getMe = once(() => new FunPre(FunPreUI));
  override cfg = { free: true };
  showList: readonly Preview[] = [];

  override on = this.msgs({
    HomeReady: () => this.updateShowList(),
    UIE_ConInited: () => this.later(this.updateShowList),
    '2.148': () => this.later(this.updateShowList),
    '28.29': () => this.updateShowList(),
    '3.46': () => this.updateShowList(),
  });

  updateShowList = () => {
    this.showList = rows(FunPreTpl)
      .filter((tpl) => this.#isNews(tpl.FunID))
      .map((tpl) => ({ tpl, fun: row(TplFuncOpen, { funcID: tpl.FunID }) }));
    const seen = this.showList.length > 0 && GlobalRef.s_FOpen?.FunOK(FunctionID.FID_FunPre) === true;
    if (!this.showList.length) this.TurnOff();
    BtnFunPre.getMe().show(seen);
    this.Redraw();
  };
  #isNews(fun: number) {
    if (fun === FunctionID.FID_FuJiang) {
      const known = EntityCardMgr.getMe().Cards.filter((card) => card.sisCards.length).length >= ENOUGH;
      if (known) this.#keep(KNOWS_DEPUTIES, 1);
      return !known && !GlobalRef.s_SomeMgr?.GetSvrVar(KNOWS_DEPUTIES);
    }
    if (fun === FunctionID.FID_ZhuangBeiQiangHua) {
      const forged = [...GlobalData.GetBag.items.values()].filter(
        ({ baseInfo: t, swlev, param1 }) => t?.type === ItemEm.ItemEm_Wuqi && KINDS.includes(t.subType) && (swlev || param1) >= FORGED,
      );
      if (forged.length >= ENOUGH) this.#keep(KNOWS_FORGING, 1);
      return forged.length < ENOUGH && !GlobalRef.s_SomeMgr?.GetSvrVar(KNOWS_FORGING);
    }
    return GlobalRef.s_FOpen?.FunOK(fun) === false;
  }
  #keep(key: number, value: number) {
    const { s_SomeMgr } = GlobalRef;
    if (s_SomeMgr && s_SomeMgr.GetSvrVar(key) !== value) s_SomeMgr.SaveSvrVar(key, value);
  }

  override Opened() {
    this.updateShowList();
    this.ui.FunList.scrollTo(0);
    appear(this.ui.FunList);
  }
  override DrawUI() {
    this.ui.FunList.array = this.showList.slice(0, MOST);
  }
}

/** Stands on the home screen while something is still closed. */
export class BtnFunPre extends MgrCmn<BtnFunPreUI> {
  static getMe = once(() => new BtnFunPre(BtnFunPreUI));
  override tap = this.taps({ btnFunPre: () => FunPre.getMe().TurnOn() });
  show(on: boolean) {
    const home = GlobalRef.s_HDEntry?.view;
    if (!on || !home) return this.TurnOff();
    this.cfg = { uiStage: home.ui.boxFunPre, noShield: true, strict4Close: true };
    if (!this.isOpen) this.TurnOn();
  }
}
