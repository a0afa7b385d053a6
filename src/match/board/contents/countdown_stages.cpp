/*
 * Maps a waiting spell's turns to the countdown stage to show. A spell with a Delay of 1 but more
 * stages is compressed: with a highest stage of 3 it shows 3 at the cast, 2 during preparation and
 * 1 before impact. Others keep their Delay or remaining turns.
 */
#include "match/board/contents/countdown_stages.h"

#include <algorithm>

namespace match {

int CountdownStages::HighestStage(const Spell* spell) {
  if (!spell) return 0;
  int highest = 0;
  for (const content::CountdownStateEntry& state : spell->countdownStates)
    highest = std::max(highest, state.turnsRemaining);
  // Without any positive stage, the Delay stands in for the highest.
  return highest > 0 ? highest : spell->Delay;
}

bool CountdownStages::IsCompressed(const Spell* spell) { return spell && spell->Delay == 1 && HighestStage(spell) > 1; }

int CountdownStages::AtCast(const Spell* spell) {
  if (!spell) return 0;
  return IsCompressed(spell) ? HighestStage(spell) : spell->Delay;
}

int CountdownStages::DuringPreparation(const Spell* spell, int turnsRemaining) {
  return IsCompressed(spell) ? HighestStage(spell) - 1 : turnsRemaining;
}

int CountdownStages::BeforeImpactTurn(const Spell* spell, int turnsRemaining) {
  return IsCompressed(spell) ? 1 : turnsRemaining;
}

}  // namespace match
