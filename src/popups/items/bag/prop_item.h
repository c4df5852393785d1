// One kind of goods as a cell of the bag or of a gift pack: its picture, how many there are, and whether it
// is worn or can be bought.
#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "core/tables/goods_rows.h"
#include "engine/node.h"

class PropItem : public engine::Node {
 public:
  // Null for goods without a picture, and for those that are never shown unless `alwaysShow`.
  static std::shared_ptr<PropItem> create(int propId, std::int64_t count, bool isWorn, bool alwaysShow);

  const stPropInfo& info() const { return info_; }
  bool isUsing() const;
  void showUsing(bool on);
  void updateNum(std::int64_t count, bool add);
  // Goods that the bag sells stay in it when the last one has gone.
  bool bShowIfNull() const { return info_.buyreq_outdoor != 0 || count_ > 0; }

 private:
  bool init(int propId, std::int64_t count, bool isWorn, bool alwaysShow);
  using Node::init;
  void showBuyTips(bool on);
  void showMark(const char* picture, bool on);
  void showCount();
  std::string packLevel() const;  // of a gift pack, which shows it in place of its count

  stPropInfo info_;
  std::int64_t count_ = 0;
};
