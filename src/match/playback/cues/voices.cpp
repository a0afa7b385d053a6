#include "match/playback/cues/voices.h"

#include "engine/objects/world.h"
#include "match/board/pawns/champion.h"

namespace match::playback {

using engine::Seconds;

void Voices::VoicePrescan(const TurnEvents&) {}

void Voices::ClearQueue() const {
  if (auto* speaker = _stage.world().Find<VoiceSpeaker>()) speaker->ClearQueue();
}

void Voices::VoiceOnCast(const core::SpellCastEvent&) {}
void Voices::VoiceOnAura(Name, Name) {}
void Voices::VoiceOnDuelOutcome(const core::DuelEvent&) {}
void Voices::VoiceOnKillDeath(Name) {}
void Voices::VoiceOnRevive(Name) {}
void Voices::VoiceOnEvolve(Name) {}
void Voices::PlayInvulnSurviveVoice(Name, EvolutionLevel) const {}

std::string_view ExtractBasePawnName(Name pawnId) {
  std::string_view id = pawnId.Text();
  std::size_t shadow = id.find("_shadow_");
  return ChampionIdOf(shadow == id.npos ? pawnId : Name(id.substr(0, shadow)));
}

}  // namespace match::playback
