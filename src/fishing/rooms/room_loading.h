// The loading layer over the room: pictures are loaded, then the server is waited for.
#pragma once

#include <functional>

#include "fishing/rooms/room_part.h"
#include "ui/kit/loading_chain.h"
#include "ui/loading_delegate.h"

class RoomLoading : public RoomPart, public LoadingDelegate {
 public:
  using RoomPart::RoomPart;

  // All is loaded, and the game server is connected.
  std::function<void()> ready;

  void showLoadingLayer();  // loads
  void showRestoring();     // all is there already, only the server is awaited
  bool isLoaded() const { return isLoaded_; }

  // What the layer stays for: the reply to the login or restore, and the state of the sea.
  void answered() { isAnswered_ = true; }
  void seaCame() override { hasSea_ = true; }

  void excuTask(LoadingLayer& layer) override;
  int onProgress(LoadingLayer& layer) override;
  void stopTask(LoadingLayer&) override { chain_.cancel(); }

 private:
  void show(const char* name);
  void loaded();
  void enterWhenConnected(double passed);
  void awaitConnection(double passed);

  LoadingChain chain_;
  bool isLoaded_ = false, isAnswered_ = false, hasSea_ = false;
  double waited_ = 0;  // for the connection, in seconds
};
