/*
 * Hands three panel getters over by name on import, without calling them, so no panel is built
 * yet.
 */
import { provide } from '#kit';
import { LayClanLists } from './LayClanLists.ts';
import { LayCreateClan } from './LayCreateClan.ts';
import { PanelClanJoinReq } from './PanelClanJoinReq.ts';

provide('LayClanLists', LayClanLists.getMe);
provide('LayCreateClan', LayCreateClan.getMe);
provide('PanelClanJoinReq', PanelClanJoinReq.getMe);
