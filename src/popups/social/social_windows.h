// Guilds, contests, ranks, mail and the ways to other rooms and games.
#pragma once

namespace social {

void addWindows();

}  // namespace social
