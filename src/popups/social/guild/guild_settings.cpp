/*
 * Runs two dialogs of the guild window: one sets who may apply, the other renames the guild for a
 * price. The step buttons alter rules_, a working copy, and redraw it; the server hears of it when
 * the dialog is confirmed. The guild record in parts_ is changed after a successful answer, with
 * the values that were sent, and the callbacks of GuildParts then bring the rest of the window up
 * to date. A new name is checked here, confirmed in a question and then sent.
 */
#include "popups/social/guild/guild_settings.h"

#include <string>

#include "core/field_text.h"
#include "core/player/user_data.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "hall/login/account_rules.h"
#include "ui/kit/question.h"
#include "ui/kit/text_input.h"
#include "ui/kit/widget_values.h"

// With steps of one, 54 + 1 gives 27 and 27 - 1 gives 54. The lower bound is tested on the way
// down alone: a record may hold a level below 27, and raising 1 has to give 2, not 54.
void ApplicationRules::stepGun(int by) {
  gunLevel += by;
  if (by < 0 && gunLevel < kLeastGun) gunLevel = kMostGun;
  if (gunLevel > kMostGun) gunLevel = kLeastGun;
}

void ApplicationRules::stepVip(int by) {
  // A whole round of 10 is added first because % keeps the sign in C++: 0 - 1 + 10 gives 9, and 9
  // + 1 + 10 gives 0.
  vipLevel = (vipLevel + by + kMostVip + 1) % (kMostVip + 1);
}

namespace {

int multipleOf(const ApplicationRules& rules) {
  return FishData::getInstance().getCannonMuliInfo(rules.gunLevel).GOLD_VALE;
}

// Past those that the table of cannons lacks.
void stepGun(ApplicationRules& rules, int by) {
  // At most 27 steps, enough to try the other levels of the range once. Without this limit the
  // loop would not end if the table had no value for any of them.
  int left = ApplicationRules::kMostGun - ApplicationRules::kLeastGun;
  do rules.stepGun(by);
  while (multipleOf(rules) == 0 && --left > 0);
}

}  // namespace

GuildSettings::GuildSettings(GuildParts& parts)
    : parts_(parts),
      rulesDialog_(parts.view),
      nameDialog_(parts.view),
      change_(parts.view),
      rename_(parts.view) {
  const char *const press = BaseView::kPressSound, *const close = BaseView::kCloseSound;
  // Wraps an edit of rules_ so that the dialog is redrawn after it.
  const auto change = [this](auto f) {
    return [this, f] {
      f(rules_);
      showRules();
    };
  };
  parts.view.buttons({
      {"Image_GuildMgrApplySet", press, [this] { showGuApplySet(); }},
      {"Image_PaoSub", press, change([](ApplicationRules& rules) { stepGun(rules, -1); })},
      {"Image_PaoAdd", press, change([](ApplicationRules& rules) { stepGun(rules, 1); })},
      {"Image_VipSub", press, change([](ApplicationRules& rules) { rules.stepVip(-1); })},
      {"Image_VipAdd", press, change([](ApplicationRules& rules) { rules.stepVip(1); })},
      {"Panel_TouchOpen", press,
       change([](ApplicationRules& rules) { rules.isOpenToAll = !rules.isOpenToAll; })},
      {"Image_ApplySetConfirm", press, [this] { confirmGuApplySet(); }},
      {"Image_ApplySetCancel", close, [this] { rulesDialog_.close(); }},
      {"Panel_ModifyGuName", press, [this] { showModifyGuName(); }},
      {"Image_MdnkConfirm", press, [this] { confirmModifyGuName(); }},
      {"Image_MdnkCancel", press, [this] { nameDialog_.close(); }},
  });
  // The rules are taken from the request, not from rules_, which the buttons may have altered
  // while the answer was under way.
  change_.onSuccess<mtPtclGuApplySeting_resp>([this](const auto&, const auto& sent) {
    rulesDialog_.close();
    parts_.guild.setRules(sent);
    parts_.view.showNotice(texts::get("GUILD_APPLY_SET_SUCC"));
    parts_.refreshInfo();
  });
  rename_.onSuccess<mtPtclGURename_resp>(
      [this](const auto& reply, const auto& sent) { dealGURename(reply.kCost, sent.pcGUName); });
  rename_.whenLost([this] {
    nameDialog_.close();  // whoever does it again may pay again
    parts_.goodsOutdated();
  });
}

void GuildSettings::showGuApplySet() {
  // A second press while the dialog is open must not load the rules again, or it would undo the
  // edits made so far.
  if (rulesDialog_.isOpen() || !rulesDialog_.open("GuildApplySet.csb")) return;
  const mtGUInforItem& guild = parts_.guild.record();
  // Loaded at each opening, so edits that were cancelled are forgotten. A gun level of 0 in the
  // record is treated as level 1.
  rules_ = {guild.ucGuFlagA == 0 ? 1 : guild.ucGuFlagA, guild.ucGuFlagB, parts_.guild.info().ucGuFlagC != 0};
  showRules();
}

void GuildSettings::showRules() {
  constexpr engine::Vec2 kOn{730, 330}, kOff{660, 330};
  engine::Node* const dialog = rulesDialog_.node();
  engine::setText(dialog, "Text_Pao", texts::get("GUILD_APPLY_SET_PAOMUL", multipleOf(rules_)));
  engine::setText(dialog, "Text_Vip", texts::get("GUILD_APPLY_SET_VIP", rules_.vipLevel));
  engine::setVisible(dialog, "Sprite_BtnBg3_S", rules_.isOpenToAll);
  if (engine::Node* const knob = engine::find(dialog, "Image_TouchOpen"))
    knob->setPosition(rules_.isOpenToAll ? kOn : kOff);
}

void GuildSettings::confirmGuApplySet() {
  // The order of the message differs from that of ApplicationRules: here the open flag comes
  // first.
  change_.send({rules_.isOpenToAll, static_cast<std::uint8_t>(rules_.gunLevel),
                static_cast<std::uint8_t>(rules_.vipLevel)});
}

void GuildSettings::showModifyGuName() {
  engine::Node* const dialog = nameDialog_.isOpen() ? nullptr : nameDialog_.open("ModifyGuName.csb");
  if (!dialog) return;
  const auto& [goods, count] = UserData::getInstance().guildRenamePrice;
  widgets::setPicture(dialog, "Sprite_CostGoods", FishData::getInstance().getPropPngName(goods));
  widgets::setNumber(dialog, "AtlasLabel_CostNum", count, "/");
}

void GuildSettings::confirmModifyGuName() {
  BaseView& view = parts_.view;
  const std::string name = text_input::textIn(nameDialog_.node(), "InputNick");
  const auto& [goods, count] = UserData::getInstance().guildRenamePrice;
  // The old name is compared before the other checks, so that leaving it unchanged gets its own
  // notice.
  if (name == parts_.guild.record().pcGUName) return view.showNotice(texts::get("NICK_LIMIT_2"));
  if (name.empty()) return view.showNotice(texts::get("GUILD_INPUT_ERR"));
  if (account_rules::checkName(name) != account_rules::NameFault::none)
    return view.showFailure(FAIL_GU_NAME_INVALID);
  if (UserData::getInstance().getPropNum(goods) < count)
    return view.showNotice(texts::get("NICK_LIMIT_1", FishData::getInstance().getPropName(goods)));
  // The name is captured by value: what is sent is what the question showed, whatever the input
  // field holds by then.
  ask(view, {.text = texts::get("NICK_LIMIT_4", name),
             .confirmed =
                 [this, name] {
                   mtPtclGURename_invoke record{};
                   putText(record.pcGUName, name);
                   rename_.send(record);
                 },
             .confirmButton = "btn_red_bg.png"});
}

// It has been paid for, whether the dialog is still open or not.
void GuildSettings::dealGURename(const mtGoodsVal& cost, const std::string& name) {
  nameDialog_.close();
  // The cost comes from the answer, not from the price shown before. It is deducted before
  // kUserInfo is sent, so that listeners read the new amount.
  UserData::getInstance().spendProp(cost.usType, cost.uiNum);
  putText(parts_.guild.record().pcGUName, name);
  parts_.infoChanged();
  engine::send(events::kUserInfo);
  parts_.view.showNotice(texts::get("GUILD_REGUNAME_SUCC"));
}
