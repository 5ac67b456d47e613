// The tip of every item that has none of its own kind.
import { DuiHuanTpl, TblFate } from '#gen/tables';
import { daojutipsUI } from '#gen/ui';
import {
  EntityItem,
  FlowTextUtils,
  FmtDateMs,
  FmtHtm,
  GameAction,
  GlobalData,
  GlobalRef,
  ItemEm,
  ItemOper,
  ItemTool,
  LT,
  once,
  row,
  send,
  TipsCmn,
} from '#kit';

/**
 * Shows one item and offers the buttons that its table entry and its owner's situation allow.
 * `open` notes whether the vault asked, and `Draw` fills in texts, fate, expiry and buttons from
 * the item. Each button's tap closes the tip through `#leave` and then hands the item to the next
 * window or to `use`, which decides what using it means.
 */
const DAY = 86400,
  /** Rules of exchange by which a thing is forged. */
  FORGED = 1;

/** What an item is for, and what can be done with it. */
export class TipItm extends TipsCmn<daojutipsUI, EntityItem> {
  static getIns = once(() => new TipItm(daojutipsUI));
  /** Shown from the vault's window, it can be stored or taken out, and nothing else. */
  forVault = false;

  override on = this.msgs({ '2.112': ({ thecode }) => FlowTextUtils.StrErr('2.112', thecode) });
  override tap = this.taps({
    btnDetail: () => this.#leave((item) => GlobalRef.s_CardTujianMgr?.OpenTJ(item.baseInfo?.cardID ?? 0)),
    btnGetWay: () => this.#leave((item) => GlobalRef.GetWayTip?.openID(item.dwBaseId)),
    btnMelt: () => this.#leave((item) => GlobalRef.TipSellCardSoul?.open(item)),
    btnVault: () => this.#leave((item) => GlobalRef.TipsVault?.open(item)),
    btnMake: () => this.#leave((item) => GlobalRef.s_Lingshidazao?.open(item)),
    btnHC: () => this.#leave((item) => GlobalRef.TipExchangeBox?.openLay(item, true)),
    btnUse: () => this.#leave(use),
  });
  override open(item: EntityItem, canOp = true, forVault = false) {
    // Set before the parent opens the tip, since the buttons depend on it. The one instance is
    // shared, so each opening without the argument must also clear it.
    this.forVault = forVault;
    return super.open(item, canOp);
  }
  /**
   * An item made from its id alone belongs to nobody, so it is opened with nothing to do.
   */
  openId(id: number) {
    return this.open(new EntityItem(id), false);
  }
  /** The tip makes room for what comes of it. */
  #leave(go: (item: EntityItem) => unknown) {
    // Taken before closing, so the next window gets the item whatever closing does to `m_Data`.
    const item = this.m_Data;
    this.TurnOff();
    if (item) go(item);
  }

  override Draw(item: EntityItem) {
    const { ui } = this,
      { typeName = '', useFor = '', desc = '', expireTime = 0, cardID = 0 } = item.baseInfo ?? {};
    ui.boxItem.dataSource = item;
    ui.labType.text = typeName;
    ui.htmlUse.html = FmtHtm(useFor);
    // The table writes `0` for no text, so both that and an empty one hide the line.
    ui.htmlUse.visible = Boolean(useFor) && useFor !== '0';
    ui.htmlDesc.html = FmtHtm(desc, '#5c3b38', 24);
    ui.htmlTime.visible = false;
    ui.btnDetail.visible = cardID !== 0;
    ui.imgLimit.visible = expireTime > 0;
    this.#fate(item);
    this.#expiry(item, expireTime);
    this.#buttons(item);
  }
  #fate({ baseInfo }: EntityItem) {
    // A `fateID` of 0, a missing row and a row without entry 1 all end in an empty list, which
    // hides the box.
    const attrs = (baseInfo?.fateID && row(TblFate, baseInfo.fateID)?.[1]?.attr3) || [];
    this.ui.boxAttr.visible = attrs.length > 0;
    this.ui.listAttr1.array = attrs;
  }
  #expiry(item: EntityItem, lifetime: number) {
    const { labTime, boxTime, labTime2 } = this.ui;
    // Only an item with an id of its own has a running time; a mere sample shows none. The end
    // date needs a known `endtime` as well.
    labTime.visible = lifetime > 0 && Boolean(item.i64Id);
    boxTime.visible = labTime.visible && item.endtime > 0;
    // Lifetimes above 86,400 seconds get the other wording, exactly one day does not. An item past
    // its end shows 0 rather than a negative time.
    labTime.text = FmtDateMs(LT(lifetime > DAY ? 101429 : 101249), Math.max(0, ItemTool.getRestExpireT(item)), true);
    labTime2.text = FmtDateMs('[yy]-[momo]-[dd] [hh]:[mm]:[ss]', item.endtime * 1000, false);
  }
  #buttons(item: EntityItem) {
    // `may` needs the opener's leave, an item with an id and a place outside the vault. An item
    // that can be melted never counts as forged, even when its exchange rule has phase 1.
    const { ui } = this,
      { getWay = '0', useStr = '0', canMelt = 0, changeType = 0, isDuihuan = [] } = item.baseInfo ?? {},
      may = this.m_CanOp && Boolean(item.i64Id) && !this.forVault,
      forged = !canMelt && row(DuiHuanTpl, changeType)?.phase === FORGED,
      inVault = GlobalData.Vault.items.has(item.i64Id);
    // For forged things `btnMake` takes the place of this button, so the two never show together.
    ui.btnUse.visible = may && useStr !== '0' && !forged;
    ui.btnUse.label = useStr;
    ui.btnMelt.visible = may && canMelt !== 0;
    ui.btnMake.visible = may && forged;
    // One rule of exchange leaves nothing to choose: `[12]` hides the button, `[12, 15]` shows it.
    ui.btnHC.visible = may && forged && isDuihuan.length > 1;
    ui.btnVault.visible = this.forVault;
    ui.btnVault.label = LT(inVault ? 100537 : 100876);
    // Hidden for a thing already in the vault only when the vault opened the tip.
    ui.btnGetWay.visible = getWay !== '0' && !(this.forVault && inVault);
    // Has to come last, because it reads the visibility set above; with no button showing, the
    // frame goes too.
    ui.boxUse.visible = ui.boxUse1.children.some((button) => button.visible);
  }
}

/** Goes where the item leads, has the player choose how many or what, or asks the server to use it up. */
function use(item: EntityItem) {
  // The first match wins, so the order is the rule: an item with a `gameActionId` of 12 and
  // `canBatch` set runs the action and never reaches the batch window. Negative actions and a
  // first exchange rule of 0 fall through, and whatever matches nothing goes to
  // `ItemOper.useItem`.
  const { gameActionId = 0, fashion = 0, isDuihuan = [], canBatch = 0, type } = item.baseInfo ?? {};
  if (gameActionId > 0) GameAction.doAction(gameActionId, item);
  else if (fashion) send('2.63', { itemid: item.i64Id });
  else if (isDuihuan[0]) GlobalRef.TipExchangeBox?.openLay(item, false);
  else if (canBatch) GlobalRef.LayBatchUseItm?.BatchUse(item);
  else if (type === ItemEm.ItemEm_RBox) GlobalRef.RandomBoxTip?.open(item);
  else if (type === ItemEm.ItemEm_Ret) GlobalRef.HeroRetTips?.open(item);
  else ItemOper.useItem(item);
}
