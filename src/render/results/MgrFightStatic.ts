// Who did how much in a fight.

import type { pbFightResult } from '#gen/net';
import { TblChar } from '#gen/tables';
import { PK10UI } from '#gen/ui';
import { CardCampType, CretKind, cell, type IconRecord, MgrCmn, once, row, showIcon } from '#kit';
import { type Deeds, deedsOf } from './damage.ts';

/**
 * The order matters twice: a tab's index picks the kind in DrawUI, and the kind's index names the
 * picture, so tab 1 shows healing with img_tongji1.png.
 */
const KINDS = ['damage', 'healing', 'taken'] as const satisfies readonly (keyof Deeds)[];
interface Value {
  kind: (typeof KINDS)[number];
  value: number;
  maxValue: number;
}
interface UnitRow {
  card: IconRecord | undefined;
  camp: number;
  values: Value[];
  /**
   * Damage whichever tab is open, since the MVP mark rests on it and not on the values shown.
   */
  dmg: number;
  maxDmg: number;
  win: boolean;
}
declare module '#gen/ui' {
  interface CellRecords {
    RTFStatic: UnitRow;
    RTFV: Value;
  }
}
export interface FightOfSet {
  fresult: { fightresult: pbFightResult };
}

export class MgrFightStatic extends MgrCmn<PK10UI> {
  static getMe = once(() => new MgrFightStatic(PK10UI));
  override cfg = { free: true };
  m_Info: pbFightResult | undefined;
  /**
   * Set by showStatisticses alone; while it is undefined the list of fights stays hidden.
   */
  m_Arr: readonly FightOfSet[] | undefined;
  override tap = this.taps({ btnConfirm: () => this.TurnOff() });

  OpenStatic(record: pbFightResult) {
    this.m_Info = record;
    this.TurnOn();
  }
  /** Several fights, to choose from. */
  showStatisticses(fights: readonly FightOfSet[]) {
    this.m_Arr = fights;
    this.m_Info = fights[0]?.fresult.fightresult;
    this.TurnOn();
  }
  override InitLay() {
    const { listBattle, tabValueType, listSelf, listTarget } = this.ui;
    listBattle.renderHandler = ({ ui }, n) => {
      ui.btn.label = String(n + 1);
      ui.btn.selected = n === listBattle.selectedIndex;
    };
    listBattle.selectHandler = (n) => {
      const fight = this.m_Arr?.[n];
      if (fight) this.m_Info = fight.fresult.fightresult;
      this.Redraw();
    };
    tabValueType.selectHandler = () => this.Redraw();
    for (const [one, other] of [
      [listSelf, listTarget],
      [listTarget, listSelf],
    ] as const)
      one.scrollBar.on('change', () => {
        const { value } = one.scrollBar;
        // Keeps both lists level only as far as the other one reaches: at 300 against a max of 200
        // the other stays where it was.
        if (other.scrollBar.max && value <= other.scrollBar.max) other.scrollBar.value = value;
      });
  }
  override Opened() {
    const { listBattle } = this.ui;
    listBattle.visible = this.m_Arr !== undefined;
    if (!this.m_Arr) return;
    listBattle.array = this.m_Arr.map(() => ({}));
    listBattle.selectedIndex = 0;
  }
  override Closed() {
    // Otherwise a single fight opened later through OpenStatic would still show the list of the
    // earlier ones.
    this.m_Arr = undefined;
  }
  override DrawUI() {
    // With no tab chosen the index is -1, which is raised to 0 and so shows damage.
    const { ui, m_Info: record } = this,
      kind = KINDS[Math.max(0, ui.tabValueType.selectedIndex)] ?? 'damage';
    if (!record) return;
    // The maximum spans both sides, so that their bars compare; the leading 0 keeps it from being
    // -Infinity when there are no units.
    const deeds = deedsOf(record),
      maxValue = Math.max(0, ...[...deeds.values()].map((d) => d[kind])),
      side = (left: boolean) => {
        // filter makes a new array, so the sort below leaves the record's own order alone while it
        // moves units at cardpos -1 to the end.
        const units = record.carobjs.filter((c) => c.isplayerteam === left),
          maxDmg = Math.max(0, ...units.map((c) => deeds.get(c.tmpid)?.damage ?? 0));
        return units
          .sort((a, b) => Number(a.cardpos === -1) - Number(b.cardpos === -1))
          .map(({ cardid, cardlev, cardpos, tmpid }): UnitRow => {
            const done = deeds.get(tmpid) ?? { damage: 0, healing: 0, taken: 0 },
              tpl = cardpos === -1 ? undefined : CretKind.GetCardOrMonLoaderBase(cardid);
            // A unit at cardpos -1 has no template: its icon comes from TblChar and its camp is 0.
            return {
              card: { baseInfo: { icon: tpl?.icon ?? row(TblChar, cardid)?.icon, quality: tpl?.quality }, cardInfo: { lev: cardlev } },
              camp: tpl?.camp ?? 0,
              values: [{ kind, value: done[kind], maxValue }],
              dmg: done.damage,
              maxDmg,
              win: record.win === left,
            };
          });
      };
    ui.labMyName.text = record.leftside?.playername ?? '';
    ui.labTargetName.text = record.rightside?.playername ?? '';
    ui.listSelf.array = side(true);
    ui.listTarget.array = side(false);
  }
}
export const RTFStatic = cell('RTFStatic', (k, { card, camp, values, dmg, maxDmg, win }, self) => {
  // The values hold just the kind of the open tab, so a unit of this camp can show on one tab and
  // be gone on another.
  self.visible = camp !== CardCampType.CardCampType_HUNDUN || values.some((v) => v.value > 0);
  showIcon(k.boxGrid, card);
  k.listValues.array = values;
  // Without the first test a side that did no damage would have every unit marked, as 0 equals its
  // maximum of 0. Equals at the top share the mark.
  k.imgMVP.visible = dmg > 0 && dmg === maxDmg;
  k.imgMVP.skin = win ? 'mvp.png' : 'svp.png';
});
export const RTFV = cell('RTFV', (k, { kind, value, maxValue }) => {
  k.imgType.skin = `img_tongji${KINDS.indexOf(kind)}.png`;
  k.progValue.value = maxValue ? value / maxValue : 0;
  k.labValue.text = String(value);
});
