/*
 * Compares the state after a resolved turn with the states before it and reads the turn's events,
 * then adds up what speaks for and against the computer's side. ScoreResult builds a JudgedTurn
 * for each call, whose terms share the running sum _score. Kill points are gathered apart in
 * _kills, since whether they count depends on the fate of the own king. Methods that use a king
 * without testing him, such as AddSummonsNearKing and AddKingSafety, rely on Judge to call them
 * only while he lives.
 */
#include "core/ai/puzzle_score.h"

#include "core/ai/judging.h"
#include "core/ai/king_safety.h"
#include "core/ai/pawn_options.h"
#include "core/model/spell.h"
#include "core/model/turn_events.h"
#include "core/rules/spell_executor.h"

namespace core {
namespace {

// Share of a delayed hit's worth that is left when the target can still get away: 200 instead of
// 800 for a king, 50 instead of 200 for another pawn.
constexpr float DodgeableDelayedHitFactor = 0.25f;

float Times(int count, float value) { return static_cast<float>(count) * value; }

// One turn being judged. The terms stand in the order in which they are added.
class JudgedTurn {
 public:
  // Members are set up in the order of their declaration, so _after, _ai and _human have to stay
  // declared above the kings that are looked up through them. A king may be null.
  JudgedTurn(const TurnResult& result, const GameState& before, const GameState& baseline, const PuzzleAIConfig& config,
             const PuzzleAISettings& settings, base::Name ai)
      : _result(result),
        _after(result.NewState),
        _before(before),
        _baseline(baseline),
        _config(config),
        _settings(settings),
        _ai(ai),
        _human(config.humanPlayerId),
        _king(_after.GetKing(_ai)),
        _humanKing(_after.GetKing(_human)) {}

  // Good for one call, as the sums are not reset. The win rules must come before AddKingOutcome,
  // which reads the _kills they gathered.
  float Judge() {
    if (IsAlive(_king)) _score += Times(_king->Health, 100);
    for (const PuzzleWinRuleData& rule : _config.winConditions) AddWinRule(rule.Condition);
    _score += Times(CountLiving(_ai), 50);
    AddKingOutcome();
    for (const Pawn& pawn : _after.GetPlayerPawns(_ai)) _score += LevelValue(pawn);
    AddNewEffectsOnHuman();
    AddNewEffectsOnOwn();
    AddDelayedSpells();
    AddSummonContacts();
    if (IsAlive(_humanKing)) {
      AddSummonsNearKing();
      AddReachOfKing();
    }
    AddPressure();
    if (IsAlive(_king)) AddKingSafety();
    AddMisses();
    return _score;
  }

 private:
  static bool IsAlive(const Pawn* pawn) { return pawn && pawn->IsAlive; }

  int CountLiving(base::Name playerId, bool kingsToo = true) const {
    int count = 0;
    for (const Pawn& pawn : _after.GetPlayerPawns(playerId)) count += kingsToo || !pawn.IsKing;
    return count;
  }
  static int CountDead(const GameState& state, base::Name playerId, bool kingsToo = true) {
    int count = 0;
    for (const Pawn& pawn : state.Pawns)
      count += !pawn.IsAlive && pawn.PlayerId == playerId && (kingsToo || !pawn.IsKing);
    return count;
  }

  template <class Event, class Take>
  void ForEachEvent(Take take) const {
    for (const auto& event : _result.Events)
      if (const Event* wanted = event->template As<Event>()) take(*wanted);
  }

  // --- what the puzzle is about ---

  void AddWinRule(PuzzleWinConditionType condition) {
    // The conditions are the human's goals, so the terms reward what stands in their way: where he
    // must kill the king, a living own king earns 5000; where he must survive, his dead king does.
    switch (condition) {
      case PuzzleWinConditionType::KillEnemyKing:
        if (IsAlive(_king)) _score += 5000;
        AddKills();
        break;
      case PuzzleWinConditionType::SurviveNTurns:
        if (_humanKing && !_humanKing->IsAlive) _score += 5000;
        _score -= Times(CountLiving(_human), 500);
        break;
      case PuzzleWinConditionType::DontLoseAnyPawn:
        // Only deaths since the baseline count: one dead human pawn there and two now give 3000.
        _kills += Times(CountDead(_after, _human) - CountDead(_baseline, _human), 3000);
        break;
      case PuzzleWinConditionType::KillAllEnemyChampions:
        _score += Times(CountLiving(_ai, false), 2000);
        _score -= Times(CountDead(_after, _ai, false), 1500);
        break;
      case PuzzleWinConditionType::CollectNOrbs: AddOrbs(); break;
      case PuzzleWinConditionType::ReachTileWithPawn: break;
    }
  }

  void AddKills() {
    for (const Pawn& pawn : _after.Pawns) {
      if (pawn.IsAlive || pawn.IsKing || pawn.PlayerId != _human) continue;
      const Pawn* victim = _baseline.FindPawn(pawn.Id);
      // A pawn that was already dead in the baseline, or isn't in it, earns nothing. A victim
      // whose level has the number 2 gives 500 + 300 = 800, or 1050 when the human king is dead
      // too.
      if (IsAlive(victim)) _kills += (IsAlive(_humanKing) ? 500 : 750) + Times(static_cast<int>(victim->Level), 150);
    }
    if (CountLiving(_human, false) == 0) _kills += 3000;
  }

  void AddOrbs() {
    const Player* player = _after.GetPlayer(_human);
    _score -= Times(player ? player->TotalOrbsCollected : 0, 1000);
    for (const Pawn& pawn : _after.GetPlayerPawns(_ai))
      if (HasPickup(_after, pawn.Position) || PaysEnergy(_after, pawn.Position)) _score += 800;
    _score -= Times(CountLiving(_human), 300);
  }

  void AddKingOutcome() {
    // Both kings dead still give 8000 + 15000 - 10000 = 13000 plus the order of death, not far
    // below the 15000 for killing the human king and living; _kills count only in the second case.
    if (_humanKing && !_humanKing->IsAlive) _score += 8000 + (IsAlive(_king) ? 7000 : 15000);
    if (IsAlive(_king)) _score += _kills + Times(CountDead(_after, _human), 200);
    else _score += -10000 + (_king ? Times(OrderOfDeath(*_king), 1) : 0);
  }

  // Dying later in the turn is better.
  int OrderOfDeath(const Pawn& pawn) const {
    for (const auto& event : _result.Events) {
      const auto* death = event->As<DeathEvent>();
      const auto* duel = event->As<DuelEvent>();
      if ((death && death->PawnId == pawn.Id) || (duel && DiesIn(*duel, pawn.Id))) return event->Order;
    }
    return 0;
  }
  static bool DiesIn(const DuelEvent& duel, base::Name pawnId) {
    // Without a list of participants, whoever of the two isn't the winner has died, so a WinnerId
    // that names neither means that both did.
    if (!duel.Participants) return (duel.Pawn1Id == pawnId || duel.Pawn2Id == pawnId) && duel.WinnerId != pawnId;
    return std::ranges::any_of(*duel.Participants, [pawnId](const DuelParticipant& participant) {
      return participant.PawnId == pawnId && participant.Died;
    });
  }

  // --- effects that the turn brought ---

  float ImmobilizeValue(const Pawn& pawn) const {
    if (!_settings.ImmobilizeByTarget) return 500;
    // An escape dash leaves 40 percent, so a king who has one is worth 320 instead of 800.
    float value = pawn.IsSummon ? _settings.SummonImmobilizeValue : pawn.IsKing ? 800 : 400;
    return pawn.HasEscapeDash() ? value * 0.4f : value;
  }
  bool IsPredatorMarkLethal(const StatusEffect& mark, const Pawn& marked) const {
    return !marked.HasEffect(StatusEffectType::Invulnerability) && _after.FindLivingPawn(mark.SourcePawnId);
  }

  void AddNewEffectsOnHuman() {
    for (const Pawn& pawn : _after.GetPlayerPawns(_human))
      TakeNewEffects(pawn, _before, [&](const StatusEffect& effect) {
        if (effect.Type == StatusEffectType::Silence) _score += 400;
        if (BlocksMovement(effect.Type)) _score += ImmobilizeValue(pawn);
        if (effect.Type == StatusEffectType::PredatorMark && IsPredatorMarkLethal(effect, pawn))
          _score += pawn.IsKing ? 2500 : 450;
      });
  }

  void AddNewEffectsOnOwn() {
    for (const Pawn& pawn : _after.GetPlayerPawns(_ai))
      TakeNewEffects(pawn, _before, [&](const StatusEffect& effect) {
        using enum StatusEffectType;
        if (BlocksMovement(effect.Type)) {
          bool isPinned = pawn.IsKing && _settings.PinnedKingInReachDoubled && KingInEnemyReachNextTurn(_after, pawn);
          _score -= !pawn.IsKing ? 40 : isPinned ? 2400 : 1200;
        }
        if (effect.Type == Invulnerability || effect.Type == WinAllDuels) _score += 600;
        if (effect.Type == PredatorMark && IsPredatorMarkLethal(effect, pawn)) _score -= pawn.IsKing ? 2500 : 450;
        if (effect.Type == Shield) _score += 300;
        if (effect.Type == Silence) _score -= pawn.IsKing ? 900 : 30;
      });
  }

  // --- spells on their way, and summons ---

  void AddDelayedSpells() {
    for (const PendingDelayedSpell& pending : _after.PendingDelayedSpells) {
      const Pawn* caster = _after.FindPawn(pending.CasterId);
      // FindPawn also yields a dead caster, so a spell already under way keeps its worth after he
      // fell.
      const Spell* spell = caster && caster->PlayerId == _ai ? caster->Spells.Find(pending.SpellId) : nullptr;
      if (!spell) continue;
      Tiles tiles = SpellExecutor::GetAffectedTiles(*spell, pending.CasterPosition, pending.TargetPosition);
      for (const Pawn& pawn : _after.LivingPawns()) {
        if (!_after.AreEnemies(pawn.PlayerId, _ai) || std::ranges::find(tiles, pawn.Position) == tiles.end()) continue;
        // A hit counts as sure only with at most one turn left and a target that can neither walk
        // nor dash away. With DelayedSpellDodge off, each hit counts in full.
        bool isCaught = pending.TurnsRemaining <= 1 && pawn.IsMovementBlocked() && !pawn.HasEscapeDash();
        float share = isCaught || !_settings.DelayedSpellDodge ? 1 : DodgeableDelayedHitFactor;
        _score += (pawn.IsKing ? 800 : 200) * share;
      }
      if (!IsAlive(_humanKing)) continue;
      int distance = NearestDistance(_humanKing->Position, tiles);
      if (distance >= 1 && distance <= 3) _score += Times(4 - distance, 150);
    }
  }

  // The aura of the kind of summon that the pawn is, by its owner's spell.
  static SummonAuraType AuraOf(const Pawn& summon, const Pawn& owner) {
    std::string_view id = summon.Id.Text();
    // The id is read as the player's id, one separating character and the kind, so after a player
    // id of two characters the kind starts at index 3. The size is tested first because substr
    // throws when it starts beyond the end.
    std::size_t prefix = summon.PlayerId.Text().size() + 1;
    for (const Spell& spell : owner.Spells)
      if (spell.SummonPawnId && id.size() >= prefix && id.substr(prefix) == spell.SummonPawnId->Text())
        return spell.SummonAuraType;
    return SummonAuraType::None;
  }

  void AddSummonContacts() {
    ForEachEvent<MoveEvent>([&](const MoveEvent& move) {
      // Looked up before the turn, so a summon called during this turn has no contacts yet. Each
      // of its moves is judged by where that move ends.
      const Pawn* summon = _before.FindPawn(move.PawnId);
      const Pawn* owner =
          summon && summon->IsSummon && summon->PlayerId == _ai ? _before.FindPawn(summon->SummonOwnerPawnId) : nullptr;
      SummonAuraType aura = owner ? AuraOf(*summon, *owner) : SummonAuraType::None;
      if (aura == SummonAuraType::None) return;
      float share = _after.FindLivingPawn(owner->Id) ? 1 : 0.4f;
      for (const Pawn& pawn : _before.LivingPawns()) {
        // Enemies are taken where they stood before the turn, and only the eight tiles around the
        // summon touch. A Kill aura beside a king earns 2000, or 800 when the summon's owner is
        // dead after the turn.
        if (_before.AreAllies(pawn.PlayerId, _ai) || pawn.Position.ChebyshevDistance(move.To) != 1) continue;
        if (aura == SummonAuraType::Paralyze) _score += share * (pawn.IsKing ? 800 : 300);
        if (aura == SummonAuraType::Kill) _score += share * (pawn.IsKing ? 2000 : 600);
      }
    });
  }

  // Where summons were called to, by their kind, and where those that moved went, by their id.
  std::vector<std::pair<base::Name, Position>> SummonDestinations() const {
    std::vector<std::pair<base::Name, Position>> destinations;
    auto put = [&](base::Name key, Position tile) {
      auto known = std::ranges::find(destinations, key, &std::pair<base::Name, Position>::first);
      if (known == destinations.end()) destinations.push_back({key, tile});
      else known->second = tile;
    };
    for (const auto& event : _result.Events) {
      if (const auto* cast = event->As<SpellCastEvent>()) {
        const Spell* spell = FindOwnSpell(*cast);
        if (spell && spell->Type == SpellType::Summon && spell->SummonPawnId.value_or(base::Name()))
          put(*spell->SummonPawnId, cast->TargetPosition);
      } else if (const auto* move = event->As<MoveEvent>()) {
        const Pawn* pawn = _after.FindPawn(move->PawnId);
        if (pawn && pawn->IsSummon && pawn->PlayerId == _ai) put(pawn->Id, move->To);
      }
    }
    return destinations;
  }
  const Spell* FindOwnSpell(const SpellCastEvent& cast) const {
    const Pawn* caster = _before.FindPawn(cast.CasterId);
    return caster && caster->PlayerId == _ai ? caster->FindAvailableSpellById(cast.SpellId) : nullptr;
  }

  void AddSummonsNearKing() {
    for (auto [key, tile] : SummonDestinations()) {
      int distance = tile.DistanceTo(_humanKing->Position);
      if (distance > 4) continue;
      _score += Times(5 - distance, 50);
      // The key of a cast is a kind and not an id; where no pawn is found by it, the points for
      // distance stay and those for a charge are skipped.
      const Pawn* summon = _after.FindPawn(key);
      if (!summon) summon = _before.FindPawn(key);
      const Pawn* owner = summon ? _after.FindPawn(summon->SummonOwnerPawnId) : nullptr;
      if (!owner) continue;
      auto charge = std::ranges::find_if(owner->Spells, &Spell::IsSummonCharge);
      if (charge != owner->Spells.end() &&
          (charge->SummonChargeMobility <= 0 || charge->SummonChargeMobility >= distance))
        _score += 150;
    }
  }

  // --- where everybody stands ---

  void AddReachOfKing() {
    for (const Pawn& pawn : _after.GetPlayerPawns(_ai)) {
      int mobility = pawn.IsKing ? 0 : pawn.EffectiveMobility(),
          distance = pawn.Position.DistanceTo(_humanKing->Position);
      if (mobility >= 1 && distance <= mobility) _score += 80 + Times(mobility - distance, 20);
    }
  }

  void AddPressure() {
    for (const Pawn& pawn : _after.GetPlayerPawns(_ai))
      if (!pawn.IsKing)
        for (const Pawn& enemy : _after.GetPlayerPawns(_human)) _score += PressureValue(pawn.Position, enemy.Position);
  }

  bool IsKingAtDuelRisk() const {
    Whereabouts at(_before);
    ForEachEvent<MoveEvent>([&](const MoveEvent& move) { at.Put(move.PawnId, move.To); });
    // The risk is tested twice, after the moves and again with the dashed casters on their new
    // tiles, since a king can be at risk at one of these moments and not at the other.
    if (at.IsKingAtDuelRisk(*_king)) return true;
    ForEachEvent<SpellCastEvent>([&](const SpellCastEvent& cast) {
      if (cast.DashFromPosition) at.Put(cast.CasterId, cast.CasterPosition);
    });
    return at.IsKingAtDuelRisk(*_king);
  }

  void AddKingSafety() {
    if (IsKingAtDuelRisk()) _score -= 50;
    for (const Pawn& enemy : _after.GetPlayerPawns(_human)) {
      // Only enemies that would at least tie the duel and can reach the king count. With mobility
      // 5 at distance 2 one costs 15 + 3 * 2 = 21; the cap of 5 spare tiles limits it to 25.
      int mobility = enemy.EffectiveMobility(), distance = enemy.Position.DistanceTo(_king->Position);
      if (enemy.DuelScore >= _king->DuelScore && mobility > 0 && distance <= mobility)
        _score -= 15 + Times(std::min(5, mobility - distance), 2);
    }
    if (_settings.KingRoomTerm) _score += KingRoomScore(_after, *_king);
    _score += PullThreatScore(_after, *_king);
  }

  void AddMisses() {
    ForEachEvent<SpellCastEvent>([&](const SpellCastEvent& cast) {
      const Spell* spell = FindOwnSpell(cast);
      bool strikes = spell && (spell->Type == SpellType::Damage || spell->Type == SpellType::Control ||
                               spell->Type == SpellType::Displacement);
      if (!strikes) return;
      Tiles tiles = cast.AffectedTiles;
      if (tiles.empty()) tiles = SpellExecutor::GetAffectedTiles(*spell, cast.CasterPosition, cast.TargetPosition);
      // One point per tile between the struck tiles and the nearest enemy, where he stood before
      // the turn; a hit costs nothing. The start value survives only without a living enemy, and
      // then nothing is taken off.
      int missedBy = INT32_MAX;
      for (const Pawn& pawn : _before.LivingPawns())
        if (!_before.AreAllies(pawn.PlayerId, _ai))
          missedBy = std::min(missedBy, NearestDistance(pawn.Position, tiles));
      if (missedBy < INT32_MAX) _score -= Times(missedBy, 1);
    });
  }

  const TurnResult& _result;
  const GameState &_after, &_before, &_baseline;
  const PuzzleAIConfig& _config;
  const PuzzleAISettings& _settings;
  base::Name _ai, _human;
  const Pawn *_king, *_humanKing;
  float _score = 0;
  float _kills = 0;  // count only while the own king lives
};

}  // namespace

// A term that reads another kind of event needs it added here, because a resolver set up from this
// list need not report it and the term would find nothing.
const EventKinds PuzzleScore::wanted = EventKinds::Of<MoveEvent, DuelEvent, DeathEvent, SpellCastEvent>();

float PuzzleScore::ScoreResult(const TurnResult& result, const GameState& before, base::Name aiPlayerId,
                               const GameState* killBaseline) const {
  // The baseline serves the kills alone; new effects, contacts and misses are measured against the
  // state before this turn.
  return JudgedTurn(result, before, killBaseline ? *killBaseline : before, _config, _settings, aiPlayerId).Judge();
}

}  // namespace core
