/*
 * Downloads a file into a temporary one beside its target and renames it once it is whole, so a
 * broken transfer leaves the target as it was. A FileDownload is handed to the transfers: `begin`
 * sets up the curl handle, `receive` writes the bytes as they come, `end` settles the outcome and
 * `tell` reports it to the job. What was received before a failure stays on disk, and the next
 * download of the same path asks only for the rest.
 */
#include <fcntl.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <vector>

#include "engine/files.h"
#include "engine/http.h"
#include "engine/lasting.h"
#include "engine/post.h"
#include "engine/services/new_file.h"
#include "engine/services/transfers.h"

namespace engine {
namespace {

constexpr long kConnectSeconds = 30;
constexpr long kSilentSeconds = 30;  // so long nothing may come

// One file on its way. Two of the same path wait for each other.
class FileDownload : public Transfer, public std::enable_shared_from_this<FileDownload> {
 public:
  // The base is built first, so it reads the path before the job is moved away, and `lane` is
  // ready when the name of the part is made from it.
  FileDownload(const Owner& owner, Download job)
      : Transfer(files::fullPath(job.path)),
        job_(std::move(job)),
        part_(lane + ".tmp"),
        life_(owner.life()) {}

  ~FileDownload() override { closePart(); }

  void begin(CURL* handle) override {
    handle_ = handle;
    // A missing part has size -1 and becomes 0, which asks for the whole file; 1000 bytes ask for
    // "1000-".
    resumedFrom_ = std::max<int64_t>(0, files::size(part_));
    if (resumedFrom_ > 0)
      curl_easy_setopt(handle, CURLOPT_RANGE, (std::to_string(resumedFrom_) + "-").c_str());
    curl_easy_setopt(handle, CURLOPT_URL, wireAddress(job_.url).c_str());
    curl_easy_setopt(handle, CURLOPT_FAILONERROR, 1L);
    curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT, kConnectSeconds);
    // Less than a byte a second for the whole time ends the transfer; a slow one that still moves
    // goes on.
    curl_easy_setopt(handle, CURLOPT_LOW_SPEED_LIMIT, 1L);
    curl_easy_setopt(handle, CURLOPT_LOW_SPEED_TIME, kSilentSeconds);
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, &FileDownload::receive);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, this);
  }

  bool isWanted() const override { return !cancelled_ && !life_.expired(); }

  void end(CURLcode result, int status) override {
    using Kind = DownloadFailure::Kind;
    failure_ = {Kind::network, status, curl_easy_strerror(result)};
    // The status goes first, since a 404 also makes curl fail and would pass for a network
    // failure. An empty file brings no call of `receive`, so its part is opened in the next
    // condition.
    if (status != 0 && !bringsFile(status)) {
      failure_.kind = Kind::status;
    } else if (result == CURLE_OK && (file_ >= 0 || openPart()) && complete()) {
      complete_ = true;
    } else if (diskError_ != 0) {
      // Curl knows only that `receive` refused the bytes; the cause was noted when the write
      // failed.
      failure_.kind = Kind::disk;
      failure_.message = std::strerror(diskError_);
    }
    closePart();
  }

  void tell() override {
    if (!isWanted()) return;
    if (complete_ && job_.done) job_.done(job_.id);
    if (!complete_ && job_.failed) job_.failed(job_.id, failure_);
  }

  void cancelOf(const Owner& owner) {
    if (life_.lock() == owner.life().lock()) cancelled_ = true;
  }

 private:
  static bool bringsFile(int status) { return status == 200 || status == 206; }

  // Curl passes 1 as the size of an item, so the count is in bytes. Returning less than the count
  // aborts the transfer.
  static size_t receive(const char* bytes, size_t, size_t count, void* self) {
    return static_cast<FileDownload*>(self)->keep({bytes, count}) ? count : 0;
  }

  bool keep(std::string_view bytes) {
    if (file_ < 0 && !openPart()) return false;
    if (!writeAll(file_, bytes)) return failedOnDisk();
    received_ += static_cast<int64_t>(bytes.size());
    tellProgress();
    return true;
  }

  // The server may send the rest that was asked for, or all of it again.
  bool openPart() {
    long status = 0;
    curl_easy_getinfo(handle_, CURLINFO_RESPONSE_CODE, &status);
    // With 1000 bytes kept, a 206 for "bytes 1000-4999/5000" goes on at 1000, while a 200 starts
    // over at 0. A start beyond the part would leave a hole and is refused.
    const int64_t from = status == 206 ? firstByte() : 0;
    if (!bringsFile(static_cast<int>(status)) || from < 0 || from > resumedFrom_) return false;
    if (!files::makeFolder(lane.substr(0, lane.rfind('/') + 1))) return failedOnDisk();
    file_ = ::open(part_.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, 0666);
    if (file_ < 0 || ::ftruncate(file_, from) != 0 || ::lseek(file_, from, SEEK_SET) < 0)
      return failedOnDisk();
    curl_off_t length = -1;
    curl_easy_getinfo(handle_, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
    received_ = from;
    // The length is that of the answer alone: 1000 kept and 4000 to come make 5000. An unknown
    // length gives 0.
    total_ = length < 0 ? 0 : from + length;
    return true;
  }

  int64_t firstByte() const {
    curl_header* range = nullptr;
    if (curl_easy_header(handle_, "Content-Range", 0, CURLH_HEADER, -1, &range) != CURLHE_OK)
      return resumedFrom_;
    const char* number = std::strpbrk(range->value, "0123456789");
    return number ? std::strtoll(number, nullptr, 10) : -1;
  }

  bool complete() {
    // Synced before the rename, or after a power cut the final name could stand for missing bytes.
    if (::fsync(file_) != 0 || !files::rename(part_, lane)) return failedOnDisk();
    return true;
  }

  bool failedOnDisk() {
    // Never 0, because `end` knows a disk failure by this value.
    diskError_ = errno != 0 ? errno : EIO;
    return false;
  }

  void closePart() {
    if (file_ >= 0) ::close(file_);
    file_ = -1;
  }

  // However fast the bytes come, one call of `progress` a frame is enough; it gets the latest numbers.
  void tellProgress() {
    if (!job_.progress || progressPosted_.exchange(true)) return;
    post([self = shared_from_this()] {
      // Cleared before the numbers are read, so bytes that come meanwhile post another call.
      self->progressPosted_ = false;
      if (self->isWanted()) self->job_.progress(self->job_.id, self->received_, self->total_);
    });
  }

  const Download job_;
  const std::string part_;
  // Does not keep the owner alive; once the owner is gone, nothing more is told.
  const std::weak_ptr<LifeMark> life_;
  std::atomic<bool> cancelled_{false}, progressPosted_{false};
  std::atomic<int64_t> received_{0}, total_{0};
  CURL* handle_ = nullptr;
  int64_t resumedFrom_ = 0;
  int file_ = -1, diskError_ = 0;
  bool complete_ = false;
  DownloadFailure failure_{};
};

using Downloads = std::vector<std::weak_ptr<FileDownload>>;

}  // namespace

void download(const Owner& owner, Download job) {
  auto started = std::make_shared<FileDownload>(owner, std::move(job));
  Downloads& all = lasting<Downloads>();
  // The list holds downloads weakly, so entries of finished ones stay until the next download
  // sweeps them out.
  std::erase_if(all, [](const auto& old) { return old.expired(); });
  all.push_back(started);
  start(std::move(started));
}

void cancelDownloads(const Owner& owner) {
  for (const auto& one : lasting<Downloads>())
    if (const auto running = one.lock()) running->cancelOf(owner);
  dropUnwantedTransfers();
}

}  // namespace engine
