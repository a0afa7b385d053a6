/*
 * Runs the buttons a building offers and the panel that holds them. Show picks the buttons of one
 * group and opens the panel if there are any; a click then closes the info panels and runs the
 * button's action. Actions listed as coming soon are locked when the button is created: they keep
 * their place, but answer a click with a sound and explain themselves in a tooltip.
 */
#include "menu/shell/map/building_choices.h"

#include "menu/shell/map/panel_info_zone_dispatcher.h"
#include "ui/loc/loc.h"
#include "ui/sound/ui_sfx.h"

namespace menu {

using ui::Loc, ui::Sounds;

// --- a choice ---

void BuildingChoiceButton::Created() {
  WhenClicked(object().Get<Button>(), *this, &BuildingChoiceButton::OnClicked);
  if (ComingSoonChoicesSO::IsComingSoon(action)) Lock(*ComingSoonChoicesSO::Load());
}

void BuildingChoiceButton::OnClicked() {
  // A locked button still takes the click, so that it can answer with a sound; the info panels
  // stay open.
  if (_comingSoon) return ui::UiSfx::Replace(&Sounds::buildingLocked);
  if (auto* panels = PanelInfoZoneDispatcher::Instance()) panels->HideImmediate();
  MapActionButton::Run(action);
}

void BuildingChoiceButton::Lock(const ComingSoonChoicesSO& look) {
  _comingSoon = true;
  if (Button* button = object().Get<Button>()) {
    // Giving all three states the same look, and no sinking, stops the button from reacting as if
    // it could be used.
    button->highlighted = button->pressed = button->normal;
    button->sinks = 0;
  }
  auto child = [&](std::string_view name) {
    const Object* found = object().Find(name);
    return found ? found->Get<Graphic>() : nullptr;
  };
  Graphic* image = child("ImageMode");
  SetColor(object().Get<Graphic>(), look.borderColor);
  SetAlpha(image, look.imageAlpha);
  SetAlpha(child("Background"), look.backgroundAlpha);
  SetColor(child("TitleMode"), look.titleColor);

  Object* overlay = look.overlayPrefab ? Spawn(look.overlayPrefab, object()) : nullptr;
  // The lock is centred only if both the overlay's view and the mode's image exist.
  if (auto* view = overlay ? overlay->Get<ChoiceComingSoonView>() : nullptr; view && image)
    view->CentreLockOn(image->transform());
  auto& hover = object().Add<ChoiceComingSoonHover>();
  hover.title = engine::As<Text>(child("TitleMode"));
  hover.action = action;
  hover.icon = look.tooltipIcon;
}

void ChoiceComingSoonView::CentreLockOn(const engine::Transform& image) {
  if (!lockIcon) return;
  engine::Transform& lock = lockIcon->transform();
  lock.SetAnchors(image.AnchorMin(), image.AnchorMax());
  lock.SetPivot(image.Pivot());
  lock.SetSize(image.Size() * lockScale);
  // Shrinking happens around the pivot, so this offset brings the centres together again. With the
  // pivot at the left, a width of 100 and a scale of 0.55, the lock is 55 wide and moves by 22.5,
  // which puts its middle at 50. A centred pivot needs no offset.
  lock.SetAnchoredPosition(image.AnchoredPosition() +
                           (Vec2{0.5f, 0.5f} - image.Pivot()) * image.Size() * (1 - lockScale));
}

ui::CosmeticInfo ChoiceComingSoonHover::Info() const {
  return {.Known = true,
          .Icon = icon,
          .Name = title ? title->text : "",
          .TypeLabel = Loc::TOr("menu.coming_soon.type", "Bientôt disponible"),
          .Description = Loc::TOr("menu.coming_soon." + std::string(base::NameOf(action)), "Ce mode arrive bientôt.")};
}

// --- all of them ---

const std::vector<Ref<BuildingChoiceButton>>& BuildingChoicePanel::Buttons() {
  // Inactive buttons are included because Show switches off those of other groups. The list is
  // kept once it holds something, so a button added later isn't noticed.
  if (_buttons.empty())
    for (auto* button : object().AllInChildren<BuildingChoiceButton>(engine::Inactive::Include))
      _buttons.emplace_back(button);
  return _buttons;
}

bool BuildingChoicePanel::Show(std::string_view groupId) {
  bool hasAny = false;
  for (Ref<BuildingChoiceButton> button : Buttons()) {
    // An empty group matches nothing, not even buttons without a group, so Show with an empty name
    // closes the panel.
    bool belongs = button && !groupId.empty() && button->groupId == groupId;
    SetActive(button, belongs);
    hasAny |= belongs;
  }
  // Tested before the root is switched on, so going from one building to another with the panel
  // open makes no opening sound.
  if (hasAny && !Root().IsActiveSelf()) ui::SoundManager::Sfx(&Sounds::buildingMenuOpen);
  Root().SetActive(hasAny);
  return hasAny;
}

BuildingChoiceButton* BuildingChoicePanel::FindActive(MapAction action) {
  for (Ref<BuildingChoiceButton> button : Buttons())
    if (IsActive(button) && button->action == action) return button.Get();
  return nullptr;
}

}  // namespace menu
