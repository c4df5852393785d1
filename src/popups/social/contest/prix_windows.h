// What the grand prix opens over its own window.
#pragma once

#include <cstddef>
#include <memory>
#include <string>

#include "core/scene/window_names.h"
#include "engine/named_nodes.h"

std::shared_ptr<engine::Node> makePrixRanks();   // of the last days, and of the week
std::shared_ptr<engine::Node> makePrixFamous();  // the champions of past weeks
std::shared_ptr<engine::Node> makePrixHelp();
std::shared_ptr<engine::Node> makePopReward(const CurDate& current);  // what the player has won

// A tab has two pictures.
template <std::size_t N>
void updatePanelBtnState(engine::Node* layout, const char* const (&tabs)[N], std::size_t chosen) {
  for (std::size_t i = 0; i < N; ++i) {
    engine::setVisible(layout, std::string(tabs[i]) + "/btn_tag_selected", i == chosen);
    engine::setVisible(layout, std::string(tabs[i]) + "/btn_tag_unselected", i != chosen);
  }
}
