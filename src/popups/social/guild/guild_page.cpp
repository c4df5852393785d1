/*
 * Fills the first page of the guild's window and handles its declaration, its activity text and
 * the way out of the guild. The layout has to be handed over through take first, because the
 * drawing methods work on the node and the list kept there. Header and rows are drawn from the
 * shared guild. A changed declaration goes into that record when the server's reply comes and is
 * then drawn from it.
 */
#include "popups/social/guild/guild_page.h"

#include <vector>

#include "core/field_text.h"
#include "core/format.h"
#include "core/texts.h"
#include "popups/social/reading.h"
#include "ui/kit/text_input.h"
#include "ui/kit/widget_values.h"

namespace {

constexpr char kDeclaration[] = "Text_GuildDeclaration";

// The mark and the number of the VIP level disappear together at level 0. Unlike the row in the
// leader's panel, this one shows the total score, by which the list is sorted.
void showMember(engine::Node& row, const mtGUMemItem& member) {
  for (const char* const part : {"Image_VipMark", "AtlasLabel_Vip"})
    engine::setVisible(&row, part, member.ucVipLevel > 0);
  widgets::setNumber(&row, "AtlasLabel_Vip", member.ucVipLevel);
  widgets::setLine(&row, "Text_MemName", member.pcNickName);
  engine::setText(&row, "Text_MemGx", convertValueToUnit(member.iScoreTotal));
  engine::setVisible(&row, "Text_MemOnLine", member.ucState == 1);
  engine::setVisible(&row, "Text_MemOffLine", member.ucState == 0);
}

}  // namespace

GuildPage::GuildPage(GuildParts& parts) : parts_(parts), declaration_(parts.view), activity_(parts.view) {
  addButtons();
  // The text comes from the reply, so the page shows what the server has accepted and not what was
  // typed. The dialog closes only now, so a failed request leaves the typed text in place.
  parts.view.onSuccess<mtPtclGUMgrSummary_resp>([this](const auto& reply) {
    putText(parts_.guild.record().pcSummary, reply.pcSummary);
    updateGuInfo();
    declaration_.close();
  });
  parts.view.onSuccess<mtPtclGUGroupOut_resp>([this](const auto&) {
    // True, because he leaves of his own will and so keeps the floating button.
    endMembership(true);
    parts_.closeHall();
  });
}

void GuildPage::addButtons() {
  const char *const press = BaseView::kPressSound, *const close = BaseView::kCloseSound;
  parts_.view.buttons({
      {"Image_Declaration", press, [this] { onModifyDeclaration(); }},
      {"Image_BtnConfirmDeclaration", press, [this] { confirmModifyDeclaration(); }},
      {"Image_GuildDeclarationX", close, [this] { declaration_.close(); }},
      {"Panel_ActiveDesc", press,
       [this] {
         if (!activity_.isOpen()) activity_.open("GuildActiveDesc.csb");
       }},
      {"Image_ActiveDescX", close, [this] { activity_.close(); }},
      {"Image_BtnExitGuild", press, [this] { onExitGuHall(); }},
  });
}

bool GuildPage::take(engine::Node* layout) {
  layout_ = layout;
  engine::setVisible(layout_, kDeclaration, false);  // until it is known which one it is
  return members_.take(layout, "ListView_Mem");
}

void GuildPage::updateGuInfo() {
  constexpr float kBehindName = 360 - 22;
  const Guild& guild = parts_.guild;
  const mtGUInforItem& record = guild.record();
  engine::Node* const top = layout_->find("Node_LeftTop");
  widgets::setLine(top, "Text_GuildName", record.pcGUName);
  widgets::setLine(top, "Text_GuildUser", record.pcNickName);
  engine::setVisible(top, "Panel_ModifyGuName", guild.isLedByPlayer());
  engine::setVisible(layout_, "Image_ModifyDeclaration", guild.isLedByPlayer());
  const engine::Node* const name = engine::find(top, "Text_GuildName");
  // Follows the end of the name, so the name must have been set before its width is read. A name
  // 100 wide puts the button at 100 + 338 = 438.
  if (engine::Node* const rename = engine::find(top, "Panel_ModifyGuName"); rename && name)
    rename->setPosition(name->box().width + kBehindName, rename->position().y);
  engine::setText(top, "Text_GuildLv", std::to_string(record.ucLevel));
  engine::setText(top, "Text_GuildMem", formatText("%d/%d", record.ucMemCnt, record.ucMemTotal));
  engine::setText(layout_, "Text_ActiveValue", std::to_string(record.iSoreTotal));
  engine::setText(layout_, "Text_MyContribution", convertValueToUnit(record.iUserScoreToday));
  // With an empty summary the label keeps the text it has. It is made visible in both cases, since
  // take has hidden it.
  if (record.pcSummary[0]) engine::setText(layout_, kDeclaration, record.pcSummary);
  engine::setVisible(layout_, kDeclaration, true);
  // Tells the leader alone that something waits behind the button: an application or a possible
  // upgrade.
  engine::setVisible(layout_, "Image_BtnMgrGuild/Sprite_TipsDot",
                     guild.isLedByPlayer() && (guild.info().ucApplyNum != 0 || guild.canUpgrade()));
}

// The rows of a large guild stay and show what has changed.
void GuildPage::loadGuHallMemList() {
  members_.whenFull([this] {
    // A copy, because the guild's list may be replaced while rows are still being added from this
    // one.
    const std::vector<mtGUMemItem> members = parts_.guild.members();
    const auto count = static_cast<int>(members.size());
    engine::List& list = *members_.list();
    while (list.count() > count) list.removeItem(list.count() - 1);
    // With 5 rows and 8 members, rows 0 to 4 are shown anew and 3 are appended, the first of them
    // for member 5. With 3 members, two rows have been cut from the end and nothing is appended.
    const int kept = list.count();
    for (int i = 0; i < kept; ++i) showMember(*list.item(i), members[static_cast<size_t>(i)]);
    members_.append(count - kept, [members, kept](engine::Node& row, int index) {
      showMember(row, members[static_cast<size_t>(kept + index)]);
    });
  });
}

void GuildPage::onModifyDeclaration() {
  if (!parts_.guild.isLedByPlayer()) return parts_.view.showNotice(texts::get("GUILD_MGR_TIPS"));
  if (!declaration_.isOpen()) declaration_.open("PopGuildDeclaration.csb");
}

void GuildPage::confirmModifyDeclaration() {
  const std::string typed = text_input::textIn(declaration_.node(), "TextField_DeclarationInput");
  if (typed.empty()) return parts_.view.showNotice(texts::get("GUILD_INPUT_ERR"));
  // Zeroed before the text goes in, so what isn't set is sent as zeros.
  mtPtclGUMgrSummary_invoke declaration{};
  putText(declaration.pcSummary, typed);
  parts_.view.request(declaration);
}

void GuildPage::onExitGuHall() {
  // The leader only gets a notice and no request is sent. Others have to confirm first.
  if (parts_.guild.isLedByPlayer()) return parts_.view.showNotice(texts::get("GUILD_EXIT_HRO"));
  parts_.view.showQuestion(texts::get("GUILD_EXIT_NOR"),
                           [this] { parts_.view.request(mtPtclGUGroupOut_invoke{}); });
}
