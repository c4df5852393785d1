// The scene that every screen is built in: the view, above it the floating guild button,
// above both the waits.
#pragma once

#include <memory>
#include <string>

#include "core/scene/view.h"

class BaseScene : public RunningScene {
 public:
  static constexpr const char* kViewName = "BaseViewTag";

  static std::shared_ptr<BaseScene> create();
  // A scene with this view; null without one.
  static std::shared_ptr<BaseScene> create(std::shared_ptr<RunningView> view);
  bool init() override;

  void addMainLayer(std::shared_ptr<engine::Node> view, int zOrder = 0, const std::string& name = kViewName);
  engine::Node& getMainLayer() const { return *main_; }  // the holder of the view
  RunningView* view() const override;
  engine::Node* getNotificatonNode() const override { return notification_.get(); }
  std::shared_ptr<engine::Node> createNotificationNode(const std::string& picture) override;

  // Each wait is shown once, however often it is asked for.
  void showait(bool show, const std::string& text = "") override;
  void addWaitLayer(const std::string& text);
  void removeWaitLayer();
  bool isShowWait() const override;
  void waitAnew() override;
  void showaitCharge(bool show) override;
  void addWaitCharge();
  void removeWaitCharge();
  bool isShowWaitCharge() const override;

 private:
  // Children of the scene, drawn in this order.
  std::shared_ptr<engine::Node> main_, notification_, wait_, waitCharge_;
};
