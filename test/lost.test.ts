/*
 * Breaks the link during a tap that costs or brings something, and checks what came of it. Every
 * window in DEEDS goes through two parts: the tap inside `client.cut`, followed by the return, and
 * then a second tap in the window opened anew. The first part gives `done`, `again` and `told`,
 * the second `answers`. Calls and lines are cleared in between, so a count belongs to one part
 * only.
 */
import { expect, test, vi } from 'vitest';
import { GlobalRef, LayGotItm, layers, stageMgr } from '#kit';
import { Button } from '../src/engine/controls.ts';
import type { Node } from '../src/engine/node.ts';
import { comer, letIn, windows } from './game.ts';

/** What costs or brings something, one of each kind: shops, draws, claims, fights, upgrades, guilds. */
const DEEDS: Readonly<Record<string, string>> = {
  s_GoldMgr: 'btnGet',
  s_Salable: 'btnDfree',
  s_WSjisi: 'btnBuy',
  s_HappyShop: 'btnOper',
  a_fateTrea: 'Btn_one',
  MgrFashionRecome: 'btn10',
  s_MBoss: 'btnPlusChlg',
  MgrTotLogonPrize: 'btnDone',
  sys_guide: 'btnBuy',
  s_KingRoad: 'btnGetLevRwd',
  s_RaceMgr: 'btnGetItem',
  s_WCStepRwd: 'btnGet',
  s_VBoss: 'btnKil',
  s_BeastFight: 'btnTen',
  s_Grab: 'btnBuyTime',
  s_ClanSkill: 'btnUP',
  s_LordContrl: 'btnUp',
  s_CombineMgr: 'btnCom',
  s_ClanBoss: 'btnBuff',
  PanelClanDonate: 'btnCon',
  f_Belief: 'BtnWish',
};
/** What he would read if it had come to nothing. */
const NOTHING = '没有完成';
const YES = ['btnConfirm', 'btnDone', 'btnBuy'];

/**
 * A hidden node takes its whole branch out, even children that are visible themselves.
 */
const all = (node: Node): Node[] => (node.visible ? [node, ...node.children.flatMap(all)] : []);
const ready = (name: string) => (node: Node) => node.name === name && node instanceof Button && node.touchable && !node.faded;
const words = (node: Node) => all(node).map((one) => Reflect.get(one, 'text') ?? Reflect.get(one, 'label') ?? Reflect.get(one, 'html'));
/**
 * The last child lies on top; the shield is passed over because it is no window.
 */
const topmost = () => layers.float.children.findLast((view) => view !== stageMgr.shield);

test('what a tap has asked for as the link broke is done once, told after the return, and can be asked for again', () => {
  const client = letIn(comer());
  const [spend, ...gain] = (['spend', 'give', 'win'] as const).map((deed) => vi.spyOn(client.player, deed));
  const seen: Record<string, unknown> = {};
  for (const [slot, mgr] of windows(client, Object.keys(DEEDS))) {
    const is = ready(DEEDS[slot]!);
    const tap = () => {
      client.step(500);
      const window = topmost();
      client.tap(all(mgr.view!).find(is));
      client.step(500);
      // A different window on top after the tap is taken for a question, and the first button of
      // YES that is ready there is tapped. If nothing new came up, there is nothing to confirm.
      const yes = topmost() !== window && YES.flatMap((name) => all(topmost()!).find(ready(name)) ?? [])[0];
      if (yes) client.tap(yes);
    };
    for (const deed of [spend, ...gain]) deed?.mockClear();
    client.lines.length = 0;
    client.cut(tap);
    const done = [spend, ...gain].some((deed) => deed?.mock.calls.length);
    // Cleared only after `done` was read, so that `again` counts what is spent after the return: 0
    // means that he did not pay twice.
    spend?.mockClear();
    client.settle();
    client.step(2000);
    const popups = [GlobalRef.LayGotEasy, LayGotItm.getMe()];
    const told = client.lines.some((line) => !line.includes(NOTHING)) || popups.some((popup) => popup?.isOpen);
    const again = spend?.mock.calls.length;
    // Left open, they would lie on top in the next round.
    for (const popup of popups) popup?.TurnOff();
    mgr.TurnOn();
    client.settle();
    client.sent();
    client.lines.length = 0;
    const looks = words(mgr.view!);
    if (all(mgr.view!).some(is)) tap();
    // A button that is gone or no longer ready is an answer too, as after a claim. Otherwise the
    // tap must send something, bring a line or change the words in the window.
    const answers = !all(mgr.view!).some(is) || client.sent().length + client.lines.length > 0 || `${words(mgr.view!)}` !== `${looks}`;
    seen[slot] = { done, again, told, answers };
  }
  expect(seen).toEqual(Object.fromEntries(Object.keys(DEEDS).map((slot) => [slot, { done: true, again: 0, told: true, answers: true }])));
});
