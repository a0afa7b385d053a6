/*
 * Drives the moving parts of the draft screen through one DraftScreenView. Show writes a side's
 * plate, places the splash and restarts that side's sequence; Clear stops the sequence and puts
 * the king there. Both keep a SideState per side, by which Show recognises what is already on
 * display. SetSteps fills the bar and notes the current step, which Frame then pulses along with
 * the idle motion. Init has to find the view before anything is drawn.
 */
#include "menu/draft/draft_screen_fx.h"

#include "base/text.h"
#include "menu/draft/champions.h"
#include "menu/draft/draft_screen_view.h"
#include "menu/draft/poses.h"
#include "ui/loc/loc.h"
#include "ui/rig/animated_splash.h"
#include "ui/style/rgb.h"

namespace menu {
namespace {

using ui::Loc, ui::Rgb;

constexpr Color Navy{0.0863f, 0.1255f, 0.3608f, 1}, Crimson{0.2902f, 0.0706f, 0.1882f, 1};
constexpr Color KingTint{0.8f, 0.8f, 0.9f, 0.6f};

struct StepColors {
  Color fill, label, outline;
};
constexpr StepColors doneStep{Navy.WithAlpha(0.9412f), Rgb(0xB9DCFF), Rgb(0x4C8BFF)};
constexpr StepColors currentStep{DraftScreenFx::Gold, Rgb(0x2A1606), Rgb(0xFFF6D6)};
constexpr StepColors comingStep{{1, 1, 1, 0.07f}, {0.91f, 0.87f, 1, 0.55f}, {0.91f, 0.87f, 1, 0.18f}};

}  // namespace

void DraftScreenFx::Init() {
  // A view that was assigned beforehand is kept; otherwise the one on the same object is taken.
  if (!view) view = object().Get<DraftScreenView>();
  if (!view) return;
  for (bool red : {false, true}) Clear(red);
  HideEnd();
  // The templates are patterns only. SetSteps switches its clones on itself, so hiding the pattern
  // doesn't hide them.
  SetActive(view->stepTemplate, false);
  SetActive(view->endCardTemplateBlue, false);
  SetActive(view->endCardTemplateRed, false);
}

// --- the two showcases ---

const content::SkinSO* DraftScreenFx::SkinOf(Champion pawn, bool red) const {
  // skinFor may be unset or may return null; both end in the champion's base skin.
  const content::SkinSO* skin = skinFor ? skinFor(pawn, red) : nullptr;
  return skin ? skin : SplashFraming::BaseSkin(pawn);
}

// The plate and the facts are written on each call with a pawn, but the picture and its animation
// only when something changed. A new label can thus appear while the running sequence goes on.
void DraftScreenFx::Show(bool red, Champion pawn, Look look, std::string_view label, Color labelColor) {
  if (!pawn) return Clear(red);
  const DraftSideView& side = Side(red);
  SideState& state = _sides[red];
  SetPlate(side, pawn, label, labelColor);
  if (side.facts) side.facts->Show(look == Look::Ban ? nullptr : pawn);  // the stamp lies there
  // Keeps a repeated call from restarting a swap or the endless lock. Ban and Pick are let
  // through, so a reveal plays even if the same pawn was already there.
  if (state.pawnId == pawn->pawnId && state.look == look && look != Look::Ban && look != Look::Pick) return;
  state.pawnId = pawn->pawnId;
  state.look = look;

  const content::SkinSO* skin = look == Look::Ban ? SplashFraming::BaseSkin(pawn) : SkinOf(pawn, red);
  SplashFraming::Place(side.splash, skin, SplashFraming::SplashOf(skin), red, side.faceTarget, 1);
  ui::AnimatedSplash::Refresh(side.splash);
  SetColor(side.splash, {});
  SetActive(side.nobody, false);
  SetActive(side.hintPlate, false);
  // The old sequence may have left the side faded or moved, so it is put right before the new one
  // draws.
  looks::ResetFx(side);
  state.anim.Restart(*this, Perform(red, look));
}

void DraftScreenFx::SetPlate(const DraftSideView& side, Champion pawn, std::string_view label, Color labelColor) {
  SetAlpha(side.plate, 1);
  SetText(side.plateLabel, label);
  SetColor(side.plateLabel, labelColor);
  SetText(side.plateName, base::Upper(NameOf(pawn)));
  SetText(side.plateClass, base::Upper(ClassOf(pawn)));
}

// Still matches none of these and ends at once. After a ban it calls ShowKing and not Clear, as
// Clear would stop the very sequence this runs in. PendingHint is read only when the ban has
// faded, so it is the hint of that moment.
Sequence DraftScreenFx::Perform(bool red, Look look) {
  if (look == Look::Swap) co_await looks::Swap(Side(red), red);
  if (look == Look::Lock) co_await looks::LockIn(Side(red));
  if (look == Look::Pick) co_await looks::PickReveal(Side(red), red);
  if (look != Look::Ban) co_return;
  co_await looks::BanReveal(Side(red));
  ShowKing(red, red ? "" : PendingHint);
}

void DraftScreenFx::Clear(bool red, std::string_view hint) {
  _sides[red].anim.Stop();
  ShowKing(red, hint);
}

void DraftScreenFx::ShowKing(bool red, std::string_view hint) {
  const DraftSideView& side = Side(red);
  // Forgetting the pawn makes the next Show draw in full, even for the champion that stood here
  // before.
  _sides[red].pawnId = {};
  _sides[red].look = Look::Still;
  SetAlpha(side.plate, 0);
  if (side.facts) side.facts->Show(nullptr);
  looks::ResetFx(side);
  const content::SkinSO* king = red ? KingRed : KingBlue;
  SplashFraming::PlaceStanding(side.splash, king, SplashFraming::SplashOf(king), red,
                               {side.faceTarget.x, KingFeetFromZoneTop}, KingFigureHeight);
  SetColor(side.splash, KingTint);
  SetActive(side.nobody, !king);
  ui::AnimatedSplash::Refresh(side.splash);
  SetActive(side.hintPlate, !hint.empty());
  SetText(side.hint, hint);
}

// --- around them ---

void DraftScreenFx::SetActionStyle(bool ban) { SetColor(view->actionFill, ban ? Crimson : Navy); }

void DraftScreenFx::SetThinking(bool red, bool on) {
  _sides[red].thinking = on;
  SetActive(Side(red).thinking, on);
  SetText(Side(red).thinking, Loc::TOr("draft.opponent_thinking", "choisit en secret..."));
}

void DraftScreenFx::StampSlot(Ref<Object> slot) {
  if (slot && IsOn()) Start(looks::Stamp(slot));
}

void DraftScreenFx::SetSteps(int bans, int picks, int current, bool complete) {
  constexpr int mostSteps = 32;  // the numbers are the server's
  if (!view->stepsRoot || !view->stepTemplate) return;
  // Both numbers are capped before they are added, so huge ones can't overflow the sum: 40 bans
  // and 5 picks give min(32 + 5, 32) = 32.
  int count = std::min(std::min(bans, mostSteps) + std::min(picks, mostSteps), mostSteps);
  // Clones are kept for good. When a later draft has fewer steps, the surplus ones are hidden
  // below.
  while (std::ssize(_steps) < count)
    _steps.emplace_back(Clone(view->stepTemplate, view->stepsRoot)->Get<DraftStepView>());
  _currentStep = nullptr;
  for (int i = 0; Ref<DraftStepView> step : _steps) {
    bool isCurrent = !complete && i == current;
    // With current = 2 and 6 steps, 0 and 1 are done, 2 is current and 3 to 5 are to come. A
    // complete draft has them all done.
    const StepColors& colors = isCurrent ? currentStep : complete || i < current ? doneStep : comingStep;
    if (isCurrent) _currentStep = step;
    SetActive(step, i < count);
    step->object().Rename(!isCurrent ? "Step" : i < bans ? "StepCurrentBan" : "StepCurrent");
    // Bans come first and picks count from 1 again: with 2 bans, i = 2 reads "PICK 1".
    SetText(step->label,
            i < bans ? Loc::TOr("draft.step.ban", "BAN") : Loc::TOr("draft.step.pick", "PICK {0}", i - bans + 1));
    SetColor(step->fill, colors.fill);
    SetColor(step->label, colors.label);
    // This also gives back the outline alpha that Frame changed while the step was current.
    SetColor(step->outline, colors.outline);
    ++i;
  }
}

void DraftScreenFx::Frame() {
  if (!view) return;
  float now = RealNow();
  Spin(view->orbBlue, 12);
  Spin(view->orbRed, -12);
  for (bool red : {false, true}) {
    SetPosition(Side(red).breath, {0, 5 * Breath((now + (red ? 2.5f : 0)) / 5)});
    // For a Wave between -1 and 1 the alpha moves between 0.3 and 1, so the text never vanishes.
    if (_sides[red].thinking) SetAlpha(Side(red).thinking, 0.3f + 0.7f * (0.5f + 0.5f * Wave(now)));
  }
  if (_currentStep) SetAlpha(_currentStep->outline, 0.55f + 0.45f * (0.5f + 0.5f * Wave(now / 1.4f)));
}

}  // namespace menu
