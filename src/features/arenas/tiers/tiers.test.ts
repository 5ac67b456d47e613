/*
 * Plays the tier screens against `tierServer` and checks what the player reads and what is sent.
 * Most tests open one manager through `play`; the one about results runs a whole `campaign`, as it
 * has to pass through the battlefield. Time moves only by `step`, `run` and `settle`, so waits and
 * countdowns are part of what is tested.
 */
import { expect, test, vi } from 'vitest';
import { ActionID, GlobalData, GlobalRef, set, TipBox, WealthDefine } from '#kit';
import { campaign } from '#test/campaign';
import { fake, play } from '#test/play';
import '#stand/rows/index';
import { fights } from '#stand/fights';
import { makeAll } from '../../../frame/GlobalRef.ts';
import { listen } from '../../../frame/hub.ts';
import { LayCFFRet } from './LayCFFRet.ts';
import { LayChaoFanMatch } from './LayChaoFanMatch.ts';
import { LayChaoFanSeasonInfo } from './LayChaoFanSeasonInfo.ts';
import './index.ts';
import { tierByPoints } from './levels.ts';
import { MgrChaoFan } from './MgrChaoFan.ts';
import { PanelKRChlgRcd } from './PanelKRChlgRcd.ts';
import { PanelKRChlgRcdDetail } from './PanelKRChlgRcdDetail.ts';
import { PanelKRTopPlayer } from './PanelKRTopPlayer.ts';
import { SeasonTip } from './Seasons.ts';
import { tierServer } from './tiers.stand.ts';

const open = { FunOK: () => true, LayCanOpen: () => true };

// Tier 3 begins at 200 points, so 299 reads 99/100. With 300 the tier is full: the player stays on
// it, and the line about the deciding series appears.
test.each([
  [0, 1, '0/100', false],
  [299, 3, '99/100', false],
  [300, 3, '100/100', true],
])('%i points on tier %i', (points, tier, shown, decides) => {
  fake('s_FOpen', open);
  const p = play(MgrChaoFan.getMe, tierServer);
  set(p.state, { points, tier });
  p.open();
  // `tierByPoints` counts only tiers that are filled, so 299 points give 2 although the player is
  // on tier 3. With 0 points it falls back to tier 1, hence the `Math.max`.
  expect([p.ui.labPoints.text, p.ui.labUpLevDesc.visible, tierByPoints(points)?.id]).toEqual([
    shown,
    decides,
    Math.max(1, Math.floor(points / 100)),
  ]);
});

test('the reward for reaching a tier is claimed once, and the next one waits for its tier', () => {
  fake('s_FOpen', open);
  const p = play(MgrChaoFan.getMe, tierServer);
  p.open();
  const { btnGetLevRwd: button } = p.ui;
  // A new ladder starts on tier 1, which has a prize, so the button can be used at once. The next
  // prize belongs to tier 4.
  expect([button.label, button.disabled]).toEqual(['领取', false]);
  p.tap(button);
  expect([p.state.firstPrize, button.label, button.disabled]).toEqual([1, '未达成', true]);
});

// One absence is shorter and one longer than the 65 seconds in which the fight begins by itself.
test.each([5, 90])('an opponent waits while the window is closed for %i seconds', (away) => {
  fake('s_FOpen', open);
  const p = play(LayChaoFanMatch.getMe, tierServer);
  p.open();
  const { btnFindTarget: button } = p.ui;
  fake('s_HandleFight', { ParseFightMsg: vi.fn() });
  p.tap(button);
  p.push('2.6', { maincmd: 31, subcmd: 72, code: 14 }); // a server that was restarted knows of no opponent
  expect(button.label).toBe('匹配对手');
  p.tap(button);
  expect([button.label, p.ui.boxFightCD.visible]).toEqual(['立即挑战', true]);
  p.mgr.TurnOff();
  for (let s = 0; s < away; s++) p.step(1000);
  // An `eType` of 2 is the challenge. The countdown must not start a fight while the window is
  // closed.
  expect(p.sent().filter(([, body]) => (body as { eType?: number }).eType === 2)).toEqual([]);
  p.open();
  expect(button.label).toBe('立即挑战');
  // Once the window is open again the waiting opponent is fought without a tap, and exactly once.
  for (let s = 0; s < 65; s++) p.step(1000);
  expect(p.sent().filter(([, body]) => (body as { eType?: number }).eType === 2)).toHaveLength(1);
});

test('who was fought as the link broke is not offered once more', () => {
  fake('s_FOpen', open);
  const p = play(LayChaoFanMatch.getMe, tierServer);
  makeAll();
  p.open();
  const { btnFindTarget: button, boxLeft } = p.ui;
  p.push('7.1', { teams: [{ infos: [{ cardonlyid: 1 }], fightscore: 77 }] }); // he has arranged his line-up from here
  expect(boxLeft.dataSource?.cp).toBe(77);
  p.tap(button);
  // The first tap found the opponent, this one challenges him while the link is down.
  p.cut(() => p.tap(button));
  p.settle();
  // The used attempt shows that the server did hold the fight and has dropped the opponent, so the
  // button has to offer a new search.
  expect([button.label, p.state.tries.used]).toEqual(['匹配对手', 1]);
});

// Each row is the standing before a won fight. The first completes a series with its second
// victory. The second opens a series: one of three fights is done, so two remain and one victory
// is enough. In the third, 1335 + 25 makes 1360, which is 260 above the 1100 of the last tier.
test.each([
  ['the next tier', { points: 100, tier: 1, series: { played: 1, won: 1 } }, { labLastLev: '青铜三段', labNewLev: '青铜二段' }],
  ['how many victories it still takes', { points: 300, tier: 3 }, { labSeries: '升段赛还有2场，1胜即可升段', labAddPoints: '' }],
  ['points above the last tier', { points: 1335, tier: 11 }, { labTopPoints: '260', labTotalPoints: '1360' }],
])('after the fight the player reads, in front of the ladder: %s', (_, before, read) => {
  const b = campaign();
  const server = b.state.me.of(tierServer);
  const match = LayChaoFanMatch.getMe();
  makeAll();
  b.push('2.47');
  fake('s_FOpen', open);
  set(server, before);
  // The rows above hold only for a victory, so the outcome is fixed.
  b.state.me.of(fights).won = true;
  match.TurnOn();
  b.tap(match.ui.btnFindTarget);
  b.tap(match.ui.btnFindTarget);
  b.run(200);
  expect([GlobalRef.s_KingRoadField?.isOpen, match.isOpen]).toEqual([true, false]);
  // Ends the playback, upon which the field goes back to the ladder and `tellResult` shows the
  // result.
  GlobalRef.s_KingRoadField?.CheckPlayEnd();
  b.settle();
  const { ui } = LayCFFRet.getMe();
  const words = (name: string) => {
    const label = ui[name as 'labLastLev' | 'labSeries'];
    // A hidden label gives false, which differs even from an expected empty text, so each label
    // read must also be visible. Tags are stripped from rich text to compare the words alone.
    return label.shown() && ('html' in label ? label.source.replace(/<.*?>/g, '') : label.text);
  };
  expect([GlobalRef.s_KingRoad?.isOpen, Object.keys(read).map(words)]).toEqual([true, Object.values(read)]);
  const season = LayChaoFanSeasonInfo.getMe();
  season.ShowRstTar();
  b.settle();
  expect([season.ui.labLev.text, season.ui.labTopLev.text]).toEqual(Array(2).fill(MgrChaoFan.getMe().ui.RankName.text));
});

test('a match is bought once, also while he still waits for the best of a season', () => {
  fake('s_FOpen', open);
  const p = play(MgrChaoFan.getMe, tierServer);
  const asked = vi.spyOn(TipBox, 'STip');
  // Enough for several purchases at 20, 40 and so on, so a lack of money cannot be why only one is
  // sent.
  p.player.set(WealthDefine.WT_YB, 1000);
  p.open();
  p.sent();
  p.slowly(() => {
    p.tap(p.ui.btnSeasonTop);
    PanelKRTopPlayer.getMe().TurnOff();
    p.step(500);
    for (const _ of ['once', 'once more']) {
      p.tap(p.ui.btnBuyChlgT);
      p.step(400);
      p.tap(asked.mock.results.at(-1)?.value.ui.btnConfirm);
      // This answers the question about the best of a season. It must not pass for the answer to
      // the purchase and let the second tap through.
      p.push('31.80', { infos: [] });
      p.step(350);
    }
  });
  expect(p.sent().filter(([, body]) => (body as { eType?: number }).eType === 3)).toHaveLength(1);
});

test('what stands below a season is of that season, however fast it is chosen', () => {
  fake('s_FOpen', open);
  const p = play(MgrChaoFan.getMe, tierServer);
  p.open();
  // With season 8 running, the panel starts at the seventh, the last one that has ended.
  p.push('31.72', { seasonIndex: 8 });
  p.tap(p.ui.btnSeasonTop);
  const { ui } = PanelKRTopPlayer.getMe();
  expect([ui.btnSeason.label, ui.boxTop2.dataSource?.title]).toEqual(['第七赛季', expect.any(Number)]);
  p.sent();
  p.doubleTap(ui.btnPreSeason);
  // Two quick taps go back two seasons, from 7 to 5, and the last request has to name the season
  // on the label.
  expect([ui.btnSeason.label, p.sent().at(-1)]).toEqual(['第五赛季', ['31.71', expect.objectContaining({ eType: 9, parm: 5 })]]);
  p.tap(ui.btnSeason);
  p.step(500);
  p.tap(SeasonTip.getMe().ui.listSeason.cell(6));
  expect(ui.btnSeason.label).toBe('第二赛季');
});

test('a shared season leads to its player, and the next one has to wait', () => {
  fake('s_FOpen', open);
  const p = play(MgrChaoFan.getMe, tierServer);
  const season = LayChaoFanSeasonInfo.getMe();
  const said: string[] = [];
  const end = listen('putNInChat', ({ notice }: never) => said.push((notice as { szChatMsg: { source: string } }).szChatMsg.source));
  const share = () => {
    p.step(500);
    p.tap(season.ui.btnShare);
    p.tap(season.ui.btnShare2);
  };
  p.open();
  p.tap(p.ui.btnSeasonRst);
  share();
  share();
  // The second attempt puts nothing in the chat and only gives the notice about waiting. The link
  // carries the action id and the player's id, which is what the action for a shared season reads
  // as `value`.
  expect([said.length, said[0]?.includes(`${ActionID.SharedSeason}?${GlobalData.Only64ID}`)]).toEqual([1, true]);
  expect(p.lines).toEqual(['分享成功', '分享过于频繁，请等待60秒']);
  season.TurnOff();
  p.step(500);
  p.tap(p.ui.btnChlgRcd);
  // Deliberately out of order, to see the list sorted with the latest first.
  p.push('31.78', { info: [1, 3, 2].map((dwTime) => ({ fightId: dwTime, dwTime })) });
  p.settle();
  const records = PanelKRChlgRcd.getMe();
  expect(records.ui.listRcd.array.map(({ dwTime }) => dwTime)).toEqual([3, 2, 1]);
  const details = () => {
    p.push('31.79', { briefinginfo: {} });
    return PanelKRChlgRcdDetail.getMe().isOpen;
  };
  records.TurnOff();
  // Details that arrive after the records were closed must not open a panel; the same message does
  // so once the records are open again.
  const later = details(); // he has left
  p.open(() => records.TurnOn());
  expect([later, details()]).toEqual([false, true]);
  end();
});
