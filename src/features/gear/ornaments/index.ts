// Ornaments: worn beside equipment, made, and bettered in a workshop of their own.
import { provide } from '#kit';
import { LayLingShiChange } from './LayLingShiChange.ts';
import { LingShidazao } from './LingShidazao.ts';
import { MgrLingShiOp } from './MgrLingShiOp.ts';

provide('s_Lingshichange', LayLingShiChange.getMe);
provide('s_Lingshiop', MgrLingShiOp.getMe);
provide('s_Lingshidazao', LingShidazao.getMe);
