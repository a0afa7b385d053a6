/*
 * Sends the hovering and the special animations of the local mascot over the emote channel, as a
 * prefix followed by a number, and plays incoming ones on the sender's mascot. The local animation
 * comes first and does not wait for the sending, which is left out in matches without opponents.
 */
#include "match/companions/mascots/mascot_relay.h"

#include "match/companions/setting.h"
#include "match/orchestration/game_manager.h"

namespace match {
namespace {

RidozAnimator* AnimatorOf(const Mascot* mascot) { return mascot ? mascot->animator() : nullptr; }

void SendRidozAnimation(std::string_view prefix, int value) {
  const GameManager& game = GameManager::Instance();
  if (game.Kind().hasOpponents) companions::SendOnEmoteChannel(std::string(prefix) + std::to_string(value));
}

}  // namespace

void MascotRelay::UpdateLocalHover(bool isHovering) {
  RidozAnimator* animator = AnimatorOf(_cast.Of(true));
  if (!animator || !animator->HasHover()) return;
  animator->SetHover(isHovering);
  // A change inside the gap is delayed, not lost, as this runs each frame: on at 10.0 and off at
  // 10.1 sends 1 at 10.0 and 0 at about 10.25.
  if (isHovering == _hoverSent || engine::Time().realTime < _nextHoverSendAt) return;
  _hoverSent = isHovering;
  _nextHoverSendAt = engine::Time().realTime + HoverSendGap;
  SendRidozAnimation(RidozHoverEmotePrefix, isHovering);
}

void MascotRelay::TryPlayLocalSpecial() const {
  RidozAnimator* animator = AnimatorOf(_cast.Of(true));
  if (int index = animator ? animator->TryPlayNextSpecial() : -1; index >= 0)
    SendRidozAnimation(RidozSpecialEmotePrefix, index);
}

bool MascotRelay::TryHandleRidozAnimation(std::string_view id, Name senderPlayerId) const {
  bool isHover = id.starts_with(RidozHoverEmotePrefix);
  if (!isHover && !id.starts_with(RidozSpecialEmotePrefix)) return false;
  if (RidozAnimator* animator = AnimatorOf(_cast.OfSender(senderPlayerId))) {
    if (isHover) animator->SetHover(id.substr(RidozHoverEmotePrefix.size()) == "1");
    else if (auto index = companions::IndexBehind(RidozSpecialEmotePrefix, id)) animator->PlaySpecial(*index);
  }
  // Also true without a mascot or a readable index, so that the caller does not go on to treat the
  // id as an emote.
  return true;
}

}  // namespace match
