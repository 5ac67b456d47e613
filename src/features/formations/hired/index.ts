// The heroes of a mode that keeps their health.
import { provide } from '#kit';
import { PanelHeroList } from './PanelHeroList.ts';

provide('PanelHeroList', PanelHeroList.getMe);
