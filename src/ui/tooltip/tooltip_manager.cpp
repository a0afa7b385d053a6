/*
 * Shows one tooltip at a time next to a rectangle of the screen and closes it when it has to go.
 * The simple panel and the rich view take the same path: ShowPanel closes what was open and turns
 * the new one on, then it is filled, and placing comes last because it depends on the finished
 * size. Hide also drops the trigger and the action preview mark, so callers set both after
 * showing. Late applies the closing rules, which differ between mouse and phone.
 */
#include "ui/tooltip/tooltip_manager.h"

#include <algorithm>

#include "content/device/device_platform.h"
#include "engine/graphics/screen.h"
#include "engine/objects/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/group.h"
#include "engine/ui/layout.h"
#include "engine/ui/pointers.h"
#include "ui/loc/loc.h"
#include "ui/pointer/input_helper.h"
#include "ui/tooltip/rich_tooltip_config.h"
#include "ui/tooltip/rich_tooltip_view.h"
#include "ui/tooltip/tooltip_trigger.h"

namespace ui {
namespace {

// Whether a place lies more to the side than the screen's corners do.
bool IsAtSide(base::Vec2 fromMiddle, base::Vec2 screen) {
  float x = std::abs(fromMiddle.x), y = std::abs(fromMiddle.y);
  // Compares x / y with the screen's width / height, multiplied out so that nothing is divided. On
  // 1920 by 1080, 600 across and 300 up gives 648000 against 576000, so it is at the side. Less
  // than a pixel from middle height counts as the side too, even in the exact middle.
  return y < 1 || x * screen.y > y * screen.x;
}

}  // namespace

TooltipSide PlaceTooltip(engine::Object& tooltip, base::Rect explained, float margin, bool forceAbove) {
  // Fresh content has to be laid out first, or KeepOnScreen would work with corners of the old
  // size.
  RebuildLayout(tooltip);
  base::Vec2 screen = engine::CurrentScreen().size, middle = explained.Center(), fromMiddle = middle - screen / 2;
  TooltipSide side = TooltipSide::Beside;
  base::Vec2 pivot, place;
  // Y grows upwards, so a negative one is the lower half, where the tooltip goes above.
  if (forceAbove || (!IsAtSide(fromMiddle, screen) && fromMiddle.y < 0)) {
    side = TooltipSide::Above;
    pivot = {0.5f, 0};
    place = {middle.x, explained.Top() + margin};
  } else if (IsAtSide(fromMiddle, screen)) {
    // In the left half the tooltip goes to the right. Its pivot is on the edge that faces the
    // element, so its width doesn't matter: with a right edge at 160 and a margin of 10 it starts
    // at 170.
    bool isRight = fromMiddle.x < 0;
    pivot = {isRight ? 0.0f : 1.0f, 0.5f};
    place = {isRight ? explained.Right() + margin : explained.x - margin, middle.y};
  } else {
    side = TooltipSide::Below;
    pivot = {0.5f, 1};
    place = {middle.x, explained.y - margin};
  }
  tooltip.transform().SetPivot(pivot);
  tooltip.transform().SetPosition(place);
  KeepOnScreen(tooltip);
  return side;
}

void KeepOnScreen(engine::Object& tooltip) {
  auto corners = tooltip.transform().Corners();
  base::Vec2 low = corners[0], high = corners[2], screen = engine::CurrentScreen().size;
  // A right edge at 1950 on a width of 1920 gives -30, a left edge at -20 gives 20, and without
  // overshoot the move is 0.
  base::Vec2 back{-std::min(low.x, 0.0f) - std::max(high.x - screen.x, 0.0f),
                  -std::min(low.y, 0.0f) - std::max(high.y - screen.y, 0.0f)};
  tooltip.transform().SetPosition(tooltip.transform().Position() + base::Vec3(back));
}

void TooltipManager::Created() {
  // The first manager stays in charge; a later one destroys its own object.
  if (_instance) return Destroy(object());
  _instance = this;
}

void TooltipManager::Started() {
  Hide();
  if (!tooltipPanel) return;
  GroupOf(tooltipPanel->object()).isInteractable = false;
}

// --- what is in the way ---

bool TooltipManager::IsBlocked() const {
  auto isShown = [](const auto& panel) { return IsActive(panel); };
  return std::ranges::any_of(blockingPanels, isShown) || std::ranges::any_of(_runtimeBlockers, isShown);
}

void TooltipManager::RegisterBlocker(engine::Part blocker) {
  if (!blocker) return;
  // Removing it first keeps a blocker from being listed twice, and sweeps out entries whose object
  // is gone.
  UnregisterBlocker(blocker);
  _runtimeBlockers.push_back(blocker.Get());
}

void TooltipManager::UnregisterBlocker(engine::Part blocker) {
  std::erase_if(_runtimeBlockers, [&](const auto& other) { return !other || other == blocker.Get(); });
}

bool TooltipManager::ShowPanel(engine::Part panel) {
  // Comes before the check, so a refused call has still closed the former tooltip.
  Hide();
  if (IsBlocked()) return false;
  _shown = panel.Get();
  SetActive(panel, true);
  return true;
}

// --- the simple panel ---

template <class... Content>
void TooltipManager::ShowSimple(base::Rect explained, bool forceAbove, const Content&... content) {
  // Without a panel this returns before ShowPanel, and whatever is open stays.
  if (!tooltipPanel || !ShowPanel(tooltipPanel)) return;
  _explained = explained;
  tooltipPanel->BringToFront();
  tooltipPanel->Fill(content...);
  PlaceTooltip(tooltipPanel->object(), explained, margin, forceAbove);
}

void TooltipManager::ShowSpellTooltip(std::string_view name, std::string_view description, base::Rect explained,
                                      bool forceAbove) {
  ShowSimple(explained, forceAbove, name, description);
}

void TooltipManager::ShowOverflowTooltip(std::string_view title, std::span<const engine::Ref<engine::Sprite>> icons,
                                         base::Rect explained) {
  ShowSimple(explained, false, title, icons);
}

void TooltipManager::ShowOverflowEffectsTooltip(std::string_view title, std::span<const OverflowEffectInfo> effects,
                                                base::Rect explained) {
  ShowSimple(explained, false, title.empty() ? Loc::T("effects.others") : std::string(title), effects);
}

// --- the rich view ---

void TooltipManager::ShowRich(const RichTooltipContent& content, base::Rect explained, bool forceAbove) {
  RichTooltipView* view = EnsureRichView();
  // Without a canvas or a config the simple panel shows the plain description instead.
  if (!view) return ShowSpellTooltip(content.Title, content.PlainDescription(), explained, forceAbove);
  if (!ShowPanel(*view)) return;
  _explained = explained;
  view->object().MoveLast();
  view->Fill(content);
  PlaceRich(*view, explained, forceAbove);
}

RichTooltipView* TooltipManager::EnsureRichView() {
  if (_rich) return _rich.Get();
  engine::Canvas* canvas = engine::CanvasOf(tooltipPanel ? engine::Part(tooltipPanel) : object());
  if (!canvas || !RichTooltipConfigSO::IsAvailable()) return nullptr;
  engine::Object* made = Spawn(RichTooltipConfigSO::Instance()->view, canvas->Root().object());
  // Stays off until ShowPanel has found nothing in the way.
  made->SetActive(false);
  made->Rename("RichTooltip");
  made->transform().SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  _rich = made->Get<RichTooltipView>();
  return _rich.Get();
}

void TooltipManager::PlaceRich(RichTooltipView& view, base::Rect explained, bool forceAbove) {
  constexpr float roomForPointer = 12;
  const RichTooltipConfigSO& config = *RichTooltipConfigSO::Instance();
  float scale = std::max(config.scale, 0.1f);
  // Set before placing, since the corners that KeepOnScreen reads depend on the scale.
  view.transform().SetLocalScale({scale, scale, 1});
  int side = static_cast<int>(PlaceTooltip(view.object(), explained, margin, forceAbove));
  if (side != 0) {
    // The side's value is the direction: 1 moves up, -1 down. At scale 1.5 and 2 pixels per unit,
    // above means 1.5 * 1 * 12 * 2 = 36 pixels more.
    float way = scale * static_cast<float>(side) * roomForPointer * engine::CanvasOf(view)->Root().PixelsPerUnit();
    view.transform().SetPosition(view.transform().Position() + base::Vec3{0, way});
    // That move may have pushed it over the edge again.
    KeepOnScreen(view.object());
  }
  view.SetPointer(side, explained.Center());
}

// --- closing ---

bool TooltipManager::RichVisible() const { return IsActive(_rich); }
bool TooltipManager::IsVisible() const { return IsActive(_shown); }

void TooltipManager::Hide() {
  SetActive(_shown, false);
  if (tooltipPanel) tooltipPanel->Hide();
  _isActionPreview = false;
  // The trigger is cleared before it is told, so a Hide called from its callbacks finds none and
  // doesn't tell it again.
  if (auto* trigger = dynamic_cast<TooltipTrigger*>(std::exchange(_activeTrigger, nullptr).Get())) trigger->Closed();
}

void TooltipManager::HideIfActionPreview() {
  if (_isActionPreview) Hide();
}

void TooltipManager::SetActiveTrigger(engine::Ref<engine::Component> trigger) {
  // Comes after showing, as ShowPanel's Hide would clear it. The frame lets IsTappedAway ignore
  // the press that opened the tooltip.
  _activeTrigger = trigger;
  _showFrame = world().clock().frame;
}

void TooltipManager::Late() {
  if (!IsVisible()) return;
  bool isPhone = content::DevicePlatform::IsMobile();
  bool isPinch = InputHelper::TouchCount() > 1;  // what its first finger came upon would hide the view that it moves
  // What goes below a resting mouse never hears it leave. An effect's badge may come back at once.
  bool isLeftBehind = HasTriggerGone() && !ExplainsWhatWent(InputHelper::PointerPosition());
  if (IsBlocked() || isPinch || (isPhone ? IsTappedAway() : isLeftBehind)) return Hide();
  // On phones a tap on it is meant for nothing below. The finger that asked for it still feels what lies there.
  engine::CanvasOf(_shown)->takesPointer = isPhone && InputHelper::TouchCount() == 0;
}

bool TooltipManager::IsTappedAway() const {
  if (world().clock().frame <= _showFrame || !InputHelper::PressedThisFrame()) return false;
  const engine::Object* tapped = world().System<engine::Pointers>().Find(InputHelper::PointerPosition());
  // A tap inside the trigger isn't away: the trigger's own PointerClick decides about it.
  return !tapped || !_activeTrigger || !tapped->IsInside(_activeTrigger->object());  // pawns' badges lie on no canvas
}

bool TooltipManager::ExplainsWhatWent(base::Vec2 place) const {
  // While the trigger is still active this is false, and the trigger itself answers for the place.
  return IsVisible() && HasTriggerGone() && _explained.Contains(place);
}

bool TooltipManager::CanCloseOnEscape() const { return content::DevicePlatform::IsMobile() && IsVisible(); }

}  // namespace ui
