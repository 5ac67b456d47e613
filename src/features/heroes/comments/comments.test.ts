import { expect, test, vi } from 'vitest';
import { device, EntityCard, EntityCardMgr, LoginDefine, PlatformInterface } from '#kit';
import { answerCall } from '#stand/feature';
import { player } from '#stand/player';
import { heroId } from '#stand/rows/heroes';
import '#stand/rows/index';
import { play } from '#test/play';
import './comments.stand.ts';
import { LayHeroComment } from './LayHeroComment.ts';

test('a player reads what others say of a hero, agrees or not, and has a word himself', async () => {
  const p = play(LayHeroComment.getMe, player);
  const asked: string[] = [];
  // Nine turns of the microtask queue let the chained promises of a request finish before the play
  // steps on.
  const settled = async () => {
    for (let n = 0; n < 9; n++) await Promise.resolve();
    p.step(1000);
  };
  const tap = async (node: Parameters<typeof p.tap>[0]) => {
    p.tap(node);
    await settled();
  };
  const third = () => p.ui.listComment.cell(2)!.ui;
  const count = () => p.ui.listComment.array.length;
  LoginDefine.s_Login_Sign = 'sign';
  device.request = async (_, how) => {
    const text = String(how?.data);
    const { cmd, body } = JSON.parse(text);
    asked.push(`${cmd}${body.state ?? ''}`);
    return answerCall('getInfo/getComment.php', new URLSearchParams(), text) ?? '';
  };
  p.player.set(6, 20);
  p.settle();
  p.mgr.open(new EntityCard({ cardid: heroId(2001, 5) }));
  await settled();
  expect([count(), third().name.text, third().likeNum.text, third().fire.visible]).toEqual([6, expect.stringMatching(/^过客/), '20', true]);
  expect([third().comment.text, third().comment.height > 20]).toEqual(['<升到六星>再说', true]);

  await tap(third().dislike);
  expect([third().dislikeNum.text, third().dislike.selected]).toEqual(['1', true]);
  // Drops the earlier calls, so that the next check sees just the withdrawal and the new vote.
  asked.length = 0;
  await tap(third().like);
  expect([asked, third().likeNum.text, third().dislikeNum.text]).toEqual([['id_stamp0', 'id_thumbsup1'], '21', '0']);

  await tap(p.ui.btnLike);
  expect(p.lines.at(-1)).toBe('拥有该英雄后才能点赞');
  // The form with six stars shares its Sign with the one on show, which is what #like compares.
  p.player.recruit(heroId(2001, 6));
  p.settle();
  expect(EntityCardMgr.getMe().Cards.length).toBe(1);
  await tap(p.ui.btnLike);
  expect([p.ui.labLike.text, p.ui.btnLike.label]).toEqual(['4 人点赞', '已赞']);

  for (const [words, said, more] of [
    ['一'.repeat(21), '评论不能超过20个字', 0],
    ['', '评论内容不能为空', 0],
    ['义薄云天', '评论成功', 1],
  ] as const) {
    const before = count();
    p.ui.inputWords.text = words;
    await tap(p.ui.btnSend);
    await settled();
    expect([p.lines.at(-1), count() - before]).toEqual([said, more]);
  }
  // Verdicts are held back until both taps are done, so two callbacks wait on the same words; the
  // first empties the field, and the second must send nothing.
  const verdicts: (() => void)[] = [];
  const judge = vi.spyOn(PlatformInterface.getMe(), 'CheckForbidStr');
  judge.mockImplementation((text, then) => void verdicts.push(() => then(false, text)));
  const before = count();
  p.ui.inputWords.text = '义薄云天';
  p.tap(p.ui.btnSend);
  p.tap(p.ui.btnSend);
  for (const tell of verdicts) tell();
  await settled();
  expect(count() - before).toBe(1);
  judge.mockRestore();
  p.ui.inputWords.text = '义薄云天';
  p.tap(p.ui.btnSend);
  p.mgr.TurnOff(); // before the answer
  await settled();
  expect([p.ui.inputWords.text, p.lines.at(-1)]).toEqual(['', '评论成功']);
  // This does not parse as an answer, so ask yields undefined and #told stays false.
  device.request = async () => '<html>';
  p.mgr.open(new EntityCard({ cardid: heroId(2004, 5) }));
  await settled();
  expect([count(), p.ui.imgNil.visible]).toEqual([0, false]); // nobody knows
  p.ui.inputWords.text = '义薄云天';
  await tap(p.ui.btnSend);
  expect([p.ui.inputWords.text, p.lines.at(-1)]).toEqual(['义薄云天', expect.stringContaining('无法连接')]);
});
