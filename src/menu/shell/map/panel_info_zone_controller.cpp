/*
 * Fills, measures, moves and fades one information panel of a building. Prepare comes first, so
 * that the bounds are right when the caller measures and shifts the panel; FadeIn and FadeOut then
 * change its alpha and input. The building it was last filled for is remembered to save needless
 * work. Pointer events are passed on to the dispatcher, which knows the panels.
 */
#include "menu/shell/map/panel_info_zone_controller.h"

#include "engine/ui/layout.h"
#include "menu/shell/map/panel_info_zone_dispatcher.h"
#include "ui/loc/loc.h"
#include "ui/motion/canvas_group_fader.h"
#include "ui/notice/free_room.h"
#include "ui/notice/on_screen.h"

namespace menu {

void PanelInfoZoneController::Created() {
  ui::SetShown(group, false);
  // Forgetting the building makes the next Prepare write the texts in the new language; a panel
  // already open keeps its old ones until then.
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, [this] { _filledFor = nullptr; });
}

BuildingChoiceButton* PanelInfoZoneController::FindChoice(MapAction action) const {
  return choicePanel ? choicePanel->FindActive(action) : nullptr;
}

Rect PanelInfoZoneController::GetContentWorldBounds() const {
  Rect own = ui::OnScreen(object());
  if (!choicePanel || !choicePanel->IsOn()) return own;
  Rect choices = ui::OnScreen(choicePanel->object());
  float left = std::min(own.x, choices.x), bottom = std::min(own.y, choices.y);
  // The smallest rectangle around both: a panel from 0 to 100 and choices from 80 to 200 give a
  // width of 200.
  return {left, bottom, std::max(own.Right(), choices.Right()) - left, std::max(own.Top(), choices.Top()) - bottom};
}

void PanelInfoZoneController::Prepare(BuildingHoverGlow& building, const Object* anchor) {
  // The same building again costs no new layout. A null anchor leaves the position to the caller,
  // as CenteredChoices does.
  if (std::exchange(_filledFor, building) != &building) Fill(building);
  if (anchor) transform().SetPosition(anchor->transform().Position() + offset);
}

void PanelInfoZoneController::Fill(BuildingHoverGlow& building) {
  if (choicePanel) choicePanel->Show(building.choiceGroupId);
  std::string name = building.LocalizedDisplayName();
  if (building.isUnderConstruction) name += "\n" + ui::Loc::TOr("building.under_construction", constructionSuffix);
  SetText(nameText, name);
  // Done here so that the new name and choices count when the panel is measured next.
  RebuildLayout(object());
}

void PanelInfoZoneController::MoveBy(Vec2 pixels) { transform().SetPosition(transform().Position() + pixels); }

void PanelInfoZoneController::FadeTo(float target) {
  _isShowing = target > 0;
  _fade.Stop();
  // Input follows the goal, not the alpha: a panel that is fading out stops taking clicks at once.
  ui::SetInput(group, _isShowing);
  if (!IsOn()) return SetAlpha(group, target);
  // Starts from the present alpha, so a fade that is reversed half-way doesn't jump.
  auto place = [this, from = Alpha(), target](float t) { SetAlpha(group, base::Lerp(from, target, t)); };
  _fade = Start(ui::RealTween(fadeDuration, place));
}

void PanelInfoZoneController::HideImmediate() {
  _isShowing = false;
  // The choices are hidden below, so the next Prepare has to fill the panel again even for the
  // same building.
  _filledFor = nullptr;
  _fade.Stop();
  ui::SetShown(group, false);
  if (choicePanel) choicePanel->Hide();
}

void PanelInfoZoneController::PointerEnter(engine::PointerEvent&) {
  if (auto* panels = PanelInfoZoneDispatcher::Instance()) panels->OnPanelPointerEnter(*this);
}

void PanelInfoZoneController::PointerExit(engine::PointerEvent& event) {
  if (auto* panels = PanelInfoZoneDispatcher::Instance()) panels->OnPanelPointerExit(*this, event.IsTouch());
}

void GivesWayToBanner::Late() {
  constexpr float alphaASecond = 5;
  const Object* banner = ui::FreeRoom::Uppermost();
  // With no banner the object counts as uncovered and comes back.
  bool isCovered = banner && ui::Meet(ui::OnScreen(object()), ui::OnScreen(*banner));
  Group& group = GroupOf(object());
  group.alpha = base::MoveTowards(group.alpha, isCovered ? 0.0f : 1.0f, alphaASecond * ui::RealDelta());
}

}  // namespace menu
