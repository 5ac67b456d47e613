// Tabs of windows whose offers come and go.
import { cell } from '#kit';

interface OfferTab {
  name: string;
  /** It wants to be looked at. */
  waits: boolean;
}
declare module '#gen/ui' {
  interface CellRecords {
    OfferTab: OfferTab;
  }
}
cell('OfferTab', (k, { name, waits }) => {
  k.selectBox.label = name;
  k.tip.visible = waits;
});
