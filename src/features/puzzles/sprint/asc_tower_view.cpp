/*
 * Lays out a tower whose floors follow a sine curve, and scrolls through it. BuildTower empties
 * the four layers and refills them from an Ascent, taking heights and sway from PlaceOf.
 * CenterOnFloor turns a floor into a scroll fraction and CenterFloor does the reverse, so both
 * depend on the same padding and floor step. Frame reads the scroll position to choose the sky and
 * the biome's name, and repeats a centring that was asked for before the layout had a size.
 */
#include "features/puzzles/sprint/asc_tower_view.h"

#include <map>

#include "base/maths.h"
#include "engine/graphics/screen.h"
#include "features/puzzles/tile_path.h"
#include "match/end/screen/parts.h"
#include "ui/loc/loc.h"
#include "ui/phone/root_space.h"
#include "ui/style/ui_text_size.h"
#include "ui/tooltip/tooltip_manager.h"

namespace features {

using ui::Loc;

static const SprintAscensionScreenSO& Config() { return *SprintAscensionScreenSO::Load(); }

static float SideOf(int floor) { return floor % 2 ? 1 : -1; }

static void Label(Object* mark, std::string_view words) {
  if (mark) SetText(mark->InChildren<Text>(engine::Inactive::Include), words);
}

void AscTowerView::Created() {
  // A new screen size changes which scroll fraction belongs to a floor, so the floor asked for
  // last is centred again, without animation.
  WhileAlive(engine::ScreenChanged(), [this] { CenterOnFloor(_centerFloor, false); });
  if (towerScroll) WhileAlive(towerScroll->moved, [this](Vec2) { HideTooltip(); });
}

// With the default fields floor 0 stands at (0, 200) and floor 1 at (85, 292), since 105 *
// sin(0.95) is about 85.4 and x is rounded.
Vec2 AscTowerView::PlaceOf(int floor) const {
  float height = static_cast<float>(floor);
  return {static_cast<float>(base::Round(swayAmplitude * std::sin(swayStep * height))),
          bottomPadding + floorStep * height};
}

// --- building ---

void AscTowerView::BuildTower(const Ascent& ascent) {
  for (const Ref<Object>& layer : {pathLayer, marksLayer, tilesLayer, climbersLayer})
    if (layer) layer->ClearChildren();
  _freshTiles.clear();
  // Forgetting the name makes the next Frame write it again, provided there is a biome at that
  // height.
  _namedBiome = nullptr;
  if (!towerContent) return;
  // The content's height and the loops below all depend on _maxFloor, so it is settled first. With
  // a top floor of 12 and floorsAboveTop at 5 it becomes 17, unless minFloors is larger.
  _maxFloor = std::max(Config().minFloors, ascent.TopFloor() + Config().floorsAboveTop);
  SetSize(towerContent, {towerContent->transform().Size().x, PlaceOf(_maxFloor).y + topPadding});
  AddPath(ascent.MeFloor());
  AddAltitudeMarks();
  AddTiles(ascent);
  AddSummit(ascent.TopFloor());
  if (ascent.run) AddFailureMarks(*ascent.run);
  AddClimbers(ascent);
}

Object* AscTowerView::Put(Part model, Part layer, Vec2 place) {
  Object* copy = match::ShownCopy(model, layer);
  SetPosition(copy, place);
  return copy;
}

// A segment is lit when its lower floor is below best: with best 3, the segments 0-1, 1-2 and 2-3
// are lit and 3-4 is not.
void AscTowerView::AddPath(int best) {
  for (int floor = 0; floor < _maxFloor; ++floor)
    PaintPathSegment(AddPathSegment(lineTemplate, pathLayer, PlaceOf(floor), PlaceOf(floor + 1)),
                     floor < best ? lineLitColor : lineColor, floor < best ? lineLitWidth : lineWidth);
}

void AscTowerView::AddAltitudeMarks() {
  // A step of zero or less draws no marks; without that test in the loop, floor would never reach
  // _maxFloor.
  int every = Config().altitudeMarkEvery;
  for (int floor = 0; every > 0 && floor <= _maxFloor; floor += every)
    Label(Put(altMarkTemplate, marksLayer, {altMarkX, PlaceOf(floor).y}),
          floor == 0 ? Loc::TOr("sprintasc.alt_start", "DÉPART") : Loc::TOr("sprintasc.alt_floor", "ÉTAGE {0}", floor));
}

void AscTowerView::AddTiles(const Ascent& ascent) {
  if (!tileTemplate || !tilesLayer) return;
  std::vector<core::SprintPuzzleAttempt> solved = ascent.Solved();
  for (int floor = 0; floor <= _maxFloor; ++floor) {
    AscTileView& view = *Put(tileTemplate, tilesLayer, PlaceOf(floor))->Get<AscTileView>();
    view.object().Rename(base::Format("Floor{0}", floor));
    BindTile(view, floor, ascent.MeFloor());
    // Floor 0 is the start, so the first solved puzzle belongs to floor 1 and sits at index 0.
    if (floor >= 1 && floor <= std::ssize(solved)) OfferTooltip(view, floor, solved[floor - 1]);
    // Fresh floors lie above the old best, up to and including the score: prevBest 4 and score 7
    // give 5, 6 and 7.
    if (ascent.run && ascent.run->prevBest < floor && floor <= ascent.run->score) _freshTiles.push_back(&view);
  }
}

void AscTowerView::BindTile(AscTileView& view, int floor, int best) {
  const AscensionBiome* biome = Config().BiomeAt(static_cast<float>(floor));
  bool isOrb = Config().IsOrbFloor(floor), isLocked = floor > best;
  // An orb floor whose biome has no orb sprite falls back to the plain tile, but keeps the orb's
  // width.
  Ref<Sprite> sprite = !biome ? nullptr : isOrb && biome->orbTile ? biome->orbTile : biome->tile;
  Vec2 size = PathTileSize(sprite, isOrb ? orbTileWidth : tileWidth);
  match::ShowSprite(view.tile, sprite);
  SetSize(view.tile, size);
  SetColor(view.tile, isLocked ? view.lockedTint : Color());
  SetSize(view.hitArea, size);
  // OfferTooltip switches this on again for solved floors, so it has to run after BindTile.
  SetActive(view.hitArea, false);
  SetText(view.numberText, std::to_string(floor));
  SetColor(view.numberText, isLocked ? view.lockedNumberColor : view.numberColor);
  ui::UiTextSize::Set(view.numberText, isOrb ? 40 : 32);
  SetPosition(view.numberText, {0, size.y * (biome ? biome->numberOffset : 0.14f)});
  SetActive(view.glow, best > 0 && floor == best);
  SetSize(view.glow, size * 1.6f);
}

void AscTowerView::OfferTooltip(AscTileView& view, int floor, const core::SprintPuzzleAttempt& attempt) {
  SetActive(view.hitArea, true);
  // The attempt is copied because the vector it comes from ends with AddTiles. The view is held by
  // reference, and the closure is stored in that same view.
  view.explain = [this, &view, floor, attempt](ui::TooltipManager& tooltips) {
    if (!tooltip || !tooltips.ShowPanel(tooltip)) return false;
    tooltip->Show(floor, attempt);
    // The tooltip goes towards the middle: floor 1 sways to the right, so with the default width
    // it is placed at -112.5.
    tooltip->PlaceBeside(view, (PlaceOf(floor).x > 0 ? -0.75f : 0.75f) * tileWidth);
    return true;
  };
}

void AscTowerView::HideTooltip() {
  if (ui::TooltipManager* tooltips = ui::TooltipManager::Instance(); tooltips && IsActive(tooltip)) tooltips->Hide();
}

void AscTowerView::AddSummit(int top) {
  if (top <= 0) return;
  Label(Put(summitTemplate, climbersLayer, PlaceOf(top) + Vec2{SideOf(top) * 1.15f * tileWidth, 18}),
        Loc::TOr("sprintasc.summit", "SOMMET"));
}

void AscTowerView::AddFailureMarks(const FinishedSprint& run) {
  // Counts the puzzles solved so far, which is the floor the player stood on during an attempt. It
  // rises after the mark is placed: a third-try success after two solved puzzles puts "×2" on
  // floor 2.
  int floor = 0;
  for (const core::SprintPuzzleAttempt& attempt : run.attempts) {
    if (attempt.Attempts > 1 || !attempt.Success)
      Label(Put(failTemplate, climbersLayer, PlaceOf(floor) + Vec2{SideOf(floor) * 0.62f * tileWidth, -26}),
            attempt.Success ? "×" + std::to_string(attempt.Attempts - 1) : Loc::TOr("sprintasc.fail_end", "fin"));
    if (attempt.Success) ++floor;
  }
}

// The player gets the best place on a floor, and is drawn above all.
void AscTowerView::AddClimbers(const Ascent& ascent) {
  if (!climberTemplate || !climbersLayer) return;
  std::vector<Climber> climbers = ascent.BuildClimbers();
  // Putting the live player first gives them stack 0 on their floor, while the others keep their
  // order.
  std::ranges::stable_partition(climbers, &Climber::IsLive);
  std::map<int, int> onFloor;
  AscClimberView* player = nullptr;
  for (const Climber& climber : climbers) {
    int stack = onFloor[climber.floor]++;
    // Climbers on one floor alternate sides, starting opposite the failure marks. On floor 2 the
    // first stands at +104 and 6 up, the second at -104 and 66 up.
    float side = -SideOf(stack + climber.floor);
    Vec2 place = PlaceOf(climber.floor) + Vec2{side * climberOffsetX, 6 + climberStackY * static_cast<float>(stack)};
    auto* figure = Put(climberTemplate, climbersLayer, place)->Get<AscClimberView>();
    figure->Bind(climber);
    figure->SetSide(side > 0);
    if (climber.IsLive()) player = figure;
  }
  if (player) player->object().MoveLast();
  if (player && ascent.IsNewRecord()) Plant(*player);
}

void AscTowerView::Plant(AscClimberView& figure) {
  // The resting place is read before the tween moves the figure; the offset from it is zero
  // wherever Back gives 1.
  auto drop = [&figure, place = match::PositionOf(figure), height = plantDropHeight](float t) {
    SetPosition(figure, place + Vec2{0, (1 - match::Back(t)) * height});
  };
  figure.Start(match::RealTween(std::max(0.05f, plantSeconds), drop));
}

// --- moving through it ---

float AscTowerView::ViewportHeight() const { return towerScroll ? ViewportSize(*towerScroll).y : 1080; }

// At least 1, because CenterOnFloor divides by it even when the whole tower fits into the
// viewport.
float AscTowerView::ScrollRange() const {
  return towerContent ? std::max(1.0f, towerContent->transform().Size().y - ViewportHeight()) : 1;
}

// The inverse of PlaceOf's height, at the middle of the viewport. At the very bottom, with a
// height of 1080 and the default fields, this is (540 - 200) / 92, about 3.7.
float AscTowerView::CenterFloor() const {
  return towerScroll && towerContent ? (Scrolled() + ViewportHeight() / 2 - bottomPadding) / floorStep : 0;
}

void AscTowerView::CenterOnFloor(int floor, bool animate) {
  _centerFloor = floor;
  if (!towerScroll || !towerContent) return;
  engine::RebuildLayout(*this);
  // -1 means that nothing is waiting. Otherwise the floor is kept and Frame tries again, as no
  // scroll fraction can be worked out without sizes.
  _pendingCenterFloor = ViewportHeight() > 0 && towerContent->transform().Size().y > 0 ? -1 : floor;
  if (_pendingCenterFloor >= 0) return;
  // Floors near the foot cannot reach the middle: floor 2 is at 384, below half of 1080, so the
  // fraction is clamped to 0.
  float to = base::Clamp01((PlaceOf(floor).y - ViewportHeight() / 2) / ScrollRange());
  auto scroll = [this, from = towerScroll->Position().y, to](float t) {
    towerScroll->SetPosition({0, base::Lerp(from, to, base::Smoothstep(t))});
  };
  towerScroll->Stop();
  _scrolling.Restart(*this, match::RealTween(animate ? std::max(0.05f, scrollAnimSeconds) : 0, scroll));
}

void AscTowerView::ScrollByFloors(int count) {
  // Counts from the floor now in view and not from the one asked for last, so it also fits after
  // scrolling by hand.
  CenterOnFloor(std::clamp(base::Round(CenterFloor()) + count, 0, _maxFloor), true);
}

void AscTowerView::Frame() {
  if (_pendingCenterFloor >= 0) CenterOnFloor(_pendingCenterFloor, false);
  float floor = CenterFloor();
  if (sky) sky->Set(Config().SkyAt(floor), Scrolled());
  // In a low viewport the middle can lie beneath floor 0, which makes the floor negative.
  NameBiome(Config().BiomeAt(std::max(0.0f, floor)));
  HideMarksNearBiome();
  // Swings between 0.85 and 1.15, about once in 1.4 seconds of real time. Blue and alpha stay at
  // 1.
  float light = 0.85f + 0.3f * static_cast<float>(std::abs(std::sin(2.2 * engine::Time().realTime)));
  for (const Ref<AscTileView>& fresh : _freshTiles) SetColor(fresh->tile, {light, light, 1, 1});
}

void AscTowerView::NameBiome(const AscensionBiome* biome) {
  if (std::exchange(_namedBiome, biome) != biome) SetText(biomeText, biome ? base::Upper(biome->LocalizedName()) : "");
}

// Its plate may stand in their column.
void AscTowerView::HideMarksNearBiome() {
  // Within the plate's width a mark shows only if its Top is more than this below the plate's y,
  // so marks higher up are hidden too. With the plate at 800, a Top of 739 shows and 740 does not.
  constexpr float distance = 60;
  ui::RootSpace space(object());
  std::optional<Rect> plate = space.RectOf(biomeText ? biomeText->object().Parent() : nullptr);
  if (!plate || !marksLayer) return;
  for (Text* mark : marksLayer->AllInChildren<Text>())
    if (std::optional<Rect> place = space.RectOf(mark))
      mark->isVisible = place->Top() < plate->y - distance || place->Right() < plate->x || place->x > plate->Right();
}

}  // namespace features
