// The dark between two scenes of the story.
import { clock, layers, type Node, Shield } from '#kit';

const CLOSES = 1000;
const OPENS = 1500;
/** Whatever happens, the player sees again after this. */
const AT_MOST = 10_000;
let dark: Shield | undefined;

export const veil = {
  /** Hides all that is seen, then runs `done`. */
  close(done: () => void) {
    veil.drop();
    dark = layers.tips.add(new Shield());
    dark.hint.visible = false;
    dark.black = true;
    dark.alpha = 0;
    clock.tween<Node>(dark, { alpha: 1 }, CLOSES, { done });
    clock.once(AT_MOST, dark, veil.drop);
  },
  /** Lets the player see slowly, then runs `done`; at once where nothing is hidden. */
  open(done = () => {}) {
    if (!dark) return done();
    dark.mouseEnabled = false;
    clock.tween<Node>(dark, { alpha: 0 }, OPENS, {
      done() {
        veil.drop();
        done();
      },
    });
  },
  drop() {
    dark?.destroy();
    dark = undefined;
  },
};
