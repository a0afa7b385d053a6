/*
 * Keeps the player's picture settings in storage and passes them on to the window, the frame limit
 * and the scale of the world. Setters apply a choice, store it and flush; getters read storage,
 * the live window or the screen, and turn the result into an index for the controls. Vertical sync
 * and a frame limit switch each other off, so the two are written together. ApplyOnLaunch brings
 * the stored choices back, and without a main window the window calls do nothing.
 */
#include "ui/settings/graphics_settings_manager.h"

#include "base/maths.h"
#include "base/storage.h"
#include "engine/app/device.h"
#include "engine/graphics/screen.h"
#include "ui/loc/culture_in_use.h"
#include "ui/loc/loc.h"

namespace ui {
namespace {

using base::StoredSettings, engine::MainWindow, engine::Resolution, engine::ScreenMode;
using Manager = GraphicsSettingsManager;

// Forces an index into the table: with four frame limits, 7 becomes 3 and -2 becomes 0.
template <class Table>
int Within(const Table& table, int index) {
  return base::Clamp(index, 0, static_cast<int>(table.size()) - 1);
}

ScreenMode CurrentMode() { return MainWindow() ? MainWindow()->Mode() : ScreenMode::Windowed; }

// Modes are stored by their numbers.
ScreenMode StoredMode() {
  int mode = StoredSettings().Int(Manager::PREF_MODE, static_cast<int>(CurrentMode()));
  // A number outside the known modes, as from a damaged setting, becomes Borderless.
  return mode >= 0 && mode <= static_cast<int>(ScreenMode::Windowed) ? ScreenMode(mode) : ScreenMode::Borderless;
}

Resolution CurrentResolution() {
  base::Vec2 size = engine::CurrentScreen().size;
  // A rate of 0 makes MakeRefreshRate take that of the window's screen.
  return {base::Round(size.x), base::Round(size.y), Manager::MakeRefreshRate(0)};
}

std::optional<Resolution> StoredResolution() {
  base::Storage& stored = StoredSettings();
  Resolution resolution{stored.Int(Manager::PREF_RES_W), stored.Int(Manager::PREF_RES_H),
                        Manager::MakeRefreshRate(stored.Float(Manager::PREF_REFRESH))};
  // Width and height must both be above zero, otherwise the mode is applied without a size.
  return resolution.width > 0 && resolution.height > 0 ? std::optional(resolution) : std::nullopt;
}

void ApplyMode(ScreenMode mode, std::optional<Resolution> resolution) {
  if (MainWindow()) MainWindow()->SetMode(mode, resolution);
}

void ApplyVSync(bool on) {
  if (MainWindow()) MainWindow()->SetVSync(on);
}

}  // namespace

void Manager::ApplyOnLaunch() {
  // Vertical sync comes before the frame limit: should storage hold both, ApplyFpsLimit turns the
  // sync off again and the limit wins. Without a stored choice the window keeps its own setting.
  if (StoredSettings().Has(PREF_VSYNC)) ApplyVSync(StoredSettings().Int(PREF_VSYNC) != 0);
  ApplyRenderScale(GetRenderScale());
  ApplyFpsLimit(GetFpsLimit());
  if (!SupportsWindowSettings()) return;
  bool isWindow = StoredMode() == ScreenMode::Windowed || StoredMode() == ScreenMode::Maximized;
  if (!isWindow) ApplyMode(StoredMode(), StoredResolution());  // a window comes back where it was
}

// --- the window ---

bool Manager::SupportsWindowSettings() { return !engine::IsPhone(); }

// The order must match ToFullScreenMode and FromFullScreenMode, as the place of a label is the
// index they translate.
Manager::Labels Manager::DisplayModeLabels() {
  return {Loc::T("settings.display.fullscreen"), Loc::T("settings.display.windowed"),
          Loc::T("settings.display.borderless")};
}

ScreenMode Manager::ToFullScreenMode(int index) {
  return index == 0 ? ScreenMode::FullScreen : index == 1 ? ScreenMode::Windowed : ScreenMode::Borderless;
}

// Maximized has no label of its own and counts as windowed, index 1.
int Manager::FromFullScreenMode(ScreenMode mode) {
  return mode == ScreenMode::FullScreen ? 0 : mode == ScreenMode::Borderless ? 2 : 1;
}

int Manager::GetCurrentDisplayMode() { return FromFullScreenMode(StoredMode()); }

void Manager::SetDisplayMode(int index) {
  ScreenMode mode = ToFullScreenMode(index);
  ApplyMode(mode, {});
  StoredSettings().SetInt(PREF_MODE, static_cast<int>(mode));
  // The stored size and rate were picked for the mode before. Left here, they would be forced on
  // the new mode at the next launch.
  for (std::string_view ofModeBefore : {PREF_RES_W, PREF_RES_H, PREF_REFRESH}) StoredSettings().Remove(ofModeBefore);
  StoredSettings().Flush();
}

// The list follows the live mode. Full screen offers the sizes the window reports, a plain window
// offers these and its own present size, and other modes offer the present size alone. The list is
// never empty, so the stepper has something to show.
Manager::Resolutions Manager::GetDistinctResolutions() {
  ScreenMode mode = CurrentMode();
  bool canChange = mode == ScreenMode::FullScreen || mode == ScreenMode::Windowed;
  Resolutions all = MainWindow() && canChange ? MainWindow()->Resolutions() : Resolutions();
  std::erase_if(all, [](Resolution one) { return one.width <= 0 || one.height <= 0; });  // some displays don't know
  if (all.empty() || mode != ScreenMode::FullScreen) all.push_back(CurrentResolution());  // a window has any size
  return Distinct(all);
}

Manager::Resolutions Manager::Distinct(Resolutions all) {
  // The negated rate puts the fastest first within a size, and unique keeps the first of equals.
  // Of 1920 × 1080 at 60 and at 144 hertz, the one at 144 stays.
  std::ranges::sort(all, {}, [](Resolution one) { return std::tuple(one.width, one.height, -one.hertz); });
  auto slower = std::ranges::unique(all, {}, [](Resolution one) { return std::pair(one.width, one.height); });
  all.erase(slower.begin(), slower.end());
  return all;
}

int Manager::GetCurrentResolutionIndex(const Resolutions& list) {
  Resolution wanted = CurrentResolution();
  // In full screen the stored choice goes before the measured size; other modes look for the size
  // the screen has now.
  if (CurrentMode() == ScreenMode::FullScreen) wanted = StoredResolution().value_or(wanted);
  auto isWanted = [&](Resolution one) { return one.width == wanted.width && one.height == wanted.height; };
  auto found = std::ranges::find_if(list, isWanted);
  // If nothing matches, find_if stops at the end and one is taken off: a list of five gives 4, the
  // largest size. An empty list gives -1.
  return static_cast<int>(found - list.begin()) - (found == list.end());
}

// Keeps the live mode and changes only size and rate.
void Manager::SetResolution(Resolution resolution) {
  ApplyMode(CurrentMode(), resolution);
  StoredSettings().SetInt(PREF_RES_W, resolution.width);
  StoredSettings().SetInt(PREF_RES_H, resolution.height);
  StoredSettings().SetFloat(PREF_REFRESH, static_cast<float>(resolution.hertz));
  StoredSettings().Flush();
}

// Rounds a known rate, so 59.94 becomes 60. Zero or less means unknown: the rate of the window's
// screen is used, or 0 without a window.
int Manager::MakeRefreshRate(float hz) {
  if (hz > 0) return base::Round(hz);
  return MainWindow() ? MainWindow()->Screen().hertz : 0;
}

// --- frames ---

bool Manager::IsVSyncEnabled() {
  // The live window knows best; storage answers only without one, and then sync counts as on
  // unless stored otherwise.
  return MainWindow() ? MainWindow()->HasVSync() : StoredSettings().Int(PREF_VSYNC, 1) != 0;
}

void Manager::SetVSync(bool on) {
  ApplyVSync(on);
  StoredSettings().SetInt(PREF_VSYNC, on);
  // Switching sync on lifts the limit, both live and stored. Switching it off leaves the limit as
  // it is. NoLimit is negative, so ApplyFpsLimit does not turn the sync off again.
  if (on) {
    ApplyFpsLimit(NoLimit);
    StoredSettings().SetInt(PREF_FPS_LIMIT, NoLimit);
  }
  StoredSettings().Flush();
}

// Labels stand in the order of FpsLimits, so a label's place can go straight to SetFpsLimit.
Manager::Labels Manager::FpsLimitLabels() {
  Labels labels;
  for (int limit : FpsLimits) labels.push_back(limit > 0 ? std::to_string(limit) : Loc::T("settings.fps.unlimited"));
  return labels;
}

int Manager::GetFpsLimit() { return StoredSettings().Int(PREF_FPS_LIMIT, NoLimit); }

int Manager::GetCurrentFpsLimitIndex() {
  auto found = std::ranges::find(FpsLimits, GetFpsLimit());
  // A stored limit that is not in the table shows as index 0, no limit.
  return found == FpsLimits.end() ? 0 : static_cast<int>(found - FpsLimits.begin());
}

void Manager::SetFpsLimit(int index) {
  int limit = FpsLimits[Within(FpsLimits, index)];
  ApplyFpsLimit(limit);
  StoredSettings().SetInt(PREF_FPS_LIMIT, limit);
  StoredSettings().Flush();
}

// A real limit also switches vertical sync off, live and in storage. It does not flush;
// SetFpsLimit does so afterwards. NoLimit, -1, reaches the engine as 0.
void Manager::ApplyFpsLimit(int fps) {
  if (fps > 0) {
    ApplyVSync(false);
    StoredSettings().SetInt(PREF_VSYNC, 0);
  }
  engine::SetFrameLimit(std::max(fps, 0));
}

// --- sharpness ---

Manager::Labels Manager::RenderScaleLabels() {
  Labels labels;
  for (float scale : RenderScales) labels.push_back(CultureInUse().Percent(base::Round(scale * 100)));
  return labels;
}

float Manager::GetRenderScale() {
  return StoredSettings().Float(PREF_RENDER_SCALE, engine::CurrentScreen().worldScale);
}

int Manager::GetCurrentRenderScaleIndex() {
  auto distance = [current = GetRenderScale()](float scale) { return std::abs(scale - current); };
  return static_cast<int>(std::ranges::min_element(RenderScales, {}, distance) - RenderScales.begin());
}

void Manager::SetRenderScale(int index) {
  float scale = RenderScales[Within(RenderScales, index)];
  ApplyRenderScale(scale);
  StoredSettings().SetFloat(PREF_RENDER_SCALE, scale);
  StoredSettings().Flush();
}

void Manager::ApplyRenderScale(float scale) {
  // Starts from the present screen so that its other values survive; just the world's scale
  // changes, held between 0.1 and 2.
  engine::Screen screen = engine::CurrentScreen();
  screen.worldScale = base::Clamp(scale, 0.1f, 2.0f);
  engine::SetScreen(screen);
}

// With a single quality name, whatever number is stored comes out as 0.
int Manager::GetCurrentQualityLevel() { return Within(GetQualityNames(), StoredSettings().Int(PREF_QUALITY)); }

void Manager::SetQuality(int level) {
  StoredSettings().SetInt(PREF_QUALITY, Within(GetQualityNames(), level));
  StoredSettings().Flush();
  ApplyRenderScale(GetRenderScale());
}

}  // namespace ui
