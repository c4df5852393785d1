// What the network threads and the main thread tell each other without a lock.
#pragma once

#include <atomic>
#include <chrono>

// The connection to the game server, written by SocketThread. LoginStatus is 2 as soon as a connect is
// queued, which the failure of an older one can't take back; who sends no login behind it sets it to 1.
inline std::atomic<int> ServerSocket{0};     // descriptor of the live connection; 0: not connected
inline std::atomic<int> ServerSocketTmp{0};  // descriptor of the connection on which a login is under way
inline std::atomic<int> LoginStatus{1};  // 1: connect and login are to be queued first, 2: queued, 3: done

namespace net {

// Written by the main thread.
inline std::atomic<bool> inBackground{false};
inline std::atomic<int> currentScene{0};  // scene tag; 3 is the fishing room

// Set when the server has answered the client's ping; the main thread clears it before it pings.
inline std::atomic<bool> pongArrived{false};

// How long a connect, a read or write without a single byte,
// and the main thread's answer to a login reply may take.
inline std::atomic<std::chrono::milliseconds> patience{std::chrono::seconds(15)};

}  // namespace net
