// What the player has set in a window stays set while that is drawn anew.

import { isSame } from '../../engine/controls/list.ts';
import { Check, Input, List, type Node, Panel, Slider } from '../../engine/controls.ts';

/** Notes what a finger has set on a control; what comes back sets it again. */
function noted(node: Node): (() => void) | undefined {
  if (node instanceof Slider) {
    const { value } = node;
    return () => void (node.value = value); // the count beside it follows
  }
  if (node instanceof Input && !node.number) {
    const { text } = node;
    return () => void (node.text = text);
  }
  if (node instanceof Check && !node.tap && !node.hears('change')) {
    const { selected } = node; // other ticks show what the server holds
    return () => void (node.selected = selected);
  }
  if (node instanceof List && node.selectedIndex >= 0) {
    const { selectedIndex, selectedItem } = node;
    return () => {
      if (isSame(node.array[selectedIndex], selectedItem)) node.selectedIndex = selectedIndex;
    };
  }
  return undefined;
}
function scrolled(node: Node): (() => void) | undefined {
  if (!(node instanceof List || node instanceof Panel)) return undefined;
  const { scrollBar } = node;
  const { value } = scrollBar;
  return () => {
    if (scrollBar.value !== value) scrollBar.value = value;
  };
}

/** Notes what a finger has set on the controls of a view, and how far it has scrolled; what comes back sets all again. */
export function settingsOf(ui: object): () => void {
  const controls = Object.values(ui) as Node[];
  const all = [...controls.map(noted), ...controls.map(scrolled)];
  return () => {
    for (const again of all) again?.();
  };
}
