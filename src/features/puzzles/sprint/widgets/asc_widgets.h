/*
 * Declares the widgets that the ascent's window is put together from: a dial, climbers, tiles,
 * chips, stat rows, a tooltip, a plot and a sky. Most hold references to their parts and colours
 * and keep no other state, so a call to Set, Bind or Show overwrites what was there. The plot
 * makes its own children from templates. The sky alone runs by itself between calls, from values
 * that Created and Set have stored.
 */
#pragma once
// The small parts of the sprint's window.

#include "engine/graphics/texture.h"
#include "engine/text/text.h"
#include "engine/ui/group.h"
#include "engine/ui/picture.h"
#include "features/common.h"
#include "features/puzzles/sprint/ascent.h"
#include "features/puzzles/sprint/sprint_ascension_screen_so.h"
#include "ui/style/rgb.h"
#include "ui/tooltip/tooltip_trigger.h"

namespace features {

// A clock's dial.
struct AscAstrolabeView : Component {
  Ref<Picture> arc;
  Ref<Object> knobPivot, knob;
  Ref<Text> timeText, subText;
  // In the order they light up as the fraction grows.
  std::vector<Ref<Graphic>> ticks;
  Color activeColor = ui::Rgb(0xF1C84B), pausedColor = ui::Rgb(0x7FE0FF);
  Color tickOnColor = ui::Rgb(0xF3D98B), tickOffColor = ui::Rgb(0x3A4A8A);
  FIELDS(AscAstrolabeView, arc, knobPivot, knob, timeText, subText, ticks, activeColor, pausedColor, tickOnColor,
         tickOffColor)

  void Set(float fraction, std::string_view time, std::string_view sub, bool paused);
};

// Bind comes before SetSide, because the label's distance depends on the scale that Bind gives the
// avatar.
struct AscClimberView : Component {
  Ref<Picture> avatar;
  Ref<Graphic> ring, labelBackground;
  Ref<Object> avatarRoot, label;
  Ref<Text> nameText;
  Ref<Group> group;
  // The gap runs from the scaled edge of the avatar to the label; meScale goes to live climbers,
  // others stay at 1.
  float labelGap = 8, meScale = 1.3f;
  Color ringColor = ui::Rgb(0x3A4A8A), ringTopColor = ui::Rgb(0xF1C84B), ringMeColor = ui::Rgb(0xF1C84B);
  Color labelColor = ui::Rgb(0x0C1433, 230), labelMeColor = ui::Rgb(0xD6AE5A);
  Color nameColor = ui::Rgb(0xF4ECD6), nameMeColor = ui::Rgb(0x1B1405), nameGhostColor = ui::Rgb(0xF3D98B);
  FIELDS(AscClimberView, avatar, ring, labelBackground, avatarRoot, label, nameText, group, labelGap, meScale,
         ringColor, ringTopColor, ringMeColor, labelColor, labelMeColor, nameColor, nameMeColor, nameGhostColor)

  void Bind(const Climber& climber);
  void SetSide(bool right);  // of the label
};

struct AscTileView : ui::TooltipTrigger {
  Ref<Picture> tile;
  Ref<Text> numberText;
  Ref<Graphic> glow, hitArea;
  Color numberColor, lockedTint{0.55f, 0.55f, 0.62f, 1}, lockedNumberColor{0.8f, 0.82f, 0.92f, 0.85f};
  FIELDS(AscTileView, tile, numberText, glow, hitArea, numberColor, lockedTint, lockedNumberColor)

  std::function<bool(ui::TooltipManager&)> explain;

 protected:
  // With no callback set this reports false; calling an empty std::function would throw.
  bool Show(ui::TooltipManager& tooltips) override { return explain && explain(tooltips); }
};

struct AscChipView : Component {
  Ref<Picture> avatar;
  Ref<Text> nameText;
  FIELDS(AscChipView, avatar, nameText)
};

// Show also switches the row on, and leaves the icon, which may be missing, as it is.
struct AscStatRowView : Component {
  Ref<Picture> icon;
  Ref<Text> label, value;
  FIELDS(AscStatRowView, (icon, MayMiss), label, value)

  void Show(std::string_view what, std::string_view amount);
};

// The puzzle that a floor was climbed with.
struct AscTooltipView : Component {
  Ref<Text> titleText, objectiveText, triesText;
  Ref<Picture> objectiveIcon;
  FIELDS(AscTooltipView, titleText, objectiveText, triesText, objectiveIcon)

  void Show(int floor, const core::SprintPuzzleAttempt& attempt);
  // The sign also picks the pivot, so the tooltip extends away from the tile. Call it after Show,
  // whose texts settle the height.
  void PlaceBeside(Part tile, float distance);  // below 0: on its left
};

// How hard the puzzles of a run were, a bar each.
class AscPlotView : public Component {
 public:
  Ref<Object> area;  // holds nothing but what is plotted
  // Templates have to live outside area, since Fill clears its children before copying them.
  Ref<Graphic> barTemplate, targetTemplate;
  Ref<Text> triesTemplate;
  Ref<Picture> objectiveTemplate;
  // The bars stand on top of iconRow, and topMargin leaves room for the tries above the tallest.
  float iconRow = 22, topMargin = 18, maxBarWidth = 30;
  float minScale = 40;  // the least difficulty that reaches the top
  Color currentColor = ui::Rgb(0xF1C84B, 110), failedColor = ui::Rgb(0xFF6F6A, 140);
  Color targetColor{1, 1, 1, 0.8f}, triesColor = ui::Rgb(0xFFCF6A);
  FIELDS(AscPlotView, area, barTemplate, targetTemplate, triesTemplate, objectiveTemplate, iconRow, topMargin,
         maxBarWidth, minScale, currentColor, failedColor, targetColor, triesColor)

  enum class State { Solved, Failed, InProgress };
  // A bar's state picks its colour: only a solved one takes the colour of its difficulty from the
  // config.
  struct Bar {
    int difficulty = 0;
    int target = -1;  // none
    int tries = 1, objective = -1;
    State state = State::Solved;
  };
  void Fill(std::span<const Bar> bars, const SprintAscensionScreenSO& config);

 private:
  // Expects x as the middle of the slot, and the scale that Fill found over all bars.
  void Plot(const Bar& bar, float x, float slot, float scale, const SprintAscensionScreenSO& config);
  // Defined in the source file, so it can be used only there.
  template <class Element>
  Element* Place(const Ref<Element>& model, Vec2 position, Vec2 size, Vec2 pivot = {0.5f, 0.5f});
};

// The sky behind the tower: a gradient, a sun, clouds that drift and stars that twinkle.
class AscSkyView : public Component {
 public:
  Ref<engine::RawPicture> gradient;
  Ref<Graphic> sunGlow;
  std::vector<Ref<Graphic>> stars, clouds;  // the clouds stand on the lower left corner
  // Speed is in units a second before each cloud's own factor of 0.4 to 1.3, so 9 gives 3.6 to
  // 11.7.
  float cloudSpeed = 9, parallax = 0.35f, cloudAlpha = 0.34f;
  FIELDS(AscSkyView, gradient, sunGlow, stars, clouds, cloudSpeed, parallax, cloudAlpha)

  void Set(const AscensionSky& sky, float scrolled);

  void Created() override;
  void Frame() override;

 private:
  // Where the cloud stood at Created, and its factors for drift and for parallax.
  struct Drift {
    Vec2 base;
    float speed, depth;
  };
  void PaintGradient();

  AscensionSky _sky;
  float _scroll = 0;
  // Null until the first paint, then reused. The picture is given a bare pointer to it, so it must
  // live as long as it is shown.
  std::unique_ptr<engine::Texture> _texture;
  // Matched to clouds by index, as the phases are to stars; those lists must not shrink after
  // Created.
  std::vector<Drift> _drifts;
  std::vector<float> _starPhases;
};

}  // namespace features
