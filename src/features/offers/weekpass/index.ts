/*
 * Hands over the getter itself, under the name `WeekPasses`.
 */
import { provide } from '#kit';
import { WeekPasses } from './WeekPasses.ts';

provide('WeekPasses', WeekPasses.getMe);
