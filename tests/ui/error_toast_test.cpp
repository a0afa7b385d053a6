/*
 * Drives the one shared toast through simulated time and scene changes, and reads back its alpha,
 * texts and sounds. Screens adds scene loading to the Game fixture and a Heard that listens to its
 * world. Both cases go through the static ErrorToast::ShowMessage and then look at
 * ErrorToast::Instance(), which is still null after an empty message.
 */
#include <doctest/doctest.h>

#include "ui/game.h"
#include "ui/notice/error_toast.h"
#include "ui/sound/heard.h"

using namespace ui;
using doctest::Approx;

namespace {

struct Screens : Game {
  Heard heard{world};
  // Alpha and View dereference the instance, so a toast has to stand before either is called.
  static float Alpha() { return ErrorToast::Instance()->canvasGroup->alpha; }
  static ErrorToastView& View() { return *ErrorToast::Instance()->object().InChildren<ErrorToastView>(); }
  void Enter(const char* scene, bool hasToast = false) {
    world.scenes().Add(scene, [hasToast](engine::World&) {
      if (hasToast) engine::Spawn(ErrorToast::ResourcePath)->Rename("Own");
    });
    world.scenes().Load(scene);
    Run(0.05);
  }
};

}  // namespace

TEST_CASE("a message stands, fades, and begins anew with the next one") {
  Screens screens;
  ErrorToast::ShowMessage("");
  CHECK_FALSE(ErrorToast::Instance());
  ErrorToast::ShowMessage("Partie terminée", "L'adversaire est parti.");
  REQUIRE(ErrorToast::Instance());
  CHECK(screens.Alpha() == 1);
  CHECK(screens.View().titleText->text == "PARTIE TERMINÉE");
  CHECK(screens.View().messageText->text == "L'adversaire est parti.");
  CHECK(screens.heard.Take() == "uiError");
  screens.Run(3.9);
  CHECK(screens.Alpha() == 1);
  // Now 4.3 s after the message. doctest multiplies epsilon by one plus the larger value, so what
  // is pinned here is that alpha has dropped below 1.
  screens.Run(0.4);
  CHECK(screens.Alpha() == Approx(0.4).epsilon(0.3));

  // Comes in mid-fade: alpha jumps back to 1 and the time counts anew, so 3.9 s later it is still
  // full.
  ErrorToast::ShowMessage("", "Le nom est changé.", false);
  CHECK(screens.Alpha() == 1);
  CHECK_FALSE(screens.View().titleText->object().IsActive());
  CHECK(screens.heard.Take() == "");
  screens.Run(3.9);
  CHECK(screens.Alpha() == 1);
  screens.Run(0.7);
  CHECK(screens.Alpha() == 0);
}

TEST_CASE("a scene's own toast takes the place of the usual one, for as long as the scene lasts") {
  Screens screens;
  ErrorToast::ShowMessage("Un");
  engine::Ref<ErrorToast> usual = ErrorToast::Instance();
  screens.Enter("MainMenu");
  CHECK(ErrorToast::Instance() == usual.Get());
  screens.Enter("Game", true);
  CHECK_FALSE(usual);
  REQUIRE(ErrorToast::Instance());
  // While the scene's toast stands, another spawned copy ends up as a bare object without
  // children.
  engine::Ref<engine::Object> second = engine::Spawn(ErrorToast::ResourcePath);
  CHECK(second->ChildCount() == 0);
  // Drops what was heard so far, so that the next Take holds the sound of "Deux" alone.
  screens.heard.Take();
  ErrorToast::ShowMessage("Deux");
  CHECK(screens.heard.Take() == "actionInvalid");
  screens.Enter("Lobby");
  CHECK_FALSE(ErrorToast::Instance());
  ErrorToast::ShowMessage("Trois");
  CHECK(ErrorToast::Instance());
}
