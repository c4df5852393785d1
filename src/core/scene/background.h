// The program leaves the screen and comes back.
#pragma once

struct SceneParts;

class Background {
 public:
  explicit Background(SceneParts& parts) : parts_(parts) {}

  void enterBackGroud();
  void enterForeGroud();
  bool entered() const { return entered_; }

 private:
  void returnToRoom();

  SceneParts& parts_;
  bool entered_ = false;
};
