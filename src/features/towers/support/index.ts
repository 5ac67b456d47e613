/*
 * Offers the single lending window under the name `LayFriendSupport`.
 */
import { provide } from '#kit';
import { LayFriendSupport } from './LayFriendSupport.ts';

provide('LayFriendSupport', LayFriendSupport.getMe);
