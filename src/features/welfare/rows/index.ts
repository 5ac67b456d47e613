// Rows of windows that are still to come. What they show and do is settled; who opens such a window fills its list with them.
import './offers.ts';
import './support.ts';
