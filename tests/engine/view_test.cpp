// A whole screen, small: its file, its view, its sequence.
#include <doctest/doctest.h>

#include "base/log.h"
#include "engine/authored_files.h"
#include "engine/graphics/graphics_setup.h"
#include "engine/objects/world.h"
#include "engine/text/text.h"
#include "engine/ui/group.h"
#include "engine/ui/ui_setup.h"

using namespace engine;

namespace {

struct ToastView : Component {
  Ref<Text> title, message;
  Ref<Group> group;
  float holdSeconds = 2.5f;
  FIELDS(ToastView, title, message, group, holdSeconds)

  void Show(std::string_view heading, std::string_view text) {
    SetText(title, heading);
    SetText(message, text);
    // A second Show drops the running fade, including the Destroy at its end, so the toast gets
    // its full time again.
    _fade.Restart(*this, Fade());
  }

 private:
  Sequence Fade() {
    SetAlpha(group, 1);
    co_await Seconds(holdSeconds);
    co_await Tween(0.5f, [group = group](float t) { SetAlpha(group, 1 - t); });
    Destroy(object());
  }
  SequenceHandle _fade;
};

}  // namespace

TEST_CASE("a toast shows at once, fades after a while and goes; shown again, it starts over") {
  // The holdSeconds of the file replaces the 2.5 of the class, so the hold lasts 1 second here.
  AuthoredFiles files({{"ui/toast.xml", R"(
    <panel view="ToastView" group="yes" holdSeconds="1" anchor="top" offset="0 -120" size="600 140">
      <text id="title" style="heading"/>
      <text id="message" width="520" wrap="yes"/>
    </panel>)"}});
  SetAssetRoots({files.folder, "assets", "build/assets"});
  RegisterGraphics();
  RegisterInterface();
  Register<ToastView>();
  base::LogCapture log;
  World world;
  Ref<ToastView> toast = Spawn<ToastView>("ui/toast");
  CHECK(log.Text() == "");
  REQUIRE(toast);
  toast->Show("Victoire", "+ 25 or");
  CHECK(toast->title->text == "Victoire");
  CHECK(toast->group->alpha == 1);
  auto run = [&](int frames) {
    while (frames-- > 0) world.RunFrame(0.125);
  };
  run(10);
  // Ten frames of 0.125 seconds are 1.25, past the hold of 1; an alpha of 0.25 means that t is
  // 0.75. Eighths add up without rounding, so an exact comparison works.
  CHECK(toast->group->alpha == 0.25f);
  toast->Show("Victoire", "+ 50 or");
  CHECK(toast->group->alpha == 1);
  run(10);
  // Without the restart the toast would have gone in the first of these frames.
  CHECK(toast);
  run(1);
  CHECK_FALSE(toast);
}
