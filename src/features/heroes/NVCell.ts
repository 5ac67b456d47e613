// A name and a value.
import { cell } from '#kit';

declare module '#gen/ui' {
  interface CellRecords {
    NVCell: { name: string; value: string };
  }
}
cell('NVCell', (k, { name, value }) => {
  k.name.text = name;
  k.value.text = value;
});
