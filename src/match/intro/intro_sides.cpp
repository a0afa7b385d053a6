/*
 * Answers who stands on each side of an opening and what is shown of them: id, name, king skin,
 * look and rating. The answers are read afresh from the game and the network on each call, with
 * stand-by values where there is no match state or no such player. VersusInfo draws name, look and
 * rating together into one record.
 */
#include "match/intro/intro_sides.h"

#include "match/companions/intro_bench.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/shown_name.h"
#include "net/match/participants.h"
#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"
#include "ui/identity/avatar_image_util.h"
#include "ui/loc/loc.h"

namespace match::intro {
namespace {

const GameState* State() { return GameManager::Instance().CurrentState(); }
const core::Player* PlayerOf(bool isLocal) { return State() ? State()->GetPlayer(PlayerIdOf(isLocal)) : nullptr; }

// What the server did not say of the local player is as equipped. Only an online match has an opponent who wears
// anything; in others the participants are still those of the last one.
net::Participant LookOf(bool isLocal) {
  const net::NetworkManager& network = net::NetworkManager::Instance();
  net::Participant look;
  if (GameManager::Instance().IsOnlineMode())
    look = isLocal ? network.participants.Local : network.participants.Opponent;
  if (!isLocal) return look;
  // Only an absent id is replaced by the equipped one; an id that is present but empty is kept.
  look.AvatarId = look.AvatarId.value_or(network.ownership.EquippedAvatarId());
  look.BorderId = look.BorderId.value_or(network.ownership.EquippedBorderId());
  look.NameStyleId = look.NameStyleId.value_or(network.ownership.EquippedNameStyleId());
  look.PlateId = look.PlateId.value_or(network.ownership.EquippedPlateId());
  return look;
}

std::string RatingOf(const core::Player* player) {
  const net::NetworkManager& network = net::NetworkManager::Instance();
  const GameManager& game = GameManager::Instance();
  // A player is found only where there is a match state, so testing the player first also covers
  // the use of State() further on.
  if (!player || !game.IsOnlineMode() || State()->MatchType != core::MatchType::Ranked) return {};
  if (game.IsTournamentGame() || game.IsOnDemandBotDuel()) return {};
  const net::PlayerStatsInfo* stats = network.stats.GetPlayerStats(player->Id.String());
  return stats ? ui::Loc::TOr("intro.versus.elo", "ELO {0}", stats->eloRating) : std::string();
}

}  // namespace

Name PlayerIdOf(bool isLocal) {
  Name local = GameManager::Instance().ViewerId();
  if (isLocal) return local;
  // Takes the first player in the state's order who is neither the viewer nor eliminated. With
  // viewer A and players A, B and C, of whom B is eliminated, that is C. The answer can therefore
  // change in the course of a match.
  if (State())
    for (const core::Player& player : State()->Players)
      if (player.Id != local && !player.IsEliminated) return player.Id;
  return "player2";
}

std::string NameOf(bool isLocal) {
  const core::Player* player = PlayerOf(isLocal);
  return player ? ShownName(GameManager::Instance(), player->Name) : isLocal ? "Player 1" : "Player 2";
}

Name ResolveKingSkinId(bool isLocal) {
  const GameManager& game = GameManager::Instance();
  // The king on the board decides, if its skin is set. The ids kept by the game manager serve
  // while there is no state, no such king or no skin on it.
  if (State())
    for (const Pawn& pawn : State()->Pawns)
      if (pawn.IsKing && pawn.PlayerId == PlayerIdOf(isLocal) && pawn.SkinId) return pawn.SkinId;
  return isLocal ? game.ResolveLocalKingSkinId() : game.OpponentKingSkinId;
}

PlayerInfo VersusInfo(bool isLocal) {
  net::Participant look = LookOf(isLocal);
  return IntroBench::ApplyVersus({.name = NameOf(isLocal),
                                  .avatar = ui::AvatarImageUtil::SpriteOf(net::OrEmpty(look.AvatarId)),
                                  .borderId = net::OrEmpty(look.BorderId),
                                  .nameStyleId = net::OrEmpty(look.NameStyleId),
                                  .plateId = net::OrEmpty(look.PlateId),
                                  .sub = RatingOf(PlayerOf(isLocal))},
                                 isLocal);
}

}  // namespace match::intro
