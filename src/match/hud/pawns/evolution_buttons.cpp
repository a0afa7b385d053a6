/*
 * Shows the evolution steps of a pawn and queues an evolve when a step's button is clicked.
 * UpdateUpgradePanel first clears what the previous pawn left, then fills the steps in one of two
 * ways: priced in energy, or in crystals for pawns that crystallise, where the buttons stay
 * disabled. UpdateUpgradeInteractable can also be called alone, to follow a change in energy
 * without redrawing the steps. The pawn shown is passed in, while a click acts on the pawn that is
 * selected at that moment.
 */
#include "match/hud/pawns/evolution_buttons.h"

#include <algorithm>

#include "base/log.h"
#include "base/text.h"
#include "match/hud/pawns/champions.h"
#include "match/input/player_input_controller.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/planning/turn_planning.h"
#include "ui/loc/loc.h"
#include "ui/tooltip/history_tooltip_trigger.h"

namespace match {
namespace {

using base::Format, core::Spell, ui::HistoryTooltipTrigger, ui::Loc;
using Step = EvolutionButtons::Step;
using enum StatusEffectType;

// The level from which steps[i] is taken, so its indexes must match those of steps.
constexpr EvolutionLevel levelBefore[] = {EvolutionLevel::Bronze, EvolutionLevel::Silver};
// For display only: nothing here deducts crystals.
constexpr int crystalCost[] = {1, 5};

// True for a pawn with a spell that puts Cristallisation on its caster; this decides which of the
// two kinds of step is shown.
bool Crystallises(const Pawn& pawn) {
  return std::ranges::any_of(pawn.Spells, [](const Spell& spell) {
    return spell.AppliedEffect == Cristallisation && spell.EffectOnSelf;
  });
}

// Each step brings a spell. Who evolves by casting has no use for buttons.
std::size_t StepCount(const Pawn& pawn) {
  if (pawn.Spells.size() < 2 || std::ranges::any_of(pawn.Spells, &Spell::EvolvesOnCast)) return 0;
  // Two spells give one step, and three or more give two, which is as many as steps can hold.
  return pawn.Spells.size() == 2 ? 1 : 2;
}

int CostFrom(EvolutionLevel level, const Pawn& pawn) {
  return level == EvolutionLevel::Bronze ? pawn.EvolutionCostSilver : pawn.EvolutionCostGold;
}

int AvailableEnergy() {
  GameManager* game = GameManager::Instance();
  const core::Player* player = game ? game->GetLocalPlayer() : nullptr;
  // Energy already reserved by planned actions is taken off: 5 with 3 reserved leaves 2 to spend
  // on evolving.
  return player ? player->Energy - game->planning().GetReservedEnergy() : 0;
}

void Show(const Step& step, int cost, bool isCrystal, bool isDone) {
  SetText(step.costText, std::to_string(cost));
  SetActive(step.orbIcon, !isCrystal);
  SetActive(step.cristalIcon, isCrystal);
  SetActive(step.upgrade, !isDone);
  SetActive(step.done, isDone);
}

void ExplainCrystal(engine::Part host, const Pawn& pawn) {
  if (!host) return;
  // The passive that needs the crystal effect gives the tooltip its title; a general title stands
  // in if the spell, its entry or its name is missing.
  auto passive = std::ranges::find(pawn.Spells, Cristallisation, &Spell::RequiresEffect);
  const content::SpellSO* asset = passive == pawn.Spells.end() ? nullptr : FindSpellSO(pawn, passive->Id);
  std::string title = asset ? asset->LocalizedName() : std::string();
  host->GetOrAdd<HistoryTooltipTrigger>().Setup(
      title.empty() ? Loc::T("code.gamehud.sort_passif") : title,
      Loc::T("code.gamehud.se_deverrouille_quand_0_lance_cristallisat", ChampionName(pawn)));
}

void ForgetExplanation(engine::Part host) {
  if (host) engine::Remove(host->Get<HistoryTooltipTrigger>());
}

}  // namespace

bool HasPendingEvolve(Name pawnId) {
  const GameManager* game = GameManager::Instance();
  return game && std::ranges::any_of(game->PendingActions(), [pawnId](const core::GameAction& action) {
    return action.Type == core::ActionType::Evolve && action.TargetPawnId == pawnId;
  });
}

void EvolutionButtons::Created() {
  // The index is captured by value, so each button keeps its own step after the loop ends.
  for (std::size_t i = 0; i < steps.size(); ++i)
    WhenClicked(steps[i].upgrade, *this, [this, i] { TryQueueEvolve(levelBefore[i]); });
}

void EvolutionButtons::UpdateUpgradePanel(const Pawn& pawn) {
  std::size_t count = StepCount(pawn);
  object().SetActive(count > 0);
  for (std::size_t i = 0; i < steps.size(); ++i) {
    for (engine::Part part : {engine::Part(steps[i].upgrade), engine::Part(steps[i].done)}) {
      // Buttons and marks are reused from pawn to pawn, so a crystal tooltip would otherwise stay
      // on for a pawn that pays in energy. It runs before the early return below, for pawns
      // without steps too.
      ForgetExplanation(part);
      if (i >= count) SetActive(part, false);
    }
    SetActive(steps[i].later, pawn.Level < levelBefore[i]);
  }
  if (count == 0) return;
  if (Crystallises(pawn)) ShowCrystalSteps(pawn, count);
  else ShowOrbSteps(pawn, count);
}

// These only explain: crystals are not bought.
void EvolutionButtons::ShowCrystalSteps(const Pawn& pawn, std::size_t count) {
  // The first step is done while the pawn has any Cristallisation, the second once it is Silver.
  const bool isDone[] = {pawn.GetEffectValue(Cristallisation) > 0, pawn.Level >= EvolutionLevel::Silver};
  for (std::size_t i = 0; i < count; ++i) {
    Show(steps[i], crystalCost[i], true, isDone[i]);
    SetInteractable(steps[i].upgrade, false);
  }
  // Only one of the button and the mark is visible, so the tooltip goes on that one.
  ExplainCrystal(isDone[0] ? engine::Part(steps[0].done) : steps[0].upgrade, pawn);
}

void EvolutionButtons::ShowOrbSteps(const Pawn& pawn, std::size_t count) {
  bool isPending = HasPendingEvolve(pawn.Id);
  for (std::size_t i = 0; i < count; ++i) {
    // A planned evolve already counts as done. A Silver pawn with one pending shows both steps
    // done: Silver is above Bronze, and it equals the second step's level.
    bool isDone = pawn.Level > levelBefore[i] || (pawn.Level == levelBefore[i] && isPending);
    Show(steps[i], CostFrom(levelBefore[i], pawn), false, isDone);
  }
  UpdateUpgradeInteractable(pawn);
}

void EvolutionButtons::UpdateUpgradeInteractable(const Pawn& pawn) {
  // Crystal steps are left alone, or enough energy would enable buttons that only explain.
  if (!IsOn() || Crystallises(pawn)) return;
  // One planned evolve blocks both buttons until it is no longer pending.
  bool mayEvolve = !pawn.IsKing && !HasPendingEvolve(pawn.Id);
  int energy = AvailableEnergy();
  for (std::size_t i = 0; i < steps.size(); ++i)
    SetInteractable(steps[i].upgrade, mayEvolve && energy >= CostFrom(levelBefore[i], pawn));
}

Object* EvolutionButtons::UpgradeRect(int step) const {
  if (step != 1 && step != 2) return nullptr;
  const Step& asked = steps[static_cast<std::size_t>(step - 1)];
  return IsActive(asked.upgrade) ? &asked.upgrade->object() : asked.done.Get();
}

void EvolutionButtons::TryQueueEvolve(EvolutionLevel currentLevel) {
  Ref<PlayerInputController> input = Input();
  const Pawn* pawn = input ? input->SelectedPawn() : nullptr;
  if (!pawn) return base::LogInfo("[TryQueueEvolve] No input controller or selected pawn");
  // The selected pawn must be at the level that this button starts from: a click on the second
  // step with a Bronze pawn is logged and dropped.
  if (pawn->Level != currentLevel)
    return base::LogInfo(Format("[TryQueueEvolve] Level mismatch: pawn '{0}' is {1}, expected {2}", pawn->Name.Text(),
                                base::NameOf(pawn->Level), base::NameOf(currentLevel)));
  if (pawn->IsKing) return base::LogInfo("[TryQueueEvolve] Cannot evolve king");
  base::LogInfo(Format("[TryQueueEvolve] Evolving '{0}' from {1}, cost={2}", pawn->Name.Text(),
                       base::NameOf(currentLevel), CostFrom(currentLevel, *pawn)));
  input->QueueEvolve(*pawn);
}

}  // namespace match
