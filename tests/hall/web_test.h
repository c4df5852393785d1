// The fixture for tests that talk to the web service: a loading layer over a plain view, a web service of
// their own, and a host that notes what it is asked to do.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "core/host/host_bridge.h"
#include "core/md5.h"
#include "core/player/user_data.h"
#include "core/session.h"
#include "core/texts.h"
#include "engine/scrolling.h"
#include "engine/settings.h"
#include "engine/text.h"
#include "tests/engine/services/archive_bytes.h"
#include "tests/peer/web_service.h"
#include "tests/ui/ui_test.h"
#include "ui/loading_layer.h"

class NotingHost : public HostBridge {
 public:
  std::optional<std::string> text(const std::string& method) override {
    if (method == "getAppPramas") return "&pad=" + std::string(300, 'x') + "&end=yes";
    return std::nullopt;
  }
  std::optional<int> number(const std::string& method) override {
    if (method == "getVersionCode") return 2000;
    return std::nullopt;
  }
  void call(const std::string& method, const Arguments& arguments) override {
    if (method == "saveBreakPoint") {
      if (marked) marked(std::get<int>(arguments.at(0)));
      return;
    }
    calls.push_back(method);
    for (const auto& argument : arguments)
      if (const auto* text = std::get_if<std::string>(&argument)) calls.back() += " " + *text;
  }

  std::vector<std::string> calls;
  std::function<void(int mark)> marked;
};

class WebTest : public UiTest {
 protected:
  using Texts = std::vector<std::string>;

  WebTest() {
    auto noting = std::make_unique<NotingHost>();
    host = noting.get();
    setHostBridge(std::move(noting));
    const std::string own = engine::files::writablePath(), downloads = own + "downresoure/",
                      pack = inSource("pack/");
    engine::files::setPackagedRoot(inGame("pack"));  // names no hosts until a test writes them there
    engine::files::setSearchPaths({downloads, downloads + "ShzRes", own, pack, pack + "config", pack + "Hall",
                                   pack + "Fish", pack + "Image"});
    configure();
    FishData::getInstance().loadGameConfig();
    UserData::reset();
    session() = {};
    layer = view().showLoading(nullptr, "LoadingLayer.csb", 0);
    stage.frames();
  }
  ~WebTest() override {
    UserData::reset();
    setHostBridge(nullptr);
  }

  void configure(const std::string& backup = "") {
    ASSERT_TRUE(engine::files::write(inGame("reset_data.conf"), web.configuration(backup)));
    FishData::getInstance().loadAppConfig();
  }

  static std::string inGame(const std::string& name) { return engine::files::writablePath() + name; }

  // Replies, downloads and unpacked files, each followed by what it starts.
  void run(int steps = 20) {
    for (int i = 0; i < steps; ++i) stage.settle();
  }

  // What the message box below this node says; empty when there is none.
  static std::string boxText(const engine::Node& root) {
    auto* scroll = root.find<engine::ScrollView>("Text_ScrollView");
    if (!scroll || !scroll->isShown()) return "";
    return dynamic_cast<engine::Text&>(*scroll->inner().children().front()).text();
  }
  std::string question() const { return boxText(*layer); }
  void answer(const std::string& button) {
    stage.seconds(0.6);
    EXPECT_TRUE(stage.tap(button));
    stage.seconds(0.3);
  }

  // One element of "updateres"; the file itself lies below "/files/".
  std::string offered(const std::string& name, const std::string& bytes, int version,
                      const std::string& kind = "RES",
                      peer::WebService::Sending sending = peer::WebService::Sending::whole) {
    web.file("/files/" + name, bytes, sending);
    return R"({"resname": ")" + name + R"(", "md5": ")" + CMD5(bytes).getMd5Value() +
           R"(", "size": "1M", "version": )" + std::to_string(version) + R"(, "restype": ")" + kind + R"("})";
  }
  // The reply to an update check.
  void offer(int type, int result, const std::string& files, const std::string& more = "") {
    web.answer(peer::kCheckPath, checked(type, result, files, more));
  }
  std::string checked(int type, int result, const std::string& files, const std::string& more = "") const {
    return R"({"type": )" + std::to_string(type) + R"(, "result": )" + std::to_string(result) +
           R"(, "url": ")" + web.url("/files/") + R"(", "updateres": [)" + files + "]" + more + "}";
  }

  Texts reports(const std::string& parameter = "Downstate") const {
    return web.parameters(peer::kReportPath, parameter);
  }

  // Since the last call. Reports travel side by side: those of one moment arrive in any order.
  Texts newReports() {
    const Texts all = reports();
    return Texts(all.begin() + static_cast<long>(std::exchange(reportsSeen_, all.size())), all.end());
  }

  peer::WebService web;
  NotingHost* host;
  std::shared_ptr<LoadingLayer> layer;

 private:
  size_t reportsSeen_ = 0;
};
