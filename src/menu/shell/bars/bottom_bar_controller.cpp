/*
 * Sends clicks on the bottom bar to their destinations and marks the button whose page is open.
 * Started connects each button through the routes table; Frame asks the navigator and the
 * destinations what is open, passes it on as PageOpen, and hides the whole bar while the
 * collection page is active. The button effects read that flag each frame, beside hover and press,
 * to choose how far to lift, light and widen. The sliding buttons follow one tweened value
 * instead.
 */
#include "menu/shell/bars/bottom_bar_controller.h"

#include "menu/shell/approach.h"
#include "menu/shell/destinations.h"
#include "menu/shell/map/map_navigation_hub.h"
#include "menu/shell/navigation/menu_navigator.h"
#include "menu/shell/scene/game_scene.h"
#include "net/account/player_profile.h"
#include "net/network_manager.h"
#include "ui/motion/canvas_group_fader.h"

namespace menu {
namespace {

constexpr std::string_view collectionPage = "Collection";

// Names the button by a pointer to member, so one constant table serves any instance of the bar.
struct Route {
  Ref<Button> BottomBarController::*button;
  Destination destination;
};
constexpr Route routes[] = {{&BottomBarController::buttonChateau, Destination::ThroneRoom},
                            {&BottomBarController::buttonShop, Destination::Shop},
                            {&BottomBarController::buttonQuests, Destination::Quests},
                            {&BottomBarController::buttonCollection, Destination::Collection},
                            {&BottomBarController::buttonLeaderboard, Destination::Ranking},
                            {&BottomBarController::buttonTournaments, Destination::Tournaments}};

// Nothing of these is kept on the device.
bool LivesOnServer(Destination destination) {
  return destination == Destination::Quests || destination == Destination::Ranking ||
         destination == Destination::Tournaments;
}

void Follow(Destination destination) {
  // Until the profile has loaded, the server counts as unheard too. This stops only the
  // destinations that live there: the shop still opens for somebody who plays alone.
  bool isUnheard = PlaysAlone() || !net::NetworkManager::Instance().profile.Cached().IsLoaded;
  if (LivesOnServer(destination) && isUnheard) return TellOffline();
  MenuNavigator* navigator = MenuNavigator::Instance();
  MapNavigationHub* hub = MapNavigationHub::Instance();
  // The throne room and the collection have ways of their own, but only if the hub or the page
  // exists; otherwise they open like the rest.
  if (destination == Destination::ThroneRoom && hub) hub->OpenThroneRoom();
  else if (destination == Destination::Collection && navigator && navigator->HasPage(collectionPage))
    navigator->OpenPage(collectionPage);
  else Destinations::Open(destination);
}

}  // namespace

void BottomBarController::Started() {
  for (const Route& route : routes) WhenClicked(this->*route.button, *this, [route] { Follow(route.destination); });
}

void BottomBarController::Frame() {
  constexpr double pollEvery = 0.2;
  const MenuNavigator* navigator = MenuNavigator::Instance();
  bool showsCollection = navigator && navigator->IsPageActive(collectionPage);
  // The marks are refreshed five times a second; the collection page is watched every frame, so
  // the bar hides without delay.
  if (double now = engine::Time().realTime; now >= _nextOpenPoll) {
    _nextOpenPoll = now + pollEvery;
    for (const Route& route : routes)
      SetOpen(this->*route.button,
              route.destination != Destination::ThroneRoom && Destinations::IsOpen(route.destination));
    // This must follow the loop, which has just set the same button by what Destinations knows.
    SetOpen(buttonCollection, showsCollection);
  }
  // Acts only on a change, so a SetVisible from elsewhere isn't overruled in every frame.
  if (std::exchange(_hiddenForCollection, showsCollection) != showsCollection) SetVisible(!showsCollection);
}

void BottomBarController::SetVisible(bool visible) { ui::SetShown(GroupOf(object()), visible); }

void BottomBarController::SetOpen(Ref<Button> button, bool open) {
  if (auto* effect = button ? button->object().Get<BottomBarButtonFx>() : nullptr) effect->PageOpen = open;
}

void BottomBarButtonFx::Created() {
  // PlaceIcon adds the lift to this rest position, so it is read before anything has moved.
  if (icon) _iconRest = icon->transform().AnchoredPosition();
  if (line) SetSize(line, {0, line->transform().Size().y});
  SetAlpha(glow, 0);
  SetScale(gem, 0);
}

void BottomBarButtonFx::Frame() {
  // A press wins over hover and sinks the icon to about a third of its lift: with a liftY of 10,
  // from 10 to 3.5.
  Pull(_lift, _press ? liftY * 0.35f : _hover ? liftY : 0);
  Pull(_scale, _press ? pressScale : _hover ? hoverScale : 1);
  PlaceIcon();
  Light();
}

void BottomBarButtonFx::Pull(Spring& spring, float target) const {
  // In one step of a slow frame so stiff a spring would swing ever wider.
  constexpr float longestStep = 0.02f;
  for (float left = CalmDelta(); left > 0; left -= longestStep) {
    float step = std::min(left, longestStep);
    // The new velocity is used for the value in the same step, which keeps the spring steadier
    // than the old one would.
    spring.velocity += step * (stiffness * (target - spring.value) - damping * spring.velocity);
    spring.value += step * spring.velocity;
  }
  // Both distance and speed must be tiny: a spring that swings through its target is close to it,
  // but still fast.
  if (std::abs(target - spring.value) + std::abs(spring.velocity) < 0.001f) spring = {target};
}

void BottomBarButtonFx::PlaceIcon() {
  SetPosition(icon, _iconRest + Vec2{0, _lift.value});
  SetScale(icon, _scale.value);
}

void BottomBarButtonFx::Light() {
  const Approach move(16, CalmDelta());
  bool isPointedAt = _hover || _press;
  if (glow) {
    // The strongest reason wins: press, then hover, then the open page.
    glow->color.a = move(glow->color.a, _press ? 1 : _hover ? 0.85f : PageOpen ? 0.35f : 0);
    SetScale(glow, move(glow->transform().LocalScale().x, _press ? 1.2f : 1));
  }
  if (label) label->alpha = move(label->alpha, isPointedAt || PageOpen ? 1 : restLabelAlpha);
  if (gem) SetScale(gem, move(gem->transform().LocalScale().x, PageOpen ? 1 : 0));
  if (!line) return;
  Vec2 size = line->transform().Size();
  SetSize(line, {move(size.x, isPointedAt ? lineWidth : PageOpen ? activeLineWidth : 0), size.y});
}

void BottomBarButtonFx::Disabled() {
  // Without this, a button disabled under the pointer could come back still lifted.
  _hover = _press = false;
  _lift = {0};
  _scale = {1};
  PlaceIcon();
}

// --- the sliding one ---

void BottomBarButtonHover::Created() {
  if (!slideTarget) slideTarget = object();
  if (Object* child = labelGroup ? nullptr : object().Find("LabelBouton")) labelGroup = GroupOf(*child);
  // The group alone does the fading, so the graphics inside it, hidden ones too, are made opaque.
  if (labelGroup)
    for (Graphic* graphic : labelGroup->object().AllInChildren<Graphic>(engine::Inactive::Include))
      graphic->color.a = 1;
  // Read before Apply, which places the target relative to it.
  _restY = slideTarget->transform().AnchoredPosition().y;
  Apply(0);
}

void BottomBarButtonHover::AnimateTo(float target) {
  if (!IsOn()) return Apply(target);
  auto place = [this, from = _shown, target](float t) { Apply(base::Lerp(from, target, t)); };
  _anim.Restart(*this, ui::RealTween(duration, place));
}

void BottomBarButtonHover::Apply(float shown) {
  _shown = shown;
  SetAlpha(labelGroup, shown);
  // Only the height is set; the horizontal place is read anew, so a change of layout is kept.
  if (slideTarget)
    SetPosition(slideTarget, {slideTarget->transform().AnchoredPosition().x, _restY + hoverOffsetY * shown});
}

void BottomBarButtonHover::Disabled() {
  // Stopped first, or a running tween could show the label again after the reset.
  _anim.Stop();
  Apply(0);
}

}  // namespace menu
