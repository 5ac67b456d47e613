/*
 * Taps through shops and windows and compares what the player is charged with the amounts on
 * screen. watch replaces the player's spend, so each charge lands in a map while buttons are
 * tapped; the tests clear that map before a tap and read it after. toldIn gathers the numbers and
 * priced things on show, and tells matches one charge against them. This reading has to come
 * before the tap, since the tap may redraw the price. The last test takes the money away and
 * expects a hint and no request.
 */
import { expect, test } from 'vitest';
import { TblShop } from '#gen/tables';
import { type Cost, GlobalRef, layers, ResTypeEm, rows, ShowCoinStr, stageMgr, WealthDefine } from '#kit';
import type { Player } from '#stand/player';
import { Button, List } from '../src/engine/controls.ts';
import type { Node } from '../src/engine/node.ts';
import { comer, letIn, windows } from './game.ts';
import { enrich } from './rich.ts';

/** Windows whose buttons take something; which ones do, is found by tapping all. */
const WINDOWS = `s_WSjisi s_MBoss s_VBoss s_ClanBoss PanelClanJoinReq PanelClanDonate s_ClanSkill s_CardBagMgr
  s_LordFrame s_Ride s_LieMing s_HappyShop s_VipMgr s_GoldMgr s_Grab m_TowerNav f_Belief s_Shake s_CangBaoge s_SummonMgr
  MgrFashionRecome`.split(/\s+/);
/** How a player agrees. */
const YES = ['btnConfirm', 'btnDone', 'btnBuy'];
/**
 * A price that rises with each purchase may be told rightly once and wrongly afterwards, so one
 * tap proves too little.
 */
const TIMES = 3;

/**
 * A hidden node takes its whole subtree with it, and undefined gives an empty list, so callers can
 * pass a view that may not exist. Parents come before their children.
 */
const all = (node: Node | undefined): Node[] => (node?.visible ? [node, ...node.children.flatMap(all)] : []);
const ready = (node: Node) => node instanceof Button && node.touchable && !node.faded;
/**
 * Tags become spaces rather than nothing, so numbers on both sides of a tag stay apart: "5<br>10"
 * reads "5 10", not "510".
 */
const wordsOf = (node: Node) =>
  ['text', 'label', 'html'].map((name) => String(Reflect.get(node, name) ?? '').replace(/<.*?>/g, ' ')).join(' ');
/** What stands there as amounts, and as prices in things. */
const toldIn = (node: Node | undefined) => ({
  amounts: new Set(all(node).flatMap((one) => wordsOf(one).match(/\d[\d.]*[万亿]?/g) ?? [])),
  things: all(node)
    .flatMap((one) => [(Reflect.get(one, 'dataSource') as Partial<Cost> | undefined) ?? {}].flat())
    .filter(({ itemID }) => itemID),
});
type Told = ReturnType<typeof toldIn>;
/**
 * A thing shown with its own id must carry the right cost; a fitting number elsewhere does not
 * help. If thing 7 is shown at 200 and 300 are taken, the answer is false even when "300" stands
 * nearby. Resources have id 0, which toldIn drops from things, so they go by the amounts, written
 * out or as ShowCoinStr shortens them.
 */
function tells({ amounts, things }: Told, { id, amount }: Taken) {
  const named = things.filter(({ itemID }) => itemID === id);
  return named.length ? named.some(({ cost }) => cost === amount) : amounts.has(String(amount)) || amounts.has(ShowCoinStr(amount));
}
const topmost = () => layers.float.children.findLast((view) => view !== stageMgr.shield);

interface Taken {
  /** Of a thing; 0 for resources. */
  id: number;
  /**
   * Summed over all costs of the same kind since the map was last cleared.
   */
  amount: number;
}
/** Notes how much of each resource and thing the server takes. */
function watch(player: Player) {
  const taken = new Map<string, Taken>();
  const spend = player.spend.bind(player);
  player.spend = (...costs) => {
    // A truthy result means that something is lacking: then nothing is noted, and the caller still
    // gets the result unchanged.
    const lacking = spend(...costs);
    for (const cost of lacking ? [] : costs) {
      const id = 'id' in cost ? cost.id : 0;
      // A wealth is turned into its resource type, so a cost given either way adds to the same
      // entry.
      const of = `${id} ${'res' in cost ? cost.res : 'wealth' in cost ? ResTypeEm.GetResType(cost.wealth) : 0}`;
      // Zero costs leave no entry, so a free tap looks like one that takes nothing. Two costs of
      // 30 and 20 of one kind become 50.
      if (cost.cnt) taken.set(of, { id, amount: (taken.get(of)?.amount ?? 0) + cost.cnt });
    }
    return lacking;
  };
  return taken;
}

test('what a button takes is what it tells, also the second and the third time', () => {
  enrich();
  const client = letIn(comer());
  const taken = watch(client.player);
  const paid: string[] = [];
  const wrong: string[] = [];
  const wait = () => client.step(400);
  const tap = (node: Node) => {
    client.tap(node);
    wait();
  };
  for (const [slot, mgr] of windows(client, WINDOWS)) {
    wait();
    const window = topmost();
    // The names are gathered once, before any tap changes the window; the set keeps the repeated
    // buttons of a list to one round.
    for (const name of new Set(
      all(mgr.view)
        .filter(ready)
        .map((one) => one.name),
    ))
      for (let time = 1; time <= TIMES; time++) {
        // The tap before may have closed the window or put another over it, so it is opened
        // afresh.
        if (!mgr.isOpen || topmost() !== window) {
          stageMgr.CloseFloats();
          mgr.TurnOn();
          wait();
        }
        // Of several buttons with one name the second is taken, else the single one. None is left
        // if the window did not open or the button has faded.
        const [first, second = first] = mgr.isOpen ? all(mgr.view).filter((one) => one.name === name && ready(one)) : [];
        if (!second) break;
        // Filled up again each time, so that earlier purchases do not make a later one fail.
        client.player.set(WealthDefine.WT_YB, 100_000);
        taken.clear();
        let told = toldIn(mgr.view);
        try {
          tap(second);
        } catch {
          break; // something lies over it
        }
        const question = topmost();
        // A question matters only if the tap itself took nothing; the price is then read from the
        // question instead of the window.
        const yes = !taken.size && question !== window && question && all(question).find((one) => YES.includes(one.name) && ready(one));
        if (yes) {
          told = toldIn(question);
          tap(yes);
        }
        if (!taken.size) break;
        if (time === 1) paid.push(slot);
        for (const one of taken.values())
          if (!tells(told, one)) wrong.push(`${slot}, ${name}: ${one.amount} of ${one.id || 'a resource'} the ${time}. time`);
      }
  }
  // The second list catches windows where no first tap took anything, which would otherwise pass
  // without having been tested.
  expect([wrong, WINDOWS.filter((slot) => !paid.includes(slot))]).toEqual([[], []]);
});

test('every shop takes what stands on its shelf', () => {
  enrich();
  const client = letIn(comer());
  const taken = watch(client.player);
  // Many rows share a shelf; the map keeps one per type and tab, the last one read.
  const shops = new Map(rows(TblShop).map((tpl) => [`${tpl.type} ${tpl.ptTab}`, tpl]));
  const wrong: string[] = [];
  for (const [shop, { type, ptTab, moneyType }] of shops) {
    stageMgr.CloseFloats();
    client.player.give({ res: moneyType, cnt: 9000 });
    GlobalRef.s_ShopMgr?.OpenType(type, ptTab);
    client.step(400);
    client.settle();
    const shelf = all(topmost()).find((node): node is List => node instanceof List && node.name === 'listItem');
    // The second item, or the first if there is just one: min(1, 0) is 0.
    const cell = shelf?.cell(Math.min(1, shelf.array.length - 1));
    const shown = all(cell).find(({ name }) => name === 'money');
    const price = shown && wordsOf(shown).trim();
    taken.clear();
    client.tap(cell);
    client.step(400);
    client.tap(all(topmost()).find(({ name }) => name === 'btnBuy'));
    // Two kinds taken give "10,20", which matches no single price, and nothing taken gives an
    // empty string, which counts as wrong.
    const paid = [...taken.values()].map(({ amount }) => ShowCoinStr(amount)).join();
    if (!paid || paid !== price) wrong.push(`${shop}: ${paid} for ${price}`);
  }
  expect(wrong).toEqual([]);
});

test('whoever lacks what a button takes is told what, and led to it, before anything is asked of the server', () => {
  enrich();
  const client = letIn(comer());
  const { player } = client;
  const INCENSE = 207_068;
  const press = (view: Node | undefined, name?: string) => {
    client.step(400);
    client.tap(all(view).find((one) => one.name === name));
    client.step(400);
    client.settle();
  };
  for (const [, mgr] of windows(client, ['s_LieMing'])) press(mgr.view, 'btnDivineOne'); // the first is free
  player.set(WealthDefine.WT_JINBI, 0);
  // Spends exactly what he has, so that none is left for the wish.
  player.spend({ id: INCENSE, cnt: player.count(INCENSE) });
  client.settle();
  const buttons: Readonly<Record<string, string>> = { s_LieMing: 'btnDivineOne', s_Ride: 'btnPrac', f_Belief: 'BtnWish' };
  const told = [...windows(client, Object.keys(buttons))].map(([slot, mgr]) => {
    mgr.TurnOn();
    client.settle();
    // Emptied after the window has opened, so that the lines compared below come from the press.
    client.lines.length = 0;
    client.sent();
    press(mgr.view, buttons[slot]);
    const led = GlobalRef.GetWayTip?.isOpen;
    GlobalRef.GetWayTip?.TurnOff();
    return [slot, client.lines.join(), led, client.sent().filter(([cmd]) => ['3.65', '2.138', '2.150'].includes(cmd)).length];
  });
  expect(told).toEqual([
    ['s_LieMing', '铜钱不足', true, 0],
    ['s_Ride', '铜钱不足', true, 0],
    ['f_Belief', '祈福香不足', true, 0],
  ]);
});
