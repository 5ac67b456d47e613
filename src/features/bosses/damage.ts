export { showDamage } from '#kit';
