// What the player has before him: the running scene, its view, the fishing room around him. Here the core
// tells him things.
#pragma once

#include <deque>
#include <memory>
#include <optional>
#include <string>

#include "core/scene/scenes.h"
#include "engine/owner.h"

class FishingRoom;

class Screen : public engine::Owner {
 public:
  void show(int tag, std::shared_ptr<RunningScene> scene);  // at the end of the frame
  int tag() const { return tag_; }                          // a scenetag
  int last() const { return last_; }                        // where the player came from
  RunningScene* scene() const { return scene_.lock().get(); }
  RunningView* view() const;  // null when there is none

  void setFishingRoom(std::weak_ptr<FishingRoom> room) { room_ = std::move(room); }
  std::shared_ptr<FishingRoom> fishingRoom() const;  // null outside

  void showWaitCharge(bool show);
  // Over the current view; without one nobody is there to read it.
  void showNotice(const std::string& text, RunningView::Answer confirmed = {});
  void showFailure(int result, RunningView::Answer confirmed = {});
  // How a payment has ended. He reads it wherever he is sent meanwhile: it waits for a view that is loaded and where he
  // can stay, and comes again if it has gone unread, with its scene or with all that lay over that.
  void showReceipt(const std::string& text, RunningView::Answer confirmed = {});

  // Why the player can't go on where he is. Until he has left by its OK nothing covers it, nothing else is waited for,
  // and nothing connects again. With `untilLogin` he reads it in whatever scene he comes into before he is there.
  struct LastWord {
    std::string text;
    RunningView::Answer leave;
    bool untilLogin = false;
  };
  void sendAway(LastWord word);
  bool isSentAway() const { return lastWord_.has_value(); }

 private:
  void tellLastWord();
  void showNextReceipt();
  bool canRead() const;
  void receiptRead();

  int tag_ = kNoScene, last_ = kNoScene;
  std::weak_ptr<RunningScene> scene_;
  std::weak_ptr<FishingRoom> room_;
  std::optional<LastWord> lastWord_;
  struct Receipt {
    std::string text;
    RunningView::Answer confirmed;
  };
  std::deque<Receipt> receipts_;  // unread
  std::weak_ptr<void> notice_;    // of the first, as long as it is there
};
