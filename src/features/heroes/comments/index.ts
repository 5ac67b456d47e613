// Comments on heroes.
import { provide } from '#kit';
import { LayHeroComment } from './LayHeroComment.ts';

provide('LayHeroComment', LayHeroComment.getMe);
