// Wheels and tracks: numbered controls go round, all others stand in the middle.
import { type Block, most, spot } from './block.ts';
import { stem } from './names.ts';
import { inline } from './room.ts';
import type { Item, Row } from './source.ts';
import { alone, type Context, type Unit, within } from './units.ts';

/** A wheel, or a track along the edges when there are many. */
export function ring(i: Item, all: readonly Item[], w: number, cx: Context, control: (u: Unit, w: number, cx: Context) => Block): Block {
  // The first item's stem decides: a control with a digit but another stem goes to the middle.
  const numbered = (k: Item) => /\d$/.test(k.name) && stem(k.name) === stem(all[0]?.name ?? '');
  const around = all.filter(numbered);
  const n = around.length;
  const track = n > 8;
  // A frame has 2 * (cols + rows) - 4 places: 12 controls give 4 by 4, 10 give 3 by 4.
  const cols = track ? Math.floor((n + 4) / 4) : 0;
  const rows = track ? (n + 4) / 2 - cols : 0;
  const size = track ? Math.min(116, Math.floor((w + 12) / cols) - 12) : 110;
  const blocks = around.map((k) => control(alone(k), size, inline(cx, { kind: 'tile', align: 'center' })));
  const high = most(blocks, (b) => b.h);
  const tall = Math.max(size, high);
  const lines: Row[] = [];
  // A label right after a lone picture shares its row; a second label starts a new one.
  for (const k of all.filter((k) => !numbered(k))) {
    const last = lines.at(-1)?.items;
    if (k.kind === 'Label' && last?.length === 1 && last[0]?.kind === 'Image') last.push(k);
    else lines.push({ items: [k] });
  }
  const middle = (room: number) => cx.arrange(lines, room, within(cx, { kind: 'screen', panel: true, align: 'center' }));
  // The largest of three needs: neighbours must not touch, the middle needs some width, and its
  // height must fit between top and bottom. Eight controls 110 high need 61 / sin(22.5°), about
  // 159. The middle is tried at size + 20 here, as its real width follows from this radius.
  const r = Math.max((tall + 12) / 2 / Math.sin(Math.PI / n), size + 20, (high + middle(size + 20).h) / 2 + 8);
  const side = track ? cols * (size + 12) - 12 : 2 * r + size;
  const h = track ? rows * (high + 12) - 12 : 2 * r + high;
  // Top left corner of control j, going clockwise from the top of a wheel or the top left of a
  // track. On a 4 by 4 track, 4 lands in column 3, row 1, and 10 in column 0, row 2.
  const place = (j: number): [number, number] => {
    const a = (j / n) * 2 * Math.PI - Math.PI / 2;
    const right = cols - 1;
    const down = rows - 1;
    if (!track) return [r * (1 + Math.cos(a)), r * (1 + Math.sin(a))];
    const [x, y] =
      j < right ? [j, 0] : j < right + down ? [right, j - right] : j < 2 * right + down ? [2 * right + down - j, down] : [0, n - j];
    return [x * (size + 12), y * (high + 12)];
  };
  const inner = track ? side - 2 * size - 40 : Math.max(90, 2 * r - size - 20);
  const mid = middle(inner);
  return {
    h: Math.ceil(h),
    grow: 0,
    // The kids are placed from the group's own corner, so only the group itself adds x and y.
    put: (x, y, ww, hh) => {
      const left = (ww - side) / 2;
      const kids = blocks.flatMap((b, j) => {
        const [px, py] = place(j);
        return b.put(left + px, py, size, high);
      });
      return [
        spot(i, x, y + (hh - h) / 2, ww, h, {
          look: 'group',
          kids: [...kids, ...mid.put(left + (side - inner) / 2, (h - mid.h) / 2, inner, mid.h)],
        }),
      ];
    },
  };
}
