// Common sample rows: a small world of the Three Kingdoms that every screen can show.
import './functions.ts';
import './items.ts';
import './arts.ts';
import './heroes.ts';
import './growth.ts';
import './gear.ts';
import './treasures.ts';
import './runes.ts';
import './lords.ts';
import './levels.ts';
import './globals.ts';
import './world.ts';
import './campaign.ts';
import './quests.ts';
import './statuses.ts';
import './texts.ts';
