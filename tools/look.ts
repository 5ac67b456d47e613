// Plays the whole game in Node, step by step, and paints what a player sees, or with `WHO=new` a beginner. Without steps it says which there are.
import { writeFileSync } from 'node:fs';
import { createCanvas, Image, loadImage } from '@napi-rs/canvas';
import type { Bitmap } from '../src/engine/device.ts';
import { type Mask, maskOf } from '../src/engine/mask.ts';
import type { Node } from '../src/engine/node.ts';
import type { Brush } from '../src/engine/picture.ts';

// What draws looks for a page's canvas as soon as it is imported.
function OffscreenCanvas(width: number, height: number) {
  return createCanvas(width, height);
}
// The assignment has to come before the modules below are loaded, which is why they come through
// `await import`: static imports would run before this line.
Object.assign(globalThis, { ImageBitmap: Image, OffscreenCanvas });
const { comer, letIn } = await import('../test/game.ts');
const { GlobalRef, MgrCmn } = await import('#kit');
const { Files } = await import('../src/engine/device/Files.ts');
const { written } = await import('../src/engine/device/request.ts');
const { device } = await import('../src/engine/device.ts');
const { emit } = await import('../src/frame/hub.ts');
const { pictureOf } = await import('../art/picture.ts');
const { stage } = await import('../src/render/windows/MgrStage.ts');
const { answerCall } = await import('../stand/feature.ts');
const { treeFile } = await import('../stand/tree.ts');

/** Figures and what moves come as files of the stand-in; all else is drawn. */
let awaited = 0;
/**
 * A missing file comes back as an `Error` value, while a failed decode or parse rejects. The query
 * goes before decoding, so `a%3Fb.png?v=3` asks for `a?b.png`.
 */
async function read(address: string, as: string) {
  const file = await treeFile(decodeURIComponent(address.replace(/\?.*/, '')));
  if (file === undefined) return new Error(`${address} is not there`);
  const bytes = Buffer.from(file as Uint8Array);
  if (as === 'picture') return loadImage(bytes);
  if (as === 'json') return JSON.parse(bytes.toString());
  return as === 'text' ? bytes.toString() : new Uint8Array(bytes);
}
/**
 * A rejected read becomes content through `catch`, so `answer` is called and `awaited` falls on
 * failure too; otherwise `shot` would wait forever.
 */
const files = new Files((address, as, answer) => {
  awaited++;
  void read(address, as)
    .catch((fault) => fault)
    .then((content) => {
      awaited--;
      answer(content);
    });
  return () => {};
}, queueMicrotask);
files.failed = () => {};

const client = comer(process.env.WHO === 'new');
device.loader = files;
device.request = async (address, how = {}) => {
  const [url, { body }] = written(address, how);
  // The base only lets a relative address be parsed; just path and query are used.
  const { pathname, searchParams } = new URL(url, 'http://platform/');
  const answer = answerCall(pathname.slice(1), searchParams, String(body ?? ''));
  if (answer === undefined) throw new Error(`nobody answers ${address}`);
  return answer;
};
letIn(client);
emit('LoadingStage1Comp');

/**
 * Counts 16 ms a step instead of waiting in real time: 800 makes 50 steps. Zero or no number makes
 * none, but still settles.
 */
const wait = (ms: number) => {
  for (let passed = 0; passed < ms; passed += 16) client.step();
  client.settle();
};
/**
 * A hidden node takes its whole subtree with it. Parents come before their children, the same
 * order in which `paint` goes.
 */
const all = (node: Node): Node[] => (node.visible ? [node, ...node.children.flatMap(all)] : []);
const words = (node: Node) => String(Reflect.get(node, 'text') ?? Reflect.get(node, 'label') ?? '');
function find(what: string) {
  const [name, nth] = what.split('#');
  const found = all(stage).filter((node) => node.name === name || words(node) === name);
  // Numbers count from 1; without one the last match wins, which is painted after the others.
  return nth ? found[Number(nth) - 1] : found.at(-1);
}

/** What the stand-in has of the pictures on show, which players see in place of a drawing. */
const delivered = new Map<string | undefined, Bitmap | undefined>();
async function deliver() {
  for (const node of all(stage)) {
    const file = pictureOf(node)?.file;
    // A failed read is kept as `undefined`, so it is not tried again.
    if (file && !delivered.has(file)) delivered.set(file, await read(file, 'picture').catch(() => undefined));
  }
}

function cut(g: Brush, { shapes, inverse }: Mask) {
  g.beginPath();
  // With `evenodd`, a shape inside this huge rectangle becomes a hole in it.
  if (inverse) g.rect(-5000, -5000, 10_000, 10_000);
  for (const shape of shapes)
    if ('rect' in shape) g.rect(...shape.rect);
    else {
      const { x, y, radius, from = 0, to = 360 } = shape.pie;
      // Starting at the centre makes a sector: from 0 to 90 degrees gives a quarter, closed back
      // to the centre.
      g.moveTo(x, y);
      g.arc(x, y, radius, (from * Math.PI) / 180, (to * Math.PI) / 180);
      g.closePath();
    }
  g.clip(inverse ? 'evenodd' : 'nonzero');
}
/**
 * Opacity is handed down as a product: a child of 0.5 in a parent of 0.5 is painted at 0.25.
 * Matrix, clip and blend reach children through the brush until `restore`.
 */
function paint(g: Brush, node: Node, alpha = 1) {
  if (!node.visible || node.alpha <= 0) return;
  g.save();
  g.transform(...node.matrix);
  g.globalAlpha = alpha * node.alpha;
  if (node.blend === 'add') g.globalCompositeOperation = 'lighter';
  const mask = maskOf(node);
  if (mask) cut(g, mask);
  const picture = node.drawn() ?? pictureOf(node);
  if (picture) {
    const { margin, width, height, file } = picture;
    // A canvas of its own lets opacity and blend apply once to the finished picture. Width 100
    // with margin 5 needs 110; an empty size becomes 1.
    const own = createCanvas(Math.ceil(width + 2 * margin) || 1, Math.ceil(height + 2 * margin) || 1);
    const brush = own.getContext('2d') as unknown as Brush;
    brush.translate(margin, margin);
    picture.draw(brush, delivered.get(file));
    g.drawImage(own as never, -margin, -margin);
  }
  // Scrolling moves only the children; the node's own picture and mask are already set.
  g.translate(-node.scrollX, -node.scrollY);
  for (const child of node.children) paint(g, child, alpha * node.alpha);
  g.restore();
}

const STEPS: Record<string, (about: string) => unknown> = {
  /** A window, by its slot. */
  open(slot) {
    const mgr: unknown = Reflect.get(GlobalRef, slot);
    if (!(mgr instanceof MgrCmn)) throw new Error(`no window in slot "${slot}"`);
    mgr.TurnOn();
    wait(800);
  },
  /** A control by its name or its words; `btnGo#2` is the second of them. */
  tap(what) {
    client.tap(find(what));
    wait(800);
  },
  wait: (ms) => wait(Number(ms)),
  day(count) {
    client.nextDay(Number(count) || 1);
    wait(800);
  },
  /** What can be tapped, and its words. */
  names() {
    for (const node of all(stage)) if (node.touchable && node.name) console.log(node.name, words(node));
  },
  async shot(file) {
    // The real pause lets file reads finish, and the step may ask for more files, so it repeats
    // until none is under way.
    do {
      await new Promise((done) => setTimeout(done, 5));
      client.step();
    } while (awaited);
    await deliver();
    const canvas = createCanvas(stage.width, stage.height);
    paint(canvas.getContext('2d') as unknown as Brush, stage);
    writeFileSync(file, canvas.toBuffer('image/png'));
  },
};
/**
 * The first two entries are Node and the script, the third the name that `run.mjs` takes.
 */
const steps = process.argv.slice(3);
if (!steps.length) console.log(`steps: ${Object.keys(STEPS).join(' ')}, as in: npm run look -- open:s_Bag tap:装备 shot:bag.png`);
try {
  for (const step of steps) {
    // Only the first colon divides: `tap:a:b` taps `a:b`.
    const [, name = '', about = ''] = /^(\w+):?(.*)$/.exec(step) ?? [];
    if (!STEPS[name]) throw new Error(`no step "${step}"; there are ${Object.keys(STEPS).join(' ')}`);
    await STEPS[name](about);
    // `splice` empties the list, so each line is told once, after the step that brought it.
    for (const line of client.lines.splice(0)) console.log(`told: ${line}`);
  }
  process.exit();
} catch (fault) {
  console.error(String(fault));
  process.exit(1);
}
