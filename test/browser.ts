// A page of the project in a real browser.
import { createHash } from 'node:crypto';
import { mkdirSync } from 'node:fs';
import { chromium } from 'playwright-core';
import { inject } from 'vitest';
import type { Node, Stage } from '../src/engine/node.ts';

/** Files that the tests do without: they would come at any time, and never stand still. */
export const MISSING = /\/res\/(icon|ui|effect|avatar)\//;
export const PICTURES = new URL('./pictures/', import.meta.url).pathname;

/** Runs in the page: the middle of the topmost control with that name or text, once it has come to rest. */
function placeOf(what: string) {
  const page = globalThis as { Kestrun?: { stage: Stage }; lastPlace?: string };
  const canvas = document.querySelector('canvas')?.getBoundingClientRect();
  const all = (node: Node): Node[] => (node.visible ? [node, ...node.children.flatMap(all)] : []);
  const says = (node: Node) => ['name', 'text', 'label', 'html'].some((key) => String(Reflect.get(node, key)) === what);
  const stage = page.Kestrun?.stage;
  const node = stage && all(stage).findLast(says);
  if (!node || !canvas) return undefined;
  const [x, y] = node.toStage(node.width / 2, node.height / 2);
  const scale = canvas.width / stage.width;
  const rests = page.lastPlace === (page.lastPlace = `${what} ${x} ${y}`);
  return rests ? ([canvas.left + x * scale, canvas.top + y * scale] as const) : undefined;
}

export async function browse(viewport = { width: 750, height: 1334 }, deviceScaleFactor = 0.5) {
  mkdirSync(PICTURES, { recursive: true });
  const browser = await chromium.connect(inject('browser'));
  const page = await browser.newPage({ viewport, deviceScaleFactor });
  const faults: string[] = [];
  page.on('pageerror', (e) => faults.push(String(e.stack)));
  await page.route(MISSING, (route) => route.fulfill({ status: 404, headers: { 'access-control-allow-origin': '*' } }));
  /** Waits for a control of the game, by its name or its text. */
  const shown = async (what: string) => (await (await page.waitForFunction(placeOf, what)).jsonValue())!;
  return {
    page,
    shown,
    tap: async (what: string) => page.mouse.click(...(await shown(what))),
    /** What went wrong in the page. */
    faults,
    async open(path: string) {
      await page.goto(inject('address') + path);
      await page.waitForFunction(() => document.body.classList.contains('ready'));
    },
    /** A mark of the picture, once it stands still. */
    async still(name: string) {
      for (let last = ''; ; await page.waitForTimeout(100)) {
        const picture = await page.screenshot({ path: `${PICTURES}${name}.png` });
        const now = createHash('sha1').update(picture).digest('hex');
        if (now === last) return now;
        last = now;
      }
    },
    close: () => browser.close(),
  };
}
