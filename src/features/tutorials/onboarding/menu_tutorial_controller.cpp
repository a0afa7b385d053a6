/*
 * Runs the onboarding as a chain of steps, once it is known whether the player still needs it.
 * TryEvaluate picks the phase, BeginPhase borrows its list of steps, and AdvanceStep moves through
 * that list, starting ApplyStep as a sequence that shows the step and sets up what ends it. While
 * a step runs, _current points to it; Finish and Skip both go through Close, which clears it.
 */
#include "features/tutorials/onboarding/menu_tutorial_controller.h"

#include "base/log.h"
#include "base/text.h"
#include "engine/ui/canvas.h"
#include "features/tutorials/onboarding/arena_training_hint.h"
#include "features/tutorials/tutorial_skip_button.h"
#include "features/tutorials/tutorial_telemetry.h"
#include "match/orchestration/progress/puzzle_progress.h"
#include "menu/shell/navigation/menu_onboarding_chrome.h"
#include "menu/shell/scene/game_scene.h"
#include "menu/sign_in/login_flow_panel.h"
#include "net/account/account_channel.h"
#include "net/account/player_profile.h"
#include "net/account/progress_channel.h"
#include "net/network_manager.h"
#include "ui/sound/sound_manager.h"

namespace features {

using match::PuzzleProgress, menu::MenuOnboardingChrome, net::NetworkManager;

static bool HasProfile() { return NetworkManager::Instance().profile.Cached().IsLoaded; }

// Before the profile has come, everybody would seem new. Without a server the first puzzle tells who has begun here.
std::optional<bool> MenuTutorialController::HasSeenOnboarding() const {
  // "Not seen" counts only once something backs it: a loaded profile or, when playing alone, the
  // completed first puzzle. With neither, the answer is none and TryEvaluate leaves the matter
  // open.
  bool hasSeen = PuzzleProgress().HasSeenOnboarding();
  bool hasBegun = menu::PlaysAlone() && PuzzleProgress().IsPuzzleCompleted(generalTutorialPuzzleId);
  bool isKnown = hasSeen || HasProfile() || hasBegun;
  return isKnown ? std::optional(hasSeen) : std::nullopt;
}

void MenuTutorialController::Enabled() {
  overlay = TutorialOverlay::Resolve(overlay);
  if (overlay) WhileEnabled(overlay->OnContinueClicked, [this] { _current ? AdvanceStep() : void(); });
}

void MenuTutorialController::Started() {
  WhileEnabled(NetworkManager::Instance().progress.OnProgressReceived, [this](const auto&, bool) { TryEvaluate(); });
  Start(EvaluateWhenReady());
}

void MenuTutorialController::Late() {
  MenuOnboardingChrome::Enforce();
  if (_current) SetOverlayOnTop(true);
}

void MenuTutorialController::Disabled() {
  if (_current) TutorialTelemetry::Abandon(TelemetryId());
  _buildings.SetHoldHoverMenu(false);
  if (_evaluated) MenuOnboardingChrome::Set(false);
}

// --- whether, and which phase ---

Sequence MenuTutorialController::EvaluateWhenReady() {
  // Waits at most three real seconds for an answer. If there is still none, TryEvaluate returns
  // without setting _evaluated, so that a later OnProgressReceived can decide.
  double latest = engine::Time().realTime + 3;
  co_await engine::Until([&] { return HasSeenOnboarding() || debugForceRun || engine::Time().realTime >= latest; });
  co_await engine::NextFrame();
  TryEvaluate();
}

void MenuTutorialController::TryEvaluate() {
  std::optional<bool> hasSeen = HasSeenOnboarding();
  if (_evaluated || !hasSeen) return;
  _evaluated = true;
  if (*hasSeen) return;
  if (PuzzleProgress().TakeOnboardingWithoutAccount()) return MarkSeen();
  BeginPhase(PuzzleProgress().IsPuzzleCompleted(generalTutorialPuzzleId));
}

void MenuTutorialController::BeginPhase(bool isSecond) {
  _evaluated = true;
  MenuOnboardingChrome::Set(true);
  Ref<TutorialSteps> list = isSecond ? phase2Steps : phase1Steps;
  if (!list || list->steps.empty()) return;
  // _steps and _current point into the list's own storage, so the list must not change while a
  // phase runs. The index starts at -1 because AdvanceStep increments it before reading.
  _steps = list->steps;
  _isSecondPhase = isSecond;
  _index = -1;
  SetOverlayOnTop(true);
  _skipButton = TutorialSkipButton::Create(
      [self = Ref(this)] {
        if (self) self->Skip();
      },
      isSecond ? &TutorialSkipButton::OfTour : &TutorialSkipButton::OfTutorial);
  AdvanceStep();
}

// --- steps ---

void MenuTutorialController::AdvanceStep() {
  // Ends what the last step set up before the index moves; otherwise an old click hook or delay
  // could advance the new step as well. With three steps the index runs 0, 1, 2, and the call that
  // makes it 3 finishes the phase.
  Disconnect("advance");
  _buildings.SetHoldHoverMenu(false);
  _showing.Stop();
  if (++_index >= std::ssize(_steps)) return Finish();
  _current = &_steps[_index];
  if (_index == 0) TutorialTelemetry::Begin(TelemetryId(), _steps, 0);
  else TutorialTelemetry::EnterStep(TelemetryId(), *_current, _index);
  _showing = Start(ApplyStep());
}

Sequence MenuTutorialController::Pause(float seconds) {
  if (seconds <= 0) co_return;
  if (overlay) overlay->ShowTransparentBlocker();
  co_await engine::RealSeconds(seconds);
}

Sequence MenuTutorialController::ApplyStep() {
  constexpr float openingSeconds = 0.45f;
  const TutorialStepSO& step = *_current;
  co_await Pause(_index > 0 ? interStepDelay : 0);
  co_await Pause(step.showDelay);
  if (!overlay) co_return;

  if (step.silentStep) {
    overlay->Hide();
    SetClickEater(false);
  } else {
    overlay->SetLooksOf(step);
    TourBuildings::SetExclusiveBuilding(nullptr);
    if (step.hideSpotlight) {
      overlay->ShowWithoutTarget(step);
    } else {
      // Something that has just opened gets 0.45 seconds before its part is looked up; what was
      // open already costs no wait.
      if (_isSecondPhase && OpenWhatItShows(step)) co_await Pause(openingSeconds);
      if (!ShowTarget(step)) co_return;
    }
  }

  if (step.advanceCondition == TutorialAdvance::Delay) {
    co_await engine::RealSeconds(std::max(step.advanceDelaySeconds, 0.0f));
    AdvanceStep();
  } else if (step.advanceCondition == TutorialAdvance::UIClicked && !HookClickAdvance(step.advanceUIKey)) {
    base::LogWarning("[MenuTutorial] Step '" + step.name + "' wants UIClicked on '" + step.advanceUIKey +
                     "' but no Button or BuildingHoverGlow is registered for that key — it will only advance via the "
                     "Continue button.");
  }
}

// Whether a window or a panel is on its way in.
bool MenuTutorialController::OpenWhatItShows(const TutorialStepSO& step) {
  std::string key = step.targetKind == TutorialTargetKind::UIKey ? step.targetUIKey : "";
  bool hasOpened = _windows.Sync(key);
  // PinMenuFor stands left of the || so that it runs even when a window has opened. An empty key
  // matches nothing: Sync then closes the tour's window, and PinMenuFor releases the pinned menu.
  return _buildings.PinMenuFor(_buildings.BuildingBehind(key)) || hasOpened;
}

// Whether the phase goes on.
bool MenuTutorialController::ShowTarget(const TutorialStepSO& step) {
  if (step.targetKind == TutorialTargetKind::WorldPosition) {
    overlay->ShowAtWorld(step.targetWorldPosition + step.boardHoleOffset, step.targetWorldRadius, step);
  } else {
    std::string key = step.targetKind == TutorialTargetKind::UIKey ? step.targetUIKey : "";
    Object* target = TourWindows::ResolveWindowTarget(key);
    if (!target) target = _buildings.ResolveUITarget(key);
    std::optional<menu::MapAction> choice = TourBuildings::ChoiceOf(key);
    // The second phase has pinned the panel itself in OpenWhatItShows. The first one doesn't, so
    // there the panel may be closed by now.
    if (choice && !target && !_isSecondPhase) {
      RunUnreachableChoice(step, *choice);
      return false;
    }
    if (choice && target) _buildings.SetHoldHoverMenu(true);
    TourBuildings::SetExclusiveBuilding(target);
    KeepInSight(choice && target ? TourBuildings::ShownPanel() : nullptr);
    overlay->ShowAtUI(target, step);
  }
  overlay->SetBlockInputOutsideTarget(step.blockInputOutsideTarget);
  SetClickEater(_isSecondPhase);
  return true;
}

// A building's other choices are part of what is told.
void MenuTutorialController::KeepInSight(Part panel) {
  std::optional<Rect> rect = overlay->TryComputeLocalRectForUI(panel, 0, {}, {});
  overlay->SetSmartBubble(rect.has_value());
  overlay->SetBubbleAvoidRects(rect ? std::span(&*rect, 1) : std::span<const Rect>());
}

void MenuTutorialController::RunUnreachableChoice(const TutorialStepSO& step, menu::MapAction action) {
  base::LogWarning(
      base::Format("[MenuTutorial] Step '{1}' targets the live choice '{0}' but the building hover menu "
                   "isn't showing it — running the action directly so onboarding can't get stuck.",
                   base::NameOf(action), step.name));
  // Finish comes first, so that the phase's telemetry and hooks are settled before the action
  // runs, which may leave the menu. HidePanels is still needed, because Close hides only a pinned
  // panel.
  Finish();
  TourBuildings::HidePanels();
  menu::MapActionButton::Run(action);
}

bool MenuTutorialController::HookClickAdvance(const std::string& key) {
  if (Button* button = _buildings.ResolveButton(key)) {
    WhileEnabled(button->clicked, &MenuTutorialController::AdvanceStep, "advance");
    return true;
  }
  auto* building = ComponentOn<menu::BuildingHoverGlow>(_buildings.ResolveUITarget(key));
  if (!building) return false;
  auto clicked = [this, runsAction = phase1ClickRunsAction && !_isSecondPhase && building->HasChoiceMenu()] {
    if (!runsAction) return AdvanceStep();
    TourBuildings::HidePanels();
    // Advances before the action runs, so that on the last step the phase is finished before the
    // menu may be left.
    AdvanceStep();
    menu::MapActionButton::Run(phase1ClickAction);
  };
  WhileEnabled(building->onClick, clicked, "advance");
  return true;
}

// --- the end ---

void MenuTutorialController::Finish() {
  ui::SoundManager::Sfx(&ui::Sounds::tutoEnd);
  TutorialTelemetry::Complete(TelemetryId());
  Close();
  // The first phase marks nothing as seen: a later evaluation must still find the player new, to
  // start the second phase once the puzzle is completed.
  if (_isSecondPhase) FinishOnboarding();
}

void MenuTutorialController::Skip() {
  if (!_current) return;
  TutorialTelemetry::Abandon(TelemetryId());
  Close();
  // Skipping the first phase ends the whole onboarding, as FinishOnboarding marks it seen and no
  // second phase follows.
  if (!_isSecondPhase) PuzzleProgress().MarkTutorialSkipped();
  FinishOnboarding();
}

void MenuTutorialController::Close() {
  Disconnect("advance");
  _showing.Stop();
  _current = nullptr;
  if (_skipButton) _skipButton->Remove();
  _windows.Sync({});
  _buildings.ReleasePinnedMenu();
  TourBuildings::SetExclusiveBuilding(nullptr);
  SetOverlayOnTop(false);
  SetClickEater(false);
  if (overlay) overlay->Hide();
}

void MenuTutorialController::FinishOnboarding() {
  ArenaTrainingHint::Arm();
  MarkSeen();
  MenuOnboardingChrome::Set(false);
}

void MenuTutorialController::MarkSeen() {
  auto showGold = [this](bool isGuest, int starterGold, int offer, int) {
    Disconnect("gold");
    menu::LoginFlowPanel::ShowStarterGold(isGuest, starterGold, offer);
  };
  // Connected before the mark is made, so that the gold info can't arrive unheard. WhileAlive
  // keeps listening even if the component is disabled meanwhile, and the handler disconnects
  // itself after the first call.
  WhileAlive(NetworkManager::Instance().account.OnStarterGoldInfo, showGold, "gold");
  PuzzleProgress().MarkOnboardingSeen();
}

// --- the overlay ---

void MenuTutorialController::SetOverlayOnTop(bool on) {
  if (!overlay) return;
  auto& canvas = overlay->object().GetOrAdd<engine::Canvas>();
  canvas.ownOrder = on;
  canvas.order = OverlaySortingOrder;
  // The bubble has a canvas of its own, which must stay above the dark.
  auto* front = overlay->hintBubble ? overlay->hintBubble->object().InParents<engine::Canvas>(engine::Inactive::Include)
                                    : nullptr;
  // A bubble without a canvas of its own finds the overlay's, which must keep its order. Otherwise
  // the two stand at 4700 and 4701.
  if (front && front != &canvas) front->order = OverlaySortingOrder + 1;
}

// The second phase only shows: not even its holes take clicks.
void MenuTutorialController::SetClickEater(bool on) {
  // Spawned at first use, then only switched. Turning it on needs an overlay, which ApplyStep has
  // checked; turning it off doesn't, so Close can do it without one.
  if (on && !_clickEater && overlay->overlayRoot)
    _clickEater = engine::Spawn("tutorials/click_eater", overlay->overlayRoot);
  SetActive(_clickEater, on);
  if (!on || !_clickEater) return;
  // The bubble moves after the click eater and so ends up above it, which keeps the Continue
  // button within reach.
  _clickEater->MoveLast();
  if (overlay->hintBubble) overlay->hintBubble->object().MoveLast();
}

}  // namespace features
