#include "core/ai/match_score.h"

#include "core/ai/judging.h"
#include "core/ai/king_safety.h"
#include "core/model/turn_events.h"

namespace core {
namespace {

float Times(int count, float value) { return static_cast<float>(count) * value; }

bool IsAlive(const Pawn* pawn) { return pawn && pawn->IsAlive; }

bool Controls(StatusEffectType type) {
  using enum StatusEffectType;
  return type == Silence || type == Paralysis || type == Freeze || type == Immobile;
}

// What both sides want alike: a healthy king, living and evolved pawns, energy.
float ScoreOwnSide(const TurnResult& result, base::Name playerId) {
  const GameState& state = result.NewState;
  const Pawn* king = state.GetKing(playerId);
  float score = IsAlive(king) ? Times(king->Health, 100) : -10000;
  for (const auto& event : result.Events)
    if (const auto* collected = event->As<EnergyCollectedEvent>(); collected && collected->PlayerId == playerId)
      score += 150;
  for (const Pawn& pawn : state.GetPlayerPawns(playerId)) {
    score += 50 + LevelValue(pawn);
    if (PaysEnergy(state, pawn.Position)) score += 200;
  }
  return score;
}

// A fallen king, champions that fell this turn, and those that lie there since.
float ScoreKills(const GameState& after, const GameState& before, base::Name enemyId, float lessWhileKingLives) {
  const Pawn* king = after.GetKing(enemyId);
  float score = king && !king->IsAlive ? 8000 : 0;
  for (const Pawn& pawn : after.Pawns) {
    if (pawn.IsAlive || pawn.PlayerId != enemyId) continue;
    score += 200;
    const Pawn* victim = before.FindPawn(pawn.Id);
    if (IsAlive(victim))
      score += Times(static_cast<int>(victim->Level), 300) + 1500 - (IsAlive(king) ? lessWhileKingLives : 0);
  }
  return score;
}

float ScorePressure(const GameState& state, base::Name playerId, base::Name enemyId) {
  Tiles enemies;
  for (const Pawn& enemy : state.GetPlayerPawns(enemyId)) enemies.push_back(enemy.Position);
  float score = 0;
  for (const Pawn& pawn : state.GetPlayerPawns(playerId))
    if (!pawn.IsKing)
      for (Position enemy : enemies) score += PressureValue(pawn.Position, enemy);
  return score;
}

float ScoreNewEffects(const GameState& after, const GameState& before, const Pawn& pawn, base::Name playerId) {
  float score = 0;
  TakeNewEffects(pawn, before, [&](const StatusEffect& effect) {
    if (pawn.PlayerId != playerId) {
      const Player* enemy = after.GetPlayer(pawn.PlayerId);
      if (Controls(effect.Type) && enemy && !enemy->IsEliminated) score += 400;
      return;
    }
    if (Controls(effect.Type)) score -= pawn.IsKing ? 1200 : 400;
    if (effect.Type == StatusEffectType::Shield) score += 300;
    if (effect.Type == StatusEffectType::Invulnerability || effect.Type == StatusEffectType::WinAllDuels) score += 600;
  });
  return score;
}

bool IsKingAtDuelRisk(const TurnResult& result, const GameState& before, const Pawn& king) {
  Whereabouts at(before);
  for (const auto& event : result.Events)
    if (const auto* move = event->As<MoveEvent>()) at.Put(move->PawnId, move->To);
  return at.IsKingAtDuelRisk(king);
}

// Two kingdoms that cover the board would hold everybody for ever, so more crystals than enough are a loss.
float CrystalValue(const Pawn& pawn) {
  constexpr int enough = 3;
  int crystals = pawn.GetEffectValue(StatusEffectType::Cristallisation);
  return Times(std::min(crystals, enough), 200) - Times(std::max(0, crystals - enough), 800);
}

}  // namespace

const EventKinds MatchScore::wanted = EventKinds::Of<MoveEvent, EnergyCollectedEvent>();

float MatchScore::ScoreForHuman(const TurnResult& result, const GameState& before, base::Name humanId,
                                base::Name aiId) {
  const GameState& after = result.NewState;
  return ScoreOwnSide(result, humanId) + ScoreKills(after, before, aiId, 0) + ScorePressure(after, humanId, aiId);
}

float MatchScore::ScoreForAI(const TurnResult& result, const GameState& before, base::Name aiId) {
  const GameState& after = result.NewState;
  float score = ScoreOwnSide(result, aiId);
  for (const Player& enemy : after.Players)
    if (!enemy.IsEliminated && enemy.Id != aiId)
      score += ScoreKills(after, before, enemy.Id, 250) + ScorePressure(after, aiId, enemy.Id);
  for (const Pawn& pawn : after.LivingPawns()) score += ScoreNewEffects(after, before, pawn, aiId);
  const Pawn* king = after.GetKing(aiId);
  if (IsAlive(king) && IsKingAtDuelRisk(result, before, *king)) score -= 50;
  return score;
}

float MatchScore::ScoreOutlook(const GameState& after, base::Name playerId, base::Name enemyId) {
  constexpr float roomWeight = 2, heldKingMalus = 2500, wayMalus = 10;
  const Pawn *king = after.GetKing(playerId), *enemyKing = after.GetKing(enemyId);
  if (!IsAlive(king) || !IsAlive(enemyKing)) return 0;
  float score = roomWeight * KingRoomScore(after, *king) - (king->IsMovementBlocked() ? heldKingMalus : 0);
  for (const Pawn& pawn : after.GetPlayerPawns(playerId))
    if (!pawn.IsKing) score += CrystalValue(pawn) - Times(pawn.Position.DistanceTo(enemyKing->Position), wayMalus);
  return score;
}

}  // namespace core
