#pragma once
// The player's choices about the picture. Each counts at once and is stored.

#include <array>
#include <string>
#include <vector>

#include "engine/graphics/window.h"

namespace ui {

struct GraphicsSettingsManager {
  static constexpr std::string_view PREF_MODE = "Graphics_FullScreenMode", PREF_RES_W = "Graphics_ResWidth",
                                    PREF_RES_H = "Graphics_ResHeight", PREF_REFRESH = "Graphics_RefreshRate",
                                    PREF_VSYNC = "Graphics_VSync", PREF_QUALITY = "Graphics_Quality",
                                    PREF_RENDER_SCALE = "Graphics_RenderScale", PREF_FPS_LIMIT = "Graphics_FpsLimit";
  static constexpr int NoLimit = -1;
  static constexpr std::array RenderScales{1.0f, 0.8f, 0.65f, 0.5f};
  static constexpr std::array FpsLimits{NoLimit, 30, 60, 120};
  using Labels = std::vector<std::string>;
  using Resolutions = std::vector<engine::Resolution>;

  static void ApplyOnLaunch();  // before the first scene

  // --- the window, on desktops ---
  static bool SupportsWindowSettings();
  static Labels DisplayModeLabels();
  static int GetCurrentDisplayMode();
  static void SetDisplayMode(int index);
  static engine::ScreenMode ToFullScreenMode(int index);
  static int FromFullScreenMode(engine::ScreenMode mode);

  static Resolutions GetDistinctResolutions();
  static Resolutions Distinct(Resolutions all);  // of each size the fastest, by width and height
  static int GetCurrentResolutionIndex(const Resolutions& list);
  static void SetResolution(engine::Resolution resolution);
  static int MakeRefreshRate(float hz);

  // --- frames: vertical sync and a limit exclude each other ---
  static bool IsVSyncEnabled();
  static void SetVSync(bool on);
  static Labels FpsLimitLabels();
  static int GetCurrentFpsLimitIndex();
  static void SetFpsLimit(int index);
  static int GetFpsLimit();
  static void ApplyFpsLimit(int fps);

  // --- sharpness of the world; the interface always has all pixels ---
  static Labels RenderScaleLabels();
  static int GetCurrentRenderScaleIndex();
  static void SetRenderScale(int index);
  static float GetRenderScale();
  static void ApplyRenderScale(float scale);

  static Labels GetQualityNames() { return {"Standard"}; }  // flat drawings cost every device the same
  static int GetCurrentQualityLevel();
  static void SetQuality(int level);
};

}  // namespace ui
