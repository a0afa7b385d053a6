#pragma once
// Plans as people make them, at random: the king seldom stays, champions go for energy and the enemy's king, spells are
// aimed where somebody stands or may go. Some are forbidden.

#include "base/random.h"
#include "core/model/action.h"
#include "core/model/game_state.h"
#include "core/model/tile_set.h"

namespace arena {

class PlanMaker {
 public:
  PlanMaker(const core::GameState& state, base::Name playerId, base::Random& random);
  core::PlayerActions Make();

 private:
  bool Chance(int ofTen) { return _random.Below(10) < ofTen; }
  std::vector<const core::Pawn*> ChooseActing();
  core::Position Step(const core::Pawn& pawn);  // where it stands afterwards
  core::Position ChooseTile(const core::Pawn& pawn, const core::TileSet& tiles);
  void Revive();
  bool Evolve(const core::Pawn& pawn);
  void Cast(const core::Pawn& pawn, core::Position from);
  std::optional<core::Position> Aim(const core::Pawn& pawn, const core::Spell& spell, core::Position from);
  core::Position GuessTarget(const core::Pawn& pawn, const core::Spell& spell, core::Position from);
  core::Position GuessEnemy();

  const core::GameState& _state;
  base::Random& _random;
  std::vector<const core::Pawn*> _own, _fallen, _enemies;
  const core::Pawn *_king = nullptr, *_enemyKing = nullptr;
  core::PlayerActions _plan;
  int _energy = 0;
};

}  // namespace arena
