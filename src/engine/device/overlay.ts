// Elements of the page that lie over the stage, placed in stage pixels.

/** The screen keeps it exactly over the stage. */
export const overlay = document.createElement('div');
Object.assign(overlay.style, { position: 'absolute', top: 0, transformOrigin: '0 0', pointerEvents: 'none' });
const edge = overlay.appendChild(document.createElement('div'));
Object.assign(edge.style, { position: 'absolute', height: 'env(safe-area-inset-top)' });

/** How far the notch reaches into the stage. */
export const notch = () => (overlay.isConnected ? edge.offsetHeight / scaleOf() : 0);
const scaleOf = () => overlay.getBoundingClientRect().width / overlay.offsetWidth || 1;
