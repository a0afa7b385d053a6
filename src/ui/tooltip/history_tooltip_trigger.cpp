#include "ui/tooltip/history_tooltip_trigger.h"

#include "content/device/device_platform.h"
#include "engine/objects/callbacks.h"
#include "ui/tooltip/long_press_tooltip.h"
#include "ui/tooltip/rich_tooltip_config.h"
#include "ui/tooltip/tooltip_manager.h"

namespace ui {

using content::DevicePlatform;

void HistoryTooltipTrigger::Setup(std::string title, std::string description) {
  SetupRich(std::move(title), std::move(description), {});
}

void HistoryTooltipTrigger::SetupRich(std::string title, std::string description, Builder builder) {
  _title = std::move(title);
  _description = std::move(description);
  _overflowIcons.clear();
  _rich = std::move(builder);
}

void HistoryTooltipTrigger::SetupOverflow(std::string title, Icons icons) {
  Setup(std::move(title), "");
  _overflowIcons = std::move(icons);
}

void HistoryTooltipTrigger::Created() {
  if (DevicePlatform::IsMobile()) LongPressTooltip::Attach(object(), *this, &HistoryTooltipTrigger::ShowNow);
}

void HistoryTooltipTrigger::ShowNow() {
  TooltipManager* tooltips = TooltipManager::Instance();
  if (!tooltips) return;
  if (auto content = BuildRich()) tooltips->ShowRich(*content, Anchor());
  else if (!_overflowIcons.empty()) tooltips->ShowOverflowTooltip(_title, _overflowIcons, Anchor());
  else tooltips->ShowSpellTooltip(_title, _description, Anchor());
  if (DevicePlatform::IsMobile()) tooltips->SetActiveTrigger(this);
}

std::optional<RichTooltipContent> HistoryTooltipTrigger::BuildRich() const {
  std::optional<RichTooltipContent> content;
  if (_rich && RichTooltipConfigSO::IsAvailable()) engine::Guarded(*this, "tooltip", [&] { content = _rich(); });
  return content;
}

// The middle of its upper edge.
base::Vec3 HistoryTooltipTrigger::Anchor() const {
  base::Vec3 place = transform().Position();
  if (!transform().IsRectangle()) return place;
  auto corners = transform().Corners();
  return {(corners[1].x + corners[2].x) / 2, corners[1].y, place.z};
}

void HistoryTooltipTrigger::PointerEnter(engine::PointerEvent&) {
  if (DevicePlatform::IsMobile()) return;
  ShowNow();
  if (onHoverEnter) onHoverEnter();
}

void HistoryTooltipTrigger::PointerExit(engine::PointerEvent&) {
  if (DevicePlatform::IsMobile()) return;
  if (TooltipManager* tooltips = TooltipManager::Instance()) tooltips->Hide();
  if (onHoverExit) onHoverExit();
}

bool HistoryTooltipTrigger::TapHasOwnAction() const { return _forwardClickTarget || object().Get<engine::Selectable>(); }

void HistoryTooltipTrigger::PointerClick(engine::PointerEvent&) {
  engine::Ref<HistoryTooltipTrigger> self = this;
  if (_forwardClickTarget && _forwardClickTarget->CanInteract()) _forwardClickTarget->Invoke();
  TooltipManager* tooltips = TooltipManager::Instance();
  if (!self || !DevicePlatform::IsMobile() || !tooltips) return;
  if (tooltips->ActiveTrigger() == this) tooltips->Hide();
  else if (!TapHasOwnAction()) ShowNow();
}

}  // namespace ui
