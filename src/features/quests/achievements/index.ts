import { provide } from '#kit';
import { MgrTmFq, MgrTmZl } from './books.ts';
import { MgrExSkill } from './MgrExSkill.ts';
import { MgrPushTips } from './MgrPushTips.ts';
import { MgrTaskMapMain } from './MgrTaskMapMain.ts';
import { MgrTMTotal } from './MgrTMTotal.ts';
import { MgrTmXd } from './MgrTmXd.ts';

provide('s_taskMap', MgrTaskMapMain.getMe);
provide('s_tmZJ', MgrTMTotal.getMe);
provide('MgrTmFq', MgrTmFq.getMe);
provide('MgrTmZl', MgrTmZl.getMe);
provide('s_cjTS', MgrPushTips.getMe);
provide('s_tmXD', MgrTmXd.getMe);
provide('s_exSK', MgrExSkill.getMe);
