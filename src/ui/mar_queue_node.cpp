/*
 * Scrolls messages one after another through a clipped row. A repeating timer moves the text and
 * is also the mark of being busy: whoever adds a message starts it only when it is not running.
 * The running message normally stays in playList_ until it has left the row; then it is erased,
 * and the official notices refill the list if it is empty. With nothing left, the timer stops and
 * the row hides.
 */
#include "ui/mar_queue_node.h"

#include <algorithm>
#include <string_view>

#include "engine/timers.h"

namespace {

constexpr const char* kScroll = "scorolMarQueue";
constexpr double kInterval = 0.016;
// 1.5 points every 0.016 seconds make about 94 points a second.
constexpr float kStep = 1.5f;

std::string textOf(const mtPtclNoticeItem& notice) {
  // Bounded by the array, as a text that fills it may have no closing zero.
  const std::string_view room(notice.pcText, sizeof notice.pcText);
  return std::string(room.substr(0, room.find('\0')));
}

// There is one row: a line break is a blank.
std::string inOneRow(std::string text) {
  std::erase(text, '\r');
  std::ranges::replace(text, '\n', ' ');
  return text;
}

}  // namespace

std::shared_ptr<MarQueueNode> MarQueueNode::create(MarQueueNodeType, engine::Node* background,
                                                   const std::vector<std::string>& texts, float width,
                                                   float height) {
  if (texts.empty()) return nullptr;
  auto node = engine::make<MarQueueNode>();
  node->background_ = engine::weak(background);
  node->playList_.assign(texts.begin(), texts.end());
  node->clip_ = engine::make<engine::Clip>();
  node->clip_->setName("cliper");
  node->clip_->setSize({width, height});
  node->clip_->setAnchor(0.5f, 0.5f);
  node->add(node->clip_);
  node->wakeUp();
  return node;
}

// With thousands of players more happens than can be told. What has waited for minutes is no news.
void MarQueueNode::pushMessageIn(const std::string& text) {
  constexpr std::size_t kMost = 10;
  if (text.empty()) return;
  playList_.push_front(text);
  // This can drop the running message itself; finishMessage() then finds nothing to erase.
  if (playList_.size() > kMost) playList_.pop_back();
  if (isIdle()) wakeUp();
}

void MarQueueNode::pushComMessageIn(std::span<const mtPtclNoticeItem> notices) {
  std::transform(notices.begin(), notices.end(), std::back_inserter(officialList_), textOf);
  // Must come before wakeUp(), as showFirst() takes the front and needs a list with something in
  // it.
  if (playList_.empty()) playList_.assign(officialList_.begin(), officialList_.end());
  if (!officialList_.empty() && isIdle()) wakeUp();
}

void MarQueueNode::clearMessage() {
  engine::cancel(*this, kScroll);
  playList_.clear();
}

bool MarQueueNode::isIdle() const {
  return !engine::isScheduled(*this, kScroll);
}

void MarQueueNode::wakeUp() {
  setShown(true);
  showFirst();
  engine::every(*this, kScroll, kInterval, [this](double) { scorolMarQueue(); });
}

void MarQueueNode::setShown(bool shown) {
  setVisible(shown);
  if (const auto background = background_.lock()) background->setVisible(shown);
}

// From beyond the right edge.
void MarQueueNode::showFirst() {
  if (!richText_) {
    richText_ = UIRichText::create();
    richText_->setAnchor(0, 0.5f);
    clip_->add(richText_);
  }
  currentText_ = playList_.front();
  richText_->pushElements(inOneRow(currentText_));
  richText_->setPosition(clip_->size().width, clip_->size().height / 2);
}

void MarQueueNode::scorolMarQueue() {
  const engine::Vec2 place = richText_->position();
  // The anchor is at the left end, so the text is gone at minus its width: 300 points wide in a
  // row of 500, it travels 800, about 8.5 seconds.
  if (place.x > -richText_->size().width)
    richText_->setPosition(place.x - kStep, place.y);
  else
    finishMessage();
}

void MarQueueNode::finishMessage() {
  // Sought by its text, because newer messages may have been pushed in front of it.
  const auto shown = std::find(playList_.begin(), playList_.end(), currentText_);
  if (shown != playList_.end()) playList_.erase(shown);
  if (playList_.empty()) playList_.assign(officialList_.begin(), officialList_.end());
  if (!playList_.empty()) return showFirst();
  engine::cancel(*this, kScroll);
  richText_->removeSelf();
  richText_ = nullptr;
  setShown(false);
}
