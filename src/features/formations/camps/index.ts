// What a line-up gains by the camps of its heroes.
import { provide } from '#kit';
import { LayCampAbi } from './LayCampAbi.ts';

provide('LayCampAbi', LayCampAbi.getMe);
