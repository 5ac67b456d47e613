// The shares that no feature owns.
import './player.ts'; // the first of all: the others change what it has told
import './chat.ts';
import './events.ts';
import './guilds.ts';
import './people.ts';
import './rankings.ts';
import './mails.ts';
import './replays.ts';
import './sales.ts';
