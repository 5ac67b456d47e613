// The page of a lord himself: how he comes to the player's side, how he grows, and what he wears.
import type { CmdIn, Id } from '#gen/net';
import { shenqiUI } from '#gen/ui';
import {
  AttrKind,
  AttrUtils,
  BitUtils,
  Cmd,
  countStanding,
  type EntityItem,
  EntityLeadrole,
  EntityLeadroleMgr,
  FlowTextUtils,
  GlobalRef,
  greyWhileAsked,
  LT,
  lacks,
  once,
  Poser,
  ResTypeEm,
  raise,
  SrvSaveDefine,
  sendOnce,
  set,
  ToGrade,
  ToLev,
} from '#kit';
import { LordPage, LordTab } from '../LordPage.ts';
import { activeLords, DONE, isActive, LORDS, lordOf, Shown, TASKS } from '../lords.ts';
import { techsAt } from '../techs.ts';
import { bindLords } from './attributes.ts';
import { betterPiece, betterPieces, canGrow, canRise, hasNextRank, isFull, nextLevels, SLOTS, wornIn } from './growth.ts';
import { LayLordChooseSkill } from './LayLordChooseSkill.ts';
import { PanelAttr } from './PanelAttr.ts';
import { RelicFrameManager } from './RelicFrameManager.ts';
import { TipLordActed } from './TipLordActed.ts';
import { Stories, TipLordStory } from './TipLordStory.ts';
import { canClaim, nextLord, tasksOf } from './tasks.ts';

/**
 * Draws one lord at a time and sends the orders that make him grow. Until he is active the page
 * shows his tasks, and afterwards his attributes and the price of the next levels. Message
 * handlers write what they bring into the shared lords and story rewards, and #changed puts off
 * the refresh of dot and page, so drawing reads finished state. Buttons act on `lord`, the one
 * being shown, while the dot looks at all LORDS. A rank with techs to choose from goes by way of
 * LayLordChooseSkill, which sends that request itself.
 */
const EXP = ResTypeEm.RTE_NewLordExp;
const RISEN = '11098';
/**
 * One record serves two readers: the price box, and `lacks`, whose truthy answer keeps btnLev from
 * sending.
 */
const levelCost = (lord: EntityLeadrole) => ({ coinType: EXP, cost: nextLevels(lord).need, have: lord.exp });
/** What he changes without a price: his art, his techs, and who is bound to him. */
const waysOf = ({ m_ZhenFa, m_SkillOrder, m_ChoseSkillArr, subgradestatus, jiban: { heroes } }: EntityLeadrole) => [
  m_ZhenFa,
  m_SkillOrder,
  m_ChoseSkillArr,
  subgradestatus,
  heroes.map(({ cardonlyid }) => cardonlyid).sort(),
];
/** Tells which lords had come when another one did, a bit each. */
const SEEN = SrvSaveDefine.Relic_DOT;

export class MgrLord extends LordPage<shenqiUI> {
  static getMe = once(() => new MgrLord(shenqiUI, { father: 's_LordFrame', box: 'boxContent', index: LordTab.Lord }));
  protected override readonly lords = 'tabRelic';
  protected override readonly active = false;
  readonly relicIds = LORDS;
  #poser: Poser | undefined;
  #seen = 0;

  /**
   * Experience is announced as a resource, with the figure of the last lord in LORDS who has an
   * onlyid, or of the last one in lordchanged. Without such a lord nothing is raised.
   */
  override on = this.msgs({
    '3.27': ({ gradeawardgot }) => {
      const last = LORDS.map(lordOf).findLast(({ onlyid }) => onlyid);
      Stories.getMe().sync(gradeawardgot);
      if (last) raise('UIE_ResNum', { type: EXP, value: last.exp });
      this.#changed();
    },
    '2.137': ({ lordchanged }) => {
      // The numbers of a lord who is not found are set on a throwaway object, so the rest of the
      // list still gets through.
      for (const { lordid, exp, lev } of lordchanged) set(EntityLeadroleMgr.getMe().findEntity(lordid) ?? {}, { exp, lev });
      const last = lordchanged.at(-1);
      if (last) raise('UIE_ResNum', { type: EXP, value: last.exp });
      this.#changed();
    },
    '3.51': (b) => this.#joined(b),
    UIE_ConInited: () => this.ChkRD(),
    UChengJiuInfo: () => this.#changed(),
    ownedChanged: () => this.#changed(),
    '3.24': () => this.#changed(),
    '3.28': () => this.#changed(),
    '2.152': () => this.#changed(),
    '2.6:2.132': ({ dwRet }) => !dwRet && this.isOpen && this.untilClosed.grown(this.ui.boxDJ),
    '2.6:2.130': ({ dwRet }) => !dwRet && this.isOpen && this.later(() => this.untilClosed.effect(this.ui.boxDJ, RISEN)),
  });
  override tap = this.taps({
    btnPrev: () => this.choose(this.nth - 1),
    btnNext: () => this.choose(this.nth + 1),
    boxDJ: () => this.greet(),
    btnLev: () => lacks(levelCost(this.lord)) || sendOnce(Cmd.raiseLordLevel, { lordindex: this.lord.index }),
    btnUpgrade: () => this.#rise(),
    btnEquipAll: () => GlobalRef.s_CEquipMgr.wearAll(this.curOnlyid, betterPieces(this.lord)),
    btnDrop: () =>
      GlobalRef.s_CEquipMgr.dropAll(
        this.curOnlyid,
        SLOTS.flatMap((slot) => wornIn(this.lord, slot) ?? []),
      ),
    btnAttr: () => PanelAttr.getMe().open({ attr2: this.#attrs, isLeader: true }),
    btnPrac: () => GlobalRef.m_LordLev.TurnOn(),
    btnLegend: () => this.lord.tblChar && TipLordStory.getMe().open(this.lord.tblChar),
  });
  override MgrInit() {
    bindLords();
    // The callback joins into one string what waysOf picks from all lords. The ids of bound cards
    // are sorted there, so the same cards in another order give the same string.
    countStanding(() => LORDS.map(lordOf).flatMap(waysOf).join());
  }

  // what others ask

  get CurrRelic() {
    return this.lord;
  }
  get currIndex() {
    return this.lord.index;
  }
  get curOnlyid() {
    return this.lord.onlyid;
  }
  /** The lord whose turn it is to come, and how many of his tasks are done. */
  get Acting() {
    return nextLord();
  }
  /** How many lords act. */
  GetLockedCnt() {
    return activeLords().length;
  }
  getData(lord: number) {
    return lordOf(lord);
  }
  /** The best piece in the bag for a place, if it beats the one that is worn there. */
  getMaxEquip(slot: number, worn?: EntityItem, onlyid?: Id) {
    // Without an onlyid the question is about the lord on show.
    const lord = onlyid ? EntityLeadroleMgr.getMe().findEntOid(onlyid) : this.lord;
    return lord && betterPiece(lord, slot, worn);
  }
  /** Whom the window is to show. */
  setWaitOpenLeadroleId(lord: number) {
    // Kept in the shared Shown, which RelicFrameManager sets back to 0 when the window closes, so
    // it has to be set again for a later opening.
    Shown.getMe().lord = lord;
  }

  // what happens

  #changed() {
    this.later(() => {
      this.ChkRD();
      this.Redraw();
    });
  }
  #joined({ thecode, index, task }: CmdIn['3.51']) {
    const all = EntityLeadroleMgr.getMe();
    const lord = all.findEntity(index) ?? new EntityLeadrole(index);
    // A code other than 0 ends here, before a newly made lord enters the map, so a failed answer
    // leaves nothing behind.
    if (thecode) return;
    // The entry must be in place before the popup below opens, since that looks the lord up by
    // index.
    all.dict.set(index, lord);
    lord.task = task;
    if (task === DONE) {
      TipLordActed.getMe().open({ index });
      if (index !== LORDS.at(-1)) {
        this.#seen = BitUtils.setBit(this.#seen, LORDS.indexOf(index), 1);
        GlobalRef.s_SomeMgr.SaveSvrVar(SEEN, this.#seen);
      }
    }
    GlobalRef.s_Combat.DrawLord();
    RelicFrameManager.getMe().refreshBtnState();
    this.#changed();
  }
  #rise() {
    const { lord } = this;
    const { index: godweaponindex, gradelev } = lord;
    // Techs are looked up for the rank that he would reach: at gradelev 3, those for 4. If there
    // are some, the chooser sends the request with a techid; if not, it goes out from here without
    // one. Either way he must first be at his level limit.
    const tpls = techsAt(godweaponindex, gradelev + 1);
    if (!isFull(lord)) FlowTextUtils.messageLocal('等级达到上限后才能升阶');
    else if (tpls.length) LayLordChooseSkill.getMe().open({ tpls, relic: lord });
    else if (hasNextRank(lord)) sendOnce(Cmd.raiseLordRank, { godweaponindex });
    else FlowTextUtils.messageLocal('已达到最高阶');
  }
  protected override isDue(lord: EntityLeadrole) {
    // Of the lords not yet active just the next in turn can be due. When nextLord gives nothing,
    // the index is undefined and matches no lord.
    if (!isActive(lord)) return lord.index === nextLord()?.index && canClaim();
    return canGrow(lord) || Stories.getMe().waits(lord);
  }
  override ChkRD() {
    const on = LORDS.some((id) => this.isDue(lordOf(id)));
    this.dot(on, 'RedEm_XQ1');
  }

  // what is seen

  /** He shows what he can, and says something, unless he is at it already. */
  protected override greet() {
    const { sound = '' } = this.lord.tblChar ?? {};
    if (this.#poser?.pose() && sound) GlobalRef.s_Sound.PlayEffVoice(sound, true);
  }
  override InitLay() {
    super.InitLay();
    this.#poser = new Poser(this.ui.boxDJ);
  }
  override Opened() {
    this.greet();
  }
  get #attrs() {
    return AttrUtils.getFinalAttr('lord', this.lord.index);
  }
  override Draw(lord: EntityLeadrole) {
    const { ui } = this;
    const { tblChar: tpl, task } = lord;
    const active = isActive(lord);
    const worn = SLOTS.map((slot) => wornIn(lord, slot));
    this.drawArrows(ui);
    this.#poser?.show(String(tpl?.uiModelC ?? ''), tpl?.uiModelW);
    ui.imgName.text = tpl?.name ?? '';
    ui.labGradeName.text = tpl?.desc ?? '';
    ui.labIns.text = ToGrade(lord.gradelev);
    ui.labLevel.text = String(lord.lev);
    ui.labMaxLev.text = `/${ToLev(tpl?.maxLev ?? 0)}`;
    ui.imTipLegend.visible = active && Stories.getMe().waits(lord);
    // An empty place still gets a record with its index, but neither `equip` nor `open`, since
    // spreading undefined adds nothing.
    ui.listEquips.array = worn.map((equip, index) => ({
      index,
      ...(equip && { equip, open: () => GlobalRef.EquipTipLeadrole.Open(equip, true, false, true) }),
    }));
    ui.btnEquipAll.visible = ui.btnDrop.visible = active;
    ui.btnEquipAll.disabled = !betterPieces(lord).length;
    greyWhileAsked('gear', ui.btnEquipAll, ui.btnDrop);
    ui.imgTipEquip.visible = active && !ui.btnEquipAll.disabled;
    ui.btnDrop.disabled = !worn.some(Boolean);
    ui.boxTask.visible = !active;
    ui.boxAttr.visible = active;
    if (active) return this.#drawGrowth(lord);
    // If TASKS held five bits and two of them were set in `task`, the bar would stand at 0.4 and
    // the text would read 2/5.
    const done = TASKS.filter((bit) => BitUtils.isIndexSet(task, bit)).length;
    ui.imgVal.value = done / TASKS.length;
    ui.labTask.text = `${done}/${TASKS.length}`;
    ui.listTask.array = tasksOf(lord.index);
  }
  #drawGrowth(lord: EntityLeadrole) {
    const { ui } = this;
    const attrs = this.#attrs;
    // Three states follow. Below the limit the level button and its cost show; at the limit the
    // rank button takes their place; with no rank left that button stays visible but disabled,
    // beside the label for the maximum.
    const full = isFull(lord);
    const last = full && !hasNextRank(lord);
    const { count } = nextLevels(lord);
    ui.boxCP.dataSource = { cp: AttrKind.GetFightScoreByAttrArray(attrs) };
    ui.listAttrs.array = AttrKind.GetRoundAttr(attrs, true);
    ui.boxCost.dataSource = full ? undefined : levelCost(lord);
    ui.btnLev.visible = !full;
    // The number appears from two levels on: a count of 3 gives 升3级, while 1 and 0 both give 升级.
    ui.btnLev.label = LT('升&0&级', count > 1 ? count : '');
    ui.imgTipLev.visible = count > 0;
    ui.btnUpgrade.visible = full;
    ui.btnUpgrade.disabled = last;
    ui.imgTipUpgrade.visible = canRise(lord);
    ui.labLvMax.visible = last;
  }
}
