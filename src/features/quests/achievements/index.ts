/*
 * Registers the windows of achievements under the names by which other features find them, such as
 * the father of both books; each is handed over as its getMe function, not as an instance.
 */
import { provide } from '#kit';
import { MgrExSkill } from './MgrExSkill.ts';
import { MgrPushTips } from './MgrPushTips.ts';
import { MgrTaskMapMain } from './MgrTaskMapMain.ts';
import { MgrTMTotal } from './MgrTMTotal.ts';
import { MgrTmFq } from './MgrTmFq.ts';
import { MgrTmXd } from './MgrTmXd.ts';
import { MgrTmZl } from './MgrTmZl.ts';

provide('s_taskMap', MgrTaskMapMain.getMe);
provide('s_tmZJ', MgrTMTotal.getMe);
provide('MgrTmFq', MgrTmFq.getMe);
provide('MgrTmZl', MgrTmZl.getMe);
provide('s_cjTS', MgrPushTips.getMe);
provide('s_tmXD', MgrTmXd.getMe);
provide('s_exSK', MgrExSkill.getMe);
