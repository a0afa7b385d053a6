// Goes through random turns and names what the history leaves out, tells twice, or tells in words that no player reads.

#include <doctest/doctest.h>

#include "base/containers.h"
#include "content/catalogues.h"
#include "core/model/events_of.h"
#include "match/hud/resolution/history_phases.h"
#include "match/orchestration/history/turn_history_manager.h"
#include "match/random_plans.h"
#include "ui/loc/loc.h"

using namespace core;
using namespace match;

namespace {

using Tally = base::OrderedMap<int, Name>;

// Whoever stood there or came, and stands no more.
Tally Deaths(const TurnHistoryEntry& turn) {
  // Counts arrivals minus survivors. A pawn that stood there, died, came back and died again has 1
  // + 1 - 0 = 2 deaths; one that just lived on has 1 - 1 = 0 and stays in the tally, so a line
  // that tells its death is noticed.
  Tally deaths;
  for (const Pawn& pawn : turn.PreState.LivingPawns()) ++deaths[pawn.Id];
  for (const SummonEvent& summon : EventsOf<SummonEvent>(turn.Result.Events)) ++deaths[summon.SummonPawnId];
  for (const ResurrectEvent& revival : EventsOf<ResurrectEvent>(turn.Result.Events)) ++deaths[revival.RevivedPawnId];
  // A pawn that lives at the end without having stood there or come by an event drops to -1, and
  // the test then reports it as told too often.
  for (const Pawn& pawn : turn.Result.NewState.LivingPawns()) --deaths[pawn.Id];
  return deaths;
}

// Counts pushes and swaps together, as the lines call both "moved". Of a swap only the target
// counts, not the caster.
Tally Displacements(const TurnHistoryEntry& turn) {
  Tally moved;
  for (const DisplacementEvent& push : EventsOf<DisplacementEvent>(turn.Result.Events)) ++moved[push.TargetPawnId];
  for (const SwapEvent& swap : EventsOf<SwapEvent>(turn.Result.Events)) ++moved[swap.TargetPawnId];
  return moved;
}

// What casts at once do is told after a second event for each.
Tally Casts(const TurnHistoryEntry& turn) {
  Tally casts;
  for (const SpellCastEvent& cast : EventsOf<SpellCastEvent>(turn.Result.Events))
    if (!cast.SimultaneousGroupId || cast.IsSimultaneousMovementPhase) ++casts[cast.CasterId];
  // An impact counts besides the cast, because it gets a line of its own.
  for (const SpellImpactEvent& impact : EventsOf<SpellImpactEvent>(turn.Result.Events)) ++casts[impact.CasterId];
  return casts;
}

// Tallies what the lines claim, under the same pawn ids as the three functions above, so that both
// sides can be compared pawn by pawn.
struct Told {
  Tally deaths, displacements, casts;
  std::vector<std::string> words;
  bool hasFaces = true;

  explicit Told(const TurnHistoryEntry& turn) {
    for (const HistoryDisplayEntry& line : CategorizeEvents(turn, MatchInfo::None())) Read(line, turn.Result.Events);
  }

 private:
  void Read(const HistoryDisplayEntry& line, const TurnEvents& events) {
    // Needs an index that lies within the events; a line with -1 would turn into a huge index
    // here.
    const TurnEvent& event = *events[static_cast<std::size_t>(line.EventIndex)];
    words.insert(words.end(), {line.PawnName, line.SpellName, line.Pawn1Name, line.Pawn2Name, line.Reason});
    if (event.As<SpellCastEvent>() || event.As<SpellImpactEvent>()) ++casts[line.PawnId];
    // A duel's line has two portraits and no effects, so its dead are taken from the event itself.
    if (auto* duel = event.As<DuelEvent>()) {
      hasFaces &= line.Pawn1Icon && line.Pawn2Icon;
      for (Name pawnId : FallenIn(*duel)) ++deaths[pawnId];
    } else if (!event.As<EnergyIncomeEvent>()) {
      // Passives keep their portrait in another field than the rest. Energy income is let off,
      // since a player's income for the turn may have no pawn behind it.
      hasFaces &= static_cast<bool>(line.Category == HistoryCategory::Passifs ? line.SourcePawnIcon : line.PawnIcon);
    }
    for (const SpellEffect& effect : line.Effects)
      for (std::size_t i = 0; i < effect.AffectedPawnIds.size(); ++i) {
        // The icons run parallel to the ids, so the same index serves both lists.
        hasFaces &= static_cast<bool>(effect.AffectedPawnIcons[i]);
        if (effect.EffectType == "mort") ++deaths[effect.AffectedPawnIds[i]];
        if (effect.EffectType == "moved") ++displacements[effect.AffectedPawnIds[i]];
      }
    for (const AuraTarget& target : line.AffectedPawns) {
      hasFaces &= static_cast<bool>(target.Icon);
      // A kill by an aura is known by its text alone. The language must therefore be the same here
      // as when the lines were made.
      if (target.EffectDescription == ui::Loc::T("history.aura.kill")) ++deaths[target.PawnId];
    }
  }
};

// French names and raw ids, in a German history.
bool IsForeign(const std::string& words) {
  // An underscore gives away a raw id. A French name counts only if the champion is called
  // something else in the current language, so names that are the same in both raise no alarm.
  auto has = [&](std::string_view part) { return words.find(part) != words.npos; };
  return has("_") || std::ranges::any_of(content::Get().pawnAssets, [&](const content::PawnSO& champion) {
           return champion.displayName != champion.LocalizedName() && has(champion.displayName);
         });
}

// Both the state before the turn and its result are filtered for player1, so the lines are checked
// against what that player may know and not against the whole truth.
TurnHistoryEntry AsFirstPlayerSees(const RandomPlan& plan) {
  return {plan.state.TurnNumber + 1, GameStateFilter::FilterForObserver(plan.state, "player1"),
          plan.Play().FilterForPlayer("player1", &plan.state)};
}

struct InGerman {
  // Initialised before the constructor's body runs, so it holds the language from before the
  // switch. The destructor puts it back for the tests that follow.
  ui::GameLanguage before = ui::LocalizationManager::Language();
  InGerman() { ui::LocalizationManager::SetLanguage(ui::GameLanguage::German); }
  ~InGerman() { ui::LocalizationManager::SetLanguage(before); }
};

}  // namespace

TEST_CASE("the history tells each death, cast and displacement of a turn once, with faces and in the player's words") {
  Findings findings;
  std::optional<InGerman> german;
  ForEachRandomTurn(1000, [&](const RandomPlan& plan) {
    // Switches on the first turn and stays in force for the others. The optional lives outside the
    // callback, so the old language returns when the test ends.
    if (!german) german.emplace();
    TurnHistoryEntry turn = AsFirstPlayerSees(plan);
    Told told(turn);
    // Takes the lines by reference because a lookup adds a zero for a pawn that no line names,
    // which then shows up as "isn't told".
    auto compare = [&](const std::string& what, Tally happened, Tally& lines) {
      for (const auto& [pawnId, times] : happened) {
        int count = lines[pawnId];
        if (count < times) findings.Add(what + " isn't told", plan);
        if (count > times) findings.Add(what + " is told again", plan);
      }
    };
    compare("a death", Deaths(turn), told.deaths);
    compare("a displacement", Displacements(turn), told.displacements);
    compare("a cast", Casts(turn), told.casts);
    for (const std::string& words : told.words)
      if (IsForeign(words)) findings.Add("\"" + words + "\" stands in the history", plan);
    if (!told.hasFaces) findings.Add("a portrait is missing", plan);
  });
}

TEST_CASE("the history knows who stands where in the middle of a turn, and who can't be seen") {
  Findings findings;
  ForEachRandomTurn(1000, [&](const RandomPlan& plan) {
    TurnHistoryEntry turn = AsFirstPlayerSees(plan);
    // An index one past the last event asks for the state after all of them, which has to agree
    // with the turn's NewState.
    GameState told = TurnHistoryManager::ComputeStateBeforeEvent(turn, static_cast<int>(turn.Result.Events.size()));
    for (const Pawn& pawn : turn.Result.NewState.Pawns) {
      const Pawn* shown = told.FindPawn(pawn.Id);
      // The checks form one chain, so a pawn gives at most one finding. Position and level are
      // compared for the living alone.
      if (!shown || shown->IsAlive != pawn.IsAlive) findings.Add("somebody is missing, or stands up again", plan);
      else if (pawn.IsAlive && shown->Position != pawn.Position) findings.Add("somebody stands elsewhere", plan);
      else if (pawn.IsAlive && shown->Level != pawn.Level) findings.Add("somebody has another level", plan);
    }
  });
}
