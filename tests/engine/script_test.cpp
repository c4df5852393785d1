// The commands of the scripts that play the game.
#include "tests/drive/script.h"

#include "engine/widgets.h"
#include "tests/engine/stage_test.h"

using namespace engine;

// Shows a text named "gold" and two buttons, "fire" and "aim", for scripts to act on by name or by
// place.
class Scripts : public StageTest {
 protected:
  Scripts() {
    stage.show(root);
    gold->setName("gold");
    gold->setPosition(100, 600);
    root->add(gold);
    for (const auto& [name, x] : {std::pair{"fire", 200.0f}, {"aim", 800.0f}}) {
      auto button = make<Button>();
      button->setName(name);
      button->setSize({100, 100});
      button->setPosition(x, 100);
      root->add(button);
    }
  }
  std::string run(const std::string& text) {
    return drive::Script([this] {
             const bool isFiring = root->find<Button>("fire")->isPressed();
             // While both buttons are held, each frame makes the number ten times as large:
             // "1,200" becomes "1,2000", which is read as 12000 because commas do not count.
             if (isFiring && root->find<Button>("aim")->isPressed()) gold->setText(gold->text() + "0");
             stage.frames();
             return true;
           })
        .run("patience 0.1\n" + text);
  }

  const std::shared_ptr<Layer> root = make<Layer>();
  const std::shared_ptr<Text> gold = make<Text>("1,200 gold");
};

TEST_F(Scripts, HoldTwoFingersDownAndCompareNumbers) {
  gold->setText("1,200");
  // With fire alone the number stays as noted. Finger 1 then slides onto aim while finger 0 still
  // holds fire, and the number grows. After both have lifted, a tap on aim alone changes nothing.
  // The last bound holds for up to 86 added zeros, as 1200 with 87 would be 1.2e90.
  EXPECT_EQ(run(R"(
      note gold
      press fire
      wait 0.1
      expect gold = noted
      finger 1
      press 780 100
      move 820 100
      expect gold > noted
      expect gold > 1200
      lift
      finger 0
      lift
      note gold
      tap aim
      expect gold = noted
      expect gold < 1e90)"),
            "");
}

TEST_F(Scripts, TellWhatWentWrong) {
  // The first line fails because 1200 is not greater than itself, and the message quotes the whole
  // text. The others lack a noted number, a number on the widget, the widget, a finger that is
  // down, and a known command.
  for (const auto& [line, problem] : std::initializer_list<std::pair<std::string, std::string>>{
           {"expect gold > 1200", "it says \"1,200 gold\""},
           {"expect gold < noted", "its number was not noted"},
           {"expect fire > 1", "it shows no number"},
           {"expect silver > 1", "it is not shown"},
           {"lift", "the finger is not down"},
           {"jump", "not understood"}})
    EXPECT_EQ(run(line), "line 2 \"" + line + "\": " + problem);
}
