#pragma once
// The tooltips of a scene: one at a time, next to what it explains, which stays free. A scene places "UI/Tooltips".
//
//   if (TooltipManager* tooltips = TooltipManager::Instance())
//     tooltips->ShowRich(RichTooltipBuilder::Mobility(pawn, name), OnScreen(mobilityIcon));
//
// With a mouse a tooltip goes with the mouse. On phones it stays until the next tap, which presses nothing below it, or
// until the back key.

#include "engine/objects/component.h"
#include "engine/objects/object.h"
#include "engine/ui/pointer_event.h"
#include "ui/escape/escape_router.h"
#include "ui/tooltip/simple_tooltip.h"

namespace ui {

// Where a tooltip goes: beside, above or below what it explains, towards the middle of the screen.
enum class TooltipSide { Below = -1, Beside = 0, Above = 1 };

// In pixels, as is the margin between the two. What has no size is a point.
TooltipSide PlaceTooltip(engine::Object& tooltip, base::Rect explained, float margin, bool forceAbove);
void KeepOnScreen(engine::Object& tooltip);

class RichTooltipView;
struct RichTooltipContent;

class TooltipManager : public engine::Component, public engine::ClickHandler, public Closable {
 public:
  static constexpr int stepOrder = 910;  // behind the sounds, which ask what a press has met

  engine::Ref<SimpleTooltip> tooltipPanel;
  float margin = 10;  // pixels
  std::vector<engine::Ref<engine::Object>> blockingPanels;  // no tooltip shows while one of these does
  FIELDS(TooltipManager, tooltipPanel, margin, (blockingPanels, engine::MayMiss))

  static TooltipManager* Instance() { return _instance.Get(); }

  void ShowSpellTooltip(std::string_view name, std::string_view description, base::Rect explained,
                        bool forceAbove = false);
  void ShowOverflowTooltip(std::string_view title, std::span<const engine::Ref<engine::Sprite>> icons,
                           base::Rect explained);
  void ShowOverflowEffectsTooltip(std::string_view title, std::span<const OverflowEffectInfo> effects,
                                  base::Rect explained);
  void ShowRich(const RichTooltipContent& content, base::Rect explained, bool forceAbove = false);
  // A panel of the caller's, on this canvas or one of its own. False: something is in the way.
  bool ShowPanel(engine::Part panel);
  void Hide();
  void RequestDismiss() { Hide(); }

  bool IsVisible() const;
  bool RichVisible() const;
  bool IsBlocked() const;
  void RegisterBlocker(engine::Part blocker);
  void UnregisterBlocker(engine::Part blocker);

  // What the tooltip explains. A tap on it is its own business; a `TooltipTrigger` hears when the tooltip goes.
  void SetActiveTrigger(engine::Ref<engine::Component> trigger);
  engine::Component* ActiveTrigger() const { return _activeTrigger.Get(); }
  bool ExplainsWhatWent(base::Vec2 place) const;  // from there, as a badge that was drawn anew

  // What the board shows while an action is being chosen goes with that choice, and leaves other tooltips alone.
  void SetActionPreviewSource() { _isActionPreview = true; }
  void HideIfActionPreview();

  bool CanCloseOnEscape() const override;
  void CloseOnEscape() override { Hide(); }

  void PointerClick(engine::PointerEvent&) override {}  // a second tap isn't meant for what the first has uncovered
  void Created() override;
  void Started() override;
  void Late() override;

 private:
  template <class... Content>
  void ShowSimple(base::Rect explained, bool forceAbove, const Content&... content);
  RichTooltipView* EnsureRichView();
  void PlaceRich(RichTooltipView& view, base::Rect explained, bool forceAbove);
  bool IsTappedAway() const;
  bool HasTriggerGone() const { return _activeTrigger.Id() && !IsActive(_activeTrigger); }

  static inline engine::Ref<TooltipManager> _instance;
  std::vector<engine::Ref<engine::Object>> _runtimeBlockers;
  engine::Ref<engine::Component> _activeTrigger;
  std::int64_t _showFrame = 0;
  bool _isActionPreview = false;
  base::Rect _explained;  // by the last one
  engine::Ref<engine::Object> _shown;
  engine::Ref<RichTooltipView> _rich;
};

}  // namespace ui
