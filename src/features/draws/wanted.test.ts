import { expect, test } from 'vitest';
import '#stand/rows/index';
import { Draws, type EntityCard, LayGotItm, LT } from '#kit';
import { play } from '#test/play';
import { chosen } from './chosen/chosen.stand.ts';
import { MgrChooseSummon } from './chosen/MgrChooseSummon.ts';
import './chosen/index.ts';
import { HeroBag, heroOf } from './HeroBag.ts';
import { MgrYYChoseAc } from './yinyang/MgrYYChoseAc.ts';
import './yinyang/index.ts';
import { yinyang } from './yinyang/yinyang.stand.ts';

type Window = MgrChooseSummon | MgrYYChoseAc;
test.each<[string, () => Window, typeof chosen, { token: number; pool: number; camps: number; ten: number }]>([
  ['any camp', MgrChooseSummon.getMe, chosen, { token: 207_015, pool: 49, camps: 4, ten: 2800 }],
  ['yin and yang', MgrYYChoseAc.getMe, yinyang, { token: 207_014, pool: 99, camps: 2, ten: 3000 }],
])(
  'of %s: nobody is drawn unnamed; each draw brings him nearer, until he is sure to come',
  (_, window, server, { token, pool, camps, ten }) => {
    const p = play(window, server);
    const bag = HeroBag.getMe();
    p.player.give({ id: token, cnt: 10 });
    p.open();
    p.step(500);
    const { ui } = p;
    const tip = () => String(ui.htmlTip.html).replace(/<[^>]*>/g, '');
    const draw = (button: typeof ui.btnOne) => {
      p.tap(button);
      p.step(500);
      LayGotItm.getMe().TurnOff();
      p.step(500);
    };
    // Ten draws are tapped before a hero is named: the window only answers with a message, and the
    // free draw is still there.
    p.tap(ui.btnTen);
    expect([p.lines.at(-1), tip(), ui.labFree.visible]).toEqual([LT('请先选择英雄#101060'), LT('请选择心仪的英雄'), true]);

    // Names the hero in cell n of the bag and returns his name, through whichever of the two
    // buttons shows: add at first, change later.
    const choose = (n: number) => {
      p.tap(ui.btnAdd.visible ? ui.btnAdd : ui.btnChange);
      p.step(500);
      p.tap(bag.ui.listFmt.cell(n));
      p.tap(bag.ui.btnSure);
      p.step(500);
      return (bag.ui.listFmt.array[n]!.of as EntityCard).Name;
    };
    const name = choose(0);
    expect(bag.ui.tabType.items.slice(1).filter((tab) => tab.visible).length).toBe(camps);

    // The first draw is the free one, so all 10 tokens stay and the counter reads 1. The ten that
    // follow use up the tokens and bring it to 11.
    draw(ui.btnOne);
    expect([p.player.count(token), ui.labFree.visible, ui.labPro.text, ui.imgTip.visible]).toEqual([10, false, '1/10', false]);
    draw(ui.btnTen);
    expect([p.player.count(token), ui.labPro.text, ui.imgTip.visible]).toEqual([0, '11/10', true]);
    expect(ui.boxCost10.dataSource).toEqual({ coinType: 2, cost: ten });

    const { after } = p.mgr.aim.heroes()[0]!;
    const other = choose(1);
    p.player.give({ id: token, cnt: 10 });
    p.settle();
    const { last } = Draws.getMe();
    const [type = 0] = last.keys();
    // Repeating the last draw must send the hero named now, not the one it was first made with.
    Draws.getMe().again(type, true);
    expect(heroOf({ item: last.get(type)?.more.herocardid ?? 0, after })?.Name).toBe(other);
    p.step(500);
    LayGotItm.getMe().TurnOff();
    // The first hero is named again, since the tips below are checked against his name.
    choose(0);

    // The server tells how many draws have been made. With a promise after 80, 75 leaves 5 to go,
    // and 80 makes the next draw certain.
    const told = (oainstime: number) => {
      p.push('3.64', { infos: [{ choukatype: pool, oainstime }] });
      return tip();
    };
    expect([told(after - 5), told(after)]).toEqual([`剩余：5次必得【${name}】`, `下次招募必得【${name}】`]);
  },
);
