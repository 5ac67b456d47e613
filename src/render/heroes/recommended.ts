// A hero who is recommended, by himself or in a line-up.
import { GlobalRef } from '../../frame/GlobalRef.ts';
import type { EntityCard } from '../../logic/entity/EntityCard.ts';
import { cell } from '../windows/cell.ts';

declare module '#gen/ui' {
  interface CellRecords {
    CardRecommBoxGrid: { hero: EntityCard; main: boolean };
  }
}
cell('CardRecommBoxGrid', (k, { hero, main }) => {
  k.card.dataSource = hero;
  k.card.ui.icon.tap = () => GlobalRef.TipBasicHeroInfo?.open(hero);
  k.imgIdent.visible = main;
});
