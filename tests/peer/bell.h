// Wakes a thread that waits in `poll`: it watches `fd` for reading.
#pragma once

#include <sys/eventfd.h>
#include <unistd.h>

namespace peer {

class Bell {
 public:
  Bell() = default;
  ~Bell() { close(fd_); }
  Bell(const Bell&) = delete;
  Bell& operator=(const Bell&) = delete;

  int fd() const { return fd_; }
  void ring() const { eventfd_write(fd_, 1); }
  void silence() const {
    eventfd_t rings = 0;
    eventfd_read(fd_, &rings);
  }

 private:
  int fd_ = eventfd(0, EFD_CLOEXEC | EFD_NONBLOCK);
};

}  // namespace peer
