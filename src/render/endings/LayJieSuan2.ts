// The victory screen of most modes.
import { TblItem } from '#gen/tables';
import { jiesuan3UI } from '#gen/ui';
import { GlobalRef } from '#refs';
import { InsMapType } from '../../define/BattleDefine.ts';
import { QualityDefine } from '../../define/QualityDefine.ts';
import type { Markup } from '../../engine/markup.ts';
import { once } from '../../frame/once.ts';
import { row } from '../../tables/rows.ts';
import { LT } from '../../utils/StrUtils.ts';
import { fitSnugly } from '../dialogs/TipsCmn.ts';
import { type IconRecord, infoOf } from '../icons/icon.ts';
import { FightEnding, STAYS, WON } from './FightEnding.ts';
import { showSpoils } from './spoils.ts';

interface Victory {
  rwds?: readonly IconRecord[];
  /** Shown in place of the mode's name, where the caller asks for that. */
  tipStr?: Markup | string;
}
/** Before the next fight comes by itself. */
const GOES_ON = 5000;
const PER_ROW = 4;
/** Modes in which the damage done to a boss counts. */
const SHOWS_DAMAGE: readonly number[] = [
  InsMapType.IMT_WordBoss,
  InsMapType.IMT_XuanShangBoss,
  InsMapType.IMT_BossInvade,
  InsMapType.IMT_2CityBattle,
  InsMapType.IMT_ISLAND,
];

/** Shows what was won; then the player goes back to his mode, or on to a tower's next floor. */
export class LayJieSuan2 extends FightEnding<jiesuan3UI> {
  static getMe = once(() => new LayJieSuan2());
  protected override readonly how = WON;
  m_Data: Victory = {};
  m_bShowTxt = false;
  override tap = this.taps({
    btnDone: () => this.TurnOff(),
    btnNext: () => this.StageHandleNext(),
  });

  constructor() {
    super(jiesuan3UI);
  }
  OpenLay(info: Victory, type: number, showText = false, ins = -1) {
    this.show(type, ins, () => {
      [this.m_Data, this.m_bShowTxt] = [info, showText];
    });
  }
  override InitLay() {
    this.ui.listRwd.renderHandler = ({ ui, dataSource }) => {
      const id = dataSource && infoOf(dataSource).dwBaseId;
      if (id) ui.name.color = QualityDefine.GetColorBigIn(row(TblItem, { id })?.quality ?? 0);
    };
  }
  get #next() {
    return this.field?.mode.next?.();
  }
  /** The next floor comes by itself only where the player is. */
  get #goesOn() {
    return this.field?.isOpen && this.#next?.auto;
  }
  protected override get labTime() {
    return this.ui.labTime;
  }
  protected override get stays(): number {
    return this.#goesOn ? GOES_ON : STAYS;
  }
  protected override get afterwards() {
    return this.#goesOn ? { words: '[s]秒后进入下一层' as const, run: () => this.StageHandleNext() } : super.afterwards;
  }
  override Opened() {
    super.Opened();
    const { ui, ins, m_bShowTxt } = this;
    const { rwds = [], tipStr = '' } = this.m_Data;
    const damage = this.showDamage();
    ui.BoxWhere.visible = ins !== undefined && !m_bShowTxt;
    ui.htmlInsName.html = ins && !m_bShowTxt ? LT('战斗场景：') + ins.typeName : '';
    for (const part of [ui.ResultLeft, ui.ResultMid, ui.ResultRight]) part.visible = rwds.length > 0;
    showSpoils(ui.listRwd, rwds, PER_ROW);
    ui.btnNext.visible = this.#next !== undefined;
    Object.assign(
      ui.btnDone,
      ui.btnNext.visible ? { label: LT('返回#100546'), look: 'plain' } : { label: LT('确定#100366'), look: 'main' },
    );
    ui.labRelic.visible = m_bShowTxt;
    ui.labRelic.html = m_bShowTxt ? tipStr : '';
    ui.imgTotalDmg.visible = ui.labTotalDmg.visible = damage !== undefined;
    ui.labTotalDmg.text = damage === undefined ? '' : LT('总伤害：') + damage;
  }
  override DrawUI() {
    fitSnugly(this);
  }
  /** The damage done to a boss, in modes that tell it: by the server's count where there is one. */
  showDamage() {
    const { record } = this;
    const { f_FightLastDmgData, MgrFightStatic } = GlobalRef;
    if (!record || !SHOWS_DAMAGE.includes(this.ins?.mapActType ?? 0)) return undefined;
    return f_FightLastDmgData?.DmgData[this.m_MapAcType] || MgrFightStatic?.CalTotDmg(record);
  }
  StageHandleNext() {
    this.#next?.ask();
    this.leave('next');
  }
}
