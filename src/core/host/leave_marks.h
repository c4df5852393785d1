// Where and when the player was last in the game, which the next start tells the web service. Any thread.
#pragma once

namespace leave_marks {

void storeTime();  // "GANE_STATE_OUT_TIME", local
void storeEnd();   // the game ends: the time, and 100 as "GANE_STATE_CODE"

}  // namespace leave_marks
