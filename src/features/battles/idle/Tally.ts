// Above a battle: what is left of the boss, the damage done to him, and the rounds of a series.
import type { zhandou3UI } from '#gen/ui';
import { BitUtils, cell, clock, type Node, SpiriteUtils, set } from '#kit';

/** Of `max` rounds, `round` are played; `bit` has one bit for each that was won. */
export interface Played {
  bit: number;
  round: number;
  max?: number;
}
declare module '#gen/ui' {
  interface CellRecords {
    RoundBox: Played;
    RoundMark: { won: boolean; lost: boolean };
  }
}
const USUAL_ROUNDS = 3;
/** What was added rises from one height to the other, and stays a while. */
const ADDED = { from: 40, to: 2, rises: 600, stays: 1000 };
/** The sum counts up for so long. */
const COUNTS = 1000;

/** Keeps what it is told until there is a view to show it on. */
export class Tally {
  ui: zhandou3UI | undefined;
  m_NowHP = 0;
  m_TotHp = 0;
  /** In percent, of a boss whom many fight at once. */
  m_ClanBossHP: number | undefined;
  m_Played: Played | undefined;
  _prevDmg = 0;
  readonly #counted = { dmg: 0 };

  attach(ui: zhandou3UI) {
    this.ui = ui;
    set(ui.progTargetHP, { skin: 'foe', anchorX: 0 });
    this.DrawTotDmg(0);
    this.drawTarget();
    this.drawPlayed();
  }
  drawTarget() {
    const { ui, m_NowHP: now, m_TotHp: total, m_ClanBossHP: percent } = this;
    if (!ui) return;
    ui.labTargetHP.text = percent === undefined ? `${now}/${total}` : `${percent}%`;
    ui.progTargetHP.scaleX = (percent === undefined ? now / total : percent / 100) || 0;
  }
  DrawTotDmg(total: number) {
    if (!this.ui) return;
    const { boxAddCP, labAddCP, labDmg } = this.ui;
    const counted = this.#counted;
    const growth = total - this._prevDmg;
    counted.dmg = this._prevDmg;
    this._prevDmg = total;
    for (const moving of [boxAddCP, counted]) clock.stop(moving);
    clock.clear(boxAddCP);
    boxAddCP.visible = growth > 0;
    labDmg.text = String(growth > 0 ? counted.dmg : Math.min(this.m_TotHp, total));
    if (growth <= 0) return;
    labAddCP.text = `+${growth}`;
    boxAddCP.y = ADDED.from;
    clock.tween<Node>(boxAddCP, { y: ADDED.to }, ADDED.rises);
    clock.once(ADDED.rises + ADDED.stays, boxAddCP, () => (boxAddCP.visible = false));
    clock.tween(counted, { dmg: total }, COUNTS, { update: () => (labDmg.text = String(Math.ceil(counted.dmg))) });
  }
  drawPlayed() {
    if (!this.ui) return;
    const { imgPlayed, boxRound, labPlayed, labRes } = this.ui;
    const played = this.m_Played ?? { bit: 0, round: 0 };
    const won = marksOf(played).filter((mark) => mark.won).length;
    imgPlayed.alpha = this.m_Played ? 1 : 0; // a fight that is shown alone has no tally
    boxRound.dataSource = played;
    labPlayed.text = `第${played.round + 1}场`;
    labRes.text = `${won}:${played.round - won}`;
  }
}

const marksOf = ({ bit, round, max }: Played) =>
  Array.from({ length: max || USUAL_ROUNDS }, (_, n) => {
    const won = Boolean(BitUtils.getBit(bit, n));
    return { won: n < round && won, lost: n < round && !won };
  });
cell('RoundBox', (k, played) => {
  k.rounds.array = marksOf(played);
  SpiriteUtils.centerList(k.rounds);
});
cell('RoundMark', (k, { won, lost }) => {
  k.win.visible = won;
  k.lose.visible = lost;
});
