/*
 * Tests how panels and the input bar make way for the on-screen keyboard while a field is written
 * in. Writing builds a panel with a low and a high field, turns the phone features on through
 * static switches and reports a keyboard of fixed height. The tests focus a field, let frames run
 * and read the panel's lift or the bar's contents. Because the switches are static, they are put
 * back when Writing ends.
 */
#include <doctest/doctest.h>

#include "base/log.h"
#include "engine/text/rich_text.h"
#include "ui/phone/mobile_input_bar.h"
#include "ui/phone/on_screen_keyboard.h"
#include "ui/phone/phone.h"

using namespace ui;
using doctest::Approx;
using engine::InputField;

namespace {

// The keyboard is up, and 400 pixels high.
struct Writing : OnPhone {
  // The comma expression sets both switches before the base class builds the tree, so they already
  // hold in its first frame. The argument is spliced into the panel's opening tag and must
  // therefore consist of attributes.
  explicit Writing(const std::string& around)
      : OnPhone(
            (MobileKeyboardAdjuster::Active = MobileInputBar::ForceEnabled = true, "<rect name='Panel' inset='0' ") +
            around +
            "><picture inputField.label='a' name='Low' offset='0 -300'><text id='a'/></picture>"
            "<picture inputField.label='b' name='High' offset='0 300'><text id='b'/></picture></rect>") {
    OnScreenKeyboard::Reported = [] { return engine::ScreenKeyboard{true, 400}; };
  }
  // AskSystem may hold a lambda that refers to a local variable of its test, so it must not
  // outlive that test.
  ~Writing() {
    MobileKeyboardAdjuster::Active = MobileInputBar::ForceEnabled = false;
    OnScreenKeyboard::Reported = &engine::CurrentScreenKeyboard;
    OnScreenKeyboard::AskSystem = nullptr;
  }

  // The frames after the focus let the lift and the bar arrive; a check right after Focus relies
  // on them.
  InputField& Focus(std::string_view name) {
    InputField& field = *(*this)[name].Get<InputField>();
    field.Focus();
    Run(20);
    return field;
  }
  float Lift() { return (*this)["Panel"].transform().AnchoredPosition().y; }

  MobileInputBarView& ShowBar() {
    engine::SetAssetRoots({"assets", "build/assets"});
    MobileInputBar::Bootstrap();
    return *world.Find<MobileInputBarView>();
  }
  void Tap(const std::string& button) {
    Click(MiddleOf(world.Find<MobileInputBarView>()->object().FindDeep("mobileinput." + button)));
    Run(3);
  }
};

}  // namespace

TEST_CASE("a panel stays lifted while any of its fields is written in") {
  Writing phone("inputFieldLift='yes'");
  for (const char* name : {"Low", "High"}) {
    phone.Focus(name);
    CHECK(phone.Lift() == 300);
  }
  engine::Deselect(phone.world);
  phone.Run(20);
  CHECK(phone.Lift() == 0);

  // The fields can still take the focus, but away from a phone the panel stays down.
  engine::SetPhone(false);
  phone.Focus("Low");
  CHECK(phone.Lift() == 0);
}

TEST_CASE("a lifted panel waits for the end of the tap that leaves its field, or its button would slip away below it") {
  for (const char* lift : {"inputFieldLift='yes'", "mobileKeyboardAdjuster='yes'"}) {
    INFO(lift);
    Writing phone(lift);
    InputField& field = phone.Focus("Low");
    float lifted = phone.Lift();
    auto touch = [&](engine::DeviceEvent::Kind kind) {
      // The touch lands in a corner, off the field: the focus goes on the way down, the lift only
      // once the finger is up.
      engine::Input().Add({.kind = kind, .pointer = 0, .position = {10, 990}});
      phone.Run(20);
    };
    touch(engine::DeviceEvent::Down);
    CHECK(!field.IsFocused());
    CHECK(phone.Lift() == lifted);
    touch(engine::DeviceEvent::Up);
    CHECK(phone.Lift() == 0);
  }
}

TEST_CASE("a panel rises as far as the keyboard would cover its field") {
  Writing phone("mobileKeyboardAdjuster='yes'");
  phone.Focus("Low");
  // The low field's middle is at 500 - 300 = 200 and its lower edge at 150. With 80 and 40 added
  // to the keyboard's 400, the panel rises by 370. The high field, with its middle at 800, is
  // clear of that already.
  CHECK(phone.Lift() == Approx(400 + 80 + 40 - 150));
  phone.Focus("High");
  CHECK(phone.Lift() == 0);
}

TEST_CASE("the bar on the keyboard edits a field that keeps its focus, in a list too") {
  for (const char* around : {"", "clip='rectangle'"}) {
    INFO(around);
    Writing phone(around);
    MobileInputBarView& view = phone.ShowBar();
    InputField& field = phone.Focus("High");
    field.limit = 8;
    CHECK(view.bar->transform().Corners()[0].y == 400);

    phone.Type("été");
    CHECK(view.preview->text == "été<color=#4da3ff>|</color>");
    // Characters are counted, not bytes: the word takes five bytes in UTF-8.
    CHECK(view.counter->text == "3/8");
    phone.Tap("select_all");
    CHECK(field.IsFocused());
    CHECK(view.preview->text == "<mark=#4da3ff55>été</mark>");
    phone.Tap("clear");
    CHECK(field.text == "");

    phone.Type("<b>");
    CHECK(view.preview->text.starts_with(engine::EscapeRich("<b>") + "<color"));
    field.SetMasked(true);
    phone.Tap("select_all");
    // Cutting leaves a masked field as it was, with its three characters still selected and shown
    // as dots.
    phone.Tap("cut");
    CHECK(view.preview->text == "<mark=#4da3ff55>•••</mark>");

    phone.Tap("done");
    CHECK(!field.IsFocused());
    CHECK(!view.bar->IsActive());
  }
}

TEST_CASE("the system is asked for the keyboard's height until it fails once") {
  base::LogCapture logged;
  Writing phone("");
  MobileInputBarView& view = phone.ShowBar();
  int asked = 0;
  OnScreenKeyboard::AskSystem = [&] {
    // The first four answers put the bar at 500. The fifth call throws, after which the reported
    // 400 counts, and a total of five shows that nobody asks again.
    if (++asked > 4) throw std::runtime_error("gone");
    return OnScreenKeyboard::Insets{500, 250};
  };
  phone.Focus("High");
  CHECK(view.bar->transform().AnchoredPosition().y == 500);
  phone.Run(20);
  CHECK(view.bar->transform().AnchoredPosition().y == 400);
  CHECK(asked == 5);
}
