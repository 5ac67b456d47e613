// The blocks at the head of the tips of spirit stones.
import type { CellKids } from '#gen/ui';
import { cell, type EntityItem, QualityDefine, showBlock } from '#kit';

interface Block {
  infos: EntityItem;
  info?: { intenlv: number };
}
declare module '#gen/ui' {
  interface CellRecords {
    RTBItmData1: Block;
    RTBItmData2: Block;
  }
}
/**
 * The two blocks differ only in the name: for a stone N with intenlv 3 the first reads "N+3" and
 * the second "N", while intenLev shows "+3" in both. Without info, or at level 0, the level stays
 * blank.
 */
const block =
  (levelInName: boolean) =>
  (k: CellKids['RTBItmData1'], { infos, info }: Block) => {
    const { name = '', quality = -1 } = infos.baseInfo ?? {};
    const level = info?.intenlv ? `+${info.intenlv}` : '';
    showBlock(k, infos, { circleBg: true });
    k.intenLev.text = level;
    k.name.text = levelInName ? name + level : name;
    k.name.color = QualityDefine.GetColorByQua(quality);
  };
cell('RTBItmData1', block(true));
cell('RTBItmData2', block(false));
