// The fights against Chiyou that the server keeps.
import type { pbFightBriefing } from '#gen/net';
import { TplBoss } from '#gen/tables';
import { boss2UI } from '#gen/ui';
import { type CmdIn, CretKind, cell, GlobalRef, LT, MgrCmn, momentText, once, rows, sorted } from '#kit';
import { RECORDS } from './rules.ts';

/**
 * Gives the renderer RTBOSSRec its record type for the type checker; it does nothing at run time.
 */
declare module '#gen/ui' {
  interface CellRecords {
    RTBOSSRec: pbFightBriefing;
  }
}
export class LayCYBossRec extends MgrCmn<boss2UI> {
  static getMe = once(() => new LayCYBossRec(boss2UI));
  override cfg = { free: true, hideSheildTip: true };
  #data: CmdIn['2.108'] | undefined;

  PlayRec(data: CmdIn['2.108']) {
    // Kept before the screen opens, because DrawUI takes the list from it.
    this.#data = data;
    this.TurnOn();
  }
  override InitLay() {
    this.ui.tabType.selectHandler = () => this.Redraw();
  }
  override Opened() {
    this.ui.tabType.selectedIndex = 0;
  }
  override DrawUI() {
    const { tabType, listVideo, imgNothing } = this.ui;
    // The second tab shows cache2, any other cache1; without data the list is empty and imgNothing
    // appears.
    const kept = this.#data?.[tabType.selectedIndex === 1 ? 'cache2' : 'cache1'] ?? [];
    listVideo.array = sorted(
      kept.filter(({ resulttype }) => resulttype === RECORDS),
      ({ timetick }) => -timetick,
    );
    imgNothing.visible = !listVideo.array.length;
  }
}
/** The boss has the power that his level tells, and his units have that of their rows. */
function bossOf({ rightPlayer }: pbFightBriefing) {
  // Without a right side the boss counts as level 1 with no units. side carries over whatever is
  // not replaced below.
  const { level = 1, fightobjs = [], ...side } = rightPlayer ?? {};
  return {
    ...side,
    level,
    name: LT('首领'),
    fightscore: rows(TplBoss, { lev: level })[0]?.cp ?? 0,
    fightobjs: fightobjs.map((unit) => {
      // A unit whose row has no level, or that has no row, keeps the level from the record.
      const tpl = CretKind.GetCardOrMonLoaderBase(unit.cardid);
      return { ...unit, cardlev: tpl && 'level' in tpl ? tpl.level : unit.cardlev };
    }),
  };
}
cell('RTBOSSRec', (k, record) => {
  const { timetick, rounds, roundsmax, winside, leftPlayer, resulttype, fightindex } = record;
  k.time.text = momentText('[yy]-[momo]-[dd] [hh]:[mm]', timetick);
  k.round.text = `${rounds}/${roundsmax}${LT('回合#100549')}`;
  // A winside of 0 marks the left side as the winner, so the two boxes get opposite marks.
  if (leftPlayer) k.boxLeft.dataSource = { ...leftPlayer, win: !winside };
  k.boxRight.dataSource = { ...bossOf(record), win: Boolean(winside) };
  k.btnLook.tap = () => GlobalRef.s_Video.replay(resulttype, fightindex);
  k.btnData.tap = () => GlobalRef.s_Video.statistics(resulttype, fightindex);
});
