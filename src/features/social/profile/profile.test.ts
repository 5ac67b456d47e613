/*
 * Plays the player's panel with its windows for area, name and titles against the profile server
 * of the stand. A test sets or reads p.state, opens the panel, taps its way through and compares
 * the screen with what was sent. Calling p.sent() also empties the record, so it is often called
 * just to start counting afresh. p.cut breaks the link and restores it, which shows what survives
 * a new login.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { CmdIn } from '#gen/net';
import { device, PlatformInterface, type RoleBase } from '#kit';
import { people } from '#stand/people';
import '#stand/rows/index';
import { TestDevice } from '#test/device';
import { fake, play } from '#test/play';
import '../../home/sound/index.ts';
import { AreaTip } from './AreaTip.ts';
import './index.ts';
import { LayRename } from './LayRename.ts';
import { MgrPlayerInfo } from './MgrPlayerInfo.ts';
import { profile } from './profile.stand.ts';
import { Titles } from './Titles.ts';

// Gives each test a new device, so that saved flags and muted sounds do not pass from one to the
// next.
beforeEach(() => void Object.assign(device, new TestDevice()));

test('only a change is saved, with all that the server keeps beside it', () => {
  const p = play(MgrPlayerInfo.getMe, profile);
  // In 0x1020 the bit for music, 0x20, is set and the one for effects, 0x10, is not. The bit
  // 0x1000 belongs to none of the panel's boxes and must come back untouched.
  p.state.settings = { dwUserConfig: 0x1020, headId: 3, bodyId: 4, autosellconfig: 5 };
  p.sync();
  p.open();
  expect([p.ui.checkEffect.selected, p.ui.checkMusic.selected]).toEqual([false, true]);
  p.sent();
  p.mgr.TurnOff();
  expect(p.sent()).toEqual([]);
  p.step(300);
  p.open();
  p.tap(p.ui.btnArea);
  const { listProvince, listCity } = AreaTip.getMe().ui;
  // Third province, second city: 襄阳, whose row has id 4, the dwTalkConfig expected below.
  p.tap(listProvince.cell(2));
  p.tap(listCity.cell(1));
  expect([p.ui.labProvince.text, p.ui.labCity.text]).toEqual(['湖北', '襄阳']);
  p.sent();
  p.step(500);
  p.tap(p.ui.HideVip);
  p.mgr.changeSetting('headId', 6); // his new portrait is not answered yet
  p.mgr.TurnOff();
  const all = { dwTalkConfig: 4, headId: 6, bodyId: 4, autosellconfig: 5 };
  // The portrait goes out first, with the old word 0x1020. Closing the panel then adds the ticked
  // 0x100, giving 0x1120, and still carries the new portrait.
  expect(p.sent()).toMatchObject([0x1020, 0x1120].map((dwUserConfig) => ['2.27', { ...all, dwUserConfig }]));
});

// A word of 0 means two things: everything is heard as long as he has not chosen, and silence once
// he has. The last check, after the link was cut, shows that the choice is remembered although the
// server still says 0.
test('a new player hears all; whoever unticks both boxes hears nothing, also when he comes back', () => {
  const p = play(MgrPlayerInfo.getMe, profile);
  const { effects, music } = device.sounds;
  const muted = () => [effects.muted, music.muted];
  const before = muted();
  p.open();
  p.tap(p.ui.checkEffect);
  p.tap(p.ui.checkMusic);
  p.mgr.TurnOff();
  p.settle();
  const after = muted();
  p.cut(() => {});
  expect([before, after, muted(), p.state.settings.dwUserConfig]).toEqual([[false, false], [true, true], [true, true], 0]);
});

test('the first new name is free; a bad one is not sent, and a missing card is offered', () => {
  const p = play(MgrPlayerInfo.getMe, profile);
  const panel = LayRename.getMe();
  const openByID = vi.fn();
  fake('TipBuyItm', { openByID });
  p.open();
  p.tap(p.ui.btnRename);
  p.sent();
  const rename = (name: string) => {
    panel.ui.textName.text = name;
    p.tap(panel.ui.btnDone);
    return p.sent().length;
  };
  // Nothing typed; eleven characters, which make 33 bytes; and twenty letters, which fit in 30
  // bytes but are wider than ten Chinese characters.
  expect([rename(''), rename('一二三四五六七八九十百'), rename('W'.repeat(20))]).toEqual([0, 0, 0]);
  vi.spyOn(PlatformInterface.getMe(), 'CheckForbidStr').mockImplementationOnce((text, then) => then(true, text));
  expect([rename('坏'), panel.ui.Free.visible]).toEqual([0, true]);
  // Keeps the verdict of the word check back until the test calls judge, after the window was
  // closed.
  let judge = () => {};
  vi.spyOn(PlatformInterface.getMe(), 'CheckForbidStr').mockImplementationOnce((text, then) => void (judge = () => then(false, text)));
  rename('赵云');
  p.tap(panel.ui.btnCancel);
  judge(); // long after he has thought better of it
  expect(p.sent()).toEqual([]);
  p.step(300);
  p.tap(p.ui.btnRename);
  expect([rename('赵子龙'), p.ui.labName.text, panel.isOpen]).toEqual([1, '赵子龙', false]);
  p.step(300);
  p.tap(p.ui.btnRename);
  // The second change costs a card that he lacks: the request goes out, but is refused, so window
  // and name stay.
  expect([panel.ui.Free.visible, rename('关云长'), panel.isOpen, p.ui.labName.text]).toEqual([false, 1, true, '赵子龙']);
});
test('whoever was renamed as his link broke is not asked again', () => {
  const p = play(MgrPlayerInfo.getMe, profile);
  const panel = LayRename.getMe();
  p.open();
  p.tap(p.ui.btnRename);
  panel.ui.textName.text = '马孟起';
  // The tap falls into the break, so the server renames him but its answer is lost. The window
  // closes because the rename count has grown by the time he is back.
  p.cut(() => p.tap(panel.ui.btnDone));
  p.step(2000);
  expect([p.lines.at(-1), panel.isOpen]).toEqual(['断线前的操作已经完成', false]);
});

test('his place in the arena is asked for when he looks', () => {
  const p = play(MgrPlayerInfo.getMe, profile);
  const askState = vi.fn();
  fake('s_RaceMgr', { askState });
  p.open();
  expect([askState.mock.calls.length, p.ui.labArenaRank.text]).toEqual([1, '无']);
  fake('s_RaceMgr', { askState, RaceInfo: { rankindex: 81 } as CmdIn['16.7'] });
  // The message is empty, since it only makes the panel redraw; the rank is read from s_RaceMgr.
  p.push('16.7', {});
  expect(p.ui.labArenaRank.text).toBe('81');
});

test('the player bears his title on his figure, and another one at once', () => {
  const p = play(MgrPlayerInfo.getMe, profile);
  p.open();
  const borne = () => {
    const [figure] = p.ui.boxModel.children as RoleBase[];
    return [figure?.m_OnHead.titleIcon?.resID, p.ui.imgTitle.skin];
  };
  expect(borne()).toEqual([undefined, '']);
  p.push('13.2', { titleId: 2 });
  // Both the figure's title and the picture on the panel have to change without the panel being
  // opened again.
  expect(borne()).toEqual(Array(2).fill('icon/title_百战之将.png'));
});

test('a title that he has is put on, taken off and put on again; one that he has not leads to where he wins it', () => {
  const p = play(MgrPlayerInfo.getMe, profile);
  const crowd = p.player.me.of(people);
  // Makes titles 1 to 3 his own and leaves the fourth missing; p.enter then lets the client learn
  // of it.
  vi.spyOn(crowd, 'earned', 'get').mockReturnValue(3);
  p.enter();
  p.open();
  p.tap(p.ui.btnTitle);
  const titles = Titles.getMe().ui.listTitle;
  const shown = () => titles.array.slice(0, 4).map(({ act, wear }) => [act, wear]);
  const [owned, worn, missing] = [
    [true, false],
    [true, true],
    [false, false],
  ];
  expect(shown()).toEqual([owned, owned, worn, missing]);
  p.tap(titles.cell(0)?.ui.btnWear);
  // Putting on the first takes off the third, and the rows keep their places, as wearing plays no
  // part in the sorting.
  expect([shown(), crowd.title]).toEqual([[worn, owned, owned, missing], 1]);
  p.tap(titles.cell(0)?.ui.btnWear);
  p.enter(); // he is told of none that he wears
  expect([shown(), crowd.title]).toEqual([[owned, owned, owned, missing], 0]);
  p.tap(titles.cell(2)?.ui.btnWear);
  expect(crowd.title).toBe(3);
});
