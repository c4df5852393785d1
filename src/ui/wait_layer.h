// Holds every touch back while the player waits for the game server or for a payment. BaseScene shows it.
#pragma once

#include <memory>
#include <string>

#include "core/countdown.h"
#include "engine/sprite.h"
#include "engine/text.h"

// The box in the middle of a wait that ends by itself: its text, and beside it the seconds left.
// Answers their label.
std::shared_ptr<engine::NumberLabel> addCountdownBox(engine::Node& layer, const std::string& text,
                                                     int seconds);

class WaitLayer : public engine::ColorLayer {
 public:
  // Above 0: waits for a payment. Else for the network: nothing is seen of it for 1.5 s, and a minute later
  // it gives the connection up. Without a text the standard one is shown.
  static std::shared_ptr<WaitLayer> create(int mode, const std::string& text = "");
  void beginPatience();  // with the network, anew
  void procTimer();      // the payment was not confirmed in time

 private:
  void holdTouchesBack();
  void waitForNetwork(const std::string& text);
  void showNextText(engine::Text& label, const std::string& text);
  void waitForCharge();
  void tick(engine::NumberLabel& digits);

  int step_ = 0;  // of the moving text
  double remaining_ = 0;
  Elapsed elapsed_;
  bool pinged_ = false;
};
