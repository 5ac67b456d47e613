/*
 * Registers the getter of the channel packs by name.
 */
import { provide } from '#kit';
import { ManagerQQGift } from './ManagerQQGift.ts';

provide('ManagerQQGift', ManagerQQGift.getMe);
