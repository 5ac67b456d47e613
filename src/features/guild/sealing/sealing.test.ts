import { expect, test, vi } from 'vitest';
import { CRedDot, TipBox } from '#kit';
import { guilds } from '#stand/guilds';
import { people } from '#stand/people';
import '#stand/rows/index';
import { play } from '#test/play';
import '../home/home.stand.ts';
import '../home/index.ts';
import '../tasks/tasks.stand.ts';
import './index.ts';
import { MgrClanFm } from './MgrClanFm.ts';
import { finished, placeOf, Sealing } from './Sealing.ts';
import { sealing } from './sealing.stand.ts';
import { TipsFmHelp } from './TipsFmHelp.ts';
import { TipsFmMember } from './TipsFmMember.ts';

function sealer() {
  const p = play(MgrClanFm.getMe, sealing);
  const { me } = p.state;
  // Watches the confirmation boxes, so that agree can find the latest one and press its button.
  const ask = vi.spyOn(TipBox, 'STip');
  p.player.set(6, 60);
  p.player.give({ res: 2, cnt: 100 });
  me.of(guilds).join(me.of(people).guilds[0]!);
  p.sync();
  p.open();
  const agree = () => {
    p.step(300);
    p.tap((ask.mock.results.at(-1)!.value as TipBox).ui.btnConfirm);
    p.step(300);
  };
  // Names of the visible buttons, with a minus after a disabled one, so that one comparison covers
  // both what is offered and what can be tapped.
  const deeds = () =>
    [p.ui.btnQuick, p.ui.btnInv, p.ui.btnRwd].filter(({ visible }) => visible).map(({ name, disabled }) => name + (disabled ? '-' : ''));
  return { ...p, agree, deeds };
}

test('a team fills with whom the player calls and with bots; the reward is his once', () => {
  const { ui, tap, agree, deeds, state, player, step } = sealer();
  const members = TipsFmMember.getMe();
  expect([deeds(), CRedDot.tipType('RedEm_Clan12'), ui.labTime.text]).toEqual([['btnQuick'], true, '2/2次']);
  tap(ui.btnQuick);
  agree();
  // The team has 1800 seconds; the time that agree lets pass after the confirmation has already
  // taken the countdown below 30:00.
  expect([deeds(), CRedDot.tipType('RedEm_Clan12'), ui.labTimeDown.text]).toEqual([['btnInv'], false, '封魔倒计时 00:29:59']);
  tap(ui.btnInv);
  tap(members.ui.listMass.cell(0)?.ui.btnOper);
  expect([members.ui.listMass.cell(0)?.ui.btnOper.disabled, state.own?.places.length]).toEqual([true, 2]);
  members.TurnOff();
  step(300);
  // The invited member took position 1, the lowest free one, so 2 and 3 are left for bots.
  for (const pos of [2, 3]) {
    tap(ui.listBoss.cell(pos));
    agree();
  }
  // Two bots at 30 each leave 40 of the 100.
  expect([deeds(), player.amount(5), CRedDot.tipType('RedEm_Clan12')]).toEqual([['btnRwd'], 40, true]);
  expect([ui.listChlg.array[0], ui.listAst.array[0]]).toMatchObject([{ cnt: 160 }, { cnt: 80 }]);
  tap(ui.btnRwd);
  expect([deeds(), player.amount(37), CRedDot.tipType('RedEm_Clan12')]).toEqual([['btnQuick'], 160, false]);
});

test('a team whose time runs out is done as it is, and the last one of the day stays', () => {
  const { ui, tap, agree, deeds, state, step, sync, nextDay, mgr, settle } = sealer();
  // One of the two starts is used up, so the team made next is the last of the day.
  state.starts = 1;
  sync();
  tap(ui.btnQuick);
  agree();
  // Leaves the leader alone, so the team can be finished by time but not by being full.
  state.own!.places.length = 1;
  step(1_800_000);
  expect([deeds(), ui.labComp.visible]).toEqual([['btnRwd'], true]);
  tap(ui.btnRwd);
  expect([deeds(), ui.btnRwd.label]).toEqual([['btnRwd-'], '已领取']);
  // The new day clears the teams on the server, and the client has to drop its own as well.
  nextDay();
  settle();
  expect([mgr.isOpen, Sealing.getMe().own]).toEqual([false, undefined]);
});

test('who helps another team stands in it at once, and claims when it is done', () => {
  const { ui, tap, state, player, step } = sealer();
  const help = TipsFmHelp.getMe();
  const first = () => help.ui.listMass.cell(0)?.ui;
  tap(ui.btnChlg);
  const open = help.ui.listMass.array.length;
  expect(help.ui.listMass.array.every((team) => !finished(team) && !placeOf(team))).toBe(true);
  const ends = help.ui.listMass.array.map(({ endtime }) => endtime);
  expect(ends).toEqual(ends.toSorted((a, b) => a - b));
  tap(first()?.ast);
  // A joined team that counts sorts before the open ones, so the first row is now the player's;
  // one of his three helps is spent.
  expect([help.ui.listMass.array.length, first()?.detail.visible, String(help.ui.htmlDesc.html)]).toEqual([open, true, '(2/3)']);
  step(1_800_000);
  // One more second lets the window's own redraw bring out the claim button.
  step(1000);
  tap(first()?.got);
  expect(player.amount(37)).toBeGreaterThan(0);
  expect(state.teams.some((team) => team.of(state.me.who.onlyId)?.got)).toBe(true);
});
