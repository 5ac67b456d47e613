// Boxes whose gifts the player chooses.
import { provide } from '#kit';
import { SelectTips } from './SelectTips.ts';

provide('SelectTips', () => ({ open: SelectTips.show }));
