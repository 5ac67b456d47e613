// The buttons at the foot of a tip, of which each kind of thing shows only some.
import { Box, Button } from '../../engine/controls.ts';
import { kinds } from '../../engine/kinds.ts';

declare module '#gen/ui' {
  interface Classes {
    BtnBox: BtnBox;
  }
}
/** Lays out its visible buttons in the order of the scene, in centred rows, and takes their size. */
export class BtnBox extends Box {
  _spaceX = 80;
  _spaceY = 20;
  _repeatX = 2;

  renderBtns() {
    const { _spaceX, _spaceY, _repeatX } = this;
    const buttons = this.children.filter((child) => child instanceof Button && child.visible);
    const lines = Array.from({ length: Math.ceil(buttons.length / _repeatX) }, (_, n) => buttons.slice(n * _repeatX, (n + 1) * _repeatX));
    const widthOf = (line: typeof buttons) => line.reduce((sum, { width }) => sum + width + _spaceX, -_spaceX);
    this.flow = undefined; // the scene's own rows would move them back
    this.width = Math.max(0, ...lines.map(widthOf));
    let y = 0;
    for (const line of lines) {
      let x = (this.width - widthOf(line)) / 2;
      for (const button of line) {
        [button.x, button.y] = [x, y];
        x += button.width + _spaceX;
      }
      y += Math.max(...line.map(({ height }) => height)) + _spaceY;
    }
    this.height = Math.max(0, y - _spaceY);
  }
}
kinds.control('BtnBox', BtnBox);
