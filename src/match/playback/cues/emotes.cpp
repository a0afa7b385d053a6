/*
 * Turns duels and deaths into mascot emotes, one for each duel phase and each dead pawn; BeginTurn
 * forgets both.
 */
#include "match/playback/cues/emotes.h"

#include "engine/objects/world.h"

namespace match::playback {

void Emotes::BeginTurn() {
  _duelEmotePending = false;
  _autoEmoteDeaths.clear();
}

void Emotes::AutoEmoteOnDuelStart() {
  // The exchange lowers the flag even if Play stays silent, so later duels of the phase find it
  // down.
  if (std::exchange(_duelEmotePending, false)) Play(AutoEmoteTrigger::Duel);
}

void Emotes::AutoEmoteOnDeath(Name pawnId) {
  if (!_stage.IsCommented() || !pawnId || !_autoEmoteDeaths.Add(pawnId)) return;
  const Pawn* pawn = _stage.FindPawn(pawnId);
  Name viewer = _stage.match().LocalPlayerId();
  if (pawn && viewer) Play(pawn->PlayerId == viewer ? AutoEmoteTrigger::Death : AutoEmoteTrigger::Kill);
}

void Emotes::Play(AutoEmoteTrigger trigger) const {
  if (!_stage.IsCommented()) return;
  if (auto* mascots = _stage.world().Find<MascotsInMatch>()) mascots->PlayAutoEmote(trigger);
}

}  // namespace match::playback
