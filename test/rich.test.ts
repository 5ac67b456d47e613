// Whatever a row may hold is seen, or something tells that there is more.
import { expect, test } from 'vitest';
import { TplFeatureUp } from '#gen/tables';
import { GlobalData, GlobalRef, HeroTab, layers, type Node, rows, stage, stageMgr } from '#kit';
import { heroId } from '#stand/rows/heroes';
import { Html, Label, List } from '../src/engine/controls.ts';
import { fit, widthsOf } from '../src/engine/text.ts';
import { LayGodWeaponInten } from '../src/features/gear/artifacts/LayGodWeapon.ts';
import { LayHeroSkill } from '../src/features/heroes/skills/LayHeroSkill.ts';
import { TipsFeatureUp } from '../src/features/heroes/skins/TipsFeatureUp.ts';
import { MgrLordLv } from '../src/features/lords/maids/MgrLordLv.ts';
import { comer, letIn } from './game.ts';
import { enrich, PRICE } from './rich.ts';
import { sceneOf, seen, turned, views } from './views.ts';

/** Whether nothing that it lies in cuts its middle off. */
function inSight(node: Node, [x, y] = node.toStage(node.width / 2, node.height / 2)) {
  // Climbs from parent to parent with the same stage point, turned into the coordinates of each.
  // Parents that do not clip are passed over; one that clips and does not hold the point ends the
  // search.
  for (let { parent } = node; parent; { parent } = parent) {
    const [left, top] = parent.fromStage(x, y);
    if (parent.clips && (left < 0 || top < 0 || left > parent.width || top > parent.height)) return false;
  }
  return true;
}
/** Players of all servers meet there, and their names tell where they are from. */
const ABROAD = ['paihang2', 'vedio', 'wushendian'];
/** Letters keep this part of their size. */
const LEAST = 2 / 3;
/** What a player reads there, and how much of their size the letters have. */
function read(node: Node) {
  // A label without text is skipped.
  if (!(node instanceof Html || node instanceof Label) || (node instanceof Label && !node.text)) return undefined;
  const { font, width } = node;
  const widths = widthsOf(font);
  if (node instanceof Html) {
    // Each run's laid-out width against its natural one: 60 of 100 gives 0.6, which is below
    // LEAST. The worst run decides.
    const runs = node.content.runs.flatMap(({ text, width }) => (text ? { text, part: width / widths(text, font.size) } : []));
    return { words: runs.map(({ text }) => text).join(''), part: Math.min(1, ...runs.map(({ part }) => part)) };
  }
  const { size, rows } = fit(node.text, width, font, widths);
  const widest = Math.max(...rows.map((row) => widths(row, size)));
  // Two kinds of shrinking multiply. Fitted from 24 to 18 gives 0.75; a widest row of 120 in a
  // width of 90 gives another 0.75; together that is about 0.56. Room to spare never lifts it
  // above the first.
  return { words: rows.join(''), part: (size / font.size) * Math.min(1, width / widest) };
}
/** Whether the last that is in sight is cut, which shows that there is more. */
function isCut({ horizontal, width, height, pitch, cellWidth, cellHeight }: List) {
  // With a height of 250, a pitch of 100 and cells of 90, 50 of the last cell show: 0.56, so it is
  // cut. At 290 the last cell is whole, 1, and at 300 nothing of a next one shows, 0; neither
  // hints at more.
  const part = ((horizontal ? width : height) % pitch) / (horizontal ? cellWidth : cellHeight);
  return part > 0.1 && part < 0.97;
}
/** Whether anything beside a list tells that it goes on. */
function hasSign(list: List) {
  const { scrollBar: bar } = list;
  const { value } = bar;
  // Counts what is visible outside the list with the bar at start, middle and end. Counts of 41,
  // 42 and 41 differ, so something such as an arrow comes and goes. The bar is put back
  // afterwards, because the view is still being examined.
  const around = (at: number) => {
    bar.value = at;
    return seen(stage).filter((node) => !list.holds(node)).length;
  };
  const signs = new Set([bar.min, (bar.min + bar.max) / 2, bar.max].map(around));
  bar.value = value;
  return signs.size > 1;
}
/** Its words as they are, with marks. */
const textOf = (node: Node) => (node instanceof Label ? node.text : node instanceof Html ? node.source : '');
/** Where a price begins whose last part is not told beside it. */
function toldInPart(nodes: readonly Node[]) {
  // The part has to be in the node's own text and also in what is read on screen, at the end after
  // a slash.
  const tells = (part: number) =>
    nodes.find((node) => textOf(node).includes(String(part)) && inSight(node) && read(node)?.words.endsWith(`/${part}`));
  // No complaint if the first part is missing too: then no price is being told there.
  const [first, ...others] = PRICE.map(tells);
  return others.every(Boolean) ? undefined : first;
}
function* faultsOf(node: Node) {
  const { words, part } = read(node) ?? { words: '', part: 1 };
  if (/[{}]|NaN|undefined|\[object/.test(words)) yield `reads ${words}`;
  if (/\bs\d+\./.test(words) && !ABROAD.includes(sceneOf(node))) yield 'shows the mark of a server';
  if (words.endsWith('…')) yield 'ends in dots';
  if (part < LEAST) yield 'is squeezed';
  // hasSign stands last because it moves the bar; it runs just for lists that scroll and whose
  // last cell is not cut.
  if (node instanceof List && node.scrollBar.max > node.scrollBar.edge && !isCut(node) && !hasSign(node)) yield 'hides what follows';
}

test('with rows that hold all they may, nothing is cut, squeezed or out of sight without a sign', () => {
  const client = comer();
  enrich();
  letIn(client);
  const faults = new Set<string>();
  const scenes = new Set<string>();
  const known = new Set<string>();
  const look = (view: Node) => {
    const nodes = seen(view);
    const price = toldInPart(nodes);
    if (price) faults.add(`${sceneOf(price)}.${price.parent?.name} tells a price in part`);
    for (const node of nodes) {
      const place = `${sceneOf(node)}.${node.name}`;
      // Width and length of a list belong to the key, so the same place with other content is
      // examined again.
      const shown = `${place} ${node.width} ${node instanceof List ? node.array.length : textOf(node)}`;
      scenes.add(sceneOf(node));
      if (known.has(shown)) continue; // the same words in the same place
      known.add(shown);
      for (const fault of faultsOf(node)) faults.add(`${place} ${fault}`);
    }
  };
  for (const view of views(client)) look(view);
  /** What opens from others alone. */
  const doors = [
    () => GlobalRef.LayCampAbi.OpenLay([0, 1, 2].map((pos) => ({ camp: 0, pos }))),
    () => GlobalRef.s_CardDisTip.OpenStore(),
    ...(['btnUpgrade', 'heart'] as const).map((name) => () => {
      GlobalRef.s_XiuLian.TurnOn();
      client.settle();
      client.tap(MgrLordLv.getMe().ui[name]);
    }),
  ];
  for (const open of doors) {
    open();
    client.settle();
    for (const view of turned(client, layers.float)) look(view);
    stageMgr.CloseFloats();
  }
  // The number of scenes guards against windows that did not open, as an empty walk would find no
  // faults either.
  expect([[...faults], scenes.size > 250]).toEqual([[], true]);
}, 300_000);

test('whoever tells the first part of a price tells the last', () => {
  const client = comer();
  enrich();
  client.player.recruit(heroId(4001, 9), { lev: 150, insqua: 8 });
  letIn(client);
  // The last hero is the one recruited above.
  const page = (tab: number) => GlobalRef.MgrHeroLay.OpenCardTabByOid(client.player.heroes.at(-1)!.cardonlyid, tab);
  const prices: Record<string, () => unknown> = {
    star: () => page(HeroTab.Star),
    skin: () => TipsFeatureUp.getMe().open(rows(TplFeatureUp)[0]!.fID),
    artifact: () => LayGodWeaponInten.getMe().open(GlobalData.GetBag.getItemByBaseId(400201)!),
    talent() {
      page(HeroTab.Skill);
      client.step(1000);
      client.tap(LayHeroSkill.getMe().ui.boxSkill1);
    },
  };
  const untold = Object.entries(prices).flatMap(([name, open]) => {
    // Closes what the price before has opened, so that its words do not count for this one.
    stageMgr.CloseFloats();
    open();
    client.step(1000);
    client.settle();
    const words = seen(layers.float).flatMap((node) => (inSight(node) ? (read(node)?.words ?? []) : []));
    // Every part of the price must end some visible text after a slash; those that do not are
    // named in the failure.
    const lacking = PRICE.filter((part) => !words.some((text) => text.endsWith(`/${part}`)));
    return lacking.length ? `${name}: ${lacking}` : [];
  });
  expect(untold).toEqual([]);
});
