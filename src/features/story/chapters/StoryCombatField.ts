// The battlefield of the story: what it has to explain comes between the rounds.
import type { TblIns } from '#gen/tables';
import { type FightResult, FProcMgr, GlobalRef, InsMapType, once } from '#kit';
import { Kind } from './progress.ts';
import { StoryDescPanel } from './StoryDescPanel.ts';
import { StoryMainManager } from './StoryMainManager.ts';
import { StoryMapManager } from './StoryMapManager.ts';

/** From here on a number means: when all rounds are over. */
const AFTER = 99;

export class StoryCombatField extends FProcMgr {
  static getMe = once(
    () =>
      new StoryCombatField(InsMapType.IMT_GuShi, {
        back: () => ({
          TurnOn() {
            StoryMainManager.getMe().TurnOn();
            return StoryMapManager.getMe().TurnOn();
          },
        }),
      }),
  );
  override GoNextRound() {
    const { fighting } = StoryMapManager.getMe();
    const next = this.m_Round + 1;
    const over = next > (this.m_Info?.rounds?.length ?? 0);
    const stops = fighting?.mode === Kind.Fight && this.isOpen ? fighting.guide : [];
    const [guide = 0] = stops.find(([, round = 0]) => (over ? round >= AFTER : round === next)) ?? [];
    if (!GlobalRef.s_YinDao.AddGuide(guide, () => super.GoNextRound())) super.GoNextRound();
  }
  /** What is won now is shown when he is back. */
  override OnPlayFightEnd() {
    GlobalRef.LayGotEasy.asyncWait();
  }
  /** Who has won is back on the map at once. */
  override FightRet(result: FightResult, ins: TblIns) {
    if (result.win && !result.thecode) this.CloseRelativeLay();
    else super.FightRet(result, ins);
    if (!StoryDescPanel.getMe().isOpen) GlobalRef.LayGotEasy.asyncWait(false);
  }
}
