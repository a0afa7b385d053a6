#pragma once
// The whole state of one match on one board. Copying it gives an independent state; big parts that seldom change
// (map, draft, spells) are shared until one copy writes to them.

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "base/shared.h"
#include "base/stable_list.h"
#include "core/model/draft_state.h"
#include "core/model/map_definition.h"
#include "core/model/pawn.h"

namespace core {

enum class GamePhase { Draft, Preparation, Combat, Finished };
ENUM(GamePhase, Draft, Preparation, Combat, Finished)

// The layout of a match. Only team matches make two players allies.
enum class GameMode { Duel, FFA3, FFA4, Teams2v2, TDMultiplayer };
ENUM(GameMode, Duel, FFA3, FFA4, Teams2v2, TDMultiplayer)

enum class MatchType { Ranked, Friendly, Tournament };
ENUM(MatchType, Ranked, Friendly, Tournament)

struct Player {
  base::Name Id;  // without an underscore: pawn ids begin with it
  base::Name Name;
  int Energy = 0;
  int TeamId = -1;
  int SlotIndex = 0;  // the seat: selects spawn points and view rotation
  bool IsEliminated = false;
  int TotalOrbsCollected = 0;
  FIELDS(Player, Id, Name, Energy, TeamId, SlotIndex, IsEliminated, TotalOrbsCollected)
};

struct EnergyPickup {
  core::Position Position;
  int Amount = 1;
  bool IsFromDeath = false;
  bool IncludesTileEnergy = false;  // an energy tile's own orb
  FIELDS(EnergyPickup, Position, Amount, IsFromDeath, IncludesTileEnergy)
};

struct TileEffect {
  core::Position Position;
  base::Name SourcePawnId;
  SpellType EffectType = SpellType::Damage;
  int RemainingTurns = 0;
  bool IsHidden = false;
  FIELDS(TileEffect, Position, SourcePawnId, EffectType, RemainingTurns, IsHidden)
};

struct BombMark {
  base::Name OwnerPawnId;
  core::Position Position;
  FIELDS(BombMark, OwnerPawnId, Position)
};

struct PendingDelayedSpell {
  base::Name CasterId;
  base::Name SpellId;
  Position TargetPosition;
  int TurnsRemaining = 0;
  Position CasterPosition;
  FIELDS(PendingDelayedSpell, CasterId, SpellId, TargetPosition, TurnsRemaining, CasterPosition)
};

using Pawns = base::StableList<Pawn>;  // pawns stay where they are while summons and shadows are appended

struct GameState {
  base::Name GameId;
  int TurnNumber = 0;
  GamePhase Phase = GamePhase::Draft;
  int BoardWidth = 10;  // of a state without a map
  int BoardHeight = 10;
  base::Name MapId = DefaultMap();
  base::Shared<MapDefinition> Map;
  std::vector<Player> Players;
  core::Pawns Pawns;
  std::vector<EnergyPickup> EnergyPickups;
  std::vector<TileEffect> TileEffects;
  std::vector<PendingDelayedSpell> PendingDelayedSpells;
  std::vector<BombMark> BombMarks;
  base::Shared<DraftState> Draft;
  int TurnDurationSeconds = 45;
  std::int64_t TurnDeadlineUtc = 0;  // milliseconds; not known below 1
  bool NoTurnLimit = false;
  core::MatchType MatchType = core::MatchType::Ranked;
  std::optional<base::Name> TournamentId;
  std::optional<base::Name> TournamentMatchId;
  GameMode Mode = GameMode::Duel;
  bool IsTowerDefense = false;
  bool DisablePassiveIncome = false;
  int PawnsPerPlayer = 5;
  std::optional<base::Name> WinnerId;
  int WinnerTeamId = -1;
  bool IsDraw = false;

  static std::span<const base::Field> DescribedFields();
  static constexpr std::string_view SpectatorPseudoPlayerId = "__spectator__";

  int ActivePlayerCount() const;
  std::vector<Player> ActivePlayers() const;

  int Width() const { return Map ? Map->Width : BoardWidth; }
  int Height() const { return Map ? Map->Height : BoardHeight; }
  bool IsInBounds(Position tile) const { return tile.X >= 0 && tile.Y >= 0 && tile.X < Width() && tile.Y < Height(); }
  bool IsValidPosition(Position tile) const { return Map ? Map->IsWalkable(tile) : IsInBounds(tile); }

  // Lookups give the first match in list order, or nothing. `Require...` throws std::out_of_range instead: for
  // what a well-formed state always has.
  Pawn* FindPawn(std::optional<base::Name> pawnId) { return const_cast<Pawn*>(std::as_const(*this).FindPawn(pawnId)); }
  const Pawn* FindPawn(std::optional<base::Name> pawnId) const;  // living or dead
  Pawn* FindLivingPawn(std::optional<base::Name> pawnId) {
    return const_cast<Pawn*>(std::as_const(*this).FindLivingPawn(pawnId));
  }
  const Pawn* FindLivingPawn(std::optional<base::Name> pawnId) const;
  Pawn& RequirePawn(base::Name pawnId);
  const Pawn& RequirePawn(base::Name pawnId) const { return const_cast<GameState*>(this)->RequirePawn(pawnId); }
  Pawn* GetPawnAt(Position tile) { return const_cast<Pawn*>(std::as_const(*this).GetPawnAt(tile)); }
  const Pawn* GetPawnAt(Position tile) const;  // living
  Pawn* GetKing(base::Name playerId) { return const_cast<Pawn*>(std::as_const(*this).GetKing(playerId)); }
  const Pawn* GetKing(base::Name playerId) const;  // living or dead
  Player* GetPlayer(base::Name playerId) { return const_cast<Player*>(std::as_const(*this).GetPlayer(playerId)); }
  const Player* GetPlayer(base::Name playerId) const;
  Player& RequirePlayer(base::Name playerId);
  const Player& RequirePlayer(base::Name playerId) const {
    return const_cast<GameState*>(this)->RequirePlayer(playerId);
  }

  bool AreAllies(base::Name playerId1, base::Name playerId2) const {
    return playerId1 == playerId2 || (Mode == GameMode::Teams2v2 && AreTeammates(playerId1, playerId2));
  }
  bool AreEnemies(base::Name playerId1, base::Name playerId2) const { return !AreAllies(playerId1, playerId2); }
  std::vector<base::Name> GetTeamPlayerIds(int teamId) const;

  // for (Pawn& pawn : state.LivingPawns()): those alive when the walk reaches them; pawns appended meanwhile are
  // left out. The same on one tile, or of one player.
  auto LivingPawns() {
    return Living(Pawns, [](const Pawn&) { return true; });
  }
  auto LivingPawns() const {
    return Living(Pawns, [](const Pawn&) { return true; });
  }
  auto GetPawnsAt(Position tile) {
    return Living(Pawns, [tile](const Pawn& pawn) { return pawn.Position == tile; });
  }
  auto GetPawnsAt(Position tile) const {
    return Living(Pawns, [tile](const Pawn& pawn) { return pawn.Position == tile; });
  }
  auto GetPlayerPawns(base::Name playerId) {
    return Living(Pawns, [playerId](const Pawn& pawn) { return pawn.PlayerId == playerId; });
  }
  auto GetPlayerPawns(base::Name playerId) const {
    return Living(Pawns, [playerId](const Pawn& pawn) { return pawn.PlayerId == playerId; });
  }

 private:
  template <class List, class Test>
  class Living {
   public:
    Living(List& pawns, Test test) : _pawns(pawns), _test(test) {}
    class Iterator {
     public:
      explicit Iterator(const Living& all) : _at(all._pawns.begin()), _test(all._test) { Skip(); }
      auto& operator*() const { return *_at; }
      auto* operator->() const { return &*_at; }
      Iterator& operator++() {
        ++_at;
        Skip();
        return *this;
      }
      bool operator==(std::nullptr_t) const { return _at == decltype(_at)(); }

     private:
      void Skip() {
        while (_at != decltype(_at)() && !(_at->IsAlive && _test(*_at))) ++_at;
      }
      decltype(std::declval<List&>().begin()) _at;
      const Test& _test;
    };
    Iterator begin() const { return Iterator(*this); }
    std::nullptr_t end() const { return nullptr; }
    bool empty() const { return begin() == nullptr; }

   private:
    List& _pawns;
    Test _test;
  };
  template <class List, class Test>
  Living(List&, Test) -> Living<List, Test>;

  bool AreTeammates(base::Name playerId1, base::Name playerId2) const;
  static base::Name DefaultMap();
};

// The player a pawn id belongs to: the text before its first underscore.
std::string_view OwnerOf(base::Name pawnId);

}  // namespace core
