/*
 * Describes the choices of a building with several uses, and how some of them are shown as locked.
 * An asset lists the locked actions and their look; a button consults it on creation, then puts
 * the overlay and the tooltip on itself. The panel finds the buttons below it and shows one group
 * at a time.
 */
#pragma once
// What a building with several uses offers.

#include "engine/assets/template.h"
#include "menu/shell/map/map_action_button.h"
#include "ui/style/rgb.h"
#include "ui/tooltip/reward_tooltip.h"

namespace menu {

// Choices that are shown, but locked.
struct ComingSoonChoicesSO : engine::Asset {
  std::vector<MapAction> actions{MapAction::OpenLobbyTDMulti};
  Ref<engine::Template> overlayPrefab;
  Color borderColor = ui::Rgb(0x6C3F9C), titleColor = ui::Rgb(0xB49AD6);
  float imageAlpha = 0.35f, backgroundAlpha = 0.5f;
  Ref<Sprite> tooltipIcon;
  FIELDS(ComingSoonChoicesSO, actions, overlayPrefab, borderColor, titleColor, imageAlpha, backgroundAlpha, tooltipIcon)

  static Ref<ComingSoonChoicesSO> Load() { return engine::Load<ComingSoonChoicesSO>("ComingSoonChoices"); }
  // Without the asset nothing counts as coming soon, so the buttons work normally.
  static bool IsComingSoon(MapAction action) { return Load() && std::ranges::count(Load()->actions, action); }
};

struct ChoiceComingSoonView : Component {
  Ref<Object> lockIcon, ribbon;
  // The lock's size as a share of the mode's image: at 0.55, an image 200 wide gets a lock of 110.
  float lockScale = 0.55f;
  Ref<Text> ribbonText;
  FIELDS(ChoiceComingSoonView, lockIcon, lockScale, ribbon, ribbonText)

  void CentreLockOn(const engine::Transform& image);
};

// Tells what a locked choice will be.
struct ChoiceComingSoonHover : ui::RewardTooltipTrigger {
  Ref<Text> title;
  MapAction action = MapAction::OpenLobbyTDMulti;
  Ref<Sprite> icon;

 protected:
  ui::CosmeticInfo Info() const override;
  // A finger can't rest over the button as a mouse does, so a touch is what makes the tooltip
  // stay.
  bool Sticks(const engine::PointerEvent& click) const override { return click.IsTouch(); }
};

class BuildingChoiceButton : public Component {
 public:
  // The children that Lock looks for by name. Renaming one means changing both places and the
  // objects themselves.
  static constexpr std::string_view lookedUp[] = {"ImageMode", "Background", "TitleMode"};
  std::string groupId;
  // Has to be set before Created, which reads it to decide on the lock. A later change alters what
  // a click runs, but neither locks nor unlocks the button.
  MapAction action = MapAction::OpenArenaEntrainement;
  FIELDS(BuildingChoiceButton, groupId, action)

  void Configure(std::string group, MapAction newAction) { groupId = std::move(group), action = newAction; }
  bool IsComingSoon() const { return _comingSoon; }

  void Created() override;

 private:
  void OnClicked();
  void Lock(const ComingSoonChoicesSO& look);

  bool _comingSoon = false;
};

// Holds the choices of all buildings, and shows those of one.
class BuildingChoicePanel : public Component {
 public:
  Ref<Object> root;  // none: its own object
  FIELDS(BuildingChoicePanel, (root, MayMiss))

  bool Show(std::string_view groupId);  // whether there are any
  void Hide() { Root().SetActive(false); }
  BuildingChoiceButton* FindActive(MapAction action);

 private:
  // With no root set, hiding the panel switches off the object this component sits on.
  Object& Root() const { return root ? *root : object(); }
  const std::vector<Ref<BuildingChoiceButton>>& Buttons();

  // Filled by the first call to Buttons; entries can become null when their object goes, so users
  // test them.
  std::vector<Ref<BuildingChoiceButton>> _buttons;
};

}  // namespace menu
