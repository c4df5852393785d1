/*
 * Passes broadcasts and stored notices to one running line, which is made on the layout's
 * background when the first text comes and is fed after that. The weak pointer tells whether the
 * line still exists, so a new one can be made once it is gone.
 */
#include "games/cards/frame/notice_line.h"

#include "core/player/user_data.h"
#include "engine/named_nodes.h"

namespace {

constexpr int kForAll = 1;

}  // namespace

NoticeLine::NoticeLine(SceneView& game, Line line) : game_(game), line_(line) {
  game_.onPush<mtPctlNoticeBroadCast>([this](const auto& notice) {
    // A line of type 3 takes types 1 and 3 and drops type 2.
    if (notice.ucType != kForAll && notice.ucType != line_.type) return;
    push(notice.pcContext);
    if (heard) heard(notice.pcContext);
  });
}

void NoticeLine::judgeUseOfficalNotice() {
  std::vector<mtPtclNoticeItem> notices;
  if (!UserData::getInstance().isHasNoticeItemsByType(notices, line_.type)) return;
  std::vector<std::string> texts;
  for (const mtPtclNoticeItem& notice : notices) texts.emplace_back(notice.pcText);
  create(texts);
  if (const auto marquee = marquee_.lock()) marquee->pushComMessageIn(notices);
}

void NoticeLine::push(const std::string& text) {
  // A line just made already holds this text; pushing it too would run it twice.
  if (create({text})) return;
  if (const auto marquee = marquee_.lock()) marquee->pushMessageIn(text);
}

bool NoticeLine::create(const std::vector<std::string>& texts) {
  constexpr float kHeight = 40;
  engine::Node* const background = engine::find(game_.layout(), line_.background);
  // False means no background or a line already there; the caller's lock tells which.
  if (!background || !marquee_.expired()) return false;
  const auto marquee = MarQueueNode::create(MarQueueNode::kNiuNiu, background, texts,
                                            background->size().width - line_.left - line_.right, kHeight);
  if (!marquee) return false;
  marquee->setPosition(background->position() + engine::Vec2{line_.left, 0});
  background->parent()->add(marquee, background->z() + 1);
  marquee_ = marquee;
  return true;
}
