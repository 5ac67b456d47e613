// Who did how much in a fight.
import type { pbFightResult } from '#gen/net';
import { type TblChar, TblIns } from '#gen/tables';
import { PK10UI } from '#gen/ui';
import { CardCampType, cell, EntityCard, lordOf, MgrCmn, once, PlatformInterface, row, showPicture, showUnit } from '#kit';
import { CalTotDmg, type Deeds, deedsOf, isLord } from './damage.ts';

/** In the order of the tabs; their pictures count from 1. */
const KINDS = ['damage', 'healing', 'taken'] as const satisfies readonly (keyof Deeds)[];
interface Value {
  /**
   * The place in KINDS plus one, so healing is 2; the tab filter compares with it, and the picture
   * names carry it.
   */
  type: number;
  value: number;
  /** The full length of its bar. */
  maxValue: number;
}
interface UnitRow {
  /** A lord has none. */
  card: EntityCard | undefined;
  lord: TblChar | undefined;
  values: Value[];
  dmg: number;
  /** The most that anybody on its side dealt. */
  maxDmg: number;
  /**
   * record.win speaks for the attackers, so the defenders get it turned round: with win false,
   * their rows are the winners.
   */
  win: boolean;
}
declare module '#gen/ui' {
  interface CellRecords {
    RTFStatic: UnitRow;
    RTFV: Value;
  }
}
interface FightOfSet {
  fresult: { fightresult: pbFightResult };
}

/** The lord, who has no hero's card, comes last. */
const downLord = (units: readonly UnitRow[]) => [...units.filter(({ card }) => card), ...units.filter(({ card }) => !card).slice(-1)];
/** Units of the chaos camp are listed only when they took part. */
const tookPart = ({ card, values }: UnitRow) => card?.Camp !== CardCampType.CardCampType_HUNDUN || values.some(({ value }) => value > 0);

/** The rows of the attackers and of the defenders; bars of one kind have one scale on both sides. */
function sidesOf(record: pbFightResult) {
  const deeds = deedsOf(record);
  // Taken over both sides, once for each kind. The leading 0 keeps an empty record from giving
  // minus infinity.
  const most = KINDS.map((kind) => Math.max(0, ...[...deeds.values()].map((done) => done[kind])));
  const side = (attacks: boolean) => {
    const units = record.carobjs.filter(({ isplayerteam }) => isplayerteam === attacks);
    const maxDmg = Math.max(0, ...units.map(({ tmpid }) => deeds.get(tmpid)?.damage ?? 0));
    const rows = units.map((unit): UnitRow => {
      const done = deeds.get(unit.tmpid);
      return {
        card: isLord(unit) ? undefined : new EntityCard({ cardid: unit.cardid, lev: unit.cardlev }),
        lord: isLord(unit) ? lordOf(unit.cardid) : undefined,
        values: KINDS.map((kind, n) => ({ type: n + 1, value: done?.[kind] ?? 0, maxValue: most[n] ?? 0 })),
        dmg: done?.damage ?? 0,
        maxDmg,
        win: record.win === attacks,
      };
    });
    // A lord has no card, hence no camp, and passes tookPart even with nothing done; downLord then
    // keeps at most one of them.
    return downLord(rows.filter(tookPart));
  };
  return [side(true), side(false)] as const;
}

/**
 * Two ways lead in: OpenStatic with one record, showStatisticses with a series. Both store their
 * data before TurnOn, since Opened reads m_Arr for the row of fights and DrawUI reads m_Info.
 * Choosing a fight goes through OnSel, which swaps m_Info and redraws; switching the tab merely
 * renders the rows again.
 */
export class MgrFightStatic extends MgrCmn<PK10UI> {
  static getMe = once(() => new MgrFightStatic(PK10UI));
  override cfg = { free: true };
  m_Info: pbFightResult | undefined;
  /** Several fights to choose from, until the panel closes. */
  m_Arr: readonly FightOfSet[] | undefined;
  override tap = this.taps({ btnConfirm: () => this.TurnOff() });
  CalTotDmg = CalTotDmg;

  OpenStatic(record: pbFightResult) {
    this.m_Info = record;
    this.m_Arr = undefined;
    this.TurnOn();
  }
  showStatisticses(fights: readonly FightOfSet[]) {
    this.m_Arr = fights;
    // An empty series leaves this undefined, and DrawUI then stops before it draws.
    this.m_Info = fights[0]?.fresult.fightresult;
    this.TurnOn();
  }
  override InitLay() {
    const { listBattle, tabValueType } = this.ui;
    const { listSelf, listTarget } = this.ui.boxSides.ui;
    listBattle.renderHandler = ({ ui }, n) => {
      ui.btn.label = String(n + 1);
      ui.btn.selected = n === listBattle.selectedIndex;
      ui.btn.visible = n < listBattle.array.length;
    };
    listBattle.selectHandler = (n) => this.OnSel(n);
    tabValueType.selectedIndex = 0;
    tabValueType.selectHandler = () => this.UpdateShowType();
    for (const [one, other] of [
      [listSelf, listTarget],
      [listTarget, listSelf],
    ] as const) {
      one.renderHandler = ({ ui, dataSource }) => {
        // One value is left, that of the chosen tab: index 0 picks type 1, damage. A cell without
        // data gets an empty list.
        ui.listValues.array = dataSource?.values.filter(({ type }) => type === tabValueType.selectedIndex + 1) ?? [];
      };
      // both scroll together, as far as the shorter one reaches
      one.scrollBar.on('change', () => {
        const { value, max } = one.scrollBar;
        // With max 400 here and 250 there, value 200 is copied, while at 300 the other list stays
        // where it was. A list whose max is 0 moves nothing.
        if (max && value <= Math.min(max, other.scrollBar.max)) other.scrollBar.value = value;
      });
    }
  }
  override Opened() {
    const { listBattle } = this.ui;
    listBattle.visible = this.m_Arr !== undefined;
    // Empty objects do, as a button takes its label from its index.
    listBattle.array = this.m_Arr?.map(() => ({})) ?? [];
    if (this.m_Arr) listBattle.selectedIndex = 0;
  }
  override Closed() {
    this.m_Arr = undefined;
  }
  OnSel(n: number) {
    const fight = this.m_Arr?.[n];
    if (!fight) return;
    this.m_Info = fight.fresult.fightresult;
    this.ui.listBattle.refresh();
    this.Redraw();
  }
  UpdateShowType() {
    // The rows already carry the values of all three kinds, so nothing is computed anew.
    const { listSelf, listTarget } = this.ui.boxSides.ui;
    listSelf.refresh();
    listTarget.refresh();
  }
  override DrawUI() {
    const { ui } = this.ui.boxSides;
    const record = this.m_Info;
    if (!record) return;
    const { leftside, rightside, tiantibotid, targetname, insid, win } = record;
    const channel = PlatformInterface.getMe();
    ui.labMyName.text = channel.nearName(leftside?.playername ?? '');
    // An opponent with tiantibotid goes by targetname, others by the player name of rightside; if
    // that comes out empty, the name from TblIns takes its place.
    ui.labTargetName.text =
      channel.nearName(tiantibotid ? targetname : (rightside?.playername ?? '')) || (row(TblIns, { id: insid })?.name ?? '');
    showPicture(ui.imgMyResult, win ? 'img_sheng.png' : 'img_bai.png');
    showPicture(ui.imgTargetResult, win ? 'img_bai.png' : 'img_sheng.png');
    [ui.listSelf.array, ui.listTarget.array] = sidesOf(record);
    for (const list of [ui.listSelf, ui.listTarget]) list.scrollTo(0);
  }
}

const LORD_QUALITY = 3;
const GetWinPicSkill = (win: boolean) => (win ? 'mvp.png' : 'svp.png');
cell('RTFStatic', (k, { card, lord, dmg, maxDmg, win }) => {
  // A lord has no card to show, so his icon comes with a fixed quality and no level.
  showUnit(k.boxGrid, card?.LB ?? { icon: lord?.icon, quality: LORD_QUALITY }, card?.Lev);
  k.labName.text = card?.Name ?? lord?.name ?? '';
  // Without dmg > 0, everybody on a side that dealt nothing would equal its maximum of 0. Those
  // who tie for the most all get the mark.
  k.imgMVP.visible = dmg > 0 && dmg === maxDmg;
  showPicture(k.imgMVP, GetWinPicSkill(win));
});
cell('RTFV', (k, { type, value, maxValue }) => {
  k.progValue.tween = false;
  showPicture(k.imgType, `img_tongji${type}.png`);
  k.progValue.skin = `progress__tongji${type}.png`;
  // 150 of a highest 600 fills a quarter; if nobody did anything of this kind, the bar stays empty
  // instead of dividing by zero.
  k.progValue.value = maxValue ? value / maxValue : 0;
  k.labValue.text = String(value);
});
