// The challenge book.
import { provide } from '#kit';
import { MgrFightBook } from './MgrFightBook.ts';
import { TipFightBookRec } from './TipFightBookRec.ts';

// The getters themselves are handed over here, not the results of calling them.
provide('s_FightBook', MgrFightBook.getMe);
provide('TipFightBookRec', TipFightBookRec.getMe);
