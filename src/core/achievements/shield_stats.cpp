// Hits that a shield stopped, credited to whoever gave the shield.
#include <algorithm>

#include "core/achievements/turn_stats.h"

namespace core {
namespace {

struct GivenShield {
  base::Name spellId, giver;
};

// A row applies if either the champion or the spell fits. An empty stat means that only the
// challenge is counted.
constexpr struct {
  std::string_view champion, spellId, stat, challenge;
} savers[] = {
    {"shark", "shield", "shark_saves", "shield_saves"},
    {"lyegaia", "lyegaia_shield", "lye_shields", "flower_saves"},
    {"gobgg", "rock", "", "rock_saves"},
};

// Walks through the events and remembers the newest shield of each pawn, so that a stopped hit can
// be credited to its giver. Events must come in the order in which they happened, or a hit would
// be credited to the wrong shield.
class ShieldWatch {
 public:
  // Shields that were already up before the turn are the starting point. If a pawn has several,
  // the last in its list wins.
  explicit ShieldWatch(TurnStats& turn) : _turn(turn) {
    for (const Pawn& pawn : turn.before.Pawns)
      for (const StatusEffect& effect : pawn.StatusEffects)
        if (effect.Type == StatusEffectType::Shield) _newest[pawn.Id] = {effect.SourceSpellId, effect.SourcePawnId};
  }

  void Take(const TurnEvent& event) {
    if (auto* effect = event.As<StatusEffectAppliedEvent>(); effect && effect->EffectType == StatusEffectType::Shield)
      _newest[effect->TargetPawnId] = {effect->SourceSpellId, effect->SourcePawnId};
    if (auto* damage = event.As<DamageEvent>(); damage && damage->ShieldAbsorbed && !damage->Killed) TakeHit(*damage);
  }

 private:
  // A pawn that was invulnerable before the turn did not need the shield, so its hits are ignored,
  // as are hits from its own side.
  void TakeHit(const DamageEvent& damage) {
    const Pawn* target = _turn.before.FindPawn(damage.TargetPawnId);
    if (target && target->HasEffect(StatusEffectType::Invulnerability)) return;
    const GivenShield* given = _newest.Find(damage.TargetPawnId);
    // The aura is tried only for a pawn with no known shield effect.
    std::optional<GivenShield> shield = given ? *given : AuraAround(target);
    if (!shield || !_turn.AreEnemies(damage.SourcePawnId, damage.TargetPawnId)) return;
    // If the giver has no known owner, the shielded pawn's player gets the credit.
    Credit(*shield, _turn.Owner(shield->giver) ? shield->giver : damage.TargetPawnId);
  }

  // Shield points without an effect come from a flower beside the pawn.
  std::optional<GivenShield> AuraAround(const Pawn* target) const {
    if (!target || target->Shield < 1) return std::nullopt;
    // The flower must be another pawn of the same player, at Silver or above and less than 2 away,
    // all as before the turn. The first that fits is taken.
    for (const Pawn& pawn : _turn.before.GetPlayerPawns(target->PlayerId))
      if (pawn.Id != target->Id && _turn.Base(pawn.Id) == "lyegaia" && pawn.Level >= EvolutionLevel::Silver &&
          pawn.Position.DistanceTo(target->Position) < 2)
        return GivenShield{"lyegaia_shield", pawn.Id};
    return std::nullopt;
  }

  void Credit(const GivenShield& shield, base::Name credited) {
    std::string_view giver = _turn.Base(shield.giver);
    // The first row that fits ends the search, so the order of the table matters: a "shield" given
    // by a gobgg is booked as a shark save.
    for (const auto& saver : savers) {
      if (giver != saver.champion && shield.spellId != saver.spellId) continue;
      if (!saver.stat.empty()) _turn.Inc(credited, saver.stat);
      _turn.Inc(credited, ChampionChallenges::Key(saver.champion, saver.challenge));
      // The count lives in this object, so both hits must be stopped within one turn.
      if (saver.champion == "gobgg" && ++_rocks[shield.giver] >= 2) _turn.Flag(credited, "GOB_ROCK_SAVE_2");
      return;
    }
  }

  TurnStats& _turn;
  base::OrderedMap<GivenShield, base::Name> _newest;  // of each pawn; it stays so after it stopped a hit
  base::OrderedMap<int, base::Name> _rocks;      // hits stopped, by giver
};

}  // namespace

void RecordShields(TurnStats& turn) {
  TurnEvents events = turn.Events();
  // Works on a copy of the event list. Empty entries have to go before the sort, which reads Order
  // from each one.
  std::erase(events, nullptr);
  // Stable, so events with the same Order keep their place in the list.
  std::ranges::stable_sort(events, {}, [](const auto& event) { return event->Order; });
  ShieldWatch watch(turn);
  for (const auto& event : events) watch.Take(*event);
}

}  // namespace core
