// Icons in the drawer of events: where there are many, those of one kind stand below its name.
import { type Box, Label, type Node, set } from '#kit';

const HEAD = 34;
/** What belongs to no other. */
const OTHERS = '活动';
const shelfOf = (icon: Node) => String(Reflect.get(icon, 'shelf') ?? OTHERS);

/** Places them in rows of so many, with their headings in a box that lies there; where each row begins. */
export function shelve(icons: readonly Node[], heads: Box, perRow: number, pitch: { x: number; y: number }) {
  const many = icons.length > 2 * perRow;
  const kinds = many ? [...new Set(icons.map(shelfOf))] : [''];
  const rows: number[] = [];
  let y = 0;
  for (const head of [...heads.children]) head.destroy();
  for (const kind of kinds) {
    if (many) {
      heads.add(
        set(new Label(), {
          text: kind,
          y,
          width: heads.width,
          height: HEAD - 4,
          font: { size: 22, style: 'lit', align: 'left', lines: 1 },
        }),
      );
      y += HEAD;
    }
    for (const [n, icon] of icons.filter((one) => !many || shelfOf(one) === kind).entries()) {
      if (n && n % perRow === 0) y += pitch.y;
      if (n % perRow === 0) rows.push(y);
      set(icon, { x: (n % perRow) * pitch.x, y });
    }
    y += pitch.y;
  }
  return rows;
}
