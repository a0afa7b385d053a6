/*
 * Answers questions about a match by walking its player and pawn lists from the front. The const
 * lookups do the work: the non-const ones in the header cast their result, and the Require pair
 * turns a null into an exception. The pointers lead into the state's own lists, while
 * ActivePlayers hands out copies.
 */
#include "core/model/game_state.h"

#include <stdexcept>

namespace core {

FIELDS_OF(GameState, GameId, TurnNumber, Phase, BoardWidth, BoardHeight, MapId, Map, Players, Pawns, EnergyPickups,
          TileEffects, PendingDelayedSpells, BombMarks, Draft, TurnDurationSeconds, TurnDeadlineUtc, NoTurnLimit,
          MatchType, TournamentId, TournamentMatchId, Mode, IsTowerDefense, DisablePassiveIncome, PawnsPerPlayer,
          WinnerId, WinnerTeamId, IsDraw, ActivePlayerCount, ActivePlayers)

base::Name GameState::DefaultMap() {
  static const base::Name name = "default";
  return name;
}

int GameState::ActivePlayerCount() const {
  return static_cast<int>(std::ranges::count(Players, false, &Player::IsEliminated));
}

std::vector<Player> GameState::ActivePlayers() const {
  std::vector<Player> active = Players;
  // Erasing from the copy keeps the remaining players in their order and leaves the state
  // untouched.
  std::erase_if(active, [](const Player& player) { return player.IsEliminated; });
  return active;
}

const Pawn* GameState::FindPawn(std::optional<base::Name> pawnId) const {
  if (!pawnId) return nullptr;
  for (const Pawn& pawn : Pawns)
    if (pawn.Id == *pawnId) return &pawn;
  return nullptr;
}

const Pawn* GameState::FindLivingPawn(std::optional<base::Name> pawnId) const {
  if (!pawnId) return nullptr;
  // Life is tested within the walk, so a dead pawn does not hide a living one with the same id
  // further on.
  for (const Pawn& pawn : Pawns)
    if (pawn.Id == *pawnId && pawn.IsAlive) return &pawn;
  return nullptr;
}

const Pawn* GameState::GetPawnAt(Position tile) const {
  // Dead pawns may still be in the list with a position; they do not occupy the tile.
  for (const Pawn& pawn : Pawns)
    if (pawn.Position == tile && pawn.IsAlive) return &pawn;
  return nullptr;
}

const Pawn* GameState::GetKing(base::Name playerId) const {
  for (const Pawn& pawn : Pawns)
    if (pawn.IsKing && pawn.PlayerId == playerId) return &pawn;
  return nullptr;
}

const Player* GameState::GetPlayer(base::Name playerId) const {
  for (const Player& player : Players)
    if (player.Id == playerId) return &player;
  return nullptr;
}

Pawn& GameState::RequirePawn(base::Name pawnId) {
  // The const overload casts its state and ends up here too, so this must not change anything.
  if (Pawn* pawn = FindPawn(pawnId)) return *pawn;
  throw std::out_of_range("no pawn " + pawnId.String());
}

Player& GameState::RequirePlayer(base::Name playerId) {
  if (Player* player = GetPlayer(playerId)) return *player;
  throw std::out_of_range("no player " + playerId.String());
}

bool GameState::AreTeammates(base::Name playerId1, base::Name playerId2) const {
  const Player* first = GetPlayer(playerId1);
  const Player* second = GetPlayer(playerId2);
  // Players without a team share the value -1; without the test for 0 or more, two of them would
  // pass as teammates.
  return first && second && first->TeamId >= 0 && first->TeamId == second->TeamId;
}

std::vector<base::Name> GameState::GetTeamPlayerIds(int teamId) const {
  std::vector<base::Name> ids;
  // Eliminated players are listed too.
  for (const Player& player : Players)
    if (player.TeamId == teamId) ids.push_back(player.Id);
  return ids;
}

std::string_view OwnerOf(base::Name pawnId) {
  std::string_view id = pawnId.Text();
  // "p1_3" gives "p1". Without an underscore find returns npos, and substr then gives the whole
  // id.
  return id.substr(0, id.find('_'));
}

}  // namespace core
