// A fight on the tier ladder, with both line-ups.
import type { CmdIn, pbFightBriefingPlayer } from '#gen/net';
import { chaofanduanwei3UI } from '#gen/ui';
import { EntityCard, type FightSide, GlobalRef, LT, MgrCmn, momentText, once, TypeOfFight } from '#kit';
import { PanelKRChlgRcd } from './PanelKRChlgRcd.ts';

/**
 * Shows one fight with both line-ups, its rounds and its result, and can replay it. It never asks
 * for the fight itself: a record in PanelKRChlgRcd does, and the answer '31.79' is kept in #fight
 * before the panel opens. That is why it must exist before it is first shown, which MgrChaoFan
 * sees to.
 */
export class PanelKRChlgRcdDetail extends MgrCmn<chaofanduanwei3UI> {
  static getMe = once(() => new PanelKRChlgRcdDetail(chaofanduanwei3UI));
  #fight: CmdIn['31.79']['briefinginfo'] = null;
  override on = this.msgs({
    '31.79': ({ briefinginfo }) => {
      this.#fight = briefinginfo;
      // An answer that comes after the list was closed is kept but no longer pops up.
      if (briefinginfo && PanelKRChlgRcd.getMe().isOpen) this.TurnOn();
    },
  });
  override tap = this.taps({
    btnFightRcd: () => this.#fight && GlobalRef.s_Video.replay(TypeOfFight.TF_XUNXIAN, this.#fight.fightindex),
  });
  override DrawUI() {
    const { ui } = this;
    if (!this.#fight) return;
    const { timetick, rounds, roundsmax, leftPlayer, rightPlayer, winside } = this.#fight;
    ui.labChlgT.text = momentText('[yy]-[momo]-[dd] [hh]:[mm]', timetick);
    ui.labRound.text = `${rounds}/${roundsmax}${LT('回合#100549')}`;
    ui.boxLeft.dataSource = leftPlayer ? sideOf(leftPlayer) : undefined;
    ui.boxRight.dataSource = rightPlayer ? { ...sideOf(rightPlayer), foes: true } : undefined;
    ui.labScore.text = winside === 0 ? '1:0' : '0:1';
  }
}
function sideOf({ name, fightscore: cp, fightobjs }: pbFightBriefingPlayer): FightSide {
  const heroes: EntityCard[] = [];
  // Each hero goes to the index of his position, so positions 0 and 2 leave a gap at 1. Negative
  // positions are left out.
  for (const { cardid, cardlev: lev, fightpos } of fightobjs) if (fightpos >= 0) heroes[fightpos] = new EntityCard({ cardid, lev });
  return { name, heroes, cp };
}
