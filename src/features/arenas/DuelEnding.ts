export { DuelEnding } from '#kit';
