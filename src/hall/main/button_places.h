// Where the hall's buttons stand: those that are shown close up, and up to three lie in a drawer at the
// right.
#pragma once

class GameMain;

class ButtonPlaces {
 public:
  void setLeftBtnPos();
  void setBottomBtnPos();
  void setRightBtnPos();        // what the drawer holds
  void handleRightBottomBtn();  // opens or closes it
  bool isDrawerOpen() const { return drawerOpen_; }

 protected:
  explicit ButtonPlaces(GameMain& hall) : hall_(hall) {}

 private:
  void showDrawer(int buttons);

  GameMain& hall_;
  bool drawerOpen_ = false;
};
