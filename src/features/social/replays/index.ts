/*
 * Makes the hall and the favourites reachable by name, from the home button and through actions,
 * one of which plays a shared record.
 */
import { ActionID, GameAction, homeEntries, idOf, provide } from '#kit';
import { MgrVideoHall, PanelMyCollect } from './MgrVideoHall.ts';

provide('s_Video', MgrVideoHall.getMe);
provide('PanelMyCollect', PanelMyCollect.getMe);
homeEntries({ btnVideo: () => MgrVideoHall.getMe().TurnOn() });
GameAction.add({
  [ActionID.FID_Records]: () => MgrVideoHall.getMe().TurnOn(),
  /** "record_kind" */
  [ActionID.SharedFight]({ value = '' }) {
    const [index = '', kind] = value.split('_');
    // "123_2" asks for record 123 of kind 2; a missing or unreadable kind becomes 0.
    MgrVideoHall.getMe().replay(Number(kind) | 0, idOf(index));
  },
});
