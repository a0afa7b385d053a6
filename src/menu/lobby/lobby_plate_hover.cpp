/*
 * Fades a showcase card in and out over a player's plate. Bind chooses the player and makes the
 * showcase when first needed; Frame then moves the alpha towards what pointer, pin and content ask
 * for, and Apply puts it on the card.
 */
#include "menu/lobby/lobby_plate_hover.h"

#include "base/maths.h"
#include "net/network_manager.h"
#include "net/social/player_displays.h"
#include "ui/motion/canvas_group_fader.h"

namespace menu {

using match::ShowcasePresenter, net::NetworkManager;

ShowcasePresenter* CreateShowcase(Part host, Vec2 pivot) {
  ShowcasePresenter* showcase =
      host && ShowcasePresenter::Create ? ShowcasePresenter::Create(*host.Get(), true) : nullptr;
  if (!showcase) return nullptr;
  showcase->transform().SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  showcase->transform().SetPivot(pivot);
  SetPosition(showcase, {});
  return showcase;
}

void LobbyPlateHover::Bind(const std::string& userId) {
  // Binding the same player again changes nothing, so his pin outlives a redraw of the lobby.
  if (std::exchange(_userId, userId) == userId) return;
  _pinned = false;
  if (!_showcase && card) _showcase = CreateShowcase(card->showcaseHost, {0.5f, 0.5f});
  if (_showcase) NetworkManager::Instance().displays.Request({userId}, true);
  if (_showcase) _showcase->Bind(userId, false);
}

bool LobbyPlateHover::HasContent() const {
  const net::PlayerDisplayInfo* display = NetworkManager::Instance().displays.Find(_userId);
  return _showcase && display && !display->IsEmpty();
}

void LobbyPlateHover::Frame() {
  // Asked anew in each frame: a display that arrives late still opens the card under a resting
  // mouse.
  float target = card && (_hover || _pinned || card->isUnderMouse) && HasContent() ? 1 : 0;
  if (_alpha != target) Apply(base::MoveTowards(_alpha, target, ui::RealDelta() / FadeTime));
}

void LobbyPlateHover::Disabled() {
  _hover = _pinned = false;
  if (card) card->isUnderMouse = false;
  Apply(0);
}

void LobbyPlateHover::Apply(float alpha) {
  _alpha = alpha;
  if (!card || !card->group) return;
  card->group->alpha = alpha;
  card->group->blocksPointer = alpha > 0.5f;
  // Grows with the fade: 0.96 at alpha 0, 0.98 at 0.5, full size at 1.
  SetScale(card, 0.96f + 0.04f * alpha);
}

}  // namespace menu
