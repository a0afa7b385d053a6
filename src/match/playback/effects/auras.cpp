/*
 * Plays auras as timed sequences: visuals and voice on the bearer, a wait, visuals on those
 * affected, then icons, expiries and hits. PlayAuraEffects runs its auras side by side and waits
 * for the slowest, while PlayAllAuraEffects takes one group after the other, with energy thefts
 * before them and the deaths caused by summons after the last summon's group. Delays come from the
 * spell's record, with fallbacks for an unknown spell. ShowAura and ShowOn do the drawing for both
 * paths, through the shared visual spawner.
 */
#include "match/playback/effects/auras.h"

#include "base/log.h"
#include "base/text.h"
#include "content/spells/spell_so.h"
#include "core/rules/spells.h"
#include "match/board/board_renderer.h"
#include "match/board/pawns/board_pawns.h"
#include "match/playback/cues/voices.h"
#include "match/playback/effects/aura_groups.h"
#include "match/playback/effects/energy.h"
#include "match/playback/effects/hits.h"
#include "match/playback/effects/status_effects.h"
#include "match/playback/pawns/deaths.h"
#include "match/playback/resolution_plan.h"
#include "match/playback/spells/visual_spawner.h"
#include "match/playback/turn_phases.h"

namespace match::playback {
namespace {

using namespace core;
using content::SpellPhase, content::SpellSO, engine::Seconds;

void AddOnce(std::vector<Name>& names, Name name) {
  if (std::ranges::find(names, name) == names.end()) names.push_back(name);
}

// The first rule that fits decides, so a cleansing spell ignores its range. Duels and thefts
// measure by Chebyshev distance, which takes in the diagonals: a tile at (1, 1) from the bearer is
// 1 away. MinRange counts in the last rule alone, and a Range of 0 is taken as 1.
bool Reaches(const Spell& spell, Position bearer, Position tile) {
  int range = std::max(spell.Range, 1), distance = bearer.DistanceTo(tile);
  if (spell.CleansesControlEffects) return core::IsInFlowerPattern(bearer, tile);
  if (spell.AdjacentDuel) return bearer.ChebyshevDistance(tile) <= 1;
  if (spell.EnergyStealPerEnemy >= 1) return bearer.ChebyshevDistance(tile) <= range;
  return distance >= spell.MinRange && distance <= range;
}

}  // namespace

// --- auras that change mobility: the change itself shows when the board is drawn anew ---------------------------

Sequence Auras::PlayAuraEffects(std::vector<AuraEffectEvent> auras) {
  constexpr float shortest = 0.3f;
  float untilImpact = 0, untilEnd = 0;
  std::vector<std::pair<Name, Name>> shown;  // spells and their bearers
  for (const AuraEffectEvent& aura : auras) {
    base::LogInfo(base::Format("Aura: {0} affects {1} mobility {2}", aura.SourcePawnId, aura.AffectedPawnId,
                               aura.MobilityChange));
    _needs.voices.VoiceOnAura(aura.SourcePawnId, aura.SpellId);
    const SpellSO* spell = SpellOf(aura.SpellId);
    std::pair bearer{aura.SpellId, aura.SourcePawnId};
    // An aura that affects three pawns comes as three events, but is drawn once around its bearer.
    // The voice is asked before this check, for each event.
    if (!spell || std::ranges::find(shown, bearer) != shown.end()) continue;
    shown.push_back(bearer);
    untilImpact = std::max(untilImpact, spell->auraVFXDelay);
    untilEnd = std::max(untilEnd, spell->auraEffectDelay);
    ShowAura(spell, aura.SourcePawnId);
  }
  // The auras run together, so the longest delay serves them all: with 0.4 and 0.7 the impacts
  // show after 0.7 seconds.
  if (_stage.board() && untilImpact > 0) co_await Seconds(untilImpact);
  for (const AuraEffectEvent& aura : auras)
    for (SpellPhase phase : {SpellPhase::Impact, SpellPhase::EffectApply})
      ShowOn(SpellOf(aura.SpellId), phase, aura.AffectedPawnId);
  co_await Seconds(_stage.board() && untilEnd > 0 ? untilEnd : shortest);
}

// --- everything else, in the order in which it happened ---------------------------------------------------------

Sequence Auras::PlayAllAuraEffects(TurnEvents ordered, std::vector<DeathEvent> allDeaths) {
  // Keys run on from thefts to groups: with two thefts these take 1000000 and 1000001, and the
  // first group 1000002. The thefts are counted as EnergyThefts groups them, not by single events,
  // so both loops must keep to the order of those lists.
  int key = AuraChipKeyBase;
  std::vector<int> thefts(EnergyThefts(ordered).size());
  for (int& theft : thefts) theft = key++;
  if (!thefts.empty()) _needs.plan.FeedSpells(thefts);
  co_await PlayEnergySteals(EventsOf<EnergyStealEvent>(ordered));  // first: what is stolen sharpens daggers
  std::vector<AuraGroup> groups = AuraGroups(ordered);
  // Counted beforehand so that the deaths can follow the last summon's group, even when groups of
  // passive spells come after it.
  auto summonsLeft = std::ranges::count_if(groups, &AuraGroup::isOfSummon);
  for (const AuraGroup& group : groups) {
    if (_stage.isCancelled) co_return;
    _needs.plan.FeedSpells({key++});
    _needs.voices.VoiceOnAura(group.pawnId, group.spellId);
    co_await PlayAuraGroup({SpellOf(group.spellId), group.pawnId, group.effects, group.damage, group.expiries});
    if (group.isOfSummon && --summonsLeft == 0) co_await PlayDeathsBySummons(ordered, allDeaths);
  }
}

Sequence Auras::PlayDeathsBySummons(TurnEvents ordered, std::vector<DeathEvent> allDeaths) {
  std::vector<DeathEvent> killed;
  for (Name pawnId : SummonAuraKills(ordered)) {
    const DeathEvent* told = _stage.turn.deaths.Find(pawnId);  // not of who came back to life in this turn
    // A pawn that is not in that list still gets a death event, with just its id filled in.
    killed.push_back(told ? *told : DeathEvent{.PawnId = pawnId});
  }
  co_await _needs.deaths.PlayDeathEvents(killed);
  // Cascade deaths wait until those killed by the summons themselves have been played.
  co_await _needs.deaths.PlayDeathEvents(AuraCascadeDeaths(ordered, allDeaths));
}

Sequence Auras::PlayEnergySteals(std::vector<EnergyStealEvent> steals) {
  // The feedbacks run on their own and are not awaited. Each spends 3 seconds before its numbers
  // appear, and the number over the victim then rises for 1.5.
  constexpr float untilTextsFlew = 5;
  base::OrderedMap<int, Name> loot;  // in one number for each thief: several would cover each other
  for (const EnergyStealEvent& steal : steals) loot[steal.SourcePawnId] += steal.Amount;
  for (const EnergyStealEvent& steal : steals) {
    _needs.voices.VoiceOnAura(steal.SourcePawnId, steal.SpellId);
    // The first theft of a thief carries the whole sum and the later ones 0, which shows no gain:
    // thefts of 2 and 3 give one number of 5.
    _stage.Start(_needs.energy.PlayEnergyStealFeedback(steal, std::exchange(loot[steal.SourcePawnId], 0)));
  }
  if (!steals.empty()) co_await Seconds(untilTextsFlew);
}

Sequence Auras::PlayAuraGroup(Action aura) {
  constexpr float usualVisualDelay = 0.5f, usualEffectDelay = 0.8f, usualIdleTime = 2, afterwards = 0.3f;
  const SpellSO* spell = aura.spell;
  float effectDelay = spell ? spell->auraEffectDelay : usualEffectDelay,
        expireDelay = spell ? spell->effectExpireDelay : 0;
  if (spell && spell->IsPassive) ShowAura(spell, aura.bearerId);

  // An aura that caught nobody is still seen for a moment, then its group ends here.
  if (aura.effects.empty() && aura.damage.empty() && aura.expiries.empty()) {
    float idle = spell ? spell->auraNoTargetDuration : usualIdleTime;
    if (idle > 0) co_await Seconds(idle);
    co_return;
  }
  if (float delay = spell ? spell->auraVFXDelay : usualVisualDelay; delay > 0) co_await Seconds(delay);

  // A pawn that got an effect and was also hit gets the visual once.
  std::vector<Name> targets;
  for (const auto& effect : aura.effects) AddOnce(targets, effect.TargetPawnId);
  for (const auto& hit : aura.damage) AddOnce(targets, hit.TargetPawnId);
  for (const auto& expired : aura.expiries) AddOnce(targets, expired.TargetPawnId);
  for (Name target : targets) ShowOn(spell, SpellPhase::EffectApply, target);

  if (!aura.effects.empty()) _stage.Start(_needs.effects.ApplyStatusEffectIconsAfterDelay(aura.effects, effectDelay));
  for (const auto& expired : aura.expiries) _stage.Start(_needs.effects.RunDelayedEffectExpire(expired, expireDelay));
  // Expiries without new effects wait for their own delay alone; with both, the longer one counts.
  // With an effect delay of 0.8 and an expire delay of 0.5, expiries alone pause 0.5 seconds, and
  // effects with expiries 0.8. Damage alone waits for the effect delay.
  float pause = aura.effects.empty() && !aura.expiries.empty() ? expireDelay : effectDelay;
  if (!aura.expiries.empty()) pause = std::max(pause, expireDelay);
  if (pause > 0) co_await Seconds(pause);

  for (const DamageEvent& damage : aura.damage) {
    // An absorbed hit shows the shield even if it is also marked as a kill. A hit that is neither
    // shows nothing here.
    if (damage.ShieldAbsorbed) _needs.hits.PlayShieldHit(damage.TargetPawnId);
    else if (damage.Killed) _needs.hits.ShowDead(damage.TargetPawnId);
  }
  co_await Seconds(afterwards);
}

// --- what is seen of it -----------------------------------------------------------------------------------------

void Auras::ShowAura(const SpellSO* spell, Name bearerId) {
  // Both callers have checked that there is a spell, and the loop below relies on it. The visual
  // on the bearer comes first, as it needs neither the state nor visuals for the tiles around.
  ShowOn(spell, SpellPhase::Cast, bearerId);
  std::optional<Position> tile = _stage.TileOf(bearerId);
  const GameState* state = _stage.StateBefore();
  if (!tile || !state || VisualsOf(spell, SpellPhase::ImpactAround).empty()) return;
  FacingDirection facing = _stage.board()->pawns().GetPawnFacing(bearerId);
  for (Position around : GetPassiveAuraTiles(spell->ToSpellModel(), *tile))
    if (state->IsValidPosition(around)) _needs.visuals.Show(spell, SpellPhase::ImpactAround, around, facing);
}

void Auras::ShowOn(const SpellSO* spell, SpellPhase phase, Name pawnId) {
  if (auto tile = _stage.TileOf(pawnId))
    _needs.visuals.Show(spell, phase, *tile, _stage.board()->pawns().GetPawnFacing(pawnId));
}

std::vector<Position> GetPassiveAuraTiles(const Spell& spell, Position bearer) {
  // The square searched goes at least 3 tiles each way, because the flower pattern does not depend
  // on Range. A Range of 1 thus tests 48 tiles around the bearer, and Reaches picks from them.
  int farthest = std::max(spell.Range, 3);
  std::vector<Position> tiles;
  for (int dx = -farthest; dx <= farthest; ++dx)
    for (int dy = -farthest; dy <= farthest; ++dy)
      if (Position tile = bearer + Position{dx, dy}; tile != bearer && Reaches(spell, bearer, tile))
        tiles.push_back(tile);
  return tiles;
}

}  // namespace match::playback
