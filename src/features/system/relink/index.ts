// What tells the player of the link to the server.
import { provide } from '#kit';
import { PanelDCTip } from './PanelDCTip.ts';
import { TipReLink } from './TipReLink.ts';

provide('PanelDCTip', PanelDCTip.getMe);
provide('TipReLink', TipReLink.getMe);
