import { expect, test } from 'vitest';
import '#stand/rows/index';
import { CRedDot, GlobalData, GlobalID, TipBox, TipItm } from '#kit';
import { people } from '#stand/people';
import { play } from '#test/play';
import { flowers } from './flowers.stand.ts';
import { FlowerTip, MgrFlower, PanelRosePal } from './MgrFlower.ts';
import './index.ts';

test('flowers go to whoever has that id, and to nobody else', () => {
  const p = play(PanelRosePal.getMe, flowers);
  const tip = FlowerTip.getMe();
  const answers: unknown[] = [];
  const friend = p.player.me.of(people).others[0]!;
  const name = friend.name.replace('s1.', '');
  TipBox.STip = (words) => void answers.push(String(words)) as never;
  MgrFlower.getMe();
  p.open();
  // Gives back the last line shown. A refused id leaves the tip closed, so its button is tapped
  // just when the tip did open.
  const give = (id: string) => {
    p.ui.inputWords.text = id;
    p.tap(p.ui.btnDone);
    p.step(500);
    if (tip.isOpen) p.tap(tip.ui.btnDone);
    p.step(500);
    return p.lines.at(-1);
  };
  expect([give(''), give('12')]).toEqual(['请输入玩家编号', '该玩家不存在']);
  p.cut(() => give(String(friend.onlyId)));
  p.settle();
  expect(p.lines.at(-1)).toBe('鲜花已送出');
  p.push('10.2', {
    btType: 0,
    friendlist: [
      { szName: 's1.甲', dwOnlyId: 7 },
      { szName: friend.name, dwOnlyId: friend.onlyId },
    ],
  });
  p.step(100);
  p.tap(p.ui.listFriend.cell(1)?.ui.btnAdd);
  expect(tip.ui.labName.text).toBe(`送给 ${name}`);
  expect([p.state.sent, answers[0]]).toEqual([1, `${name}送给您1朵鲜花，您的魅力值增加1点`]);
  tip.TurnOff();
  // Spends the whole count, whatever it is, so that the next gift must fail for want of flowers.
  p.player.spend({ id: GlobalID.getVal(403), cnt: p.player.count(GlobalID.getVal(403)) });
  p.step(500);
  // The properties are worked out in order, so given is read after the attempt and shows that
  // nothing more was sent.
  expect({ said: give(String(friend.onlyId)), given: p.state.sent }).toEqual({ said: '鲜花不足', given: 1 });
});

test('one gift is done before the next one goes out, to whomever', () => {
  const p = play(PanelRosePal.getMe, flowers);
  const tip = FlowerTip.getMe();
  const [first, second] = p.player.me.of(people).others;
  TipBox.STip = () => undefined as never;
  p.open();
  const give = ({ onlyId }: typeof first & object) => {
    p.mgr.choose({ dwOnlyId: onlyId, szName: '' });
    p.step(500);
    p.tap(tip.ui.btnDone);
    p.step(500);
  };
  p.slowly(() => {
    give(first!);
    give(second!); // while the first is looked for
  });
  p.step();
  p.slowly(() => p.tap(tip.ui.btnDone)); // and while his flower is on its way
  // Both tries were turned away with the same words. Neither is queued: once things settle one
  // gift has gone out, and the second needs a tap of its own.
  expect([p.lines, tip.isOpen, p.state.sent]).toEqual([['网络不稳定，请稍候', '网络不稳定，请稍候'], true, 0]);
  p.settle();
  expect(p.state.sent).toBe(1);
  p.tap(tip.ui.btnDone);
  p.settle();
  expect([p.state.sent, tip.isOpen]).toEqual([2, false]);
});

test('a flower in the bag leads to the friends, and calls from the icon of the festival while there are some and they are sent', () => {
  const p = play(TipItm.getIns, flowers);
  const flower = GlobalData.GetBag.getItemByBaseId(GlobalID.getVal(403))!;
  p.open(() => p.mgr.open(flower));
  p.step(400);
  p.tap(p.ui.btnUse);
  expect([PanelRosePal.getMe().isOpen, CRedDot.tipType('RedEm_Fest')]).toEqual([true, true]);
  const calls = () => {
    p.sync();
    p.settle();
    return CRedDot.tipType('RedEm_Fest');
  };
  p.player.spend({ id: GlobalID.getVal(403), cnt: 9 });
  expect(calls()).toBe(false);
  p.player.give({ id: GlobalID.getVal(403), cnt: 1 });
  expect(calls()).toBe(true);
  // One flower is still in the bag here, so it is the empty list that silences the icon.
  p.push('28.91', { infos: [] });
  expect(CRedDot.tipType('RedEm_Fest')).toBe(false);
});
