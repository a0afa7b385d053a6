/*
 * Decides which emote plays on which mascot and what is sent to the others. The player's own
 * emotes all pass through PlayOwn, whose time stamp holds back automatic ones, while chosen ones
 * also have a cooldown of their own. Received emotes play directly, or wait in a queue for a
 * spectator until PumpSpectatorEmotes finds them due. The last one heard from the opponent also
 * serves as his greeting. Hover and special animations travel over the same channel as prefixed
 * text.
 */
#include "match/companions/mascots/match_emotes.h"

#include <algorithm>

#include "content/catalogues.h"
#include "match/companions/intro_bench.h"
#include "match/companions/setting.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/online/spectating.h"
#include "net/network_manager.h"
#include "net/wardrobe/loadout_store.h"
#include "net/wardrobe/ownership.h"

namespace match {
namespace {

using content::EmoteSO, engine::Time, net::Loadout;

bool CanEmote(const Mascot* mascot) { return mascot && mascot->CanEmote(); }

// Automatic comments belong to matches that the player plays himself, so watching and replaying
// rule them out, as do kinds without companions and tower defence.
bool IsCommented(const GameManager& game) {
  return !game.IsLiveSpectator() && !game.IsReplayingHistory() && game.Kind().hasCompanions &&
         !game.Kind().isTowerDefence;
}

RidozAnimator* AnimatorOf(const Mascot* mascot) { return mascot ? mascot->animator() : nullptr; }

void SendRidozAnimation(std::string_view prefix, int value) {
  const GameManager& game = GameManager::Instance();
  if (game.Kind().hasOpponents) companions::SendOnEmoteChannel(std::string(prefix) + std::to_string(value));
}

}  // namespace

// --- the player's own -------------------------------------------------------------------------------------------

std::vector<const EmoteSO*> MatchEmotes::Equipped() {
  std::vector<std::string> ids = Loadout().GetPersistedEmoteIds();
  std::vector<const EmoteSO*> equipped;
  // Without saved ids, equipped.empty() holds for the first emote of the catalogue only, so
  // exactly that one is taken. Saved ids that the catalogue lacks drop out.
  for (const EmoteSO& emote : content::Get().emotes.allEmotes)
    if (ids.empty() ? equipped.empty() : std::ranges::count(ids, emote.emoteId.Text()) > 0) equipped.push_back(&emote);
  // Turns catalogue order into the player's, by the position of each id in the saved list. With
  // ids b, a and a catalogue a, b the positions are 1 and 0, so b comes first.
  std::ranges::stable_sort(equipped, {},
                           [&ids](const EmoteSO* emote) { return std::ranges::find(ids, emote->emoteId.Text()); });
  return equipped;
}

void MatchEmotes::PlayOwn(const EmoteSO& emote) {
  // Stamped whether or not a mascot is there to show the emote.
  _lastSentEmoteAt = Time().realTime;
  if (Mascot* mascot = _cast.Of(true)) mascot->PlayEmote(emote, _times.emoteDuration, true);
}

void MatchEmotes::PlayChosen(const EmoteSO& emote, Name targetPlayerId) {
  // A choice that comes too soon is neither shown nor sent, and does not prolong the wait. The
  // start value of -999 lets the first one through: at time 0 the difference is 999, well over 3.
  if (Time().time - _lastEmoteTime < _times.emoteCooldown) return;
  _lastEmoteTime = Time().time;
  PlayOwn(emote);
  companions::SendOnEmoteChannel(emote.emoteId.String(), targetPlayerId);
}

// --- greetings --------------------------------------------------------------------------------------------------

// Both sides greet with the one of this device, until the opponent's own has arrived.
const EmoteSO* MatchEmotes::StartEmote(bool isLocal) const {
  if (!CanEmote(_cast.Of(isLocal))) return nullptr;
  // Stands before the check for watching, so a spectator sees a greeting that the opponent has
  // really sent, but none taken from the loadout of this device.
  if (!isLocal && _lastHeard) return _lastHeard;
  if (companions::IsWatching()) return nullptr;
  const EmoteSO* ofBench = IntroBench::StartEmote(isLocal);
  return ofBench ? ofBench : content::Get().emotes.GetById(Loadout().GetPersistedStartEmoteId());
}

void MatchEmotes::PlayEmoteStart() {
  const EmoteSO* emote = StartEmote(true);
  if (!emote) return;
  PlayOwn(*emote);
  companions::SendOnEmoteChannel(emote->emoteId.String());
}

void MatchEmotes::PlayOpponentEmoteStart() const {
  const EmoteSO* emote = StartEmote(false);
  // StartEmote gives an emote only if this mascot exists and can show it, so no further check is
  // needed. An emote that is already running is not cut off by the greeting.
  if (emote && !_cast.Of(false)->IsPlayingEmote()) _cast.Of(false)->PlayEmote(*emote, _times.emoteDuration, false);
}

// --- comments ---------------------------------------------------------------------------------------------------

void MatchEmotes::PlayAutoEmote() {
  // All flags are taken at once, so triggers that are outranked or cannot fire are dropped and do
  // not come up in a later call.
  int raised = std::exchange(_pendingAutoEmotes, 0);
  // Each trigger has the bit at its own value: for value 2 the mask is 4, and 4 >> 2 & 1 gives 1.
  // If Kill and Duel are raised and Kill has no emote to play, Duel still gets its turn.
  for (AutoEmoteTrigger trigger : AutoEmotePriority)
    if (raised >> static_cast<int>(trigger) & 1 && TryFireAutoEmote(trigger)) return;
}

bool MatchEmotes::TryFireAutoEmote(AutoEmoteTrigger trigger) {
  const GameManager& game = GameManager::Instance();
  if (!CanEmote(_cast.Of(true)) || !IsCommented(game)) return false;
  if (Time().realTime - _lastSentEmoteAt < AutoEmoteMinGap) return false;
  std::string id = Loadout().GetAutoEmoteId(static_cast<net::AutoEmoteTrigger>(trigger));
  const EmoteSO* emote = content::Get().emotes.GetById(id);
  const net::NetworkManager& network = net::NetworkManager::Instance();
  // Ownership is only asked about while connected; offline the saved choice counts as it is.
  if (!emote || (network.IsConnected() && !network.ownership.IsEmoteOwned(id))) return false;
  PlayOwn(*emote);
  if (game.IsOnlineMode()) companions::SendOnEmoteChannel(id);
  return true;
}

// --- those of others --------------------------------------------------------------------------------------------

void MatchEmotes::Receive(Name emoteId, Name senderPlayerId) {
  if (!companions::IsWatching()) return PlayReceivedEmote(emoteId, senderPlayerId);
  int turns = GameManager::Instance().spectating().SpectatorTurnsReceived();
  // The turn count and the time are those of the arrival, since the display time is worked out
  // from them later on.
  _pendingSpectatorEmotes.push_back({emoteId, senderPlayerId, Time().realTime, turns});
  // Pumped here as well, so that an emote that is already due does not wait for the next call.
  PumpSpectatorEmotes();
}

void MatchEmotes::PumpSpectatorEmotes() {
  GameManager& game = GameManager::Instance();
  for (auto pending = _pendingSpectatorEmotes.begin(); pending != _pendingSpectatorEmotes.end();) {
    // Without a display time the emote is not due and stays queued. Each entry is judged by
    // itself, so one that is not due does not hold up those behind it.
    auto showAt = game.spectating().TrySpectatorDisplayTime(pending->TurnsReceived, pending->ArrivedAt);
    bool isDue = showAt && Time().realTime >= *showAt;
    if (isDue) PlayReceivedEmote(pending->EmoteId, pending->SenderId);
    // Erasing returns the element that follows, so the loop goes on without skipping one.
    pending = isDue ? _pendingSpectatorEmotes.erase(pending) : pending + 1;
  }
}

void MatchEmotes::PlayReceivedEmote(Name emoteId, Name senderPlayerId) {
  const EmoteSO* emote = content::Get().emotes.GetById(emoteId);
  Mascot* mascot = _cast.OfSender(senderPlayerId);
  if (!emote || !CanEmote(mascot)) return;
  bool isOpponents = mascot == _cast.Of(false);
  if (isOpponents) _lastHeard = emote;
  // A hidden mascot of the opponent does not play the emote, but it has been noted above, and
  // StartEmote hands it out as his greeting.
  if (!isOpponents || mascot->object().IsActive()) mascot->PlayEmote(*emote, _times.emoteDuration, false);
}

// --- how mascots are teased -------------------------------------------------------------------------------------

void MascotRelay::UpdateLocalHover(bool isHovering) {
  RidozAnimator* animator = AnimatorOf(_cast.Of(true));
  if (!animator || !animator->HasHover()) return;
  animator->SetHover(isHovering);
  // The mascot itself has followed already; only the message is held back. After on was sent at
  // 5.0, off at 5.1 and on again at 5.2 send nothing, because the state equals the one last sent.
  if (isHovering == _hoverSent || engine::Time().realTime < _nextHoverSendAt) return;
  _hoverSent = isHovering;
  _nextHoverSendAt = engine::Time().realTime + HoverSendGap;
  SendRidozAnimation(RidozHoverEmotePrefix, isHovering);
}

void MascotRelay::TryPlayLocalSpecial() const {
  RidozAnimator* animator = AnimatorOf(_cast.Of(true));
  // A negative index sends nothing, which covers the case without an animator.
  if (int index = animator ? animator->TryPlayNextSpecial() : -1; index >= 0)
    SendRidozAnimation(RidozSpecialEmotePrefix, index);
}

bool MascotRelay::TryHandleRidozAnimation(std::string_view id, Name senderPlayerId) const {
  bool isHover = id.starts_with(RidozHoverEmotePrefix);
  if (!isHover && !id.starts_with(RidozSpecialEmotePrefix)) return false;
  if (RidozAnimator* animator = AnimatorOf(_cast.OfSender(senderPlayerId))) {
    // The sender writes a bool as a number, so hovering arrives as 1 behind the prefix; anything
    // else ends the hover.
    if (isHover) animator->SetHover(id.substr(RidozHoverEmotePrefix.size()) == "1");
    else if (auto index = companions::IndexBehind(RidozSpecialEmotePrefix, id)) animator->PlaySpecial(*index);
  }
  // The prefix alone decides the answer: an id of this kind counts as handled even if no animator
  // could play it.
  return true;
}

}  // namespace match
