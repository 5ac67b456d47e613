import { expect, test } from 'vitest';
import { layers, ResTypeEm, ShowCoinStr, stageMgr, WealthDefine } from '#kit';
import type { Player } from '#stand/player';
import { Button } from '../src/engine/controls.ts';
import type { Node } from '../src/engine/node.ts';
import { comer, letIn, windows } from './game.ts';

/** Windows whose buttons take something; which ones do, is found by tapping all. */
const WINDOWS = `s_WSjisi s_MBoss s_VBoss s_ClanBoss PanelClanJoinReq PanelClanDonate s_ClanSkill s_CardBagMgr
  s_LordFrame s_Ride s_LieMing s_HappyShop s_VipMgr s_GoldMgr s_Grab m_TowerNav`.split(/\s+/);
/** How a player agrees. */
const YES = ['btnConfirm', 'btnDone', 'btnBuy'];
const TIMES = 3;

const all = (node: Node): Node[] => (node.visible ? [node, ...node.children.flatMap(all)] : []);
const ready = (node: Node) => node instanceof Button && node.touchable && !node.faded;
const wordsOf = (node: Node) =>
  ['text', 'label', 'html'].map((name) => String(Reflect.get(node, name) ?? '').replace(/<.*?>/g, ' ')).join(' ');
const amountsIn = (node: Node) => new Set(all(node).flatMap((one) => wordsOf(one).match(/\d[\d.]*[万亿]?/g) ?? []));
const topmost = () => layers.float.children.findLast((view) => view !== stageMgr.shield);

/** Notes how much of each resource the server takes. */
function watch(player: Player) {
  const taken = new Map<number, number>();
  const spend = player.spend.bind(player);
  player.spend = (...costs) => {
    const lacking = spend(...costs);
    for (const cost of lacking ? [] : costs) {
      const res = 'res' in cost ? cost.res : 'wealth' in cost ? ResTypeEm.GetResType(cost.wealth) : 0;
      if (res && cost.cnt) taken.set(res, (taken.get(res) ?? 0) + cost.cnt);
    }
    return lacking;
  };
  return taken;
}

test('what a button takes is what it tells, also the second and the third time', () => {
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
    for (const name of new Set(
      all(mgr.view!)
        .filter(ready)
        .map((one) => one.name),
    ))
      for (let time = 1; time <= TIMES; time++) {
        if (!mgr.isOpen || topmost() !== window) {
          stageMgr.CloseFloats();
          mgr.TurnOn();
          wait();
        }
        const [first, second = first] = mgr.isOpen ? all(mgr.view!).filter((one) => one.name === name && ready(one)) : [];
        if (!second) break;
        client.player.set(WealthDefine.WT_YB, 100_000);
        taken.clear();
        let told = amountsIn(mgr.view!);
        try {
          tap(second);
        } catch {
          break; // something lies over it
        }
        const question = topmost();
        const yes = !taken.size && question !== window && question && all(question).find((one) => YES.includes(one.name) && ready(one));
        if (yes) {
          told = amountsIn(question);
          tap(yes);
        }
        if (!taken.size) break;
        if (time === 1) paid.push(slot);
        for (const amount of taken.values())
          if (!told.has(String(amount)) && !told.has(ShowCoinStr(amount))) wrong.push(`${slot}, ${name}: ${amount} the ${time}. time`);
      }
  }
  expect([wrong, WINDOWS.filter((slot) => !paid.includes(slot))]).toEqual([[], []]);
});
