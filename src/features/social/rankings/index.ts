/*
 * Registers the ranking windows under the names by which other features reach them, and opens the
 * entrance from the home button and from its game action. Importing it is enough, as everything
 * runs on load.
 */
import { ActionID, GameAction, homeEntries, provide } from '#kit';
import { MgrRankReward } from './Achievements.ts';
import { CrossServer } from './CrossServer.ts';
import { RankEntranManager } from './Entry.ts';
import { MgrRankShow } from './MgrRankShow.ts';
import { NewCardRankList } from './NewCardRankList.ts';

provide('s_RankMgr', MgrRankShow.getMe);
provide('s_RankEntry', RankEntranManager.getMe);
provide('s_RankRwdMgr', MgrRankReward.getMe);
provide('s_KF_Rank', CrossServer.getMe);
provide('NewCardRankList', NewCardRankList.getMe);
homeEntries({ btnRank: () => RankEntranManager.getMe().TurnOn() });
GameAction.add({ [ActionID.FID_Rank]: () => RankEntranManager.getMe().TurnOn() });
