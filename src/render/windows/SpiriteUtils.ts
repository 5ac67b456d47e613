// Small services for lists, texts and icons on a screen.
import { clock } from '../../engine/clock.ts';
import type { Html, List, Node } from '../../engine/controls.ts';
import { html, type Words } from '../../engine/markup.ts';
import { hint, type ScrollBar } from '../../engine/scroll.ts';
import { set } from '../../engine/set.ts';
import { LINE } from '../../engine/text.ts';
import type { Spot } from '../effects/TweenForYY.ts';
import { middleOf } from '../effects/UIAide.ts';
import { iconIn } from '../icons/cells.ts';
import { IconGrid } from '../icons/IconGrid.ts';
import { layers } from './MgrStage.ts';

/** Where each picture of `showRefSucEff` rests. */
const ctnY = new WeakMap<Node, number>();

/** Takes an icon over all panels, from one middle to another. */
function fly(icon: IconGrid, from: Spot, { x, y }: Spot) {
  layers.alert.add(Object.assign(icon, from, { anchorX: 0.5, anchorY: 0.5, mouseEnabled: false }));
  clock.tween<Node>(icon, { x, y }, 1000, { done: () => icon.destroy() });
}

export const SpiriteUtils = {
  /** Shows marks while there is more to scroll to, beyond the end and before the beginning. A scene says the same with `>` and `<`. */
  BindLSTip: ({ scrollBar }: { scrollBar: ScrollBar }, next?: Node, previous?: Node) => hint(scrollBar, next, previous),
  /** Puts the cells of a short list into its middle; to be asked for again when it gets other records. */
  centerList(list: Pick<List, 'width' | 'cellWidth' | 'spaceX' | 'across' | 'horizontal' | 'scrollX' | 'array'>) {
    const columns = list.horizontal ? Math.ceil(list.array.length / list.across) : Math.min(list.array.length, list.across);
    const taken = columns * (list.cellWidth + list.spaceX) - list.spaceX;
    list.scrollX = Math.min(0, (taken - list.width) / 2);
  },
  /** Shows no more than so many lines of a text, and dots where it goes on. */
  showFixHtm(words: Words, text: Html, lines: number) {
    const { size, lineHeight = size * LINE, leading = 0 } = text.font;
    text.html = html`${words}`;
    text.height = lines * (lineHeight + leading) - leading;
  },
  /** A picture shows up a little below its place, and fades as it rises there. */
  showRefSucEff(picture: Node) {
    const y = ctnY.get(picture) ?? picture.y;
    ctnY.set(picture, y);
    set(picture, { y: y + 15, alpha: 1 });
    clock.tween<Node>(picture, { y, alpha: 0 }, 600);
  },

  /** Flies an item between two places of the stage; without a start, from its middle. */
  flyIconPos2Pos(id: number, from: Spot | undefined, to: Spot) {
    fly(new IconGrid({ id, cnt: 1 }), from ?? middleOf(layers.alert, layers.alert), to);
  },
  /** Sends a copy of the icon in one box to another. */
  flyIconFromApe2Ape(from: Node, to: Node) {
    const own = iconIn(from);
    if (own?.info) fly(new IconGrid(own.info, own.width, own.height), middleOf(own, layers.alert), middleOf(to, layers.alert));
  },
  flyIconFromApes2Ape(from: readonly Node[], to: Node) {
    for (const box of from) SpiriteUtils.flyIconFromApe2Ape(box, to);
  },
};
