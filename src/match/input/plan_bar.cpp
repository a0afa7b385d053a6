/*
 * Builds a button for each thing the selected pawn can do and passes clicks on to the input
 * controller. Events of the controller and a change in the energy left only mark the bar as stale;
 * Frame then rebuilds all of it at most once. Refresh empties the list and lets the Offer methods
 * fill it in the order spells, evolution, revivals, cancellation. The buttons remember ids instead
 * of pawns or spells and look these up again when they are used.
 */
#include "match/input/plan_bar.h"

#include "content/catalogues.h"
#include "content/device/art.h"
#include "engine/assets/template.h"
#include "engine/objects/world.h"
#include "engine/ui/button.h"
#include "match/board/pawns/champion.h"
#include "match/input/own_plan.h"
#include "match/input/player_input_controller.h"
#include "match/input/selection_marks.h"
#include "match/input/spell_planning.h"
#include "match/input/spell_preview.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/planning/turn_planning.h"
#include "ui/loc/loc.h"

namespace match {
namespace {

using ui::Loc;

std::string NameOf(const Pawn& pawn) {
  const content::PawnSO* champion = GetPawnSO(pawn);
  // Without an asset the name that the pawn itself carries is shown.
  return champion ? champion->LocalizedName() : pawn.Name.String();
}

}  // namespace

void PlanChoice::PointerEnter(engine::PointerEvent&) {
  if (pointedAt) pointedAt();
}
void PlanChoice::PointerExit(engine::PointerEvent&) {
  if (left) left();
}

FIELDS_OF(PlanBar, panel, choices, pawnName, energy)

void PlanBar::Started() {
  _input = world().Find<PlayerInputController>();
  // Without a controller nothing is listened to, and Refresh finds no pawn and hides the panel.
  if (!_input) return;
  auto refresh = [this] { _isStale = true; };
  WhileAlive(_input->OnPawnSelected, [refresh](const Pawn&) { refresh(); });
  WhileAlive(_input->OnPawnDeselected, refresh);
  WhileAlive(_input->OnActionsChanged, refresh);
}

void PlanBar::Frame() {
  const GameManager* game = GameManager::Instance();
  const core::Player* player = game ? game->GetLocalPlayer() : nullptr;
  // What the plan has reserved is already gone: 5 energy with 3 reserved leaves 2.
  int left = player ? player->Energy - GameManager::Instance()->planning().GetReservedEnergy() : 0;
  // The shown value starts at -1, so even 0 is written on the first frame.
  if (std::exchange(_shownEnergy, left) != left) {
    engine::SetText(energy, std::to_string(left));
    _isStale = true;
  }
  // The flag is taken down before the rebuild, so a refresh asked for meanwhile is kept for the
  // next frame.
  if (std::exchange(_isStale, false)) Refresh();
}

void PlanBar::Refresh() {
  // Comes before the check for a pawn, so that no old buttons remain in the hidden panel.
  if (choices) choices->ClearChildren();
  const Pawn* pawn = _input ? _input->SelectedPawn() : nullptr;
  engine::SetActive(panel, pawn);
  if (!pawn) return;
  engine::SetText(pawnName, NameOf(*pawn));
  OfferSpells(*pawn, _shownEnergy);
  OfferEvolution(*pawn, _shownEnergy);
  OfferRevivals(*pawn, _shownEnergy);
  OfferCancellation(*pawn);
}

void PlanBar::OfferSpells(const Pawn& pawn, int energyLeft) {
  for (const core::Spell& spell : pawn.AvailableSpells()) {
    const content::SpellSO* asset = content::Get().pawns.GetSpellSOById(spell.Id);
    if (spell.IsPassive || !asset) continue;
    PlanChoice* choice = Offer(spell.Id, asset->icon, asset->LocalizedName(), spell.EnergyCost, energyLeft,
                               [this, id = spell.Id] { _input->spells().SelectSpellById(id); });
    // If one button cannot be made, the parent or the template is lacking, and the next would fare
    // no better.
    if (!choice) return;
    choice->pointedAt = [this, id = spell.Id] {
      const Pawn* caster = _input->SelectedPawn();
      const core::Spell* pointed = caster ? caster->FindAvailableSpellById(id) : nullptr;
      // While a spell is being aimed, pointing at another leaves its marks and preview alone.
      if (!pointed || _input->SelectedSpell()) return;
      // A spell on oneself has no range to show, so its effect is previewed at once.
      if (pointed->SelfTarget) _input->previews().ShowOnSelf(*caster, *pointed);
      else _input->marks().ShowRangeHover(*caster, *pointed);
    };
    choice->left = [this] {
      _input->marks().ClearRangeHover();
      // A click may have chosen the spell by now; its preview must outlast the pointer's leaving
      // the button.
      if (!_input->SelectedSpell()) _input->previews().Clear();
    };
  }
}

void PlanBar::OfferEvolution(const Pawn& pawn, int energyLeft) {
  // Kings do not evolve, and Gold is the last level.
  if (pawn.IsKing || pawn.Level == EvolutionLevel::Gold) return;
  Offer("evolve", content::SpriteId("icons/evolve"), Loc::TOr("plan.evolve", "Évoluer"), pawn.NextEvolutionCost(), energyLeft, [this] {
    if (const Pawn* selected = _input->SelectedPawn()) _input->QueueEvolve(*selected);
  });
}

void PlanBar::OfferRevivals(const Pawn& pawn, int energyLeft) {
  if (!pawn.CanResurrectNow()) return;
  for (const Pawn* fallen : GameManager::Instance()->GetLocalPawns()) {
    // Only fallen champions are offered; summons and shadows do not come back this way.
    if (fallen->IsAlive || fallen->IsSummon || fallen->IsShadow) continue;
    const content::PawnSO* champion = GetPawnSO(*fallen);
    Offer(fallen->Id, champion ? champion->GetPortrait(EvolutionLevel::Bronze, fallen->SkinId) : content::SpriteId("icons/sprout"),
          Loc::TOr("plan.revive", "Ranimer {0}", NameOf(*fallen)), fallen->RespawnCost, energyLeft, [this, id = fallen->Id] {
      // The pawn is looked up by id in the state of that moment and may no longer be found.
      if (const Pawn* chosen = GameManager::Instance()->CurrentState()->FindPawn(id)) _input->EnterReviveTileTargeting(*chosen);
    });
  }
}

void PlanBar::OfferCancellation(const Pawn& pawn) {
  for (const core::GameAction& action : GameManager::Instance()->PendingActions())
    if (action.PawnId == pawn.Id) {
      Offer("cancel", content::SpriteId("icons/close"), Loc::TOr("plan.cancel", "Annuler"), 0, 0,
            [this, id = pawn.Id] { _input->CancelPawnActions(id); });
      // One button is enough, since it cancels all actions of the pawn, however many there are.
      return;
    }
}

PlanChoice* PlanBar::Offer(Name id, const content::SpriteId& icon, std::string_view title, int cost, int energyLeft,
                           std::function<void()> choose) {
  PlanChoice* choice = choices ? engine::Spawn<PlanChoice>("match/plan_choice", choices.Get()) : nullptr;
  if (!choice) return nullptr;
  choice->object().Rename(id.String());
  engine::SetSprite(choice->icon, content::Load(icon));
  engine::SetText(choice->title, title);
  engine::SetText(choice->cost, std::to_string(cost));
  // Free choices, such as cancelling, show no price.
  engine::SetActive(choice->price, cost > 0);
  Ref<engine::Button> button = choice->object().Get<engine::Button>();
  // What costs nothing stays usable even if the energy left were below 0. With 2 left, a cost of 2
  // can be clicked and 3 cannot.
  engine::SetInteractable(button, cost <= energyLeft || cost == 0);
  engine::WhenClicked(button, *this, std::move(choose), {});
  return choice;
}

}  // namespace match
