/*
 * Fills the graphics page from GraphicsSettingsManager and UiScaleSettings and sends the player's
 * picks back to them. The constructor wires what lasts, the scale slider, the sync switch and the
 * screen's change event, while Fill hands the choices and the stepper new options and callbacks
 * each time. Since one setting can alter another, several callbacks fill the page again after
 * storing. Offer lets a row show its options in another order than the manager's table.
 */
#include "ui/settings/settings_tabs.h"

#include "engine/graphics/screen.h"
#include "ui/loc/loc.h"
#include "ui/settings/graphics_settings_manager.h"
#include "ui/settings/ui_scale_settings.h"

namespace ui {
namespace {

using Graphics = GraphicsSettingsManager;

// Players read from less to more; the tables begin with the usual value.
using Order = std::array<int, 4>;
// Each entry is an index into the manager's table. Sharpness thus reads 0.5, 0.65, 0.8, 1, and
// frames read 30, 60, 120, no limit.
constexpr Order SharpnessOrder{3, 2, 1, 0}, FpsOrder{1, 2, 3, 0};

// Translates both ways between places on screen and indices of the table. With FpsOrder, a current
// index of 1 (30 frames) is shown at place 0, and a pick of place 3 reports index 0, no limit. An
// index without a label gets an empty one.
void Offer(engine::Ref<SettingsChoice> choice, const Graphics::Labels& labels, Order order, int current, OnPick pick) {
  if (!choice) return;
  Graphics::Labels shown;
  for (int index : order) shown.push_back(index < labels.size() ? labels[index] : "");
  auto selected = static_cast<int>(std::ranges::find(order, current) - order.begin());
  // The callback outlives this call, so it holds its own copies of order and pick.
  choice->SetOptions(shown, selected, [=](int place) { pick(order[place]); });
}

}  // namespace

GraphicsTab::GraphicsTab(SettingsPanelView& view) : _view(view) {
  if (view.uiScaleSlider) WireUiScale(*view.uiScaleSlider);
  view.WhileAlive(engine::ScreenChanged(), [this] { Fill(); });
  // Leaves the constructor, so whatever does not need the switch must be wired above.
  if (!view.vsyncSwitch) return;
  view.WhileAlive(view.vsyncSwitch->Changed, [this](bool on) {
    Graphics::SetVSync(on);
    // Switching sync on also lifts the frame limit, which the frame choice must then show.
    Fill();
  });
}

// The screen under the window is scaled anew only when the hand lets go.
void GraphicsTab::WireUiScale(engine::Slider& slider) {
  slider.min = UiScaleSettings::Min;
  slider.max = UiScaleSettings::Max;
  auto& release = slider.object().GetOrAdd<UiScaleSliderRelease>();
  release.OnReleased = [&slider] { UiScaleSettings::SetValue(slider.value); };
  // During a drag only the snapped value and its label follow; the scale itself waits for
  // OnReleased. Changes without a press, for which no release will come, are applied at once.
  _view.WhileAlive(slider.changed, [this, &slider, &release](float value) {
    slider.value = UiScaleSettings::Snap(value);
    SetText(_view.uiScaleValue, UiScaleSettings::Label(slider.value));
    if (!release.Dragging()) UiScaleSettings::SetValue(slider.value);
  });
}

void GraphicsTab::Fill() {
  FillWindow();
  FillFrames();
  Offer(_view.sharpnessChoice, Graphics::RenderScaleLabels(), SharpnessOrder, Graphics::GetCurrentRenderScaleIndex(),
        &Graphics::SetRenderScale);
  SetValue(_view.uiScaleSlider, UiScaleSettings::Value());
  SetText(_view.uiScaleValue, UiScaleSettings::Label(UiScaleSettings::Value()));
}

// Phones have no window to set: both rows are hidden and nothing more is filled.
void GraphicsTab::FillWindow() {
  bool hasWindow = Graphics::SupportsWindowSettings();
  SetActive(_view.rowDisplayMode, hasWindow);
  SetActive(_view.rowResolution, hasWindow);
  if (!hasWindow) return;
  if (SettingsChoice* modes = _view.displayModeChoice.Get())
    modes->SetOptions(Graphics::DisplayModeLabels(), Graphics::GetCurrentDisplayMode(), [this](int index) {
      Graphics::SetDisplayMode(index);
      // The sizes on offer depend on the mode, so the stepper needs a new list.
      FillWindow();
    });
  if (!_view.resolutionStepper) return;
  Graphics::Resolutions all = Graphics::GetDistinctResolutions();
  Graphics::Labels labels;
  for (engine::Resolution one : all) labels.push_back(base::Format("{0} × {1}", one.width, one.height));
  // The callback keeps the very list the labels were made from, so an index still means the size
  // shown even if the screen has changed since.
  _view.resolutionStepper->SetOptions(labels, Graphics::GetCurrentResolutionIndex(all),
                                      [all](int index) { Graphics::SetResolution(all[index]); });
}

void GraphicsTab::FillFrames() {
  bool isSynced = Graphics::IsVSyncEnabled();
  if (SettingsSwitch* sync = _view.vsyncSwitch.Get()) {
    // SetOn does not raise Changed, so filling the page cannot set off the handler that fills it.
    sync->SetOn(isSynced, false);
    sync->SetStateText(isSynced ? Loc::T("settings.on") : Loc::T("settings.off"));
  }
  // Picking a real limit turns vertical sync off, so the switch and the hint must be filled again.
  Offer(_view.fpsChoice, Graphics::FpsLimitLabels(), FpsOrder, Graphics::GetCurrentFpsLimitIndex(), [this](int index) {
    Graphics::SetFpsLimit(index);
    Fill();
  });
  SetActive(_view.fpsHint, isSynced);
  SetText(_view.fpsHint, Loc::TOr("settings.fps.vsync_hint", "Choisir une limite coupe la synchro verticale"));
}

}  // namespace ui
