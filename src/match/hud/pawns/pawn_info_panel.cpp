/*
 * Fills the sheet of a pawn and turns clicks on its evolution buttons into requests to the input
 * controller. The free functions derive from the pawn's spells, level and pending actions how many
 * steps it has, what they cost and which are done; EvolutionButtons applies the answers to its two
 * steps. UpdateUpgradePanel redraws them and ends with UpdateUpgradeInteractable, which can also
 * run alone when only energy or plans have changed. PawnInfoPanel joins card, buttons and effects,
 * and remembers which pawn and level it last showed.
 */
#include "match/hud/pawns/pawn_info_panel.h"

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

bool Crystallises(const Pawn& pawn) {
  return std::ranges::any_of(
      pawn.Spells, [](const Spell& spell) { return spell.AppliedEffect == Cristallisation && spell.EffectOnSelf; });
}

// Each step brings a spell. Who evolves by casting has no use for buttons.
std::size_t StepCount(const Pawn& pawn) {
  // Two spells make one step, three or more make two. A single spell leaves nothing to unlock, so
  // the buttons stay hidden.
  if (pawn.Spells.size() < 2 || std::ranges::any_of(pawn.Spells, &Spell::EvolvesOnCast)) return 0;
  return pawn.Spells.size() == 2 ? 1 : 2;
}

// A first crystal is a step of its own. It only explains itself: crystals are not bought.
bool IsCrystalStep(std::size_t step, const Pawn& pawn) { return step == 0 && Crystallises(pawn); }

// For who crystallises both steps start from Bronze, since the crystal does not raise the level.
// For others step 0 starts from Bronze and step 1 from Silver.
EvolutionLevel LevelBefore(std::size_t step, const Pawn& pawn) {
  return step == 0 || Crystallises(pawn) ? EvolutionLevel::Bronze : EvolutionLevel::Silver;
}

int CostOf(std::size_t step, const Pawn& pawn) {
  if (IsCrystalStep(step, pawn)) return 1;
  // Step 1 thus costs EvolutionCostSilver for who crystallises, and EvolutionCostGold for others.
  return LevelBefore(step, pawn) == EvolutionLevel::Bronze ? pawn.EvolutionCostSilver : pawn.EvolutionCostGold;
}

// A crystal is no level.
EvolutionLevel LevelAfter(std::size_t step, const Pawn& pawn) {
  if (IsCrystalStep(step, pawn)) return {};
  // Relies on the levels following one another in the enum, as do the comparisons with < and > in
  // this file.
  return static_cast<EvolutionLevel>(static_cast<int>(LevelBefore(step, pawn)) + 1);
}

int AvailableEnergy() {
  GameManager& game = GameManager::Instance();
  const core::Player* player = game.GetLocalPlayer();
  // Energy already promised to planned actions is not available: with 5 energy and 2 reserved, 3
  // are left. Without a local player it is 0.
  return player ? player->Energy - game.planning().GetReservedEnergy() : 0;
}

bool IsDone(std::size_t step, const Pawn& pawn) {
  if (IsCrystalStep(step, pawn)) return pawn.GetEffectValue(Cristallisation) > 0;
  EvolutionLevel before = LevelBefore(step, pawn);
  // A planned evolution counts as done for the step that starts at the present level. A Silver
  // pawn with one pending has step 0 done because it is past Bronze, and step 1 because of the
  // plan.
  return pawn.Level > before || (pawn.Level == before && HasPendingEvolve(pawn.Id));
}

void ExplainCrystal(engine::Part host, const Pawn& pawn) {
  if (!host) return;
  // The passive is the first spell that requires the crystal effect. If there is none, or its
  // asset has no name, a general title is used.
  auto passive = std::ranges::find(pawn.Spells, Cristallisation, &Spell::RequiresEffect);
  const content::SpellSO* asset = passive == pawn.Spells.end() ? nullptr : FindSpellSO(pawn, passive->Id);
  std::string title = asset ? asset->LocalizedName() : std::string();
  host->GetOrAdd<HistoryTooltipTrigger>().Setup(
      title.empty() ? Loc::T("code.gamehud.sort_passif") : title,
      Loc::T("code.gamehud.se_deverrouille_quand_0_lance_cristallisat", ChampionName(pawn)));
}

// What a step costs and brings.
void ExplainStep(engine::Part host, std::size_t step, const Pawn& pawn) {
  const content::PawnSO* champion = host ? FindPawnSO(pawn) : nullptr;
  if (!champion) return;
  EvolutionLevel reached = LevelAfter(step, pawn);
  std::string text = Loc::T("hud.evolution.cost", CostOf(step, pawn)) + "\n" + Loc::T("hud.evolution.duel");
  // Lists the spells whose required level is exactly the one reached, so those of earlier steps
  // are not promised again.
  for (const content::SpellSO& spell : champion->spells)
    if (spell.RequiredLevel == reached) text += "\n" + Loc::T("hud.evolution.spell", spell.LocalizedName());
  host->GetOrAdd<HistoryTooltipTrigger>().Setup(Loc::T("hud.evolution.title", static_cast<int>(reached)), text);
}

void ForgetExplanation(engine::Part host) {
  if (host) engine::Remove(host->Get<HistoryTooltipTrigger>());
}

}  // namespace

// Goes by the target of the action, not by the pawn that performs it. An action without a target
// matches no id.
bool HasPendingEvolve(Name pawnId) {
  return std::ranges::any_of(GameManager::Instance().PendingActions(), [pawnId](const core::GameAction& action) {
    return action.Type == core::ActionType::Evolve && action.TargetPawnId == pawnId;
  });
}

// --- evolutions -------------------------------------------------------------------------------------------------

void EvolutionButtons::Created() {
  // The index is captured by value, so each button keeps its own step after the loop has ended.
  for (std::size_t i = 0; i < steps.size(); ++i) WhenClicked(steps[i].upgrade, *this, [this, i] { TryQueueEvolve(i); });
}

void EvolutionButtons::UpdateUpgradePanel(const Pawn& pawn) {
  std::size_t count = StepCount(pawn);
  object().SetActive(count > 0);
  for (std::size_t i = 0; i < steps.size(); ++i) {
    bool isShown = i < count, isDone = IsDone(i, pawn), isCrystal = IsCrystalStep(i, pawn);
    // Explanations are removed first, as the same widgets serve one pawn after another. A step
    // that is now hidden or done would otherwise keep the text of the last pawn.
    ForgetExplanation(steps[i].upgrade);
    ForgetExplanation(steps[i].done);
    SetActive(steps[i].upgrade, isShown && !isDone);
    SetActive(steps[i].done, isShown && isDone);
    // For a Bronze pawn that does not crystallise, step 1 is marked as later, because Bronze is
    // below Silver.
    SetActive(steps[i].later, pawn.Level < LevelBefore(i, pawn));
    SetActive(steps[i].orbIcon, !isCrystal);
    SetActive(steps[i].cristalIcon, isCrystal);
    SetText(steps[i].costText, std::to_string(CostOf(i, pawn)));
    for (Ref<Object> stars : steps[i].stars) ShowLevel(stars, LevelAfter(i, pawn));
    if (!isShown) continue;
    // A crystal is explained on whichever of its two widgets is visible, so the text remains once
    // the crystal is there.
    if (isCrystal) ExplainCrystal(isDone ? engine::Part(steps[i].done) : steps[i].upgrade, pawn);
    else ExplainStep(steps[i].upgrade, i, pawn);
  }
  UpdateUpgradeInteractable(pawn);
}

void EvolutionButtons::UpdateUpgradeInteractable(const Pawn& pawn) {
  if (!IsOn()) return;
  // One pending evolution disables both buttons, so a second step cannot be planned on top of the
  // first.
  bool mayEvolve = !pawn.IsKing && !HasPendingEvolve(pawn.Id);
  int energy = AvailableEnergy();
  for (std::size_t i = 0; i < steps.size(); ++i)
    SetInteractable(steps[i].upgrade, mayEvolve && !IsCrystalStep(i, pawn) && energy >= CostOf(i, pawn));
}

// Steps count from 1 here but from 0 in the array, so 2 means steps[1]; other numbers give null.
// When the button is hidden, the mark that the step is done takes its place.
Object* EvolutionButtons::UpgradeRect(int step) const {
  if (step != 1 && step != 2) return nullptr;
  const Step& asked = steps[static_cast<std::size_t>(step - 1)];
  return IsActive(asked.upgrade) ? &asked.upgrade->object() : asked.done.Get();
}

// Checks the selection and level afresh, but neither the price nor an evolution that is already
// planned. Those, and crystal steps, are kept out by UpdateUpgradeInteractable, which disables the
// button.
void EvolutionButtons::TryQueueEvolve(std::size_t step) {
  Ref<PlayerInputController> input = Input();
  const Pawn* pawn = input ? input->SelectedPawn() : nullptr;
  if (!pawn) return base::LogInfo("[TryQueueEvolve] No input controller or selected pawn");
  EvolutionLevel currentLevel = LevelBefore(step, *pawn);
  if (pawn->Level != currentLevel)
    return base::LogInfo(Format("[TryQueueEvolve] Level mismatch: pawn '{0}' is {1}, expected {2}", pawn->Name.Text(),
                                base::NameOf(pawn->Level), base::NameOf(currentLevel)));
  if (pawn->IsKing) return base::LogInfo("[TryQueueEvolve] Cannot evolve king");
  base::LogInfo(Format("[TryQueueEvolve] Evolving '{0}' from {1}, cost={2}", pawn->Name.Text(),
                       base::NameOf(currentLevel), CostOf(step, *pawn)));
  input->QueueEvolve(*pawn);
}

// --- the sheet --------------------------------------------------------------------------------------------------

void PawnCard::Show(const Pawn& pawn) {
  ShowPortrait(pawnIconImage, pawn);
  SetText(pawnName, ChampionName(pawn));
  stats.Show(pawn, hasRichTooltips);
  ShowLevel(orbeParent, pawn.Level);
}

void PawnInfoPanel::ShowPawnInfo(const Pawn& pawn) {
  // Kept for ShowsOtherLevelOf, by which PawnSheets notices that the pawn has evolved since it was
  // drawn.
  _infoPawnId = pawn.Id;
  _infoPawnLevel = pawn.Level;
  object().SetActive(true);
  if (card) card->Show(pawn);
  if (evolutions && !_showsOnlyCard) evolutions->UpdateUpgradePanel(pawn);
  if (spellPanelEffectStrip) spellPanelEffectStrip->Refresh(&pawn);
}

// Nothing here resets the flag. ShowPawnInfo must heed it, because UpdateUpgradePanel would switch
// the buttons on again for the next pawn with steps.
void PawnInfoPanel::ShowOnlyCard() {
  _showsOnlyCard = true;
  SetActive(evolutions, false);
  transform().SetSize({widthOfCard, transform().Size().y});
}

void PawnInfoPanel::Hide() {
  object().SetActive(false);
  if (spellPanelEffectStrip) spellPanelEffectStrip->Clear();
}

}  // namespace match
