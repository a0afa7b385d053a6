#include "ui/escape/escape_router.h"

#include "engine/objects/world.h"
#include "engine/ui/canvas.h"
#include "ui/escape/modal_popup_guard.h"
#include "ui/pointer/input_helper.h"
#include "ui/settings/settings_panel.h"
#include "ui/sound/ui_sfx.h"

namespace ui {
namespace {

// Frames are counted in each world anew.
struct ConsumedPress {
  explicit ConsumedPress(engine::World&) {}
  std::int64_t frame = -1;
};
std::int64_t& ConsumedFrame() { return engine::World::Current().System<ConsumedPress>().frame; }

std::int64_t SortKey(engine::Object& window) {
  engine::Canvas* canvas = CanvasOf(window);
  if (!canvas) return std::numeric_limits<std::int32_t>::min();
  return std::int64_t{1000} * canvas->Root().order + std::min<std::int64_t>(window.SiblingIndex(), 999);
}

}  // namespace

void EscapeRouter::Bootstrap() {
  engine::World& world = engine::World::Current();
  if (world.Find<EscapeRouter>()) return;
  engine::Object& object = world.Create("EscapeRouter");
  object.SurviveScenes();
  object.Add<EscapeRouter>();
}

void EscapeRouter::Consume() { ConsumedFrame() = engine::Time().frame; }
bool EscapeRouter::ConsumedThisFrame() { return ConsumedFrame() == engine::Time().frame; }

bool EscapeRouter::TakePress() {
  if (!InputHelper::CancelPressed() || ConsumedThisFrame()) return false;
  Consume();
  return true;
}

void EscapeRouter::Late() {
  if (!TakePress() || IsBlocked()) return;
  if (TryCloseTopWindow()) return UiSfx::Replace(&Sounds::uiBack);
  const std::string& scene = engine::ActiveScene();
  BackNavigation* pages = scene == "MainMenu" ? world().Find<BackNavigation>() : nullptr;
  if (pages && pages->TryGoBack()) return;
  SettingsPanel* settings = scene == "MainMenu" || scene == "Game" ? SettingsPanel::OfScene() : nullptr;
  if (settings) settings->Toggle();
}

bool EscapeRouter::IsBlocked() const {
  const engine::Selectable* selected = Selected(world());
  const ModalPopupGuard* guard = ModalPopupGuard::Instance();
  return (selected && selected->KeepsEscape()) || world().Find<EscapeBlocker>() || (guard && guard->AnyOpen());
}

bool EscapeRouter::TryCloseTopWindow() {
  Closable* top = nullptr;
  std::int64_t topKey = 0;
  for (Closable* window : world().All<Closable>()) {
    if (!window->CanCloseOnEscape()) continue;
    std::int64_t key = SortKey(dynamic_cast<engine::Component&>(*window).object());
    if (!top || key > topKey) top = window, topKey = key;
  }
  if (top) top->CloseOnEscape();
  return top;
}

}  // namespace ui
