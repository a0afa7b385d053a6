/*
 * Shows a tutorial's message in one of three ways: beside a hole over a UI part or a world point,
 * in the middle of a covered screen, or free with an optional arrow. Each showing method calls
 * Appear() and Enter(), which wipes the state of the mode before, then dresses the bubble and
 * places it. Late() keeps holes, marks and bubble on their targets from frame to frame. Placement
 * collects the rectangles to avoid, searches again only when something has changed, and may shrink
 * an enlarged bubble to hide less. Settings such as the narrator's side or the message size have
 * to be set before the message is shown.
 */
#include "features/tutorials/spotlight/tutorial_overlay.h"

#include <algorithm>
#include <array>

#include "base/maths.h"
#include "engine/objects/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/devices.h"
#include "ui/escape/escape_router.h"
#include "ui/loc/localization_manager.h"
#include "ui/notice/free_room.h"
#include "ui/phone/screen_edges.h"
#include "ui/sound/ui_sfx.h"

namespace features {

using ui::SoundManager, ui::Sounds;

TutorialOverlay* TutorialOverlay::InScene() {
  return Resolve(engine::World::Current().Find<TutorialOverlay>(engine::Inactive::Include));
}

// On a phone this hands out a twin made once from the mobile prefab, else this overlay. Callers
// have to go on with what it returns, for this object is switched off when the twin is made.
TutorialOverlay& TutorialOverlay::Effective() {
  if (_isMobileTwin || !mobilePrefab || !engine::IsPhone()) return *this;
  if (_mobileTwin) return *_mobileTwin;
  Object& twin = engine::SpawnNeeded(mobilePrefab, object().Parent());
  _mobileTwin = twin.Get<TutorialOverlay>();
  // Stops the twin from making a twin of its own.
  _mobileTwin->_isMobileTwin = true;
  if (worldCamera) _mobileTwin->worldCamera = worldCamera;
  // The twin takes over this overlay's frame and its place among the siblings. Offsets count from
  // the anchors, so they are set after them.
  twin.transform().SetAnchors(transform().AnchorMin(), transform().AnchorMax());
  twin.transform().SetPivot(transform().Pivot());
  twin.transform().SetOffsets(transform().OffsetMin(), transform().OffsetMax());
  twin.MoveAfter(object());
  twin.SetActive(false);
  object().SetActive(false);
  return *_mobileTwin;
}

void TutorialOverlay::Created() {
  if (overlayRoot) {
    _rings = overlayRoot->Get<SpotlightRings>();
    _arrows = overlayRoot->Get<SpotlightArrows>();
  }
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, &TutorialOverlay::WriteAnew);
  WhileAlive(engine::ScreenChanged(), [this] {
    if (_mode == TargetMode::Fullscreen) PlaceBubbleInMiddle();  // all others follow in each frame
  });
  if (hintBubble)
    WhenClicked(hintBubble->continueButton, *this, [this] {
      ui::UiSfx::Replace(&Sounds::tutoNext);
      OnContinueClicked.Raise();
    });
}

void TutorialOverlay::Frame() {
  using engine::Key;
  // The keys stand in for the continue button, so they work only while it shows and while the
  // escape router leaves keys to this overlay.
  if (!hintBubble || !IsActive(hintBubble->continueButton)) return;
  if (!std::ranges::any_of(std::array{Key::Space, Key::Right, Key::Enter, Key::KeypadEnter},
                           [](Key key) { return engine::Input()[key].wentDown; }) ||
      !ui::EscapeRouter::LeavesKeysTo(object()))
    return;
  SoundManager::Sfx(&Sounds::tutoNext);
  OnContinueClicked.Raise();
}

void TutorialOverlay::Late() {
  // Without a hole there is nothing to cut or surround, so only the free bubble and its arrow are
  // kept in place.
  if (_mode == TargetMode::None) {
    PlaceFreeBubble();  // panels come and go
    return FollowFreeArrow();
  }
  // Runs before the target is followed, so that holes or arrows it sets count in this same frame.
  if (_refresher) _refresher();
  if (_mode != TargetMode::Fullscreen) FollowTarget();
  // Real time keeps the rings moving when game time is slowed or stopped.
  if (_rings) _rings->Animate(static_cast<float>(engine::Time().realDelta));
}

// --- settings ---

void TutorialOverlay::SetRidoz(TutorialRidozSide side, std::string_view animationName) {
  _ridozSide = side;
  _ridozAnimName = animationName;
}

void TutorialOverlay::SetArrow(bool show, Vec2 offset, Color color) {
  _showArrow = show;
  _arrow = {.offset = offset, .color = color};
}

void TutorialOverlay::SetLooksOf(const TutorialStepSO& step) {
  SetMessageOffset(step.messageOffset);
  SetMessageSize(step.messageSizeOverride);
  SetMessageCentered(step.centerMessageOnScreen);
  SetRidoz(step.ridozSide, step.GetRidozAnimationName());
  SetArrow(step.showArrow, step.arrowOffset, step.arrowColor);
}

void TutorialOverlay::SetBubbleAvoidRects(std::span<const Rect> rects) {
  _bubbleAvoid.assign(rects.begin(), rects.end());
  // Moves a free bubble at once. One beside a hole takes the new rectangles into account when
  // Late() next follows the target.
  PlaceFreeBubble();
}

void TutorialOverlay::SetAdditionalHoles(std::span<const Rect> holes, const std::vector<bool>& showRingFlags) {
  _additionalHoles.assign(holes.begin(), holes.end());
  _additionalHoleShowRing = showRingFlags;
}

void TutorialOverlay::SetAdditionalArrows(std::span<const Rect> rects, std::span<const Vec2> offsets,
                                          std::span<const Color> colors) {
  _extraArrows.clear();
  // The lists run in parallel but may be shorter than rects: with three rects and one offset, the
  // second and third arrow get a zero offset.
  for (std::size_t i = 0; i < rects.size(); ++i)
    _extraArrows.push_back(
        {rects[i].Center(), i < offsets.size() ? offsets[i] : Vec2{}, i < colors.size() ? colors[i] : Color{}});
}

void TutorialOverlay::SetBlockInputOutsideTarget(bool block) {
  for (Ref<Graphic> dark : {Ref<Graphic>(holeMask), fullScreenBlocker, topSlab, bottomSlab, leftSlab, rightSlab})
    if (dark) dark->isPointerTarget = block;
}

// --- showing ---

// Takes away all that the mode before has shown.
void TutorialOverlay::Enter(TargetMode mode) {
  _mode = mode;
  // All of this is cleared here, so callers must set the target, the free centre, the arrow's
  // world point and the words after Enter(), not before. Additional holes and arrows are left
  // alone and may be set ahead of showing.
  _target = {};
  _freeArrowWorld.reset();
  _freeCenter.reset();
  _words = nullptr;
  bool hasHoles = mode == TargetMode::UIRect || mode == TargetMode::BoardWorld;
  SetActive(holeMask, hasHoles);
  SetActive(holeFrame, hasHoles);
  // The four slabs darken the screen only where there is no mask to do it.
  for (Ref<Graphic> slab : Slabs()) SetActive(slab, hasHoles && !holeMask);
  if (holeMask) holeMask->ClearHoles();
  SetFullscreenBlocker(mode == TargetMode::Fullscreen);
  if (_rings) _rings->Hide();
  if (_arrows) {
    _arrows->RestoreScale();
    _arrows->Hide();
  }
}

void TutorialOverlay::SetFullscreenBlocker(bool visible) {
  // Gives back the colour that ShowTransparentBlocker() put aside, once, before the blocker is
  // seen again.
  if (visible && _fullScreenBlockerColor) SetColor(fullScreenBlocker, *std::exchange(_fullScreenBlockerColor, {}));
  SetActive(fullScreenBlocker, visible);
}

void TutorialOverlay::Appear() {
  object().SetActive(true);
  if (auto* canvas = object().Get<engine::Canvas>(); canvas && canvas->IsRoot()) canvas->Fit();
}

void TutorialOverlay::Spotlight(TargetMode mode, const Target& target, std::string_view message, bool showContinue) {
  Appear();
  Enter(mode);
  // The order matters: Enter() has just emptied the target, and FollowTarget() needs the bubble at
  // its new size to place it. Following here spares a frame with the hole in its old place.
  _target = target;
  ApplyMessage(message, showContinue);
  FollowTarget();
}

void TutorialOverlay::ShowAtUI(Part target, float padding, bool, std::string_view message, bool showContinue,
                               Vec2 holeOffset, Vec2 holeSizeOverride) {
  // With no part to point at, the words still appear, over the whole screen.
  if (!target) return ShowFullscreenMessage(message, showContinue);
  Spotlight(TargetMode::UIRect, {target.Get(), {}, 0, padding, holeOffset, holeSizeOverride}, message, showContinue);
}

void TutorialOverlay::ShowAtWorld(base::Vec3 worldPosition, float worldRadius, float padding, bool,
                                  std::string_view message, bool showContinue, Vec2 holeOffset, Vec2 holeSizeOverride) {
  Target target{nullptr, worldPosition, std::max(worldRadius, 0.1f), padding, holeOffset, holeSizeOverride};
  Spotlight(TargetMode::BoardWorld, target, message, showContinue);
}

void TutorialOverlay::ShowAtUI(Part target, const TutorialStepSO& step) {
  ShowAtUI(target, step.holePadding, step.circleHole, step.LocalizedMessage(), step.showContinueButton, step.holeOffset,
           step.holeSizeOverride);
  // Set last, since showing clears it. The step is captured by copy, so a later change of language
  // can ask it for its words even when the caller's step is gone.
  _words = [step] { return step.LocalizedMessage(); };
}

void TutorialOverlay::ShowAtWorld(base::Vec3 worldPosition, float worldRadius, const TutorialStepSO& step) {
  ShowAtWorld(worldPosition, worldRadius, step.holePadding, step.circleHole, step.LocalizedMessage(),
              step.showContinueButton, step.holeOffset, step.holeSizeOverride);
  _words = [step] { return step.LocalizedMessage(); };
}

void TutorialOverlay::ShowWithoutTarget(const TutorialStepSO& step) {
  std::string message = step.LocalizedMessage();
  // A step without words takes the overlay away instead of showing an empty bubble.
  message.empty() ? Hide() : ShowFullscreenMessage(message, step.showContinueButton);
  _words = [step] { return step.LocalizedMessage(); };
}

void TutorialOverlay::ShowFullscreenMessage(std::string_view message, bool showContinue) {
  Appear();
  Enter(TargetMode::Fullscreen);
  ApplyMessage(message, showContinue);
  PlaceBubbleInMiddle();
}

void TutorialOverlay::PlaceBubbleInMiddle() {
  if (!overlayRoot || !hintBubble) return;
  std::vector<Rect> kept = ui::FreeRoom::KeptClear(*overlayRoot, &object());
  // The place is fixed here, so the search only tries smaller bubbles, and only the centre is
  // used: the narrator keeps his side.
  PlaceBubble(FindPlace([&](const BubblePlacement& bubble) {
                return bubble.At(overlayRoot->transform().Rect().Center() + _messageOffset, _ridozSide, kept);
              }).center);
}

void TutorialOverlay::ShowMessageOnly(std::string_view message, bool showContinue, Vec2 normalizedCenter) {
  Appear();
  Enter(TargetMode::None);
  ApplyMessage(message, showContinue);
  // Comes after Enter(), which resets it. ApplyMessage() has also forgotten the last placement, so
  // the bubble is placed even if nothing around it has changed.
  _freeCenter = normalizedCenter;
  PlaceFreeBubble();
}

void TutorialOverlay::ShowMessageWithWorldArrow(std::string_view message, bool showContinue, Vec2 normalizedCenter,
                                                base::Vec3 worldTarget, Vec2 arrowOffset, Color arrowColor,
                                                float arrowScale) {
  ShowMessageOnly(message, showContinue, normalizedCenter);
  if (!_arrows) return;
  // From here on Avoided() counts the arrow too, so the bubble just placed may move out of its way
  // at the next Late().
  _freeArrowWorld = worldTarget;
  _arrow = {.offset = arrowOffset, .color = arrowColor};
  _arrows->Scale(arrowScale);
  FollowFreeArrow();
  // The first pass places the arrow so that its tip can be measured at the final scale; the second
  // moves the tip onto the target. With the target at y = 100 and the tip found at 60, the offset
  // grows by 40.
  _arrow.offset += _arrow.target - _arrows->Tip();
  FollowFreeArrow();
}

void TutorialOverlay::ShowTransparentBlocker() {
  Appear();
  HideVisuals();
  if (!fullScreenBlocker) return;
  // Only the first call may store the colour. On a second call in a row the blocker is already
  // transparent, and its real colour would be lost.
  if (!_fullScreenBlockerColor) _fullScreenBlockerColor = fullScreenBlocker->color;
  SetAlpha(fullScreenBlocker, 0);
  fullScreenBlocker->isPointerTarget = true;
  SetActive(fullScreenBlocker, true);
}

void TutorialOverlay::Hide() {
  // Forgotten so that the same message sounds again when it is next shown.
  _soundedMessage.clear();
  HideVisuals();
  object().SetActive(false);
}

void TutorialOverlay::HideVisuals() {
  Enter(TargetMode::None);
  SetAdditionalHoles({});
  SetAdditionalArrows({});
  SetActive(hintBubble, false);
}

// --- holes ---

static Rect HoleBetween(const Object& root, Vec2 minPixel, Vec2 maxPixel, float padding, Vec2 offset, Vec2 wanted) {
  // Screen points and UI corners both go through FromWorld() as they are, which relies on the
  // overlay's world space being measured in pixels.
  Vec2 min = root.transform().FromWorld(minPixel).Flat(), max = root.transform().FromWorld(maxPixel).Flat();
  // Each axis above 0 in wanted replaces the measured size; padding is added in either case, and
  // the hole grows about its centre. From (100, 50) to (200, 90) with padding 10 and wanted (0,
  // 60), the size is 120 by 80 and the corner (90, 30).
  Vec2 size{wanted.x > 0 ? wanted.x : max.x - min.x, wanted.y > 0 ? wanted.y : max.y - min.y};
  size += Vec2{padding, padding} * 2;
  Vec2 corner = (min + max - size) / 2 + offset;
  return {corner.x, corner.y, size.x, size.y};
}

std::optional<Rect> TutorialOverlay::TryComputeLocalRectForUI(Part target, float padding, Vec2 offset,
                                                              Vec2 sizeOverride) const {
  if (!overlayRoot || !target) return {};
  auto corners = target->transform().Corners();
  return HoleBetween(*overlayRoot, corners[0], corners[2], padding, offset, sizeOverride);
}

std::optional<Rect> TutorialOverlay::TryComputeLocalRectForWorld(base::Vec3 worldPosition, float worldRadius,
                                                                 float padding, Vec2 offset, Vec2 sizeOverride) const {
  engine::Camera* camera = worldCamera ? worldCamera.Get() : engine::Camera::Main(world());
  if (!overlayRoot || !camera) return {};
  // The world point becomes a square of twice the radius, whose two opposite corners are
  // projected. The lower limit keeps it from shrinking to a point.
  Vec2 middle = worldPosition.Flat(), reach = Vec2{1, 1} * std::max(worldRadius, 0.01f);
  return HoleBetween(*overlayRoot, camera->WorldToScreen(middle - reach), camera->WorldToScreen(middle + reach),
                     padding, offset, sizeOverride);
}

// A target that is gone leaves its last hole.
void TutorialOverlay::FollowTarget() {
  const auto& [part, point, radius, padding, offset, size] = _target;
  std::optional<Rect> hole = _mode == TargetMode::UIRect
                                 ? TryComputeLocalRectForUI(part, padding, offset, size)
                                 : TryComputeLocalRectForWorld(point, radius, padding, offset, size);
  if (!hole) return;
  CutHoles(*hole);
  if (_rings) _rings->Surround(*hole, _additionalHoles, _additionalHoleShowRing);
  // Kept in the stored arrow, so offset and colour stay as set while the target moves.
  _arrow.target = hole->Center();
  if (_arrows) _arrows->Point(_showArrow ? std::optional(_arrow) : std::nullopt, _extraArrows);
  if (hintBubble) PlaceBubbleBy(*hole);
}

static void Cover(Part part, Vec2 min, Vec2 max) {
  if (!part) return;
  // With anchors and pivot at zero, min is the part's own lower corner and the size is absolute,
  // however it was anchored before.
  part->transform().SetAnchors({}, {});
  part->transform().SetPivot({});
  PlaceInParent(part, min);
  // A hole that reaches past the root would give a slab a negative size; it becomes 0.
  SetSize(part, {std::max(max.x - min.x, 0.0f), std::max(max.y - min.y, 0.0f)});
}

void TutorialOverlay::CutHoles(const Rect& hole) {
  Cover(holeFrame, hole.Min(), hole.Min() + hole.Size());
  if (holeMask) {
    _holeBuffer = {hole};
    _holeBuffer.insert(_holeBuffer.end(), _additionalHoles.begin(), _additionalHoles.end());
    return holeMask->SetHoles(_holeBuffer);
  }
  Rect root = overlayRoot->transform().Rect();
  // Top and bottom run the full width, left and right only the hole's height, so no two slabs
  // overlap and darken twice. In a root of 1000 by 600 with a hole from (400, 200) to (600, 300),
  // the left slab covers x 0 to 400 and y 200 to 300.
  Cover(topSlab, {root.x, hole.Top()}, {root.Right(), root.Top()});
  Cover(bottomSlab, root.Min(), {root.Right(), hole.y});
  Cover(leftSlab, {root.x, hole.y}, {hole.x, hole.Top()});
  Cover(rightSlab, {hole.Right(), hole.y}, {root.Right(), hole.Top()});
}

void TutorialOverlay::FollowFreeArrow() {
  // The world point is set only once the arrows are known to exist, which is why they are used
  // below without a test.
  if (!_freeArrowWorld) return;
  if (auto spot = TryComputeLocalRectForWorld(*_freeArrowWorld, 0.5f, 0, {}, {})) _arrow.target = spot->Center();
  _arrows->Point(_arrow, {});
}

// --- the bubble ---

void TutorialOverlay::ApplyMessage(std::string_view message, bool showContinue) {
  // Showing the same message again stays silent, and the narrator's sound needs a narrator.
  if (!message.empty() && message != _soundedMessage) {
    SoundManager::Sfx(&Sounds::tutoBubble);
    if (_ridozSide != TutorialRidozSide::None) SoundManager::Sfx(&Sounds::ridozTalk);
  }
  _soundedMessage = message;
  _lastShowContinue = showContinue;
  // New words may change the bubble's size, so the next placement must not be skipped as old news.
  _placedAmong.clear();
  if (!hintBubble) return;
  SetActive(hintBubble, !message.empty());
  hintBubble->Dress(message, showContinue, _ridozSide, _ridozAnimName);
  hintBubble->Resize(_messageSizeOverride);
  Enlarge();
}

void TutorialOverlay::WriteAnew() {
  if (!_words || _mode == TargetMode::None) return;
  // Set beforehand so that the translated words make no sound. ApplyMessage() gets a copy because
  // it assigns to this same string.
  _soundedMessage = _words();
  ApplyMessage(std::string(_soundedMessage), _lastShowContinue);
  if (_mode == TargetMode::Fullscreen) PlaceBubbleInMiddle();
}

void TutorialOverlay::Enlarge() {
  if (!base::Approximately(bubbleScale, 1) || bubbleMaxHeightFraction > 0) SetScale(hintBubble, EffectiveBubbleScale());
}

float TutorialOverlay::EffectiveBubbleScale() const {
  float scale = std::max(bubbleScale, 0.01f), authored = hintBubble->AuthoredSize().y;
  if (bubbleMaxHeightFraction <= 0 || !overlayRoot || authored <= 0) return scale;
  // The height limit takes back enlargement but never pushes below 1. With scale 1.5, fraction
  // 0.4, a root 1000 high and an authored height of 350, the limit is 400 / 350, so about 1.14 is
  // used.
  return std::min(scale, std::max(1.0f, bubbleMaxHeightFraction * overlayRoot->transform().Size().y / authored));
}

BubblePlacement TutorialOverlay::Placement() const {
  Rect area = overlayRoot->transform().Rect();
  if (keepBubbleInSafeArea) area = ui::UnsafeEdges(area.Size()).Inside(area);
  constexpr float beside = 16;  // the narrator leans out there
  area = engine::Edges{beside, 0, beside, 0}.Inside(area);
  // The size is read at the bubble's present scale, so a placement has to be made anew after each
  // change of scale.
  return {area, hintBubble->ScaledSize(), bubbleMargin};
}

void TutorialOverlay::PlaceBubble(Vec2 center) {
  if (!hintBubble) return;
  hintBubble->transform().SetAnchors({}, {});
  hintBubble->transform().SetPivot({0.5f, 0.5f});
  PlaceInParent(hintBubble, center);
}

// Where an enlarged bubble would hide something it gets smaller, down to its authored size.
BubblePlace TutorialOverlay::FindPlace(const std::function<BubblePlace(const BubblePlacement&)>& search) {
  constexpr float step = 0.12f;
  float scale = EffectiveBubbleScale(), chosen = scale;
  if (scale <= 1) return search(Placement());
  BubblePlace best{.covered = std::numeric_limits<float>::max()};
  // From 1.3 it tries 1.3, 1.18, 1.06 and, with 0.94 raised to it, 1. It stops at the first place
  // that covers nothing.
  for (; best.covered > 0 && scale > 1 - step; scale -= step) {
    SetScale(hintBubble, std::max(scale, 1.0f));
    BubblePlace place = search(Placement());
    // On a tie the earlier, larger bubble wins.
    if (place.covered >= best.covered) continue;
    best = place;
    chosen = std::max(scale, 1.0f);
  }
  // The last scale tried need not be the best one.
  SetScale(hintBubble, chosen);
  return best;
}

void TutorialOverlay::PlaceBubbleBy(const Rect& hole) {
  // A centred message ignores the hole and everything to be avoided.
  if (_centerMessageOnScreen) return PlaceBubble(overlayRoot->transform().Rect().Center() + _messageOffset);
  std::vector<Rect> avoided = Avoided();
  if (!IsNews(hole, avoided)) return;
  Enlarge();  // where it had to be smaller before, it may have room now
  BubblePlacement placement = Placement();
  BubblePlace place = placement.Beside(hole, _messageOffset, _ridozSide != TutorialRidozSide::None);
  bool hasRoomBeside = !placement.Covers(place.center, hole);
  // The simple place beside the hole stands only if the bubble clears the hole there; otherwise,
  // or in smart mode, the wide search decides.
  if (_smartBubble || !hasRoomBeside)
    place = FindPlace([&](const BubblePlacement& bubble) { return bubble.Best(hole, _additionalHoles, avoided); });
  // Beside() has already been given the offset, while Best() knows nothing of it.
  if (_smartBubble) place.center += _messageOffset;
  Take(place);
}

void TutorialOverlay::PlaceFreeBubble() {
  if (!_freeCenter || !overlayRoot || !hintBubble) return;
  std::vector<Rect> avoided = Avoided();
  Rect root = overlayRoot->transform().Rect();
  // The free centre is a fraction of the root: (0.5, 0.25) in one from (-960, -540), sized 1920 by
  // 1080, is (0, -270).
  Vec2 center = root.Min() + root.Size() * *_freeCenter + _messageOffset;
  // The wished point is passed as a rectangle without size, so that it can be compared like a
  // hole.
  if (!IsNews({center.x, center.y, 0, 0}, avoided)) return;
  Take(FindPlace([&](const BubblePlacement& bubble) { return bubble.Near(center, _ridozSide, avoided); }));
}

// The search takes long where little is free, and most frames find all as it was.
bool TutorialOverlay::IsNews(const Rect& wish, std::span<const Rect> avoided) {
  std::vector<Rect> all{overlayRoot->transform().Rect(), wish};
  all.insert(all.end(), _additionalHoles.begin(), _additionalHoles.end());
  all.insert(all.end(), avoided.begin(), avoided.end());
  // Stores the new list and compares the old one in a single step. Order counts too: the same
  // rectangles in another order are news.
  return std::exchange(_placedAmong, all) != all;
}

void TutorialOverlay::Take(const BubblePlace& place) {
  PlaceBubble(place.center);
  // The bubble is dressed again only when the search has changed sides. The new side is kept for
  // later searches, and a bubble without a narrator never gains one.
  if (_ridozSide != TutorialRidozSide::None && std::exchange(_ridozSide, place.side) != place.side)
    hintBubble->Dress(_soundedMessage, _lastShowContinue, _ridozSide, _ridozAnimName);
}

std::vector<Rect> TutorialOverlay::Avoided() const {
  std::vector<Rect> all = ui::FreeRoom::KeptClear(*overlayRoot, &object());
  all.insert(all.end(), _bubbleAvoid.begin(), _bubbleAvoid.end());
  // The box for the arrow has a fixed size and reaches from 60 below the target to 240 above it,
  // whatever radius is passed.
  constexpr Vec2 arrowSize{160, 300}, aboveTarget{0, 90};
  if (_freeArrowWorld)
    if (auto arrow = TryComputeLocalRectForWorld(*_freeArrowWorld, 1, 0, aboveTarget, arrowSize))
      all.insert(all.end(), 3, *arrow);  // what is spoken of counts most
  return all;
}

Object* TutorialOverlay::CreateBubbleCopy(Part parent) const {
  Object* copy = hintBubble ? Clone(hintBubble, parent) : nullptr;
  // The bubble may be hidden when it is cloned, and the copy would be too.
  SetActive(copy, true);
  return copy;
}

void TutorialOverlay::DressBubbleCopy(Part bubble, std::string_view message, TutorialRidozSide side,
                                      std::string_view animName) {
  // A copy never shows the continue button, and a part without a HintBubble is left as it is.
  if (HintBubble* copy = bubble ? bubble->Get<HintBubble>() : nullptr) copy->Dress(message, false, side, animName);
}

}  // namespace features
