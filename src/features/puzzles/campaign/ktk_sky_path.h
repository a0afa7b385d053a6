/*
 * Three components share the work. KtkNodeView paints one tile from a Level, a plain bundle of
 * facts it doesn't work out itself. KtkSkyPath makes those facts from the list and the stars, owns
 * the order of the tiles and reports clicks through levelClicked. KtkShootingStars needs neither
 * and starts its loop when it is enabled. Show has to come before ScrollToLevel, which ignores an
 * index that has no tile yet.
 */
#pragma once
// The campaign's levels as tiles along a wave through the night sky, which scrolls sideways.

#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "engine/ui/picture.h"
#include "engine/ui/scroll_view.h"
#include "features/common.h"
#include "features/puzzles/campaign/campaign_record.h"
#include "ui/style/rgb.h"

namespace features {

// Holds the parts and colours of one tile. Bind sets them all from the Level it gets, so a tile
// can be bound again without a reset.
struct KtkNodeView : Component {
  Ref<Button> button;
  Ref<Object> floatRoot, selectedGlow, lockIcon, starsRow;
  Ref<Graphic> halo, ribbonBorder;
  Ref<Picture> tile;
  Ref<Text> numberText, nameText;
  std::vector<Ref<Graphic>> stars;
  float tileWidth = 158, orbTileWidth = 200, numberSize = 38, orbNumberSize = 44;
  Color tileColor, tileSelectedColor, tileLockedColor = ui::Rgb(0x787EA0);
  Color starOnColor = ui::Rgb(0xF1C84B), starOffColor = ui::Rgb(0x161E46, 200);
  Color ribbonBorderColor = ui::Rgb(0x3A4A8A), ribbonBorderSelectedColor = ui::Rgb(0xF1C84B);
  Color nameColor = ui::Rgb(0xF4ECD6), nameLockedColor = ui::Rgb(0x9AA3C6);
  FIELDS(KtkNodeView, button, floatRoot, selectedGlow, lockIcon, starsRow, halo, ribbonBorder, tile, numberText,
         nameText, stars, tileWidth, orbTileWidth, numberSize, orbNumberSize, tileColor, tileSelectedColor,
         tileLockedColor, starOnColor, starOffColor, ribbonBorderColor, ribbonBorderSelectedColor, nameColor,
         nameLockedColor)

  struct Level {
    // May be null; the tile then shows "?" as its name.
    const PuzzleSO* puzzle = nullptr;
    int number = 1, stars = 0;
    bool isOpen = false, isOrb = false, isSelected = false, isFloating = false;
  };
  void Bind(const Level& level);
};

class KtkSkyPath : public Component {
 public:
  // Each animated scroll takes this long, whatever the distance.
  static constexpr float ScrollAnimSeconds = 0.4f;

  Ref<engine::ScrollView> skyScroll;
  Ref<Object> skyContent, linesLayer, nodesLayer;
  Ref<KtkNodeView> nodeTemplate;
  Ref<Graphic> lineTemplate;
  Ref<engine::RawPicture> nebulaBack, nebulaFront;
  Ref<Button> prevButton, nextButton;
  float pathLeft = 230, nodeSpacing = 200, pathRightPadding = 760;
  // At 0.85 radians a node, a full wave takes about 7.4 levels.
  float waveCenterY = 520, waveAmplitude = 190, waveStep = 0.85f;  // from the top; radians from node to node
  float focusX = 700;                                              // where a level is scrolled to
  // With 10, levels 10, 20, 30 and so on are orbs. A value below 1 turns orbs off and keeps the
  // remainder from dividing by zero.
  int orbEvery = 10;
  // The speeds have opposite signs, so the two layers drift against each other. The back needs 200
  // seconds for one tile width of 2400 at speed 12. A width of 0 or less stops the drift.
  float nebulaTileWidth = 2400, nebulaBackSpeed = -12, nebulaFrontSpeed = 7.5f, nebulaParallax = 0.35f;
  float floatAmplitude = 7, floatPeriod = 2.4f;
  Color lineColor{0.62f, 0.77f, 1, 0.45f}, lineLitColor{0.5f, 0.88f, 1, 0.95f};
  float lineWidth = 3, lineLitWidth = 5;
  FIELDS(KtkSkyPath, skyScroll, skyContent, linesLayer, nodesLayer, nodeTemplate, lineTemplate, nebulaBack, nebulaFront,
         prevButton, nextButton, pathLeft, nodeSpacing, pathRightPadding, waveCenterY, waveAmplitude, waveStep, focusX,
         orbEvery, nebulaTileWidth, nebulaBackSpeed, nebulaFrontSpeed, nebulaParallax, floatAmplitude, floatPeriod,
         lineColor, lineLitColor, lineWidth, lineLitWidth)

  void Show(const PuzzleListSO& list, const CampaignStars& stars, int selected);
  void ScrollToLevel(int index, bool animate);
  float CurrentScroll() const;
  // Counts from 0, one less than the number on the tile.
  base::Event<int /*index*/> levelClicked;

  void Created() override;
  void Frame() override;

 private:
  Vec2 PlaceOf(int index) const;
  void BuildSky(int count);
  float ViewportWidth() const;
  float ClampScroll(float x) const;
  void SetScroll(float x);
  void AnimateScroll(float to);
  void DriftNebulae(float time);
  void Bob(KtkNodeView& node, float time);

  // Index i here is level i of the stars last shown; Show builds anew when the two counts differ.
  std::vector<Ref<KtkNodeView>> _nodes;
  std::vector<Ref<Graphic>> _lines;  // each leads on from its node
  // Null when no level blocks the way. Show sets it anew each time, as a rebuild replaces the
  // tiles.
  Ref<KtkNodeView> _floating;        // the level that waits for its first star
  // Holds one tween at a time: a new scroll restarts it, and a jump stops it so that the tween
  // can't move the sky on afterwards.
  engine::SequenceHandle _scrolling;
};

struct KtkShootingStars : Component {
  Ref<Graphic> streak;
  // Delays and duration are in seconds; the angle is in degrees and sets both the streak's tilt
  // and its way.
  float minDelay = 3, maxDelay = 7, duration = 0.9f, distance = 700, angle = 24;
  FIELDS(KtkShootingStars, streak, minDelay, maxDelay, duration, distance, angle)

  void Enabled() override { Start(Fall()); }

 private:
  Sequence Fall();
};

}  // namespace features
