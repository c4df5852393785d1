// What the parts of the bag share: its goods, the dialog about some of them,
// and requests whose loss it hears of.
#pragma once

#include <functional>
#include <string>

#include "popups/items/bag/goods_grid.h"
#include "ui/kit/single_request.h"
#include "ui/kit/sub_dialog.h"

// One at a time. Its buttons do what it was opened for.
class ItemDialog {
 public:
  struct Buttons {
    std::function<void()> blue, yellow, red;
  };

  explicit ItemDialog(BaseView& view);
  // Null when there is no such layout. A tap beside one that `closesOnTap` closes it.
  engine::Node* open(const std::string& file, const Buttons& buttons = {}, bool closesOnTap = true);
  engine::Node* node() const { return dialog_.node(); }
  void close() { dialog_.close(); }

 private:
  void press(std::function<void()> Buttons::* button);

  SubDialog dialog_;
  Buttons buttons_;
};

// Shows which goods a dialog is about.
void showGoods(engine::Node* dialog, const std::string& picturePath, const std::string& namePath,
               const stPropInfo& goods);

struct BagParts {
  explicit BagParts(BaseView& bag) : view(bag), dialog(bag) {}

  // The player has got goods, or spent them.
  void earn(int propId, std::int64_t count);
  void spend(int propId, std::int64_t count);
  void showSpent(int propId);  // it was booked elsewhere
  void showChanges();          // everywhere, after the last of them

  BaseView& view;
  GoodsGrid goods;
  ItemDialog dialog;
  std::function<void()> answerLost = [] {};  // what the player owns may not be what is shown
};

template <class Sent>
class BagRequest : public SingleRequest<Sent> {
 public:
  explicit BagRequest(BagParts& bag) : SingleRequest<Sent>(bag.view) {
    this->whenLost([&bag] { bag.answerLost(); });
  }
};
