// Mini games, and the one that there is: a hero against a horde.
import { provide } from '#kit';
import { MgrGameCenter } from './MgrGameCenter.ts';
import { MgrGecaoEnter } from './MgrGecaoEnter.ts';
import { MgrGecaoGame } from './MgrGecaoGame.ts';

provide('m_gameCenter', MgrGameCenter.getMe);
provide('m_gecaoEnter', MgrGecaoEnter.getMe);
provide('m_gecaoGame', MgrGecaoGame.getMe);
