// Elements of the page that lie over the stage, placed in stage pixels.
import { set } from '../set.ts';

/** The screen keeps it exactly over the stage. */
export const overlay = document.createElement('div');
set(overlay.style, { position: 'absolute', top: '0', transformOrigin: '0 0', pointerEvents: 'none' });
const edge = overlay.appendChild(document.createElement('div'));
set(edge.style, { position: 'absolute', height: 'env(safe-area-inset-top)' });

/** Height of the notch, in CSS pixels. */
export const notch = () => edge.offsetHeight;
