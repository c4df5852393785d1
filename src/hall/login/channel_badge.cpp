#include "hall/login/channel_badge.h"

#include "core/host/java_bridge.h"
#include "core/tables/config_value.h"
#include "core/util.h"
#include "engine/text.h"
#include "ui/stretched_picture.h"

std::shared_ptr<engine::Node> channelBadge() {
  constexpr int kBackground = 176;  // resource id
  constexpr float kFontSize = 22, kHeight = 46, kBorder = 15;
  const int channel = integerOf(CppCallJava::getChargeVer());
  if (channel <= 0) return nullptr;
  const std::string key = "CHANNEL_" + std::to_string(channel);
  const auto label = engine::make<engine::Text>(
      Util::converString(Util::parseConfigFile("channel.conf").find(key).text()), kFontSize);
  label->setAnchor(0, 0.5f);
  label->setPosition(kBorder, kHeight / 2);
  auto badge = stretchedPicture(kBackground, {label->size().width + 2 * kBorder, kHeight});
  badge->add(label);
  return badge;
}
