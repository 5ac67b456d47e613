/*
 * Plays the ranking windows against the stand server and checks what they show. Answers come
 * either from that server or from push, which lets a test send a board that was not asked for, or
 * one with gaps. Windows are shared through getMe, so a test reaches a second window opened by the
 * first.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { TplLadderRot } from '#gen/tables';
import { CRedDot, FeatureUtils, RankEm, RankWindow } from '#kit';
import { people } from '#stand/people';
import '#stand/rankings';
import { sample } from '#stand/pack';
import { rankings } from '#stand/rankings';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import '../../gear/worn/index.ts';
import '../players/index.ts';
import { MgrCardInfo } from '../players/MgrCardInfo.ts';
import { MgrRankReward, TipsRankDetail } from './Achievements.ts';
import { CrossServer } from './CrossServer.ts';
import './index.ts';
import { MgrRankShow } from './MgrRankShow.ts';
import { NewCardRankList } from './NewCardRankList.ts';
import { achievements } from './rankings.stand.ts';

// Renewed before each test, because one of them replaces it with a spy to see whose details are
// asked for.
beforeEach(() => fake('s_SomeMgr', { ToPlatName: (name) => name, QueryTarDetail: () => {} }));
/**
 * Opens play on the ranking window with the achievements feature. The state of rankings is
 * requested for its effect alone; the result is not used.
 */
function boards() {
  const p = play(MgrRankShow.getMe, achievements);
  p.player.me.of(rankings);
  return p;
}

test('an answer fills only the board that it belongs to, and the player is found by his id', () => {
  const p = boards();
  const { Only64ID: guid } = { Only64ID: p.player.me.who.onlyId };
  p.open(() => p.mgr.OnByMain(1));
  const power = p.ui.listRank.array.length;
  expect(power).toBeGreaterThan(50);
  // Belongs to the level board while power is shown, so it may be stored but must not change the
  // list.
  p.push('16.2', {
    _type: RankEm.RankEm_Lev,
    retmsgValid: true,
    info: [
      { guid: 5, szName: '主公' },
      { guid, szName: '主公', dwValue: 7 },
    ],
  });
  // A tower board sent this way is dropped altogether, as that one comes from the tower manager.
  p.push('16.2', { _type: RankEm.RankEm_WuJing, retmsgValid: true, info: [] });
  expect(p.ui.listRank.array.length).toBe(power);
  p.tap(p.ui.tabRank1.items[2]);
  // Sent again, because choosing the tab has asked the server for the same board, and the last
  // answer stored is the one drawn.
  p.push('16.2', {
    _type: RankEm.RankEm_Lev,
    retmsgValid: true,
    info: [
      { guid: 5, szName: '主公' },
      { guid, szName: '主公', dwValue: 7 },
    ],
  });
  p.step();
  // The player is second by his id, although both entries carry the same name.
  expect([p.ui.listRank.array.length, p.ui.labRank.text, p.ui.labVal.text]).toEqual([2, '2', '7级']);
  p.mgr.OnByMain(2);
  p.settle();
  expect([p.ui.boxThree.visible, p.ui.listRank5.array[0]?.cardInfo?.itemid]).toEqual([false, expect.any(Number)]);
  p.tap(p.ui.listRank5.cell(1)?.ui.card);
  // Tapping the card asks for the hero of that entry, and the answer opens the card window with
  // the power the board had listed.
  expect(MgrCardInfo.getMe().ui.labCP.text).toBe(String(p.ui.listRank5.array[1]?.dwValue));
});

test('what the server has reached is claimed once, one by one or together, and its dots go out', () => {
  const p = boards();
  const window = MgrRankReward.getMe();
  p.open(() => p.mgr.OnByMain(1));
  expect([CRedDot.tipType('RedEm_PH_1'), p.ui.imgTipCP.visible]).toEqual([true, true]);
  p.tap(p.ui.btnReward);
  const first = window.ui.listRank.cell(0)?.ui;
  p.cut(() => p.tap(first?.scaBtnLook));
  p.settle();
  expect(TipsRankDetail.getMe().ui.listRank.array.length).toBeGreaterThan(1);
  TipsRankDetail.getMe().TurnOff();
  p.step(300);
  window.claim(1);
  p.settle();
  // Claimed ids are turned negative, so -1 at the end shows both that milestone 1 is claimed and
  // that it moved last.
  expect(window.ui.listRank.array.map(({ tpl, got }) => tpl.id * (got ? -1 : 1)).at(-1)).toBe(-1);
  p.tap(window.ui.btnDone);
  // The button claims for the open type only: the power dot goes out, while the level dot stays
  // because its milestones are of another type.
  expect([p.ui.imgTipCP.visible, p.ui.imgTipLevel.visible, window.ui.btnDone.disabled]).toEqual([false, true, true]);
});

test('whoever stands above a board tells about himself, also where it calls him otherwise', () => {
  const p = boards();
  const QueryTarDetail = vi.fn();
  fake('s_SomeMgr', { ToPlatName: (name) => name, QueryTarDetail });
  p.open(() => p.mgr.OnByIdx(RankEm.RankEm_Client_Jingji));
  // Arena entries carry onlyid and name, where the other boards have guid and szName.
  p.push('16.10', { infos: [{ onlyid: 7, name: '关平' }] });
  p.step();
  p.tap(p.ui.box0);
  expect(QueryTarDetail.mock.lastCall?.[0]).toBe(7);
  const figure = vi.spyOn(FeatureUtils, 'getCosUIModel');
  p.tap(p.ui.tabRank1.items[0]);
  // Forgets the figures drawn while switching tabs, so that only those from the next answer are
  // counted.
  figure.mockClear();
  p.push('16.2', { _type: RankEm.RankEm_ZhanLi, retmsgValid: true, info: [{ guid: 8, szName: '貂蝉', headId: 1003 }] });
  p.step();
  expect(figure.mock.calls.map(([look]) => look)).toEqual([1003]); // without a word on his looks, as his face shows him
});

test('boards of all servers keep their names apart', () => {
  const p = boards();
  const cross = CrossServer.getMe();
  const [best] = p.player.me.of(people).others;
  p.open(() => cross.openWithIndex(0));
  // The guild list is filled, yet none of its names matches a guild of the player, so he is not
  // ranked.
  expect([cross.ui.listRank.array.length > 5, cross.ui.labRank.text]).toEqual([true, '未上榜']);
  p.tap(cross.ui.tabRank2.items[1]);
  expect(cross.ui.ListScore.cell(0)?.ui.name.text).toBe(best!.name);
  sample(TplLadderRot, { rank: 500, id: 8999, name: '西凉骑', head: '0', sex: 1 }); // a robot with the head of his sex
  p.tap(cross.ui.tabRank2.items[2]);
  // One entry is known by botid alone and one is empty; the empty one must show as vacant, without
  // an icon.
  p.push('31.86', { simpleranks: [{ botid: 8999 }, {}] });
  p.step();
  const shown = [0, 1].map((n) => cross.ui.ListScore.cell(n)!.ui);
  expect(shown.map(({ name, icon }) => [name.text, icon.visible])).toEqual([
    ['西凉骑', true],
    ['虚位以待', false],
  ]);
  expect(shown[0]?.icon.skin).toMatch(/./);
});

test('beside the board of the hero trial stands how far the player has come in that', () => {
  const p = boards();
  const open = vi.spyOn(RankWindow.getMe(), 'open');
  // Differs from the 5 pushed next, so the test fails if the floor is taken from this manager
  // instead.
  fake('s_WuJingMgr', { topFloor: 2 });
  // Pushed before the board is asked for, since the own line is put together when the answer
  // arrives.
  p.push('28.107', { nIndex: 5 });
  NewCardRankList.getMe().TurnOn();
  p.settle();
  const { own, entries } = open.mock.lastCall![0];
  expect([own.val, entries[0]?.text, entries[0]?.more]).toEqual([
    '5层',
    expect.stringMatching(/^\d+层$/),
    expect.stringMatching(/^\d+级 战力：\d/),
  ]);
});
