// A fixture that writes configuration files where the game looks for them.
#pragma once

#include <string>

#include "core/tables/fish_data.h"
#include "core/util.h"
#include "tests/engine/services/services_test.h"

class ConfigFiles : public ServicesTest {
 protected:
  // The tables that a test loads are gone afterwards.
  ~ConfigFiles() override {
    engine::files::setPackagedRoot(folder + "empty");
    FishData::getInstance().loadFishConfig();
  }

  void write(const std::string& name, const std::string& text) {
    ASSERT_TRUE(engine::files::write(folder + "packaged/" + name, text));
  }

  ConfigFile parsed(const std::string& text) {
    write("table.conf", text);
    return Util::parseConfigFile("table.conf");
  }

  FishData& data = FishData::getInstance();
};
