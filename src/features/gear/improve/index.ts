// More ways to better equipment: mastery, breaking through, and levels that move to another piece.
import { provide } from '#kit';
import { MgrEquipIntenTrans, TipEquipGrade } from './becoming.ts';
import { MgrShenBingjinjie } from './MgrShenBingjinjie.ts';
import { ReinMaster } from './ReinMaster.ts';

provide('ReinMaster', ReinMaster.getMe);
provide('TipEquipGrade', TipEquipGrade.getMe);
provide('s_EquipTrans', MgrEquipIntenTrans.getMe);
provide('s_shenbingjinjie', MgrShenBingjinjie.getMe);
