/*
 * Makes the friend manager reachable as s_FriendMgr, from the home button btnFriend and by the
 * action FID_HaoYou.
 */
import { ActionID, GameAction, homeEntries, provide } from '#kit';
import './cells.ts';
import { MgrRelation } from './MgrRelation.ts';

provide('s_FriendMgr', MgrRelation.getMe);
homeEntries({ btnFriend: () => MgrRelation.getMe().TurnOn() });
GameAction.add({ [ActionID.FID_HaoYou]: () => MgrRelation.getMe().TurnOn() });
