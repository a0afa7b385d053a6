/*
 * Feeds mouse and touch input to a row of small controls and compares the names of the sounds that
 * follow. Controls builds the row from markup, starts UiSfx and empties the record of heard
 * sounds, so that each Hover or Click returns just what its own input caused. Taking the record
 * also clears it, which makes the order of the checks matter: each depends on where the mouse was
 * left before. The last case uses the same row to watch a picture swap.
 */
#include <doctest/doctest.h>

#include "content/catalogues.h"
#include "engine/ui/button.h"
#include "engine/ui/desk.h"
#include "ui/sound/heard.h"
#include "ui/sound/hover_sound.h"
#include "ui/sound/ui_sfx.h"
#include "ui/ui_setup.h"

using namespace ui;

namespace {

// Controls side by side, each 20 wide: "a" to "f".
struct Controls : Desk {
  // Uses the world of the Desk base, which is complete before this member is built.
  Heard heard{world};
  explicit Controls(const std::string& tree)
      : Desk("<row name='row' anchor='left' expandHeight='yes' size='200 100'>" + tree + "</row>") {
    UiSfx::Boot();
    Run();
    // Drops anything that starting up has sounded, so that the first check begins with silence.
    heard.Take();
  }
  // The middle of a control: 'c' gives x = 2 * 20 + 10 = 50, and 'i' gives 170, past the end of
  // six controls at 120.
  static engine::Vec2 At(char name) { return {static_cast<float>(name - 'a') * 20 + 10, 50}; }
  std::string Hover(char name) {
    Move(At(name));
    return heard.Take();
  }
  std::string Click(char from, char to = 0) {
    Press(At(from));
    // Pressing also moves the mouse and may cause a hover sound, so only what the release brings
    // is returned.
    heard.Take();
    Release(At(to ? to : from));
    return heard.Take();
  }
};

std::string Control(const std::string& element, const std::string& attributes = "") {
  return "<picture layoutElement.preferred='20 100' " + element + "='yes' " + attributes + "/>";
}

}  // namespace

TEST_CASE("controls sound when the mouse enters them and when they are clicked") {
  RegisterUi();
  Controls controls(Control("button") + Control("toggle") + Control("slider") +
                    Control("button", "isInteractable='no'") + Control("button", "uiSfxOverride.kind='Back'") +
                    Control("button", "uiSfxOverride.kind='None' uiSfxOverride.noHover='yes'"));
  CHECK(controls.Hover('a') == "uiHover");
  CHECK(controls.Hover('a') == "");
  CHECK(controls.Hover('d') == "");
  // The mouse now rests on "d", so the next hover enters "b" from a silent control.
  controls.Run(2);
  CHECK(controls.Hover('b') == "uiHover");
  controls.Run(2);
  CHECK(controls.Hover('f') == "");
  CHECK(controls.Click('a') == "uiClick");
  CHECK(controls.Click('b') == "uiToggle");
  CHECK(controls.Click('c') == "");
  CHECK(controls.Click('d') == "");
  CHECK(controls.Click('e') == "uiBack");
  CHECK(controls.Click('f') == "");
  // Pressed on one button and released on another, neither is clicked.
  CHECK(controls.Click('a', 'b') == "");
  CHECK(controls.Click('i') == "");
}

TEST_CASE("a screen may play another sound in place of the usual one") {
  RegisterUi();
  Controls controls(Control("button") + Control("button") + Control("button") + Control("button"));
  auto buttons = controls.root->AllInChildren<engine::Button>();
  // The handler runs during the click and asks for the other sound anew each time, so a second
  // click sounds the same as the first.
  buttons[0]->clicked.Connect([] { UiSfx::Replace(&Sounds::rewardClaim); });
  buttons[1]->clicked.Connect([] { UiSfx::SuppressClick(); });
  // Static, so that the lambda needs no capture and the address it returns stays valid.
  static const content::SoundEntry own{"sounds/hudButtonHover"};
  UIHoverSound::Attach(buttons[2], [] { return &own; });
  CHECK(controls.Click('a') == "rewardClaim");
  CHECK(controls.Click('a') == "rewardClaim");
  CHECK(controls.Click('b') == "");
  // A replacement that was never recorded falls back to the usual click. The catalogue is shared,
  // so the entry is put back below.
  content::SoundEntry recorded = std::exchange(content::Get().sounds.reviveChoose, {"sounds/neverRecorded"});
  buttons[3]->clicked.Connect([] { UiSfx::Replace(&Sounds::reviveChoose); });
  CHECK(controls.Click('d') == "uiClick");
  content::Get().sounds.reviveChoose = recorded;
  CHECK(controls.Hover('c') == "hudButtonHover");
  CHECK(controls.Click('c') == "");
  buttons[2]->isInteractable = false;
  // Leaves "c" first, since only entering it again could sound.
  controls.Hover('a');
  CHECK(controls.Hover('c') == "");
}

TEST_CASE("a finger makes no hover sounds, and a drag no click") {
  RegisterUi();
  Controls controls(Control("button", "layoutElement.preferred='100 100'"));
  auto touch = [&](engine::DeviceEvent::Kind kind, engine::Vec2 place) {
    engine::Input().Add({.kind = kind, .pointer = 0, .position = place});
    controls.Run();
    return controls.heard.Take();
  };
  CHECK(touch(engine::DeviceEvent::Down, {10, 50}) == "");
  // A finger that strays by 2 still clicks, while the 50 travelled below make a drag.
  CHECK(touch(engine::DeviceEvent::Up, {12, 50}) == "uiClick");
  CHECK(touch(engine::DeviceEvent::Down, {10, 50}) == "");
  CHECK(touch(engine::DeviceEvent::Move, {60, 50}) == "");
  CHECK(touch(engine::DeviceEvent::Up, {60, 50}) == "");
}

TEST_CASE("a button can show its second picture while the mouse is over it") {
  RegisterUi();
  Controls controls(
      "<picture layoutElement.preferred='20 100' buttonHoverSwap='yes'><rect name='calm'/><rect "
      "name='lit'/></picture>");
  auto shown = [&] {
    return controls.root->FindDeep("lit")->IsActive() == !controls.root->FindDeep("calm")->IsActive() &&
           controls.root->FindDeep("lit")->IsActive();
  };
  CHECK_FALSE(shown());
  controls.Hover('a');
  CHECK(shown());
  // "c" stands for x = 50, outside the only picture, which is 20 wide.
  controls.Hover('c');
  CHECK_FALSE(shown());
}
