/*
 * Sorts a player's pawns into kinds for the tower defence panels and derives what a kind has in
 * common. Gather rebuilds the list from a state, and At and Find read it until the next Gather,
 * which makes their pointers stale. MembersOf takes the player from the last Gather but the pawns
 * from the state it is given.
 */
#include "match/hud/pawns/enemy_groups.h"

#include <algorithm>

#include "core/rules/turn.h"
#include "match/board/pawns/champion.h"
#include "match/hud/pawns/champions.h"

namespace match {
namespace {

using enum StatusEffectType;
// The kinds of effect that IntrinsicEffects copies from a pawn; it leaves out the others.
constexpr StatusEffectType TDIntrinsicEffects[] = {Shield, Taunt, WinAllDuels, Invulnerability, DoubleHarvest};

}  // namespace

Name GetTDTypeKey(const Pawn& pawn) { return ChampionIdOf(pawn.Id); }

int GetEnergyDropAmount(const Pawn& pawn) { return core::GetDeathDropAmount(pawn); }

Pawn CreateTemplatePawn(const Pawn& pawn) {
  const content::PawnSO* champion = FindPawnSO(pawn);
  if (!champion) return pawn;
  Pawn plain = champion->ToPawnModel(pawn.PlayerId, pawn.Position);
  // The pawn keeps its own id, so lookups by id still lead to the one on the board.
  plain.Id = pawn.Id;
  return plain;
}

std::vector<StatusEffect> IntrinsicEffects(const Pawn& pawn) {
  std::vector<StatusEffect> effects;
  // The larger value counts: 2 per turn and 5 now give 5. A pawn with a Shield effect is skipped
  // here because the loop below copies that effect, and the shield would be listed twice.
  if (int shield = std::max(pawn.ShieldPerTurn, pawn.Shield); shield > 0 && !pawn.HasEffect(Shield))
    effects.push_back({.Type = Shield, .Value = shield, .RemainingTurns = -1});
  for (const StatusEffect& effect : pawn.StatusEffects)
    if (std::ranges::count(TDIntrinsicEffects, effect.Type)) effects.push_back(effect);
  return effects;
}

// Each frame, so it keeps its memory and sorts in place.
void EnemyGroups::Gather(const GameState& state, Name enemyPlayerId) {
  _playerId = enemyPlayerId;
  // Slot 0 stays empty for the boss, which is why the searches below start at begin() + 1.
  _groups.assign(1, {});
  Name bossKey;
  for (const Pawn& enemy : state.GetPlayerPawns(enemyPlayerId)) {
    Name key = GetTDTypeKey(enemy);
    auto group = std::ranges::find(_groups.begin() + 1, _groups.end(), key, &Group::key);
    if (group == _groups.end()) {
      // Strictly weaker, so kinds of equal score keep the order in which they were met. Scores of
      // 10, 60 and 30 end up as 60, 30, 10 behind the empty slot.
      auto isWeaker = [&enemy](const Group& other) { return other.duelScore < enemy.DuelScore; };
      auto place = std::find_if(_groups.begin() + 1, _groups.end(), isWeaker);
      group = _groups.insert(place, {key, enemy.Id, enemy.DuelScore});
    }
    ++group->count;
    if (enemy.DuelScore >= BossDuelScore) bossKey = key;
  }
  if (!bossKey) return;
  auto boss = std::ranges::find(_groups, bossKey, &Group::key);
  // Copied before the erase, which would invalidate the iterator. The 60 of the example moves to
  // slot 0, followed by 30 and 10.
  _groups.front() = *boss;
  _groups.erase(boss);
}

const EnemyGroups::Group* EnemyGroups::At(std::size_t slot) const {
  return slot < _groups.size() && _groups[slot].key ? &_groups[slot] : nullptr;
}

const EnemyGroups::Group* EnemyGroups::Find(Name key) const {
  auto found = std::ranges::find(_groups, key, &Group::key);
  // An empty key would match the vacant boss slot, so it is refused.
  return key && found != _groups.end() ? &*found : nullptr;
}

std::vector<Name> EnemyGroups::MembersOf(Name key, const GameState& state) const {
  std::vector<Name> members;
  for (const Pawn& enemy : state.GetPlayerPawns(_playerId))
    if (GetTDTypeKey(enemy) == key) members.push_back(enemy.Id);
  return members;
}

}  // namespace match
