#pragma once
// The spotlight of tutorials, onboarding and lessons: darkens all but some holes, and speaks in a bubble.
//
//   TutorialOverlay* overlay = TutorialOverlay::Resolve(world().Find<TutorialOverlay>(Inactive::Include));
//   overlay->SetRidoz(TutorialRidozSide::Left, "good");    settings last until they are changed
//   overlay->ShowAtUI(button, 16, false, "…", true);
//
// Rectangles are in the space of its root.

#include <functional>

#include "engine/assets/template.h"
#include "engine/graphics/camera.h"
#include "features/tutorials/spotlight/hint_bubble.h"
#include "features/tutorials/spotlight/spotlight_marks.h"

namespace features {

class TutorialOverlay : public Component {
 public:
  static constexpr int stepOrder = 800;  // behind cameras and panels, whose places it follows
  enum class TargetMode { None, UIRect, BoardWorld, Fullscreen };

  Ref<Object> overlayRoot;  // carries the rings and the arrows
  Ref<TutorialHoleMask> holeMask;
  Ref<Graphic> topSlab, bottomSlab, leftSlab, rightSlab;  // frame the main hole where there is no mask
  Ref<Object> holeFrame;
  Ref<Graphic> fullScreenBlocker;
  Ref<HintBubble> hintBubble;
  float bubbleMargin = 24;
  Ref<engine::Template> mobilePrefab;
  float bubbleScale = 1;
  float bubbleMaxHeightFraction = 0;  // of the root's height; 0: no limit
  bool keepBubbleInSafeArea = false;
  Ref<engine::Camera> worldCamera;    // none: the main one
  FIELDS(TutorialOverlay, overlayRoot, holeMask, (topSlab, MayMiss), (bottomSlab, MayMiss), (leftSlab, MayMiss),
         (rightSlab, MayMiss), holeFrame, fullScreenBlocker, hintBubble, bubbleMargin, (mobilePrefab, MayMiss),
         bubbleScale, bubbleMaxHeightFraction, keepBubbleInSafeArea, (worldCamera, MayMiss))

  base::Event<> OnContinueClicked;

  static TutorialOverlay* Resolve(Ref<TutorialOverlay> overlay) { return overlay ? &overlay->Effective() : nullptr; }
  static TutorialOverlay* InScene();  // resolved
  TutorialOverlay& Effective();       // on phones, its twin

  // --- settings ---
  void SetMessageOffset(Vec2 offset) { _messageOffset = offset; }
  void SetMessageSize(Vec2 size) { _messageSizeOverride = size; }
  void SetMessageCentered(bool centered) { _centerMessageOnScreen = centered; }
  void SetRidoz(TutorialRidozSide side, std::string_view animationName);
  void SetArrow(bool show, Vec2 offset, Color color);
  void SetLooksOf(const TutorialStepSO& step);  // these five
  void SetSmartBubble(bool on) { _smartBubble = on; }
  void SetBubbleAvoidRects(std::span<const Rect> rects);  // besides all that is kept clear
  void SetAdditionalHolesRefresher(std::function<void()> refresher) { _refresher = std::move(refresher); }
  void SetAdditionalHoles(std::span<const Rect> holes, const std::vector<bool>& showRingFlags = {});
  void SetAdditionalArrows(std::span<const Rect> rects, std::span<const Vec2> offsets = {},
                           std::span<const Color> colors = {});
  void SetBlockInputOutsideTarget(bool block);

  // --- showing; holes are rectangles, whatever `circle` says ---
  void ShowAtUI(Part target, float padding, bool circle, std::string_view message, bool showContinue,
                Vec2 holeOffset = {}, Vec2 holeSizeOverride = {});
  void ShowAtWorld(base::Vec3 worldPosition, float worldRadius, float padding, bool circle, std::string_view message,
                   bool showContinue, Vec2 holeOffset = {}, Vec2 holeSizeOverride = {});
  void ShowFullscreenMessage(std::string_view message, bool showContinue);
  void ShowMessageOnly(std::string_view message, bool showContinue, Vec2 normalizedCenter);
  void ShowMessageWithWorldArrow(std::string_view message, bool showContinue, Vec2 normalizedCenter,
                                 base::Vec3 worldTarget, Vec2 arrowOffset, Color arrowColor, float arrowScale = 1);
  void ShowTransparentBlocker();
  void Hide();
  void ShowAtUI(Part target, const TutorialStepSO& step);
  void ShowAtWorld(base::Vec3 worldPosition, float worldRadius, const TutorialStepSO& step);
  void ShowWithoutTarget(const TutorialStepSO& step);  // nothing for one without words
  TargetMode Mode() const { return _mode; }

  // --- for extra holes and arrows ---
  std::optional<Rect> TryComputeLocalRectForUI(Part target, float padding, Vec2 offset, Vec2 sizeOverride) const;
  std::optional<Rect> TryComputeLocalRectForWorld(base::Vec3 worldPosition, float worldRadius, float padding,
                                                  Vec2 offset, Vec2 sizeOverride) const;

  // --- a bubble for another place; these work on a template's prototype, too ---
  Object* CreateBubbleCopy(Part parent) const;
  static void DressBubbleCopy(Part bubble, std::string_view message, TutorialRidozSide side, std::string_view animName);

  void Created() override;
  void Frame() override;
  void Late() override;

 private:
  struct Target {
    Ref<Object> part;
    base::Vec3 point;
    float radius = 0, padding = 0;
    Vec2 offset, sizeOverride;
  };

  void Appear();
  void Enter(TargetMode mode);
  void HideVisuals();
  void Spotlight(TargetMode mode, const Target& target, std::string_view message, bool showContinue);
  void FollowTarget();
  void CutHoles(const Rect& hole);
  void FollowFreeArrow();
  void SetFullscreenBlocker(bool visible);
  std::array<Ref<Graphic>, 4> Slabs() const { return {topSlab, bottomSlab, leftSlab, rightSlab}; }

  void ApplyMessage(std::string_view message, bool showContinue);
  void WriteAnew();
  void Enlarge();
  float EffectiveBubbleScale() const;
  BubblePlacement Placement() const;
  BubblePlace FindPlace(const std::function<BubblePlace(const BubblePlacement&)>& search);
  void PlaceBubble(Vec2 center);
  void PlaceBubbleBy(const Rect& hole);
  void PlaceFreeBubble();
  void PlaceBubbleInMiddle();
  bool IsNews(const Rect& wish, std::span<const Rect> avoided);
  void Take(const BubblePlace& place);
  std::vector<Rect> Avoided() const;

  Ref<TutorialOverlay> _mobileTwin;
  bool _isMobileTwin = false;
  Ref<SpotlightRings> _rings;
  Ref<SpotlightArrows> _arrows;

  TargetMode _mode = TargetMode::None;
  Target _target;
  std::vector<Rect> _additionalHoles, _holeBuffer, _bubbleAvoid;
  std::vector<Rect> _placedAmong;  // what the bubble's place was found for
  std::vector<bool> _additionalHoleShowRing;
  std::function<void()> _refresher;
  std::optional<Color> _fullScreenBlockerColor;  // while it is unseen

  bool _showArrow = false;
  SpotlightArrow _arrow;
  std::vector<SpotlightArrow> _extraArrows;
  std::optional<Vec2> _freeCenter;  // wished for a bubble without a hole, a part of the root
  std::optional<base::Vec3> _freeArrowWorld;

  TutorialRidozSide _ridozSide = TutorialRidozSide::None;
  std::string _ridozAnimName, _soundedMessage;
  std::function<std::string()> _words;  // of a step
  bool _lastShowContinue = false, _centerMessageOnScreen = false, _smartBubble = false;
  Vec2 _messageOffset, _messageSizeOverride;
};

}  // namespace features
