// The way into the game: login screen and first role.
import { provide } from '#kit';
import { LayCreatePlayer } from './LayCreatePlayer.ts';
import { ViewLogonToken } from './ViewLogonToken.ts';

provide('ViewLogonToken', ViewLogonToken.getMe);
provide('LayCreatePlayer', LayCreatePlayer.getMe);
