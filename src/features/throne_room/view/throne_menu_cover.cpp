/*
 * Switches off the menu's children that come before the top bar, remembers how each was, and puts
 * them back on Restore. The static methods work on the live menu and need no Hide first.
 * FreeScreenArea measures what the bars and the card leave of the screen, as the band and
 * obstacles that PlatformFraming::Fit takes.
 */
#include "features/throne_room/view/throne_menu_cover.h"

#include "content/device/device_platform.h"
#include "menu/shell/card/profile_part.h"
#include "menu/shell/navigation/menu_navigator.h"

namespace features {
namespace {

using content::DevicePlatform, menu::MenuNavigator;

constexpr std::string_view topBar = "TopbarParentSafeScreen";

Object* PlayerCard() { return MenuNavigator::Instance() ? MenuNavigator::Instance()->SharedProfile() : nullptr; }

// Nothing for an element that is missing, inactive, scaled to zero or faded out by its own group.
// The rectangle runs from corner 0 to the opposite corner 2.
std::optional<Rect> SeenRect(const Object* element) {
  if (!element || !element->IsActive() || element->transform().Scale().x <= 0) return std::nullopt;
  if (const Group* group = element->Get<Group>(); group && group->alpha < 0.01f) return std::nullopt;
  auto corners = element->transform().Corners();
  return Rect{corners[0].x, corners[0].y, corners[2].x - corners[0].x, corners[2].y - corners[0].y};
}

}  // namespace

// The top bar stays with all that lies over it: invitations, the draft and the settings come up in the room, too.
void ThroneMenuCover::Hide(bool keepsPlayerCard) {
  // Forgets what an earlier Hide recorded, so Restore has to come before the next Hide.
  _hiddenStates.clear();
  if (!MenuNavigator::Instance()) return;
  std::span<Object* const> children = MenuNavigator::Instance()->object().Children();
  // Walks a copy of the list, so that a change to the menu's children on the way does not upset
  // the loop.
  for (Ref<Object> child : std::vector<Ref<Object>>(children.begin(), children.end())) {
    if (!child) continue;
    if (child->Name() == topBar) break;
    Switch(*child, keepsPlayerCard && child == PlayerCard());
  }
}

void ThroneMenuCover::Switch(Object& object, bool active) {
  // Recorded before the switch, and as the object's own flag, which does not depend on its
  // parents.
  _hiddenStates.emplace_back(object, object.IsActiveSelf());
  object.SetActive(active);
}

void ThroneMenuCover::Restore() {
  // The list is emptied first, so a second Restore changes nothing.
  for (auto [object, wasActive] : std::exchange(_hiddenStates, {})) SetActive(object, wasActive);
}

void ThroneMenuCover::SetSharedProfileVisible(bool visible) { SetActive(PlayerCard(), visible); }

void ThroneMenuCover::SetRoomEditButton(bool show) {
  Object* card = PlayerCard();
  // Inactive parts are searched too, so the button can be set while the card is hidden.
  if (auto* part = card ? card->InChildren<menu::ProfilePart>(engine::Inactive::Include) : nullptr)
    part->SetRoomEditButton(show);
}

std::optional<ThroneFreeArea> ThroneMenuCover::FreeScreenArea() {
  if (!MenuNavigator::Instance()) return std::nullopt;
  const Object& menu = MenuNavigator::Instance()->object();
  auto top = static_cast<float>(DevicePlatform::ScreenHeight());
  if (std::optional<Rect> bar = SeenRect(menu.Find("TopbarParentSafeScreen/Topbar"))) top = std::min(top, bar->y);

  Rect safe = DevicePlatform::SafeArea();
  // From the bottom of the safe area to the top bar's lower edge: with 40 and 900 the band is 860
  // high.
  ThroneFreeArea free{{safe.x, safe.y, safe.width, top - safe.y}};
  for (std::string_view path : {"ProfilePartMap", "ProfilePartMap/Plate", "BottomBar"})
    if (std::optional<Rect> block = SeenRect(menu.Find(path))) free.obstacles.push_back(*block);
  // A band lower than 50 pixels counts as no free area.
  return free.band.height >= 50 ? std::optional(free) : std::nullopt;
}

}  // namespace features
