/*
 * Keeps an address for each server type and turns it into commands for the socket thread. change()
 * remembers the type it was last given, while getServerTypeByScene() works one out from what is on
 * the screen. A type that isKnown() refuses is never used as an index: storing it does nothing,
 * its address is empty and connecting to it gives -1.
 */
#include "core/scene/connection.h"

#include "core/scene/screen.h"
#include "core/session.h"
#include "net/transport/net_state.h"
#include "net/transport/socket_thread.h"

int Connection::getServerTypeByScene() const {
  // In both cases the hall is the server to reach, whatever view is shown.
  if (session().g_enterRoomProgress == kAskedForAddress || reconnectHall_) return 0;
  const RunningView* view = screen_.view();
  return view ? view->serverType() : 0;
}

void Connection::setConnectInfo(int serverType, const std::string& address, const std::string& secondAddress,
                                std::uint16_t port) {
  if (server_types::isKnown(serverType)) connectInfo_[serverType] = {address, secondAddress, port};
}

std::string Connection::address(int serverType) const {
  return server_types::isKnown(serverType) ? connectInfo_[serverType].address : "";
}

int Connection::connect(int serverType) {
  if (!server_types::isKnown(serverType)) return -1;
  const Address& to = connectInfo_[serverType];
  return SocketThread::getInstance().connect(to.address, to.port, serverType);
}

void Connection::change(int serverType) {
  disconnect(serverType);
  connect(serverType);
  serverType_ = serverType;
}

// Without a connection the command itself would be reported as a failure.
void Connection::disconnect(int tag) {
  constexpr std::chrono::milliseconds kPatience{100};
  // One nonzero socket is enough to go on, be it only ServerSocketTmp.
  if (LoginStatus == 1 && ServerSocket == 0 && ServerSocketTmp == 0) return;
  SocketThread::getInstance().disconnect(tag);
  SocketThread::getInstance().waitForDisconnect(kPatience);
}
