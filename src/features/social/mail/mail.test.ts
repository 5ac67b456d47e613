import { expect, test, vi } from 'vitest';
import { DAY_MS } from '#kit';
import { mails } from '#stand/mails';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import './index.ts';
import { LayMailDetail, MgrMail } from './MgrMail.ts';

const TICKET = 206004;
function withMails() {
  const p = play(MgrMail.getMe, mails);
  const UpdateTipMail = vi.fn();
  fake('s_HDEntry', { UpdateTipMail });
  p.state.send('奖励', '请查收', [{ id: TICKET, cnt: 2 }]);
  // Time between the two makes the order certain: 问候 is newer and stands first.
  p.step(2000);
  p.state.send('问候', '{c:b93434 s:24 你好}', [], { days: 3 });
  p.open();
  p.step(1500);
  return {
    ...p,
    /** Titles, with a mark on what was not read. */
    rows: () => p.ui.listMail.array.map(({ szTitle, boRead }) => szTitle + (boRead ? '' : '!')),
    read(title: string) {
      p.tap(p.ui.listMail.cell(p.ui.listMail.array.findIndex(({ szTitle }) => szTitle === title)));
      p.step(300);
    },
    // The last count handed to the home screen, and whether it is above 0.
    told: () => UpdateTipMail.mock.lastCall,
    detail: LayMailDetail.getMe(),
  };
}

test('a full bag refuses what a mail brings; with room it is taken, and the window closes behind the last mail', () => {
  const { player, mgr, ui, tap, step, rows, read, told, detail, lines, sent } = withMails();
  tap(ui.btnDel);
  expect(lines.at(-1)).toBe('没有已读邮件');
  expect([rows(), told()]).toEqual([
    ['问候!', '奖励!'],
    [2, true],
  ]);
  read('奖励');
  expect([rows(), told()]).toEqual([
    ['问候!', '奖励'],
    [2, true],
  ]);
  // Only the next call is refused, so the second attempt below finds room.
  vi.spyOn(player, 'hasRoom').mockReturnValueOnce(false);
  tap(detail.ui.btnGet);
  // The request for the list follows the taking, so 8.5 is last but one.
  expect([detail.isOpen, player.count(TICKET), sent().at(-2)?.[0]]).toEqual([true, 0, '8.5']);
  detail.TurnOff();
  step(300);
  tap(ui.btnDel);
  expect([lines.at(-1), rows().length]).toEqual(['部分已读邮件仍有附件未领取', 2]);
  read('奖励');
  tap(detail.ui.btnGet);
  expect([detail.isOpen, player.count(TICKET), told()]).toEqual([false, 2, [1, true]]);
  step(300);
  tap(ui.btnDel);
  expect([rows(), mgr.isOpen]).toEqual([['问候!'], true]);
  read('问候');
  detail.TurnOff();
  step(300);
  tap(ui.btnDel);
  expect([mgr.m_Mails, mgr.isOpen]).toEqual([[], false]);
});

test('the first braces of a mail are none of its words, in whatever form it comes', () => {
  const { state, open, mgr, step, read, detail } = withMails();
  mgr.TurnOff();
  // The closing span tag is what makes Draw drop the first pair of braces.
  state.send('排名', '{恭喜主公获得第1名}<br/>第二行<span style="color:#b93434">红字</span>', []);
  step(300);
  open();
  step(1500);
  read('排名');
  expect(String(detail.ui.htmlDesc.html)).toBe('恭喜主公获得第1名\n第二行红字');
});

test('a mail that was tapped does not open for whoever has left by then', () => {
  const { mgr, detail, read, slowly, settle, open, rows } = withMails();
  slowly(() => {
    // The answer is still on its way when the list closes: no window may open, yet the mail counts
    // as read.
    read('奖励');
    mgr.TurnOff();
  });
  settle();
  expect(detail.isOpen).toBe(false);
  open();
  expect(rows()).toEqual(['问候!', '奖励']);
});

test('a mail that was done with as the link broke does not stay open', () => {
  const { detail, read, cut, tap, settle, step, player, lines } = withMails();
  for (const title of ['奖励', '问候']) {
    read(title);
    // A break with nothing done leaves the window open; after the one with the tap it must be
    // closed, with 2 tickets and not 4.
    cut(() => {});
    settle();
    expect(detail.isOpen).toBe(true);
    cut(() => tap(detail.ui.btnGet));
    settle();
    expect([detail.isOpen, player.count(TICKET)]).toEqual([false, 2]);
    step(3000);
  }
  expect(lines.filter((line) => line.includes('可能没有完成'))).toEqual([]);
});

test('whoever takes all at once sees that nothing is left in his mails', () => {
  const { ui, tap, player } = withMails();
  tap(ui.btnGet);
  expect([player.count(TICKET), ui.listMail.array.filter(({ boAccessory }) => boAccessory)]).toEqual([2, []]);
});

test('who comes in is told of each mail that waits, also of one that came meanwhile', () => {
  const { cut, settle, state, told, mgr } = withMails();
  mgr.TurnOff();
  // Two from before and this one make 3.
  cut(() => state.send('公告', '', []));
  settle();
  expect(told()).toEqual([3, true]);
});

test('a mail that runs out goes, but not under the finger', () => {
  const { ui, step, rows, finger, told, mgr } = withMails();
  finger.down(...ui.listMail.toStage(50, 50));
  // Three days and a second end 问候, but the held finger keeps both rows until the release.
  step(3 * DAY_MS);
  step(1000);
  expect(rows()).toHaveLength(2);
  finger.move(0, 0);
  finger.up();
  step(1000);
  expect([rows(), told()?.[0]]).toEqual([['奖励!'], 1]);
  mgr.TurnOff();
  // The window is closed, so only the timer set for the next end can bring the count to 0.
  step(4 * DAY_MS);
  expect(told()).toEqual([0, false]);
});
