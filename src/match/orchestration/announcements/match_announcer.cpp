/*
 * Turns the match's events into banners and a final result panel. Started hides the panel and
 * subscribes; from then on the GameManager's events drive everything, until the button starts
 * another solo match.
 */
#include "match/orchestration/announcements/match_announcer.h"

#include "engine/objects/world.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/solo/game_bootstrapper.h"
#include "ui/loc/loc.h"

namespace match {

void MatchAnnouncer::Started() {
  engine::SetActive(result, false);
  engine::WhenClicked(again, *this, &MatchAnnouncer::PlayAgain);
  GameManager* game = GameManager::Instance();
  // Without a GameManager the button is still wired, but nothing will be announced.
  if (!game) return;
  WhileAlive(game->OnPreTurnResolution, [this](const GameState&) { if (banner) banner->ShowResolution(); });
  WhileAlive(game->OnTurnResolved, [this] { if (banner) banner->ShowPreparation(); });
  WhileAlive(game->OnGameOverEvent, &MatchAnnouncer::ShowResult);
}

void MatchAnnouncer::ShowResult(Name winnerId) {
  const GameManager& game = *GameManager::Instance();
  // An empty winner means that nobody won, so it is tested before the comparison with the local
  // player.
  engine::SetText(outcome, !winnerId                           ? ui::Loc::TOr("match.over", "PARTIE TERMINÉE")
                           : winnerId == game.LocalPlayerId() ? ui::Loc::TOr("match.won", "VICTOIRE !")
                                                              : ui::Loc::TOr("match.lost", "DÉFAITE"));
  // Only solo matches offer this, as PlayAgain restarts through the GameBootstrapper.
  engine::SetActive(again, game.gameMode == GameMode::Solo);
  engine::SetActive(result, true);
}

void MatchAnnouncer::PlayAgain() {
  engine::SetActive(result, false);
  if (auto* solo = world().Find<GameBootstrapper>()) solo->Restart();
}

}  // namespace match
