/*
 * Gives each Escape press to at most one taker. Late runs the usual chain: it finds the topmost
 * window or blocker, closes the window, or with nothing on top goes back a page or toggles the
 * settings. Things that lie below windows call TakePress earlier in the frame. Both sides share
 * the number of the frame in which a press was last consumed, and that keeps one press from acting
 * twice.
 */
#include "ui/escape/escape_router.h"

#include "engine/objects/world.h"
#include "engine/ui/canvases.h"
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

// What lies on top of the screen, as far as Escape is concerned.
struct Top {
  engine::Object* object = nullptr;
  Closable* window = nullptr;  // none: it blocks

  void Raise(engine::Object& other, Closable* itsWindow) {
    if (!object || LiesOver(other, *object)) object = &other, window = itsWindow;
  }
};

Top FindTop(engine::World& world) {
  Top top;
  for (EscapeBlocker* blocker : world.All<EscapeBlocker>()) top.Raise(blocker->object(), nullptr);
  for (Closable* window : world.All<Closable>()) {
    if (!window->CanCloseOnEscape()) continue;
    // A window may name another object as what it closes; that object's place on the screen then
    // counts, but the call still goes to the window.
    engine::Part closed = window->EscapeWindow();
    top.Raise(closed ? *closed.Get() : dynamic_cast<engine::Component&>(*window).object(), window);
  }
  return top;
}

// A selected field that keeps Escape wins unless the window on top closes even while typing. With
// a blocker or nothing on top, the field wins too.
bool BelongsToField(engine::World& world, const Top& top) {
  const engine::Selectable* selected = Selected(world);
  return selected && selected->KeepsEscape() && !(top.window && top.window->ClosesWhileTyping());
}

bool IsFreePress() { return InputHelper::CancelPressed() && !EscapeRouter::ConsumedThisFrame(); }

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
  if (!IsFreePress()) return false;
  engine::World& world = engine::World::Current();
  Top top = FindTop(world);
  // Refused without consuming, so that Late can still handle the same press.
  if (top.object || BelongsToField(world, top)) return false;
  Consume();
  return true;
}

bool EscapeRouter::LeavesKeysTo(const engine::Object& part) {
  Top top = FindTop(part.world());
  // A window inside the part itself doesn't take the keys from it.
  return !top.object || top.object->IsInside(part) || !LiesOver(*top.object, part);
}

void EscapeRouter::CloseWindows() {
  constexpr int mostSteps = 5;  // a window may close its own boxes first
  for (Closable* window : engine::World::Current().All<Closable>()) {
    auto& component = dynamic_cast<engine::Component&>(*window);
    // Both conditions are asked anew before each step, since closing may switch the component off
    // or leave it refusing.
    for (int i = 0; i < mostSteps && component.IsOn() && window->CanCloseOnEscape(); ++i) window->CloseOnEscape();
  }
}

void EscapeRouter::Late() {
  if (!IsFreePress()) return;
  // Consumed before anything is decided, so a press that a field or blocker swallows counts as
  // used as well.
  Consume();
  Top top = FindTop(world());
  if (BelongsToField(world(), top) || (top.object && !top.window)) return;
  if (top.window) {
    top.window->CloseOnEscape();
    return UiSfx::Replace(&Sounds::uiBack);
  }
  const std::string& scene = engine::ActiveScene();
  BackNavigation* pages = scene == "MainMenu" ? world().Find<BackNavigation>() : nullptr;
  if (pages && pages->TryGoBack()) return;
  SettingsPanel* settings = scene == "MainMenu" || scene == "Game" ? SettingsPanel::OfScene() : nullptr;
  if (settings) settings->Toggle();
}

}  // namespace ui
