// Where the web service is. "reset_data.conf" names its hosts: a test host, which takes everything when "test" is 1,
// else the usual one and a backup. After a failure the next request for that page goes to the other of the two. An
// update may have brought wrong ones, or the service may have moved away from them: when both have failed, the host
// that last let the player in is asked, and about updates the packaged one, too.
#pragma once

#include <string>

namespace web {

struct Page {
  const char* path;
  const char* backupKey;  // the setting that chooses the backup host; it survives a restart
  bool isOfUpdates;
};
inline constexpr Page kServerAddress{"/activity/fish/rt.jsp?", "GET_SER_BACKUP", false};
inline constexpr Page kUpdateCheck{"/activity/fish/chk.jsp?", "UPDATE_BACKUP", true};

int countHosts(const Page& page);                    // to ask one after the other
std::string hostOf(const Page& page, int failures);  // to ask after so many
std::string addressOf(const Page& page, const std::string& host);
void useOtherHost(const Page& page);
std::string reportAddress();

bool isOfSettings(const std::string& host);
// The host that last let the player in isn't one of the settings. Either may be of before a move, where nobody may
// know him now.
bool mayHaveMoved();
// A newcomer can be let in anywhere: he tells something only where nobody else has been before.
void letIn(const std::string& host, bool isNewcomer);

}  // namespace web
