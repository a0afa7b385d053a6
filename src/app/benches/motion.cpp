// Small movements, glowing texts, golden buttons, masks, splash art.
#include "app/benches/pages.h"
#include "engine/assets/template.h"
#include "engine/objects/clock.h"
#include "ui/rig/animated_splash.h"
#include "ui/style/gold_button_style.h"

namespace app {
namespace {

// The behaviour of the page in the template "bench/motion". The fields named in FIELDS are filled
// from there.
struct MotionPage : engine::Component {
  engine::Ref<engine::Button> pause, golden;
  std::vector<engine::Ref<engine::Picture>> splashes;
  ui::GoldButtonSkin skin;
  FIELDS(MotionPage, pause, golden, splashes, skin)

  void Started() override {
    // Stops time and lets it run again, to look at a movement halfway.
    engine::WhenClicked(pause, *this, [] { engine::SetTimeScale(engine::TimeScale() > 0 ? 0 : 1); });
    ui::GoldButtonStyle::Apply(golden, skin);
    for (const auto& splash : splashes) ui::AnimatedSplash::Refresh(splash);
  }
};

}  // namespace

void ShowMotion(engine::World&, const std::string&) { engine::Spawn("bench/motion"); }
// To be called before ShowMotion, as the template can't make a component that the engine doesn't
// know.
void RegisterMotionPage() { engine::Register<MotionPage>(); }

}  // namespace app
