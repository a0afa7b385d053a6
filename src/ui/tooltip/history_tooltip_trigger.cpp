/*
 * Keeps the content of one tooltip in up to three forms and picks one when it opens: rich content
 * if the builder gives any, else the overflow icons, else title and description. Each setup
 * replaces the whole content of the one before. The forwarded button is kept apart from that and
 * gets its click before the base class handles the event.
 */
#include "ui/tooltip/history_tooltip_trigger.h"

#include "content/device/device_platform.h"
#include "engine/objects/callbacks.h"
#include "ui/notice/on_screen.h"
#include "ui/tooltip/rich_tooltip_config.h"
#include "ui/tooltip/tooltip_manager.h"

namespace ui {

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
  // Only after Setup, which clears the icons and the builder; a builder left over would win over
  // the icons in Show.
  _overflowIcons = std::move(icons);
}

bool HistoryTooltipTrigger::Show(TooltipManager& tooltips) {
  base::Rect element = OnScreen(object());
  if (auto content = BuildRich()) tooltips.ShowRich(*content, element, IsForcedAbove());
  else if (!_overflowIcons.empty()) tooltips.ShowOverflowTooltip(_title, _overflowIcons, element);
  else tooltips.ShowSpellTooltip(_title, _description, element, IsForcedAbove());
  return true;
}

std::optional<RichTooltipContent> HistoryTooltipTrigger::BuildRich() const {
  std::optional<RichTooltipContent> content;
  // Without a config or its view the builder is not even asked, and Show falls back to the texts.
  if (_rich && RichTooltipConfigSO::IsAvailable()) engine::Guarded(*this, "tooltip", [&] { content = _rich(); });
  return content;
}

bool HistoryTooltipTrigger::TapHasOwnAction() const {
  return _forwardClickTarget || object().Get<engine::Selectable>();
}
bool HistoryTooltipTrigger::TellsOwner() const { return !content::DevicePlatform::IsMobile(); }

void HistoryTooltipTrigger::PointerClick(engine::PointerEvent& event) {
  // The button's action may destroy this trigger. The reference then turns empty, and the base
  // class is not called on a dead object.
  engine::Ref<HistoryTooltipTrigger> self = this;
  if (_forwardClickTarget && _forwardClickTarget->CanInteract()) _forwardClickTarget->Invoke();
  if (self) TooltipTrigger::PointerClick(event);
}

}  // namespace ui
