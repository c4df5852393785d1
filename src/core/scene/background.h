// The program leaves the screen and comes back.
#pragma once

class Requests;
class Screen;

class Background {
 public:
  Background(const Screen& screen, Requests& requests) : screen_(screen), requests_(requests) {}

  void enterBackGroud();
  void enterForeGroud();
  bool entered() const { return entered_; }

 private:
  void returnToRoom();

  const Screen& screen_;
  Requests& requests_;
  bool entered_ = false;
};
