/*
 * Keeps one user's button tips in memory and in a file: the highest id ever saved, then the tips
 * as raw records. Loading also converts an older layout with the id in a second file. Adding and
 * removing tips write the whole file again, while getNextBtnTips only looks and leaves the tip in
 * place until updateBtnTips removes it. A user must be loaded before tips are removed; addBtnTips
 * loads him itself.
 */
#include "core/player/button_tips.h"

#include <algorithm>
#include <cstring>

#include "core/tables/record_file.h"

namespace files = engine::files;

namespace {

enum Button : int { kFirstOfDragonNest = 17, kLastOfDragonNest = 21, kLastButton = 22 };

std::string tipsFile(int userId) {
  return record_file::ofUser(userId, "btntips.data");
}

// Older versions kept the highest id in this file of its own, and no number before the tips.
std::string maxIdFile(int userId) {
  return record_file::ofUser(userId, "tipsmaxid.data");
}

// Fewer than four bytes, as from an empty file, count as 0.
std::uint32_t numberAt(const std::string& bytes) {
  std::uint32_t number = 0;
  if (bytes.size() >= sizeof number) std::memcpy(&number, bytes.data(), sizeof number);
  return number;
}

auto withId(std::uint32_t id) {
  return [id](const stTipsInfo& tip) { return tip.tip.uiId == id; };
}

bool isEmpty(const stTipsInfo& tip) {
  return std::all_of(tip.tip.pcTips, tip.tip.pcTips + 4, [](char c) { return c == '\0'; });
}

bool isOlderId(const stTipsInfo& a, const stTipsInfo& b) {
  return a.tip.uiId < b.tip.uiId;
}

}  // namespace

void ButtonTips::initBtnTips(int userId) {
  userId_ = userId;
  const std::string bytes = files::read(tipsFile(userId)), olderMaxId = maxIdFile(userId);
  const bool isOlder = files::exists(olderMaxId);
  // Both: the current file was written, but the older one could not be removed.
  const bool isConverted = bytes.size() % sizeof(stTipsInfo) == sizeof savedMaxId_;
  // Older files hold whole records only, so their size leaves no remainder; the number in front
  // makes the current ones leave 4.
  if (!isOlder || isConverted) {
    savedMaxId_ = numberAt(bytes);
    tips_ = record_file::recordsOf<stTipsInfo>(
        std::string_view(bytes).substr(std::min(bytes.size(), sizeof savedMaxId_)));
  } else {
    savedMaxId_ = numberAt(files::read(olderMaxId));
    tips_ = record_file::recordsOf<stTipsInfo>(bytes);
  }
  // The older file goes only once its number is safely in the current one; after a failed write it
  // stays for the next start.
  if (isOlder && (isConverted || saveBtnTipsToFile())) files::remove(olderMaxId);
}

void ButtonTips::addBtnTips(const mtTipsInfo* tips, int count, int userId) {
  if (userId != userId_) initBtnTips(userId);
  for (const mtTipsInfo* tip = tips; tip < tips + count; ++tip) {
    if (tip->sBtnTag > kLastButton) continue;
    const stTipsInfo held{static_cast<std::uint32_t>(userId), 0, *tip};
    const auto known = std::find_if(tips_.begin(), tips_.end(), withId(tip->uiId));
    // A known id is replaced, so a tip that comes again doesn't appear twice.
    if (known != tips_.end())
      *known = held;
    else
      tips_.push_back(held);
  }
  // A tip whose text begins with four zero bytes is dropped, so sending a known id with an empty
  // text deletes it.
  std::erase_if(tips_, isEmpty);
  // getNextBtnTips takes the first match, which this order makes the lowest id.
  std::stable_sort(tips_.begin(), tips_.end(), isOlderId);
  saveBtnTipsToFile();
}

void ButtonTips::updateBtnTips(const stTipsInfo& tip) {
  std::erase_if(tips_, withId(tip.tip.uiId));
  saveBtnTipsToFile();
}

stTipsInfo ButtonTips::getNextBtnTips(bool dragonNest) const {
  const auto isWanted = [&](const stTipsInfo& tip) {
    const int button = tip.tip.sBtnTag;
    const bool isThere = dragonNest ? button >= kFirstOfDragonNest && button <= kLastOfDragonNest
                                    : button < kFirstOfDragonNest;
    return isThere && tip.unused == 0 && tip.tip.uiId != 0;
  };
  const auto next = std::find_if(tips_.begin(), tips_.end(), isWanted);
  // With nothing to show the result has id 0, which isWanted never accepts for a real tip.
  return next == tips_.end() ? stTipsInfo{} : *next;
}

std::uint32_t ButtonTips::getMaxTipsId() const {
  const auto newest = std::max_element(tips_.begin(), tips_.end(), isOlderId);
  return newest == tips_.end() ? 0 : newest->tip.uiId;
}

bool ButtonTips::saveBtnTipsToFile() {
  // Never falls when tips are removed: with 5 and 9 held, removing 9 makes getMaxTipsId answer 5,
  // but 9 stays in the file.
  savedMaxId_ = std::max(savedMaxId_, getMaxTipsId());
  return files::write(tipsFile(userId_),
                      record_file::bytesOf(std::vector{savedMaxId_}) + record_file::bytesOf(tips_));
}
