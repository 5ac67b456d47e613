// The event of scratch cards.
import { provide } from '#kit';
import { MgrCardresult } from './MgrCardresult.ts';
import { MgrScrape } from './MgrScrape.ts';

provide('s_Scrape', MgrScrape.getMe);
provide('MgrCardresult', MgrCardresult.getMe);
