// Thin wrappers over the system's sockets. A descriptor of 0 means none.
#pragma once

#include <atomic>
#include <chrono>
#include <cstdint>
#include <string>

// 1 on success, else -1 or the system's error number, and no socket is left open. The second time-out is that
// of every later read and write. The connect is given up soon after `isWanted` has become false.
int CreateSocket(const std::string& host, std::uint16_t port, std::chrono::milliseconds connectTimeout,
                 std::chrono::milliseconds ioTimeout, int& descriptor, const std::atomic<bool>& isWanted);
int SendSocket(int fd, const void* data, int length);  // bytes sent, -1 on an error
int RecvSocket(int fd, void* buffer, int size);  // bytes read, 0 when the peer has closed, -1 on an error
int ShutDownSocket(int fd);  // 1, or -1 on an error; ends reads that block on another thread
void CloseSocket(int& fd);
int GetLastErrno();

// Reads exactly that many bytes, in however many pieces they come: 1, -3 when the peer has closed, -4 on an
// error or when no byte came for the time-out.
int dataRecv(void* buffer, int length, int fd);
// Reads one packet into a buffer of kPacketCapacity bytes: its length, or a result below 1.
int recv_msg(char* buffer, int fd);
// Encodes and sends a record: 1, or -1 without a socket, -2 without a record, -3 when the client never sends
// its id, -4 when not all of it was sent.
int send_msg(const char* record, int length, int fd);
