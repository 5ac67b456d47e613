// A hero in a list from which some are chosen.
import { EntityCard } from '../../logic/entity/EntityCard.ts';
import type { EntityItem } from '../../logic/entity/EntityItem.ts';
import { showIcon } from '../icons/cells.ts';
import { cell } from '../windows/cell.ts';

declare module '#gen/ui' {
  interface CellRecords {
    HeroChoice: {
      /** He, or an item that stands for him. */
      of: EntityCard | EntityItem;
      chosen: boolean;
      /** Whether he is to be grey, where not everything that can hold a hero counts. */
      held?: boolean;
      choose(): void;
    };
  }
}
/** Whoever is held by something is grey. */
cell('HeroChoice', (k, { of, chosen, held, choose }, self) => {
  const hero = of instanceof EntityCard;
  k.card.visible = hero;
  k.ctn.visible = k.labName.visible = !hero;
  k.card.mouseEnabled = k.ctn.mouseEnabled = false;
  if (hero) k.card.dataSource = of;
  else {
    showIcon(k.ctn, of);
    k.labName.text = of.baseInfo?.name ?? '';
  }
  k.select.visible = chosen;
  self.gray = held ?? (hero && of.DisMiss() !== 0);
  if (self.gray) k.card.ui.tip.visible = false; // he is not here to be raised
  self.tap = choose;
});
