/*
 * Works out which phases a turn will have and which spell chips go with them, and passes both on
 * to the feed. BuildResolutionPlan has to come first: it fills the chip lists and the planned
 * phases, and AnnouncePhase stays silent about a phase it doesn't find there. The plan is built
 * even if the stage's settings don't announce the resolution; these hold back the events alone.
 */
#include "match/playback/resolution_plan.h"

#include "content/catalogues.h"
#include "match/playback/effects/aura_groups.h"
#include "match/playback/spells/simultaneous_group.h"
#include "match/playback/turn_phases.h"

namespace match::playback {
namespace {

using namespace core;
using Chips = std::vector<ResolutionSpellChip>;

// A null spell gets no chip, so callers can pass on a lookup as it is.
void AddChip(Chips& chips, const content::SpellSO* spell, Name casterId, int key) {
  if (spell) chips.push_back({spell, casterId, key});
}

Chips SpellChipsOf(const TurnEvents& spells) {
  const content::PawnDatabase& pawns = content::Get().pawns;
  Chips chips;
  for (const auto& event : spells) {
    const auto* cast = event->As<SpellCastEvent>();
    if (cast && (!IsGrouped(*cast) || cast->IsSimultaneousMovementPhase))  // which is told a second time as it strikes
      AddChip(chips, pawns.GetSpellSOById(cast->SpellId), cast->CasterId, cast->Order);
    if (const auto* impact = event->As<SpellImpactEvent>())
      AddChip(chips, pawns.GetSpellSOById(impact->SpellId), impact->CasterId, impact->Order);
  }
  return chips;
}

// Auras without a chip take their keys, too.
Chips AuraChipsOf(const TurnEvents& ordered) {
  Chips chips;
  // Thefts are numbered before the other auras. If the second of three groups has no spell, the
  // chips get the base and the base + 2.
  int key = AuraChipKeyBase;
  for (const auto& groups : {EnergyThefts(ordered), AuraGroups(ordered)})
    for (const AuraGroup& group : groups)
      AddChip(chips, content::Get().pawns.GetSpellSOById(group.spellId), group.pawnId, key++);
  return chips;
}

}  // namespace

void ResolutionPlan::BuildResolutionPlan(const TurnPhases& phases) {
  _preDuelChips = SpellChipsOf(phases.preDuelSpells);
  _postDuelChips = SpellChipsOf(phases.postDuelSpells);
  _auraChips = AuraChipsOf(phases.ordered);
  // Wider than the chips: the phase can be planned with an empty chip list.
  bool hasAuras = !_auraChips.empty() || !phases.mobilityAuras.empty() || HasEvent<EnergyStealEvent>(phases.ordered) ||
                  !phases.predatorMarkDeaths.empty() || !phases.predatorMarkBlocked.empty();

  // Must stand in the order of AllPhases, as the index picks the name: has[3], the first duels,
  // gives "duel1". The assertion below compares only the lengths.
  const bool has[] = {
      !phases.moves.empty(),    !phases.evolutions.empty(), !_preDuelChips.empty(), !phases.duels1.empty(),
      !_postDuelChips.empty(),  !phases.revivals.empty(),   !phases.duels2.empty(), hasAuras,
      !phases.collected.empty()};
  static_assert(std::size(has) == ResolutionPhaseFeed::AllPhases.size());
  _plannedPhases.clear();
  for (std::size_t i = 0; i < std::size(has); ++i)
    if (has[i]) _plannedPhases.push_back(ResolutionPhaseFeed::AllPhases[i]);
  if (_stage.settings.AnnouncesResolution) ResolutionPhaseFeed::RaisePlan(_plannedPhases);
}

const ResolutionPlan::Chips& ResolutionPlan::ChipsOf(std::string_view phase) const {
  // Static, because the caller gets a reference that has to outlive this call.
  static const Chips none;
  return phase == "spells_pre"    ? _preDuelChips
         : phase == "spells_post" ? _postDuelChips
         : phase == "auras"       ? _auraChips
                                  : none;
}

void ResolutionPlan::AnnouncePhase(std::string_view phase) const {
  if (_stage.settings.AnnouncesResolution && std::ranges::find(_plannedPhases, phase) != _plannedPhases.end())
    ResolutionPhaseFeed::RaisePhase(phase, ChipsOf(phase));
}

void ResolutionPlan::FeedSpells(const std::vector<int>& keys) const {
  if (_stage.settings.AnnouncesResolution) ResolutionPhaseFeed::RaiseSpells(keys);
}

}  // namespace match::playback
