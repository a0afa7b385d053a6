#include "match/playback/duels/duel_smokes.h"

namespace match::playback {

using engine::Seconds;

void DuelSmokes::SpawnPreDuelSmokes(const std::vector<core::DuelEvent>& duels) {
  for (const core::DuelEvent& duel : duels) SpawnSmokeAtPosition(duel.Position);
}

void DuelSmokes::SpawnSmokeAtPosition(Position) {}

void DuelSmokes::LiftSmokeAt(Position) {}

void DuelSmokes::CleanupPreDuelSmokes() {}

}  // namespace match::playback
