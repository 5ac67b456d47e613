/*
 * Registers the getters of the donation and ranking panels by name.
 */
import { provide } from '#kit';
import { PanelClanDonate } from './PanelClanDonate.ts';
import { PanelClanRank } from './PanelClanRank.ts';

provide('PanelClanDonate', PanelClanDonate.getMe);
provide('PanelClanRank', PanelClanRank.getMe);
