#pragma once
// Draws the tower and those who climb it, and moves through it. All its parts stand on the middle of its foot.

#include "engine/ui/scroll_view.h"
#include "features/puzzles/sprint/widgets/asc_widgets.h"

namespace features {

class AscTowerView : public Component {
 public:
  Ref<AscSkyView> sky;
  Ref<Text> biomeText;
  Ref<engine::ScrollView> towerScroll;
  Ref<Object> towerContent, pathLayer, marksLayer, tilesLayer, climbersLayer;
  Ref<AscTileView> tileTemplate;
  Ref<AscClimberView> climberTemplate;
  Ref<Text> altMarkTemplate, summitTemplate;
  Ref<Graphic> lineTemplate;
  Ref<Object> failTemplate;  // with a text inside
  Ref<AscTooltipView> tooltip;
  float floorStep = 92, bottomPadding = 200, topPadding = 320;
  float swayAmplitude = 105, swayStep = 0.95f;  // radians a floor
  float tileWidth = 150, orbTileWidth = 176;
  float climberOffsetX = 104, climberStackY = 60, altMarkX = -330;
  Color lineColor{1, 1, 1, 0.35f}, lineLitColor{1, 1, 1, 0.9f};
  float lineWidth = 3, lineLitWidth = 5;
  float scrollAnimSeconds = 0.45f, plantDropHeight = 140, plantSeconds = 0.8f;
  FIELDS(AscTowerView, sky, biomeText, towerScroll, towerContent, pathLayer, marksLayer, tilesLayer, climbersLayer,
         tileTemplate, climberTemplate, altMarkTemplate, summitTemplate, lineTemplate, failTemplate, tooltip, floorStep,
         bottomPadding, topPadding, swayAmplitude, swayStep, tileWidth, orbTileWidth, climberOffsetX, climberStackY,
         altMarkX, lineColor, lineLitColor, lineWidth, lineLitWidth, scrollAnimSeconds, plantDropHeight, plantSeconds)

  void BuildTower(const Ascent& ascent);  // what is in view stays there
  void CenterOnFloor(int floor, bool animate);
  void ScrollByFloors(int count);
  float CenterFloor() const;
  Vec2 PlaceOf(int floor) const;

  void Created() override;
  void Frame() override;

 private:
  void AddPath(int best);
  void AddAltitudeMarks();
  void AddTiles(const Ascent& ascent);
  void BindTile(AscTileView& view, int floor, int best);
  void OfferTooltip(AscTileView& view, int floor, const core::SprintPuzzleAttempt& attempt);
  void AddSummit(int top);
  void AddFailureMarks(const FinishedSprint& run);
  void AddClimbers(const Ascent& ascent);
  void Plant(AscClimberView& figure);
  Object* Put(Part model, Part layer, Vec2 place);
  void HideTooltip();

  float ViewportHeight() const;
  float ScrollRange() const;
  float Scrolled() const { return towerScroll ? towerScroll->Position().y * ScrollRange() : 0; }
  void NameBiome(const AscensionBiome* biome);
  void HideMarksNearBiome();

  int _maxFloor = 0;
  int _pendingCenterFloor = -1;               // until the layout has a size
  int _centerFloor = 0;                       // that was asked for last
  std::vector<Ref<AscTileView>> _freshTiles;  // reached for the first time
  const AscensionBiome* _namedBiome = nullptr;
  engine::SequenceHandle _scrolling;
};

}  // namespace features
