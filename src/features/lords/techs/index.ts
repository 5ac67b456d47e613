// What lords learn, and who of them leads a line-up.
import { provide } from '#kit';
import { LayLordOper } from './LayLordOper.ts';
import { MgrLordSkill } from './MgrLordSkill.ts';
import { TipLordSkill } from './TipLordSkill.ts';

provide('m_LordSkill', MgrLordSkill.getMe);
provide('LayLordOper', LayLordOper.getMe);
provide('TipLordSkill', TipLordSkill.getMe);
