// The mounts of the lords, and pellets for them and for heroes.
import { provide } from '#kit';
import { MgrDrag, MgrZQDrag } from './feeding.ts';
import { MgrZuoQi } from './MgrZuoQi.ts';

provide('s_Ride', MgrZuoQi.getMe);
provide('s_RideDragMgr', MgrZQDrag.getMe);
provide('s_DragMgr', MgrDrag.getMe);
