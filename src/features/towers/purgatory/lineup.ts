// The line-up of the purgatory tower: the main one, as far as the accepted handicaps allow.
import type { TblLianYuTa } from '#gen/tables';
import {
  CardFormatDefine,
  EntityCardMgr,
  GlobalRef,
  LineUpDraft,
  LineUpEditor,
  type LineUpMode,
  LineUps,
  MAIN,
  richText,
  saveLineUp,
  sorted,
} from '#kit';
import { handicaps } from './handicaps.ts';

const MOST = 6;
/** `chosen` are the places of the handicaps that the player accepts; of two limits the last one counts. */
function modeOf(floor: TblLianYuTa, chosen: readonly number[]): LineUpMode & { begin(draft: LineUpDraft): void } {
  const accepted = handicaps(floor).filter((_, n) => chosen.includes(n));
  const most = accepted.findLast((one) => one.most)?.most ?? MOST;
  const noLord = accepted.some((one) => one.noLord);
  return {
    type: CardFormatDefine.CardFormatDefine_LianYuTa,
    most,
    auto: 'power',
    ...(noLord && { noLord: '当前无法选择主公' as const }),
    tells: () => richText(accepted.length > 1 ? '已接受两项限制，通关可获得王者奖励' : '已接受一项限制，通关可获得通关奖励'),
    begin(draft) {
      const main = GlobalRef.s_FormationMgr;
      const heroes = main.GetHerosInType(MAIN, true);
      const strongest = sorted(heroes.flat(), ({ Cp }) => -Cp).slice(0, most);
      draft.heroes.fill(undefined);
      draft.shape = LineUps.getMe().of(MAIN).shape || 1;
      for (const [pos, hero] of heroes.entries()) if (hero && strongest.includes(hero)) draft.heroes[pos] = hero;
      draft.lord = noLord ? 0 : main.GetLord(MAIN);
    },
  };
}
/** The player may change it; `saved` follows. */
export const arrange = (floor: TblLianYuTa, chosen: readonly number[], saved: () => void) =>
  LineUpEditor.getMe().open({ ...modeOf(floor, chosen), saved });
/** Nobody is asked where one floor follows the other. */
export function arrangeUnseen(floor: TblLianYuTa) {
  const mode = modeOf(floor, [0, 1]);
  const draft = new LineUpDraft(mode, LineUps.getMe().of(mode.type), ({ hero }) => EntityCardMgr.getMe().FindByOnlyID(hero));
  mode.begin(draft);
  saveLineUp(draft);
}
