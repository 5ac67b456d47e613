// The window in which the player arranges a line-up. What it is for is told by a record.

import { TplFmtShape, TplRelicCircle } from '#gen/tables';
import type { TextName } from '#gen/texts';
import { yingxiongbuzhenUI } from '#gen/ui';
import { GlobalRef } from '#refs';
import { CardCampType } from '../../define/CardCampType.ts';
import { CardFormatDefine } from '../../define/CardFormatDefine.ts';
import { SrvSaveDefine } from '../../define/ClientDefine.ts';
import { FunctionID } from '../../define/FunctionID.ts';
import type { Markup } from '../../engine/markup.ts';
import { once } from '../../frame/once.ts';
import type { EntityCard } from '../../logic/entity/EntityCard.ts';
import { EntityCardMgr } from '../../logic/entity/EntityCardMgr.ts';
import { FlowTextUtils } from '../../logic/FlowText.ts';
import { row } from '../../tables/rows.ts';
import { sorted } from '../../utils/by.ts';
import { LT, ShowPower } from '../../utils/StrUtils.ts';
import { greyWhileAsked } from '../deals/deeds.ts';
import { TipBox } from '../dialogs/TipBox.ts';
import { campTabs, showCamps } from '../heroes/camps.ts';
import { notYet } from '../windows/entries.ts';
import { MgrCmn } from '../windows/MgrCmn.ts';
import './cells.ts';
import { isUnlocked } from '../../logic/unlocked.ts';
import { showModel } from '../people/FeatureUtils.ts';
import { LineUpDraft, type Rules } from './LineUpDraft.ts';
import { FULL, LineUps, MAIN, type Placed } from './LineUps.ts';
import { replaced, saveLineUp } from './saving.ts';

/** What a line-up is arranged for, and how that differs from others. */
export interface LineUpMode extends Rules {
  /** Whom the player may choose; all his heroes, unless told. */
  heroes?(): readonly EntityCard[];
  /** Puts somebody there when it opens, beside or in place of those who were saved. */
  begin?(draft: LineUpDraft): void;
  /** Why the player may choose no lord, if he may not. */
  readonly noLord?: TextName;
  /** A condition, told above the heroes as those stand who fight. */
  tells?(heroes: readonly EntityCard[]): Markup | string;
  /** Saves it in a way of its own. */
  save?(draft: LineUpDraft): void;
  /** It is saved: what the player wants it for begins. Without this he only arranges it. */
  saved?(): void;
  closed?(): void;
}
const { CardFormatDefine_Normal, CardFormatDefine_PVP_ATTACK, CardFormatDefine_PVP_DEFENSE } = CardFormatDefine;
/** Those that one window shows side by side. The player arranges all others only when their next fight is due, or never. */
export const TABS: readonly number[] = [CardFormatDefine_Normal, CardFormatDefine_PVP_ATTACK, CardFormatDefine_PVP_DEFENSE];
/** What the player calls them here. */
const nameOf = (type: number) => ['主线', '进攻', '防守'][TABS.indexOf(type)] || CardFormatDefine.getFmtName(type) || '其他阵容';
/** Those beside the main one: until the player has arranged them by themselves, that fights in their place. */
const isUnset = (type: number) => type !== MAIN && TABS.includes(type) && !LineUps.getMe().of(type).heroes.length;
/** Results by which an ordinary line-up is saved, alone or for all types at once. */
const SAVED = [0, 19];
/** Whether the line-up is not for all types. */
const ALONE = SrvSaveDefine.FMT_ALL;

export class LineUpEditor extends MgrCmn<yingxiongbuzhenUI> {
  static getMe = once(() => new LineUpEditor(yingxiongbuzhenUI));
  override cfg = { free: true };
  mode: LineUpMode = { type: MAIN };
  draft = new LineUpDraft(this.mode);
  /** The player has changed something since it was told or saved. */
  #touched = false;
  /** He has asked for what he sees to be saved; before that, answers are to what went out earlier. */
  #asked = false;
  #camp = () => CardCampType.CardCampType_ALL as number;

  override onOpen = this.whileOpen({
    '2.6:7.3': ({ dwRet, nParam1 }) => SAVED.includes(dwRet) && this.#saved(nParam1),
    '2.6:7.4': ({ dwRet, nParam1 }) => dwRet === 0 && this.#saved(FULL + nParam1),
    formatrefresh: () => {
      if (!this.#touched) this.#begin();
      this.Redraw();
    },
    circleUpdate: () => this.Redraw(),
    cardrefresh: () => this.Redraw(),
    bagRefresh: () => this.Redraw(),
  });
  override tap = this.taps({
    btnAuto: () =>
      this.#change(() => {
        this.draft.fill(this.#listed);
        if (!this.mode.noLord) this.draft.lord ||= LineUps.getMe().of(MAIN).lord; // his usual one, where he has chosen nobody yet
      }),
    btnSave: () => this.#save(),
    btnShape: () => GlobalRef.TipsFmtShape?.open(this),
    btnLord: () => {
      const { noLord, type } = this.mode;
      if (noLord) FlowTextUtils.messageLocal(noLord);
      else GlobalRef.LayLordOper?.open({ man: this, fmtType: type, index: this.draft.lord });
    },
    btnCircle: () => {
      const relic = GlobalRef.EntityLeadroleMgr?.findEntity(this.draft.lord);
      if (relic && GlobalRef.LayBingFaChoose) GlobalRef.LayBingFaChoose.open({ relic });
      else notYet(this.ui.btnCircle.label);
    },
  });

  open(mode: LineUpMode) {
    this.mode = mode;
    this.#asked = false;
    this.#begin();
    return this.TurnOn();
  }
  /** The lord who leads, 0 for none; his chooser says it here. */
  SetLord(_type: number, lord: number) {
    this.#change(() => {
      this.draft.lord = lord;
    });
  }
  get saveFmtShape() {
    return this.draft.shape;
  }
  set saveFmtShape(shape: number) {
    this.#change(() => {
      this.draft.shape = shape;
    });
  }
  get #heroes() {
    return this.mode.heroes?.() ?? EntityCardMgr.getMe().Cards;
  }
  /** Those of the chosen camp, the ones of other players first. */
  get #listed() {
    const camp = this.#camp();
    const shown = this.#heroes.filter((hero) => camp === CardCampType.CardCampType_ALL || hero.Camp === camp);
    return sorted(
      shown,
      ({ playerOnlyID }) => !playerOnlyID,
      ({ Star }) => -Star,
      ({ Lev }) => -Lev,
      ({ CardID }) => -CardID,
    );
  }
  #begin() {
    const { mode } = this;
    const heroes = this.#heroes;
    const find = ({ hero, owner }: Placed) => heroes.find(({ OnlyID, playerOnlyID }) => OnlyID === hero && playerOnlyID === owner);
    this.draft = new LineUpDraft(mode, LineUps.getMe().of(isUnset(mode.type) ? MAIN : mode.type), find);
    mode.begin?.(this.draft);
    this.#touched = false;
  }
  #change(how: () => void) {
    how();
    this.#touched = true;
    this.Redraw();
  }

  #save() {
    const { mode, draft, ui } = this;
    const all = ui.checkFmtAll.visible && ui.checkFmtAll.selected;
    if (!draft.placed.length) return FlowTextUtils.messageLocal('请先上阵英雄');
    this.#asked = true;
    if (mode.save) mode.save(draft);
    else if (all) this.#saveAll();
    else this.#send(false);
  }
  #send(all: boolean) {
    this.#touched = false;
    if (!saveLineUp(this.draft, all)) this.#saved(this.mode.type);
  }
  /** Others that he has arranged by themselves are not replaced unasked. */
  #saveAll() {
    const { draft } = this;
    const others = replaced(draft);
    if (!others.length) return this.#send(true);
    const power = (cp: number) => `（${LT('战力')}${ShowPower(cp)}）`;
    const lost = others.map((type) => nameOf(type) + power(LineUps.getMe().score(type).now)).join('、');
    return TipBox.STip(`以下单独设置的阵容会被当前阵容${power(draft.power)}替换：${lost}`, () => this.#send(true), {
      ok: '全部替换',
      no: '仅存当前',
      cancel: () => this.#send(false),
    });
  }
  #saved(type: number) {
    if (!this.#asked || type !== this.mode.type) return;
    if (this.mode.saved) this.mode.saved();
    else if (type >= FULL) FlowTextUtils.message('布阵已保存'); // the server says so only of the others
  }

  override InitLay() {
    const { ui } = this;
    this.#camp = campTabs(ui.tabBelong, () => this.Redraw());
    ui.checkFmtAll.selected = !GlobalRef.s_SomeMgr?.GetSvrVar(ALONE);
    ui.checkFmtAll.on('change', () => GlobalRef.s_SomeMgr?.SaveSvrVar(ALONE, Number(!ui.checkFmtAll.selected)));
    ui.tabType.selectHandler = (index) => {
      const type = TABS[index];
      if (type === undefined || type === this.mode.type) return;
      this.open({ type });
    };
  }
  override Opened() {
    const { ui, mode } = this;
    const tab = mode.saved ? -1 : TABS.indexOf(mode.type);
    ui.tabType.selectedIndex = tab;
    ui.pTab.visible = ui.checkFmtAll.visible = tab >= 0;
    ui.tabBelong.selectedIndex = 0;
    ui.btnSave.label = mode.saved ? LT('挑战#100266') : '保存';
  }
  override Closed() {
    this.mode.closed?.();
  }
  override DrawUI() {
    const { ui, draft, mode } = this;
    draft.renew(this.#heroes);
    const { lord, shape, art } = draft;
    const circle = lord !== 0 && isUnlocked(FunctionID.FID_Zhenfa);
    const leader = GlobalRef.EntityLeadroleMgr?.findEntity(lord);
    const figure = leader?.ride.tblRide?.battleRes || leader?.tblChar?.sceneEff;
    greyWhileAsked(`line-up ${mode.type}`, ui.btnSave);
    this.#drawPlaces();
    ui.btnLord.awaits = figure ? '' : mode.noLord || !GlobalRef.s_Lord?.GetLockedCnt() ? '主公' : '+主公';
    ui.boxLordModel.visible = Boolean(figure);
    if (figure) showModel(ui.boxLordModel, String(figure));
    ui.labLord.text = leader?.tblChar?.name ?? '';
    ui.labCP.text = ShowPower(draft.power);
    ui.labShape.text = row(TplFmtShape, shape)?.name ?? '';
    ui.boxCircle.visible = circle;
    ui.labCircle.text = row(TplRelicCircle, { id: art })?.name ?? LT('无#100398');
    ui.boxZhuzhan.visible = draft.mayAssist;
    const usual = isUnset(mode.type) ? '尚未单独设置，目前由主线阵容出战' : '';
    const told = mode.tells?.(draft.placed.map(({ hero }) => hero)) ?? (draft.leavesPlaces ? `最多上阵${draft.most}名英雄` : usual);
    ui.boxGem.visible = told !== '';
    ui.htmlDesc.html = told;
    showCamps(ui.boxMyFmt.ui, camps(draft), ui.btnMyFmt);
    ui.listCard.array = this.#listed.map((hero) => ({ hero, chosen: draft.has(hero), choose: () => this.#toggle(hero) }));
  }
  #toggle(hero: EntityCard) {
    this.#change(() => (this.draft.has(hero) ? this.draft.remove(hero) : this.draft.add(hero)));
  }
  get #boxes() {
    const { box1, box2, box3, box4, box5, box6, box7, box8, box9, box10 } = this.ui;
    return [box1, box2, box3, box4, box5, box6, box7, box8, box9, box10];
  }
  #drawPlaces() {
    const { draft, ui } = this;
    const member = (hero: EntityCard | undefined) => hero && { hero, remove: () => this.#toggle(hero) };
    for (const [pos, box] of this.#boxes.entries()) {
      const there = member(draft.heroes[pos]);
      const drop = (x: number, y: number) => this.#drop(pos, x, y);
      box.dataSource = { pos, open: draft.isOpen(pos), full: draft.isFull, member: there && { ...there, drop } };
    }
    ui.assistList.array = draft.assists.map((hero) => ({
      member: member(hero),
      look: () => {
        ui.tabBelong.selectedIndex = ui.tabBelong.items.length - 1;
      },
    }));
  }
  /** He changes places with whoever stands there. */
  #drop(from: number, x: number, y: number) {
    const to = this.#boxes.findIndex((box) => box.covers(...box.fromStage(x, y)));
    this.#change(() => {
      if (to >= 0 && !this.draft.isOpen(to)) FlowTextUtils.messageLocal('该位置无法上阵');
      else if (to >= 0) this.draft.swap(from, to);
    });
  }
}
const camps = ({ placed, assists }: LineUpDraft) => [
  ...placed.map(({ hero, pos }) => ({ pos, camp: hero.Camp })),
  ...assists.flatMap((hero, pos) => (hero ? { pos, camp: hero.Camp } : [])),
];
