// The ring of the fruit machine: 24 lights, and above each a highlight that marks what has won.
#pragma once

#include <functional>
#include <span>

#include "games/arcade/fruit/luck_run.h"
#include "ui/kit/running_light.h"
#include "ui/kit/scene_view.h"

class FruitRing {
 public:
  explicit FruitRing(SceneView& machine) : machine_(machine) {}

  void build();  // all blink, then one stays lit
  void run(int stop, std::function<void()> arrived);
  void runLuck(const FruitLuck& luck, std::function<void()> found);
  void mark(std::span<const int> places);  // blinking, until `clear`
  void markAll();
  void clear();

 private:
  engine::Node* light(int place) const;
  engine::Node* highlight(int place) const;
  void moveTo(int place);
  void select();  // the mark takes the place of the light
  void updateRuning(const std::function<void()>& arrived);
  void startLuck(const FruitLuck& luck, const std::function<void()>& found);
  void updateLuckRuning(const std::function<void()>& found);
  void play(const char* sound) const;

  static constexpr int kPlaces = 24;

  SceneView& machine_;
  RunningLight running_{{.places = kPlaces, .race = 60, .brakes = 8, .soundEvery = 16}};
  LuckRun luck_;
  int lit_ = 1;
};
