/*
 * Offers PanelRule to other features by name, once imported.
 */
import { provide } from '#kit';
import { PanelRule } from './PanelRule.ts';

provide('PanelRule', PanelRule.getMe);
