/*
 * Runs the panel on which a king's player chooses a fallen pawn to bring back. `Open` copies the
 * team, notes whether the king is blocked, and fills one choice per index; hovers and clicks then
 * work on that copy. Index i means the same place in `championChoices` and `_teamPawns`, so the
 * two must keep the same order. `_selectedIndex` holds the lasting choice, while a hover changes
 * only the looks, which `ShowChoice` later rebuilds from it. A pick leaves through
 * `OnRevivePawnSelected`, and every closing through `OnReviveCancelled`.
 */
#include "match/hud/pawns/king_revive_panel.h"

#include <algorithm>
#include <numbers>

#include "base/maths.h"
#include "match/hud/pawns/champions.h"
#include "match/orchestration/game_manager.h"
#include "ui/loc/loc.h"
#include "ui/notice/error_toast.h"
#include "ui/sound/ui_sfx.h"

namespace match {
namespace {

using ui::Loc, ui::Sounds, ui::UiSfx;

constexpr float pulseSeconds = 0.5f, closingSeconds = 1;
constexpr Color affordable{1, 1, 1, 1}, tooDear{1, 0, 0, 1};
constexpr Color living{0.5f, 0.53f, 0.68f, 1};  // those who need no help stand back

}  // namespace

FIELDS_OF(KingRevivePanel, panelRoot, card, championChoices, selectionPawnIcon, orbeImage, closeWingsAnimation,
          boutonReviveActive, pricePill, priceText, blockedText, blockedLine)

void KingRevivePanel::Created() {
  for (int i = 0; const Choice* choice = ChoiceAt(i); ++i) {
    // A choice without a slot gets no handlers but keeps its place, so each captured `i` still
    // points at the right pawn.
    if (!choice->slot) continue;
    WhileAlive(choice->slot->clicked, [this, i] { PickChampion(i); });
    WhileAlive(choice->slot->entered, [this, i] { OnChampionHoverEnter(i); });
    WhileAlive(choice->slot->left, &KingRevivePanel::OnChampionHoverExit);
  }
}

std::string KingRevivePanel::BlockedReason(const Pawn* king) {
  // Stun is tested first, so a king under both effects gets the stun text. No king at all yields
  // the empty string, which counts as not blocked.
  if (king && king->HasEffect(StatusEffectType::Stun))
    return Loc::TOr("hud.revive.blocked_stun", "Ton roi est étourdi : il ne peut pas ressusciter d'unité ce tour.");
  if (king && king->HasEffect(StatusEffectType::Silence))
    return Loc::TOr("hud.revive.blocked_silence",
                    "Ton roi est réduit au silence : il ne peut pas ressusciter d'unité ce tour.");
  return {};
}

int KingRevivePanel::SlotOf(Name pawnId) const {
  auto found = std::ranges::find(_teamPawns, pawnId, &Pawn::Id);
  return found == _teamPawns.end() ? -1 : static_cast<int>(found - _teamPawns.begin());
}

Object* KingRevivePanel::ChampionSlotRect(int index) const {
  return ChoiceAt(index) ? engine::Part(ChoiceAt(index)->slot).Get() : nullptr;
}

const Pawn* KingRevivePanel::FallenAt(int index) const {
  // The comparison is signed, so the -1 of "nothing selected" ends here as null instead of
  // wrapping to a huge index. Callers rely on this and pass `_selectedIndex` unchecked.
  if (index < 0 || index >= std::ssize(_teamPawns)) return nullptr;
  const Pawn& pawn = _teamPawns[static_cast<std::size_t>(index)];
  return pawn.IsAlive ? nullptr : &pawn;
}

const KingRevivePanel::Choice* KingRevivePanel::ChoiceAt(int index) const {
  if (index < 0 || index >= std::ssize(championChoices)) return nullptr;
  return &championChoices[static_cast<std::size_t>(index)];
}

// --- opening and closing ----------------------------------------------------------------------------------------

void KingRevivePanel::Open(std::vector<Pawn> teamPawns, int availableEnergy, const Pawn* king) {
  // A confirmed revival may still be waiting to close the panel; without this stop it would shut
  // the newly opened one.
  _closing.Stop();
  _teamPawns = std::move(teamPawns);
  _availableEnergy = availableEnergy;
  _selectedIndex = -1;
  // Opening a panel that is already open refreshes it without repeating the sound.
  if (!std::exchange(_isOpen, true)) ui::SoundManager::Sfx(&Sounds::reviveOpen);
  SetActive(panelRoot, true);
  if (card && king) card->Show(*king);
  // Must be known before the choices are filled, since `FillChoice` takes the look of each link
  // from it.
  _blockedReason = BlockedReason(king);
  SetText(blockedText, _blockedReason);
  SetActive(blockedLine, !_blockedReason.empty());
  Preview(nullptr);
  SetActive(boutonReviveActive, false);
  SetActive(closeWingsAnimation, false);
  SetActive(pricePill, false);
  for (int i = 0; ChoiceAt(i); ++i) FillChoice(i);
  // Comes last because `FillChoice` resets every link, and would wipe the selected look restored
  // here.
  RestorePlannedRevival(king);
}

void KingRevivePanel::FillChoice(int index) {
  const Choice& choice = *ChoiceAt(index);
  // With five choices and three pawns, indices 3 and 4 get null: no icon, no cost, an invalid link
  // and no interaction.
  const Pawn* pawn = index < std::ssize(_teamPawns) ? &_teamPawns[static_cast<std::size_t>(index)] : nullptr;
  const Pawn* fallen = FallenAt(index);
  SetLinkState(index, fallen && _blockedReason.empty() ? LinkState::ValidLinked : LinkState::InvalidLink);
  SetText(choice.costText, fallen ? std::to_string(GetReviveCost(*fallen)) : "");
  if (!choice.slot) return;
  // Living pawns stay interactable too; `PickChampion` and `OnChampionHoverEnter` turn them away
  // through `FallenAt`.
  choice.slot->isInteractable = pawn;
  SetActive(choice.slot->iconPawn, pawn);
  SetColor(choice.slot->iconPawn, fallen ? Color() : living);
  if (pawn) ShowPortrait(choice.slot->iconPawn, *pawn);
}

void KingRevivePanel::RestorePlannedRevival(const Pawn* king) {
  std::span<const core::GameAction> plan = GameManager::Instance().PendingActions();
  // Looks for a revival this king already has among the pending actions, so that reopening the
  // panel shows it as chosen. Without a king nothing matches.
  auto revival = std::ranges::find_if(plan, [king](const core::GameAction& action) {
    return king && action.Type == core::ActionType::Resurrect && action.PawnId == king->Id;
  });
  if (revival == plan.end() || !revival->TargetPawnId) return;
  // A target outside the team gives -1. The link call then does nothing, the preview is hidden and
  // the button stays off.
  _selectedIndex = SlotOf(*revival->TargetPawnId);
  SetLinkState(_selectedIndex, LinkState::Selected);
  Preview(FallenAt(_selectedIndex));
  SetActive(boutonReviveActive, _selectedIndex >= 0);
}

// Leaves the panel visible while the wings play, and closes it after `closingSeconds`. The button
// goes at once.
void KingRevivePanel::OnReviveTileConfirmed() {
  SetActive(closeWingsAnimation, true);
  Play(closeWingsAnimation, "FX_FERMETURE_UI ROI", false);
  SetActive(boutonReviveActive, false);
  _closing.Restart(*this, engine::After(closingSeconds, [this] { Close(); }));
}

void KingRevivePanel::Close() {
  _isOpen = false;
  _selectedIndex = -1;
  _pulse.Stop();
  SetActive(panelRoot, false);
  SetActive(boutonReviveActive, false);
  SetActive(closeWingsAnimation, false);
  // Raised after a confirmed revival as well, once its wait is over, so a listener cannot take it
  // as proof that the player backed out.
  OnReviveCancelled.Raise();
}

// --- the choice -------------------------------------------------------------------------------------------------

void KingRevivePanel::PickChampion(int index) {
  // The checks run in order: not fallen is ignored silently, a blocked king brings up a message,
  // and too little energy makes the link pulse. Only a pick that passes all three changes
  // `_selectedIndex`.
  if (!FallenAt(index)) return;
  const Pawn fallen = *FallenAt(index);  // who hears of it may open the panel anew
  if (!_blockedReason.empty()) {
    UiSfx::SuppressClick();
    return ui::ErrorToast::ShowMessage(Loc::TOr("toast.title.revive", "Résurrection impossible"), _blockedReason);
  }
  // Exact energy is enough: a cost of 3 passes with 3 and pulses with 2. `UpdateAvailableEnergy`
  // can change the outcome while the panel is open.
  if (_availableEnergy < GetReviveCost(fallen)) {
    UiSfx::Replace(&Sounds::actionInvalid);
    return _pulse.Restart(*this, PulseRed(index));
  }
  UiSfx::Replace(&Sounds::reviveChoose);
  _selectedIndex = index;
  ShowChoice();
  SetActive(boutonReviveActive, true);
  // Raised last, so that nothing here overwrites what a listener does to the panel.
  OnRevivePawnSelected.Raise(fallen);
}

void KingRevivePanel::OnChampionHoverEnter(int index) {
  const Pawn* fallen = FallenAt(index);
  if (!fallen) return;
  int cost = GetReviveCost(*fallen);
  SetActive(pricePill, true);
  SetText(priceText, std::to_string(cost));
  SetColor(priceText, _availableEnergy >= cost ? affordable : tooDear);
  // Borrows the selected look without touching `_selectedIndex`, so `OnChampionHoverExit` can put
  // the real choice back.
  SetLinkState(index, LinkState::Selected);
  Preview(fallen);
}

void KingRevivePanel::OnChampionHoverExit() {
  SetActive(pricePill, false);
  ShowChoice();
}

void KingRevivePanel::ShowChoice() {
  LinkState others = _blockedReason.empty() ? LinkState::ValidLinked : LinkState::InvalidLink;
  // Living pawns are skipped and keep the invalid link that `FillChoice` gave them.
  for (int i = 0; ChoiceAt(i); ++i)
    if (FallenAt(i)) SetLinkState(i, i == _selectedIndex ? LinkState::Selected : others);
  Preview(FallenAt(_selectedIndex));
}

// The portrait's rings go with its link.
void KingRevivePanel::SetLinkState(int index, LinkState state) {
  const Choice* choice = ChoiceAt(index);
  if (!choice) return;
  SetActive(choice->invalidLink, state == LinkState::InvalidLink);
  SetActive(choice->validLinked, state == LinkState::ValidLinked);
  SetActive(choice->selected, state == LinkState::Selected);
  SetActive(choice->costText, state != LinkState::InvalidLink);
  SetActive(choice->selectable, state != LinkState::InvalidLink);
  SetActive(choice->active, state == LinkState::Selected);
}

void KingRevivePanel::Preview(const Pawn* fallen) {
  SetActive(selectionPawnIcon, fallen);
  if (fallen) ShowPortrait(selectionPawnIcon, *fallen);
}

// The whole link, whichever look it has: under the pointer that is the one of a chosen champion.
Sequence KingRevivePanel::PulseRed(int index) {
  struct Pulse {
    Ref<engine::Graphic> link, orb;
    // Lowers green and blue together: red 0 gives plain white, red 1 gives {1, 0, 0, 1}.
    void Tint(float red) const {
      for (const auto& graphic : {link, orb})
        if (graphic) graphic->shade = {1, 1 - red, 1 - red, 1};
    }
    // Runs when the coroutine's frame is destroyed, so a pulse cut short does not leave the link
    // or the orb tinted.
    ~Pulse() { Tint(0); }
  } pulse{ChoiceAt(index) ? ChoiceAt(index)->link : nullptr, orbeImage};
  // Half a sine wave rises and falls once: t of 0, 0.5 and 1 gives red 0, 1 and about 0. The clamp
  // removes the tiny negative value that rounding can leave at the end.
  co_await engine::Tween(pulseSeconds,
                         [&pulse](float t) { pulse.Tint(base::Clamp01(std::sin(std::numbers::pi_v<float> * t))); });
}

}  // namespace match
