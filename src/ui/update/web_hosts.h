// Where the web service is. "reset_data.conf" names its hosts: a test host, which takes everything when
// "test" is 1, else the usual one and a backup. After a failure the next request for that page goes to the
// other of the two. A host that is missing there, as an update may bring it, comes from the packaged settings, or
// from "web_hosts.conf". An update may name wrong ones, too: where both have failed and never led into the game,
// the packaged ones are asked. Those that once did are right: they may be out of reach for a while, and where the
// service was before, nobody may know the player any more.
#pragma once

#include <string>

namespace web {

struct Page {
  const char* path;
  const char* backupKey;  // the setting that chooses the backup host; it survives a restart
};
inline constexpr Page kServerAddress{"/activity/fish/rt.jsp?", "GET_SER_BACKUP"};
inline constexpr Page kUpdateCheck{"/activity/fish/chk.jsp?", "UPDATE_BACKUP"};

std::string addressOf(const Page& page, bool isPackaged = false);
void useOtherHost(const Page& page);
bool arePackagedOthers();  // than those of the settings
// What those that were asked last have done.
void answered();
void ledIntoGame();
void refused();  // the player; the packaged ones may be of the service before, so the others are asked again
std::string reportAddress();

}  // namespace web
