/*
 * Chooses what each showcase displays and hands it to DraftScreenFx, or to the background pictures
 * of the older page. Begin sets the starting point, Follow compares two states and notes a reveal
 * when a phase has ended, and Show draws a waiting reveal first, else the choice in hand and the
 * last picks. Follow has to run before Show for the same new state, because Show uses up the
 * reveal that Follow leaves. _revealUntil keeps the last picks from replacing a reveal that still
 * plays.
 */
#include "menu/draft/draft_showcases.h"

#include "content/catalogues.h"
#include "menu/draft/champions.h"
#include "net/match/participants.h"
#include "net/network_manager.h"
#include "ui/loc/loc.h"

namespace menu {
namespace {

using ui::Loc;

constexpr Color LabelBlue{0.6235f, 0.8314f, 1, 1}, LabelRed{1, 0.702f, 0.7843f, 1}, LabelGold = DraftScreenFx::Gold;
// No shorter than the sequences they wait for: 2.25 seconds for BanReveal and 1.5 for PickReveal.
// Smaller values would let Show cut a reveal off.
constexpr double banRevealSeconds = 2.3, pickRevealSeconds = 1.5;

const content::SkinSO* KingSkin(const net::Participant& player) {
  const auto& king = content::Get().pawns.kingPawn;
  // Null without a king pawn; the showcase then turns on its nobody object.
  return king ? king->GetSkin(net::OrEmpty(player.KingSkinId)) : nullptr;
}

std::string HintOf(const core::DraftState& draft) {
  if (draft.IsComplete) return "";
  if (draft.IsBanPhase()) return Loc::TOr("draft.hint.ban", "Choisis un champion à bannir");
  return draft.IsPickPhase() ? Loc::TOr("draft.hint.pick", "Choisis ton champion") : "";
}

void ShowDeco(Ref<Picture> picture, base::Name pawnId) {
  SetSprite(picture, SplashFraming::SplashOf(SplashFraming::BaseSkin(FindChampion(pawnId))));
  // A picture without a sprite is switched off, so it doesn't stand there blank.
  if (picture) picture->SetEnabled(static_cast<bool>(picture->sprite));
}

}  // namespace

void DraftShowcases::Begin(const DraftSides& draft, bool isReadOnly) {
  _isReadOnly = isReadOnly;
  // A draft opened midway already has choices. Without them the older page would have no champion
  // to show until the next one.
  _lastValidated = {draft.LastResolvedChoice(false), draft.LastResolvedChoice(true)};
  _pendingReveal.reset();
  _revealUntil = 0;
  if (!fx) return;
  // A read-only draft doesn't ask for the match's participants, so both kings stay null.
  const net::NetworkManager* network = isReadOnly ? nullptr : &net::NetworkManager::Instance();
  fx->KingBlue = network ? KingSkin(network->participants.Local) : nullptr;
  fx->KingRed = network ? KingSkin(network->participants.Opponent) : nullptr;
  fx->HideEnd();
  // Comes after the kings are set, because Clear draws them.
  for (bool isRed : {false, true}) fx->Clear(isRed);
}

void DraftShowcases::Follow(const DraftSides& before, const DraftSides& after) {
  for (bool isRed : {false, true})
    if (base::Name chosen = after.ChosenSince(before, isRed)) _lastValidated[isRed] = chosen;
  const core::DraftState &was = before.State(), &is = after.State();
  // Completion is tested as well, since the last choice may end the draft while CurrentPhase stays
  // the same.
  bool hasMovedOn = is.CurrentPhase != was.CurrentPhase || (is.IsComplete && !was.IsComplete);
  if (!hasMovedOn || !(was.IsBanPhase() || was.IsPickPhase())) return;
  // Taken from the state before, as the new one already stands in the next phase.
  _pendingReveal = was.IsBanPhase() ? Look::Ban : Look::Pick;
  _revealUntil = engine::Time().realTime + (was.IsBanPhase() ? banRevealSeconds : pickRevealSeconds);
}

float DraftShowcases::RevealSecondsLeft() const {
  return static_cast<float>(std::max(0.0, _revealUntil - engine::Time().realTime));
}

void DraftShowcases::Show(const DraftSides& draft, const DraftChoice& choice) {
  if (older) {
    // Blue shows the choice in hand ahead of the validated one; for red only validated choices are
    // known here.
    ShowDeco(older->decoBackgroundBlue, choice.pawnId ? choice.pawnId : _lastValidated[0]);
    ShowDeco(older->decoBackgroundRed, _lastValidated[1]);
  }
  if (!fx) return;
  // Written before the early return below, so that a ban fading out later finds the hint of the
  // new phase.
  fx->PendingHint = _isReadOnly ? "" : HintOf(draft.State());
  // Taken and emptied in one step, so later calls of Show don't start the same reveal again.
  if (auto look = std::exchange(_pendingReveal, std::nullopt)) return Reveal(draft, *look);
  bool hasChoice = choice.pawnId && !draft.State().IsComplete;
  if (hasChoice) ShowChoice(draft, choice);
  // A choice in hand may replace blue's reveal at once, but last picks wait. Show has to be called
  // again after that time for them to appear.
  if (RevealSecondsLeft() > 0) return;
  if (!hasChoice) ShowLastPick(draft, false);
  ShowLastPick(draft, true);
}

void DraftShowcases::Reveal(const DraftSides& draft, Look look) {
  for (bool isRed : {false, true}) {
    Champion pawn = FindChampion(_lastValidated[isRed]);
    if (!pawn) continue;
    // Picks already holds the one being revealed, so a side's second pick reads "PICK 2".
    if (look == Look::Pick)
      fx->Show(isRed, pawn, look, Loc::TOr("draft.label.pick_n", "PICK {0}", draft.Of(isRed).Picks.size()), LabelGold);
    else if (isRed) fx->Show(isRed, pawn, look, Loc::TOr("draft.label.they_ban", "L'ADVERSAIRE BANNIT"), LabelRed);
    else fx->Show(isRed, pawn, look, Loc::TOr("draft.label.you_ban", "TU BANNIS"), LabelBlue);
  }
}

void DraftShowcases::ShowChoice(const DraftSides& draft, const DraftChoice& choice) {
  Champion pawn = FindChampion(choice.pawnId);
  // Repeated calls with the same choice don't restart the animation, as DraftScreenFx compares
  // pawn and look. Submitting changes Swap to Lock, which does.
  if (choice.isSubmitted)
    fx->Show(false, pawn, Look::Lock, Loc::TOr("draft.label.locked", "VALIDÉ, EN ATTENTE DE L'ADVERSAIRE"), LabelGold);
  else if (draft.State().IsBanPhase())
    fx->Show(false, pawn, Look::Swap, Loc::TOr("draft.label.to_ban", "À BANNIR ?"), LabelBlue);
  else fx->Show(false, pawn, Look::Swap, Loc::TOr("draft.label.selection", "TA SÉLECTION"), LabelBlue);
}

void DraftShowcases::ShowLastPick(const DraftSides& draft, bool isRed) {
  Champion pawn = FindChampion(draft.LastPick(isRed));
  // Before the first pick the king stands here. Only blue gets the hint, as it speaks to the local
  // player.
  if (!pawn) return fx->Clear(isRed, isRed ? "" : fx->PendingHint);
  // In read-only mode red isn't called the opponent, so both sides get the neutral label.
  std::string label = isRed && !_isReadOnly ? Loc::TOr("draft.label.opp_last_pick", "DERNIER CHOIX ADVERSE")
                                            : Loc::TOr("draft.label.last_pick", "DERNIER CHOIX");
  fx->Show(isRed, pawn, Look::Still, label, isRed ? LabelRed : LabelBlue);
}

}  // namespace menu
