#include "ui/kit/player_page.h"

#include "core/host/java_bridge.h"
#include "core/player/user_data.h"
#include "core/scene/windows.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"

namespace player_page {

std::string identifiers() {
  const UserData& user = UserData::getInstance();
  return formatText(
      "Userid=%d&Deviceid=%s&IMSI=%s&IMEI=%s&Platfom=%s&VTID=%s&SVID=%s&Version=%s&SessionKey=%d",
      user.userId, CppCallJava::getDeviceID(), CppCallJava::getImsi(), CppCallJava::getPhoneIMEI(), "android",
      CppCallJava::getVtid(), CppCallJava::getSvid(), CppCallJava::getVersionName(), user.sessionKey);
}

bool open(const std::string& urlKey, const std::string& titleKey, const std::string& titlePicture,
          bool popIn) {
  const FishData& data = FishData::getInstance();
  const std::string page = data.getUrlByKey(urlKey, data.getAppConfig("test").integer());
  return windows::open(windows::kWebViewPop,
                       WebPage{page + identifiers(), texts::get(titleKey), titlePicture}, popIn);
}

}  // namespace player_page
