// The game and its servers run on some ten threads. A frame is over when what it has set off is done: requests are
// sent and answered, pages and pictures loaded.
#pragma once

// Waits until all other threads of the program sleep. What waits for time to pass sleeps, too.
void awaitOtherThreads();
