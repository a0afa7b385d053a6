/*
 * Hands itself to the game manager as soon as it starts.
 */
#include "match/orchestration/match_bootstrapper.h"

#include "match/orchestration/game_manager.h"

namespace match {

void MatchBootstrapper::Started() { GameManager::Instance().BeginIn(*this); }

}  // namespace match
