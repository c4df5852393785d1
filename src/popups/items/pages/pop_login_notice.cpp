// What the web service has to tell before the login: a tab for each notice, and the text of the chosen one.
#include <string>
#include <vector>

#include "core/player/user_data.h"
#include "engine/scrolling.h"
#include "engine/timers.h"
#include "popups/items/pages/notice_text.h"
#include "ui/kit/window.h"

namespace {

// The texts are built one at a time by a timer, which spreads the work of measuring them. Until
// the last is there, presses on the tabs are ignored.
class PopLoginNotice : public Window {
 public:
  bool init() override;

 private:
  bool isReady() const { return contents_.size() == notices_.size(); }
  void loadNoticeContent();
  void onSelectBtn(int tab);
  void brushNoticeContent(size_t notice);

  // A copy of its own, so that the indices keep matching contents_ while the window is open.
  const std::vector<stLoginNotice> notices_ = UserData::getInstance().getNoticeInfo();
  // Entry i is the text of notice i. The widgets are kept here because the list holds only the
  // chosen one.
  std::vector<std::shared_ptr<engine::Widget>> contents_;  // one after the other, while the window is shown
  ListFiller tabs_{ListFiller::kAtOnce}, content_;
};

bool PopLoginNotice::init() {
  constexpr double kPace = 0.1;  // seconds for each notice
  if (!Window::init() || !setLayout("LoginNotice.csb")) return false;
  buttons({{"Image_NoticeClose", kCloseSound, [this] { close(); }},
           {"Image_Btn", kPressSound, [this](engine::Widget& tab) {
              if (isReady()) onSelectBtn(tab.tag());
            }}});
  content_.take(layout(), "ListView_Content");
  if (tabs_.take(layout(), "ListView_NoticeBtn"))
    tabs_.fill(static_cast<int>(notices_.size()), [this](engine::Node& tab, int index) {
      // Tags count from 1, and onSelectBtn() takes the 1 off again.
      tab.setTag(index + 1);
      engine::setText(&tab, "Text_Title", notices_[static_cast<size_t>(index)].title);
    });
  const int count = static_cast<int>(notices_.size());
  // loadNoticeContent() has to run exactly once for each notice: with fewer runs isReady() stays
  // false, and one more would read past the end of notices_. Without notices no timer is started,
  // as the repeat count would be -1.
  if (count > 0)
    engine::every(*this, "contents", kPace, [this](double) { loadNoticeContent(); }, count - 1, 0);
  return true;
}

void PopLoginNotice::loadNoticeContent() {
  // The number of texts built so far is also the index of the next notice.
  contents_.push_back(notice_text::make(notices_[contents_.size()].content));
  // The first notice is shown as soon as it is built, without waiting for the rest.
  if (contents_.size() == 1) onSelectBtn(1);
}

void PopLoginNotice::onSelectBtn(int tab) {
  const engine::List* const tabs = tabs_.list();
  for (int i = 0; tabs && i < tabs->count(); ++i)
    engine::setVisible(tabs->item(i), "Image_Select", tabs->item(i)->tag() == tab);
  // A tag of 0 would turn into a huge index, which the check in brushNoticeContent() rejects.
  brushNoticeContent(static_cast<size_t>(tab - 1));
}

void PopLoginNotice::brushNoticeContent(size_t notice) {
  engine::List* const list = content_.list();
  if (!list || notice >= contents_.size()) return;
  engine::setText(layout(), "Text_Title", notices_[notice].title);  // the nearest one: not that of a tab
  // The widget that leaves the list lives on in contents_ and can be pushed again later.
  list->removeAll();
  list->push(contents_[notice]);
  list->jumpToStart();
}

}  // namespace

std::shared_ptr<engine::Node> makePopLoginNotice() {
  return engine::make<PopLoginNotice>();
}
