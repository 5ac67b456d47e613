// Who has cleared a chapter fastest, and who with the least power.
import type { ChapterRecord, CmdIn } from '#gen/net';
import { guoguanzhanjiang1UI } from '#gen/ui';
import { cell, GlobalRef, once, ShowPower, showPerson, sorted, TipsCmn } from '#kit';

/**
 * Replays are found by this kind together with the fight's id, so it has to match the kind under
 * which they are kept.
 */
const KIND = 20;
const MARKS = ['最快通关', '最低战力'];

export class TipFightBookRec extends TipsCmn<guoguanzhanjiang1UI, CmdIn['9.38']> {
  static getMe = once(() => new TipFightBookRec(guoguanzhanjiang1UI));
  override Draw({ logs }: CmdIn['9.38']) {
    const { ui } = this;
    // The mark depends on the position after sorting by round: the first is the fastest, the
    // second the one with least power. A record without a fight gets no mark, nor does a third.
    ui.listRecs.array = sorted(logs, ({ round }) => round).map((record, n) => ({ record, mark: record.fightId ? (MARKS[n] ?? '') : '' }));
    ui.boxC.visible = logs.length > 0;
    ui.imgEmpty.visible = !logs.length;
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RecBox: { record: ChapterRecord; mark: string };
  }
}
cell('RecBox', (k, { record, mark }) => {
  showPerson({ imgHead: k.imgHead, labLev: k.lev, labName: k.name }, { head: record.headId, lev: record.lev, name: record.szName });
  k.labMark.text = mark;
  k.cp.text = `战力${ShowPower(record.scoreVal)}`;
  // Without a fight's id there is nothing to replay.
  k.btn.visible = Boolean(record.fightId);
  k.btn.tap = () => GlobalRef.s_Video.replay(KIND, record.fightId);
});
