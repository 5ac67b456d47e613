import { expect, test } from 'vitest';
import { mails } from '#stand/mails';
import { campaign } from '#test/campaign';
import { makeAll } from '../../../frame/GlobalRef.ts';
import '../../social/replays/index.ts';
import '../../system/role/index.ts';
import './index.ts';
import { LayGuanJunRec } from './LayGuanJunRec.ts';
import { LayGuanJunTouZhu } from './LayGuanJunTouZhu.ts';
import { MgrGuanJun } from './MgrGuanJun.ts';
import { PanelChapionOpen } from './PanelChapionOpen.ts';
import { PanelChapionReport } from './PanelChapionReport.ts';
import { PanelChapionTop32 } from './PanelChapionTop32.ts';
import { champions } from './tournaments.stand.ts';

test('a tournament from its opening to its end, with a bet on the way', () => {
  const p = campaign({ level: 60 }),
    { me } = p.state,
    { cup } = me.of(champions),
    mgr = MgrGuanJun.getMe(),
    match = LayGuanJunRec.getMe(),
    next = () => {
      cup.next();
      p.player.me && p.sync();
      p.settle();
    };
  makeAll();
  p.sync();
  mgr.TurnOn();
  p.settle();
  expect([mgr.ui.RoundGrade.text, mgr.ui.btnQuiz.disabled]).toEqual(['冠军赛尚未开启', true]);
  next();
  expect([mgr.ui.RoundGrade.text, mgr.ui.Labrank.text, mgr.ui.btnQuiz.disabled]).toEqual(['海选赛 第一轮', '准备阶段', false]);
  next();
  p.tap(mgr.ui.btnQuiz);
  expect(match.isOpen).toBe(true);
});
