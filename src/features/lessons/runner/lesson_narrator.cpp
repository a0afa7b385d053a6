/*
 * Speaks a lesson's lines and draws the spotlight that goes with each. Speak lets the camera
 * settle, shows the line through a LessonBubble made for its focus, sleeps until Next sets _next,
 * and then hushes. _awaitedKey marks a line that waits for the learner, and _line keeps the one in
 * sight so that Repeat can draw it again. The bubble seats the narrator, cuts the extra holes,
 * points at the subject and at the end tells the overlay which pawns to keep clear of. Quiet runs
 * speak nothing.
 */
#include "features/lessons/runner/lesson_narrator.h"

#include "base/log.h"
#include "base/text.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/screen.h"
#include "features/lessons/model/arena_lesson.h"
#include "features/tutorials/spotlight/tutorial_overlay.h"
#include "match/board/pawns/pawn_maker.h"
#include "match/orchestration/game_manager.h"
#include "ui/loc/loc.h"
#include "ui/notice/on_screen.h"

namespace features {
namespace {

using ui::Loc;

constexpr Vec2 ghostChest{0, 1.05f};  // above its tile
constexpr Color white{1, 1, 1, 1};

base::Vec3 InWorld(Vec2 place) { return {place.x, place.y, 0}; }
std::string Words(Vec2 pair) { return base::Format("({0}, {1})", pair.x, pair.y); }

}  // namespace

Sequence LessonNarrator::Say(std::string key, std::string fr, Focus focus, std::string anim) {
  // A function rather than a text, so that Repeat looks the words up anew and gets them in the
  // current language.
  auto words = [id = LessonKey(lessonId, key), fr] { return Loc::TOr(id, fr); };
  return Speak(key, {words, std::move(focus), std::move(anim), true});
}

Sequence LessonNarrator::SayArgs(std::string key, std::string fr, Focus focus, std::vector<int> args) {
  std::vector<base::Argument> values(args.begin(), args.end());
  auto words = [id = LessonKey(lessonId, key), fr, values] {
    return Loc::TOr(id, fr, ui::LocalizationManager::Arguments(values));
  };
  return Speak(key, {words, std::move(focus), explains, true});
}

Sequence LessonNarrator::Speak(std::string key, Line line) {
  if (Quiet) co_return;
  co_await WaitCameraSettled();
  Show(std::move(line));
  // Cleared before the wait, so that an earlier press cannot skip this line. The key must not be
  // empty: Next copies IsWaiting into _next, and without a key it could not end the wait.
  _next = false;
  _awaitedKey = key;
  co_await engine::Until([this] { return _next; });
  Hush();
  co_await engine::Seconds(0.1);
}

void LessonNarrator::Caption(std::string_view key, std::string_view fr, const Focus& focus, std::string_view anim) {
  if (Quiet) return;
  // Owns copies of the key and the text, since the caller's views may be gone when Repeat calls
  // it.
  auto words = [id = LessonKey(lessonId, key), fr = std::string(fr)] { return Loc::TOr(id, fr); };
  Show({words, focus, std::string(anim), false});
}

void LessonNarrator::Show(Line line) {
  // The bubble is a temporary; what has to work after this statement, such as the refresher of
  // holes, keeps its own copy of it.
  LessonBubble(*this, line.focus).Show(line.words(), line.anim, line.withContinue);
  _line = std::move(line);
}

Sequence LessonNarrator::Repeat() {
  co_await WaitCameraSettled();
  // Hands over a copy, which Show then moves back into _line. The wait in Speak is untouched, so
  // the learner still has to go on.
  if (_line) Show(*_line);
}

void LessonNarrator::Hush() {
  _next = false;
  _awaitedKey.clear();
  _line.reset();
  LessonBubble::Hide(*this);
}

// A bubble that is placed while the board still moves would jump from side to side.
Sequence LessonNarrator::WaitCameraSettled() {
  // Waits for three still frames in a row, but for one real second at most, so that a camera that
  // keeps moving cannot hold up the lesson.
  double end = engine::Time().realTime + 1;
  for (int stillFrames = 0; camera && stillFrames < 3 && engine::Time().realTime < end;) {
    Vec2 place = camera->transform().Position().Flat();
    float size = camera->size;
    co_await engine::NextFrame();
    if (!camera) co_return;
    Vec2 moved = camera->transform().Position().Flat() - place;
    bool isStill = moved.x * moved.x + moved.y * moved.y <= 1e-6f && std::abs(camera->size - size) <= 1e-4f;
    // A single moving frame starts the count again: still, still, moved leaves 0, not 2.
    stillFrames = isStill ? stillFrames + 1 : 0;
  }
}

// --- the bubble ---------------------------------------------------------------------------------------------------

struct LessonBubble::PawnHole {
  Vec2 offset, size;

  // A taller one grows upwards.
  PawnHole(Vec2 wanted, bool showsBadges) {
    float badges = showsBadges ? 130 : 0;
    // A zero size asks for the usual hole.
    size = wanted == Vec2{} ? PawnHoleSize : wanted;
    // A height of 350 moves the offset from 35 to 85, half of the added 100, so the lower edge
    // stays put. Badges count the other way: 250 with badges gives an offset of -30 and a height
    // of 380, so the upper edge stays and the hole reaches further down.
    offset = PawnHoleOffset + Vec2{0, (size.y - PawnHoleSize.y - badges) / 2};
    size.y += badges;
  }
};

struct LessonBubble::Seat {
  TutorialRidozSide side;
  Vec2 center;  // of a bubble without a hole
};

void LessonBubble::Show(std::string_view text, std::string_view anim, bool withContinue) const {
  TutorialOverlay* overlay = _stage.Overlay.Get();
  // The methods called below use the overlay without a test of their own, so this return has to
  // come before them.
  if (!overlay) return base::LogInfo("[ArenaLesson] " + std::string(text));
  Seat seat = ChooseSeat();
  NoteForDevelopers(seat);
  // One overlay serves bubble after bubble, so the settings of the last one are overwritten here,
  // its arrows included, before the new subject is shown.
  overlay->SetMessageOffset(_focus.MessageOffset);
  overlay->SetMessageSize(HasNarrowPlace() ? Vec2{520, 0} : Vec2{});
  overlay->SetMessageCentered(false);
  overlay->SetRidoz(seat.side, anim);
  overlay->SetArrow(false, {}, white);
  overlay->SetAdditionalArrows({});
  overlay->SetBlockInputOutsideTarget(true);
  FollowExtraHoles();
  // A subject that is nowhere still gets its text, over the full screen, so the learner can read
  // it and go on.
  if (!PointAtSubject(text, withContinue, seat.center)) overlay->ShowFullscreenMessage(text, withContinue);
  KeepOffPawns();  // only now the spotlight is sure to have the screen's size
}

void LessonBubble::Hide(const LessonStage& stage) {
  if (!stage.Overlay) return;
  // The refresher holds a copy of the bubble with a reference to the stage, so it must not stay
  // behind once the line is gone.
  stage.Overlay->SetAdditionalHolesRefresher(nullptr);
  stage.Overlay->Hide();
}

// The bubble leaves an arrow's half of the screen free.
LessonBubble::Seat LessonBubble::ChooseSeat() const {
  using enum Focus::Kind;
  // On a screen 1920 wide, a target at x = 600 puts the narrator on the right and the bubble at
  // 0.8 of the width; from 960 on, both go left. An arrow without a place falls through to the
  // focus's own centre.
  if (std::optional<Vec2> target = _stage.FocusScreen(_focus); target && _focus.What == ArrowTile)
    return target->x < engine::CurrentScreen().size.x / 2 ? Seat{TutorialRidozSide::Right, {0.8f, 0.42f}}
                                                          : Seat{TutorialRidozSide::Left, {0.22f, 0.42f}};
  bool hasHole = _focus.What == Tile || _focus.What == Pawn || _focus.What == UI;
  return {hasHole ? TutorialRidozSide::Right : TutorialRidozSide::Left, _focus.BubbleCenter};
}

// Beside a window; on long phones also between the chapters and an arrow.
bool LessonBubble::HasNarrowPlace() const {
  Vec2 screen = engine::CurrentScreen().size;
  // A phone of 2400 by 1080 counts as long, since 2400 > 2160; one of 1920 by 1080 does not.
  if (_focus.What == Focus::Kind::ArrowTile) return engine::IsPhone() && screen.x > 2 * screen.y;
  Vec2 subject = _focus.What == Focus::Kind::UI && _focus.Rect ? ui::OnScreen(*_focus.Rect).Size() : Vec2{};
  // Both sides must exceed half the screen: on 1920 by 1080, a window of 1000 by 600 does, a bar
  // of 1900 by 100 does not.
  return subject.x > screen.x / 2 && subject.y > screen.y / 2;
}

void LessonBubble::NoteForDevelopers(const Seat& seat) const {
  std::optional<Vec2> target = _stage.FocusScreen(_focus);
  Vec2 screen = engine::CurrentScreen().size;
  DebugLastBubble = base::Format("{0} side={1} offset={2} center={3} target={4} screen={5}x{6}",
                                 base::NameOf(_focus.What), base::NameOf(seat.side), Words(_focus.MessageOffset),
                                 Words(seat.center), target ? Words(*target) : "none", screen.x, screen.y);
}

void LessonBubble::KeepOffPawns() const {
  constexpr Vec2 bodySize{45, 140};
  std::vector<Rect> pawns;
  const core::GameState* state = _stage.Gm ? _stage.Gm->CurrentState() : nullptr;
  if (!state) return;
  auto keepOff = [&](Vec2 chest) {
    if (auto body = _stage.Overlay->TryComputeLocalRectForWorld(InWorld(chest), 1, 0, {}, bodySize))
      pawns.push_back(*body);
  };
  for (const core::Pawn& pawn : state->LivingPawns())
    if (std::optional<Vec2> chest = _stage.PawnWorld(pawn.Id)) keepOff(*chest);
  // Ghosts are looked up among the scene's objects, and raised from their feet to the chest as
  // PawnWorld does for pawns.
  for (const match::PawnIdentifier* pawn : _stage.Overlay->world().All<match::PawnIdentifier>())
    if (pawn->IsGhost) keepOff(pawn->transform().Position().Flat() + LessonStage::chest);
  _stage.Overlay->SetBubbleAvoidRects(pawns);
}

void LessonBubble::FollowExtraHoles() const {
  // The copy is mutable because each cut rebuilds its lists of holes and rings, while this method
  // is const.
  std::function<void()> cut = [bubble = *this]() mutable { bubble.CutExtraHoles(); };
  // Runs at once even without extras, which clears the holes of the line before.
  cut();
  _stage.Overlay->SetAdditionalHolesRefresher(_focus.HasExtras() ? std::move(cut) : nullptr);
}

void LessonBubble::CutExtraHoles() {
  TutorialOverlay& overlay = *_stage.Overlay;
  _holes.clear();
  auto add = [this](std::optional<Rect> hole) {
    if (hole) _holes.push_back(*hole);
  };
  auto addPawn = [&](Vec2 chest) {
    PawnHole hole({}, _focus.ShowsBadges);
    add(overlay.TryComputeLocalRectForWorld(InWorld(chest), 1, 8, hole.offset, hole.size));
  };
  for (core::Position tile : _focus.ExtraTiles)
    if (auto place = _stage.TileWorld(tile)) add(overlay.TryComputeLocalRectForWorld(InWorld(*place), 0.9f, 8, {}, {}));
  for (base::Name pawnId : _focus.ExtraPawns)
    if (auto chest = _stage.PawnWorld(pawnId)) addPawn(*chest);
  for (core::Position tile : _focus.ExtraGhosts)
    if (auto place = _stage.TileWorld(tile)) addPawn(*place + ghostChest);
  for (Ref<Object> rect : _focus.ExtraRects) add(overlay.TryComputeLocalRectForUI(rect, 10, {}, {}));
  // Sized only now, since places that could not be computed were left out and each ring must match
  // a hole.
  _rings.assign(_holes.size(), true);
  overlay.SetAdditionalHoles(_holes, _rings);
}

bool LessonBubble::PointAtSubject(std::string_view text, bool withContinue, Vec2 center) const {
  using enum Focus::Kind;
  TutorialOverlay& overlay = *_stage.Overlay;
  const Focus::Kind kind = _focus.What;
  std::optional<Vec2> place = kind == Pawn ? _stage.PawnWorld(_focus.PawnId) : _stage.TileWorld(_focus.Tile);
  auto lightUp = [&](Vec2 at, float radius, Vec2 offset, Vec2 size) {
    overlay.ShowAtWorld(InWorld(at), radius, _focus.Padding, true, text, withContinue, offset, size);
  };
  // An arrow without a place goes on to the next branch and becomes a plain message; a pawn, a
  // tile or a panel without one ends in false.
  if (kind == ArrowTile && place) {
    overlay.ShowMessageWithWorldArrow(text, withContinue, center, InWorld(*place), {}, white, 1.5f);
  } else if (kind == Free || kind == ArrowTile) {
    overlay.ShowMessageOnly(text, withContinue, center);
  } else if (kind == UI && _focus.Rect) {
    overlay.ShowAtUI(_focus.Rect, _focus.Padding, false, text, withContinue, {}, _focus.HoleSize);
  } else if (kind == Tile && place && _focus.UnitSize) {
    // Lights an empty tile as if a pawn stood on it, hence the chest height and the pawn's hole.
    lightUp(*place + ghostChest, 1, PawnHoleOffset, PawnHoleSize);
  } else if (kind == Tile && place) {
    lightUp(*place, _focus.Radius, {}, {});
  } else if (kind == Pawn && place) {
    PawnHole hole(_focus.HoleSize, _focus.ShowsBadges);
    lightUp(*place, _focus.Radius, hole.offset, hole.size);
  } else {
    return false;
  }
  return true;
}

}  // namespace features
