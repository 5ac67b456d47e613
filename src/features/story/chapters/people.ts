// Who stands on a map of the story: the player's figure, and those whom he meets.
import type { TplStoryNpc } from '#gen/tables';
import { cell, showModel } from '#kit';
import { Kind } from './progress.ts';

declare module '#gen/ui' {
  interface CellRecords {
    PlayerModel: { name: string; model: string };
    NPCModel: {
      tpl: TplStoryNpc;
      /** What a task wants of him, by the kind of the task. */
      wanted: number | undefined;
      /** The player stands beside him. */
      near: boolean;
      tap(): void;
    };
  }
}
/** What somebody says stands so far from his edge, on the side that has room: its tail points at the middle of his head. */
const ASIDE = 38;
cell('PlayerModel', (k, { name, model }) => {
  k.name.text = name;
  showModel(k.model, model);
});
cell('NPCModel', (k, { tpl, wanted, near, tap }, self) => {
  k.name.text = tpl.headInfo || tpl.name;
  showModel(k.model, String(tpl.model));
  k.imgTalk.visible = wanted === Kind.Find;
  k.imgFight.visible = wanted === Kind.Fight;
  k.imgPick.visible = wanted === Kind.Collect;
  k.boxSays.visible = near && tpl.tipContent !== '';
  k.labSays.text = tpl.tipContent;
  const left = self.toStage(k.boxSays.width + ASIDE, 0)[0] > (self.stage?.width ?? 0);
  k.boxSays.x = left ? self.width - ASIDE - k.boxSays.width : ASIDE;
  k.imgSays.scaleX = left ? -1 : 1;
  self.tap = tap;
});
