// Another shape for a line-up.
import { provide } from '#kit';
import { TipsFmtShape } from './TipsFmtShape.ts';

provide('TipsFmtShape', TipsFmtShape.getMe);
