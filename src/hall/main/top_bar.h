// The player's own line at the top of the hall: head, name, gold, diamonds and tickets.
#pragma once

class GameMain;

class TopBar {
 public:
  void updateTopBar();  // what the player owns has changed; the offers that he has bought go
  void updateHeadIcon();

 protected:
  explicit TopBar(GameMain& hall) : hall_(hall) {}

 private:
  GameMain& hall_;
};
