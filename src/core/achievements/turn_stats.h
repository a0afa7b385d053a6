#pragma once
// One turn as the counting rules see it, and where they write. Each family of rules has a file of its own.

#include "core/achievements/achievement_turn_analyzer.h"
#include "core/achievements/champion_challenges.h"
#include "core/model/events_of.h"
#include "core/report/match_report.h"

namespace core {

class TurnStats {
 public:
  TurnStats(const GameState& pre, const TurnResult& result, AchievementTurnAnalyzer::Tallies& tallies);

  const GameState &before, &after;
  std::vector<base::Name> players;
  std::vector<MatchMoment> deaths;  // with or without a killer

  template <class Event>
  EventsOf<Event> All() const {
    return EventsOf<Event>(_events);
  }
  const TurnEvents& Events() const { return _events; }

  // --- who is who; answers are empty where nothing is known ---
  const Pawn* Find(base::Name pawnId) const;  // as it was before the turn, or else after it
  base::Name Owner(base::Name pawnId) const;
  std::string_view Base(base::Name pawnId) const;      // its champion, or "kyria_dog", "king", ...
  std::string_view Champion(base::Name pawnId) const;  // that gets the credit
  bool IsKing(base::Name pawnId) const;
  bool IsShadow(base::Name pawnId) const;
  bool AreEnemies(base::Name a, base::Name b) const;               // not so where an owner is unknown
  bool HadEffect(base::Name pawnId, StatusEffectType type) const;  // before the turn
  bool HasOrHadEffect(base::Name pawnId, StatusEffectType type) const;
  static const Pawn* KingOf(const GameState& state, base::Name playerId);  // the living one, or else any
  static bool IsStun(StatusEffectType type);                               // holds a pawn without freezing it
  static int Highest(const Pawn& pawn, StatusEffectType type);             // value of its effects of a type

  base::Name VictimPlayer(const MatchMoment& death) const {
    return death.TargetPlayerId ? *death.TargetPlayerId : Owner(death.TargetId);
  }
  base::Name KillerPlayer(const MatchMoment& death) const {
    return death.ActorPlayerId ? *death.ActorPlayerId : Owner(death.ActorId);
  }
  static bool IsKill(const MatchMoment& death) { return death.Kind == MatchMomentKind::Kill && death.ActorId; }
  static bool IsDuel(const MatchMoment& death) { return death.Detail == "duel" || death.Detail == "duel_forced"; }

  // --- who did it to whom: different targets of each pawn, in the order of the events ---
  using Targets = base::OrderedMap<base::OrderedSet<base::Name>, base::Name>;
  template <class Event, class Test>
  Targets Enemies(base::Name Event::*source, Test test) const {
    Targets targets;
    for (const Event& event : All<Event>())
      if (AreEnemies(event.*source, event.TargetPawnId) && test(event)) targets[event.*source].Add(event.TargetPawnId);
    return targets;
  }
  Targets HookedEnemies() const;
  base::OrderedMap<base::Name, base::Name> Hookers() const;  // of each hooked enemy, the first one
  static bool IsHook(base::Name spellId) { return spellId == "hook" || spellId == "hook_gold"; }

  // --- counting, on the tally of the pawn's player; nothing happens for a pawn that belongs to nobody ---
  AchievementTally& Of(base::Name playerId) { return AchievementTurnAnalyzer::TallyFor(_tallies, playerId); }
  void Inc(base::Name pawnId, std::string_view stat, std::int64_t by = 1);
  void Flag(base::Name pawnId, std::string_view achievementId);
  void Challenge(base::Name pawnId, std::string_view stat, std::int64_t by = 1);  // of its champion
  // Counts up over the whole match and tells how far that got.
  std::int64_t InMatch(base::Name pawnId, std::string_view counter, std::int64_t by = 1);

 private:
  const TurnEvents& _events;
  AchievementTurnAnalyzer::Tallies& _tallies;
};

// In the order in which they run.
void RecordDeaths(TurnStats& turn);
void RecordExplosions(TurnStats& turn);
void RecordDuels(TurnStats& turn);
void RecordStatusEffects(TurnStats& turn);
void RecordSpells(TurnStats& turn);
void RecordMoves(TurnStats& turn);
void RecordEconomy(TurnStats& turn);
void RecordShields(TurnStats& turn);

}  // namespace core
