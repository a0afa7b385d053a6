/*
 * Scales a match's canvas by dividing its authored reference size, where a smaller reference draws
 * everything larger. Boot has the component attached when a match scene loads, and while enabled
 * it applies itself again on each change of the setting or the screen. The largest scale that fits
 * is shared through UiScaleSettings::room; Disabled puts back both that and the reference.
 */
#include "match/hud/phone/in_game_ui_scaler.h"

#include "base/maths.h"
#include "engine/graphics/screen.h"
#include "engine/objects/world.h"
#include "engine/ui/layout_group.h"
#include "match/hud/game_hud.h"
#include "match/hud/pawns/pastille_column.h"
#include "match/match_scene.h"
#include "ui/settings/ui_scale_settings.h"

namespace match {

void InGameUiScaler::Boot() {
  static base::Connection loading;
  engine::World& world = engine::World::Current();
  _effectiveScale = 1;
  loading = world.scenes().loaded.Connect([&world](const std::string& scene, auto) { OnSceneLoaded(world, scene); });
  // The active scene was loaded before the connection was made, so it is handled by hand.
  OnSceneLoaded(world, world.scenes().Active());
}

void InGameUiScaler::OnSceneLoaded(engine::World& world, const std::string& scene) {
  if (scene != MatchSceneName) return;
  for (Object* root : world.Roots())
    if (root->Find("SafeArea/InGame") && root->Get<engine::Canvas>()) root->GetOrAdd<InGameUiScaler>();
}

// The reference has to be read before the first Apply overwrites it, as each later scale is worked
// out from it.
void InGameUiScaler::Created() {
  _canvas = object().Get<engine::Canvas>();
  if (_canvas) _baseReference = _canvas->reference;
}

void InGameUiScaler::Enabled() {
  WhileEnabled(ui::UiScaleSettings::Changed(), [this](float) { Apply(); });
  WhileEnabled(engine::ScreenChanged(), &InGameUiScaler::Apply);
  Apply();
}

void InGameUiScaler::Disabled() {
  if (_canvas && _baseReference != Vec2()) _canvas->reference = _baseReference;
  ui::UiScaleSettings::room = ui::UiScaleSettings::Max;
}

void InGameUiScaler::Apply() {
  if (!_canvas || _canvas->scaling != engine::Scaling::Match) return;
  // The minimum wins over the fit: if only 0.6 fits, the room is still 0.7 by default. A setting
  // of 1.1 in a room of 0.95 gives 0.95.
  float room = ui::UiScaleSettings::room = std::max(minEffectiveScale, LargestScaleThatFits());
  _effectiveScale = std::min(ui::UiScaleSettings::Value(), room);
  _canvas->reference = _baseReference / _effectiveScale;
  AttachPastilleFit();
}

// Mixes the width and height ratios by their logarithms, weighted by the canvas's match. A
// 2400x1080 screen, a 1920x1080 reference and a match of 0.5 give about 1.118 pixels per unit; a
// safe area of 2200 pixels is then 1968 units wide, and 1968 / 1840 allows about 1.07.
float InGameUiScaler::LargestScaleThatFits() const {
  const engine::Screen& screen = engine::CurrentScreen();
  float byWidth = std::log2(std::max(screen.size.x, 1.0f) / _baseReference.x);
  float byHeight = std::log2(std::max(screen.size.y, 1.0f) / _baseReference.y);
  float pixelsPerUnit = std::exp2(base::Lerp(byWidth, byHeight, _canvas->match));
  return std::max(screen.safeArea.width, 1.0f) / std::max(pixelsPerUnit, 0.0001f) / std::max(minCanvasWidth, 1.0f);
}

void InGameUiScaler::AttachPastilleFit() {
  const GameHUD* hud = world().Find<GameHUD>(engine::Inactive::Include);
  if (!hud) return;
  for (Object* column : {hud->PastillePanelRect(true), hud->PastillePanelRect(false)})
    if (column && column->Get<engine::Column>()) column->GetOrAdd<PastilleColumnFit>();
}

}  // namespace match
