/*
 * Runs the draft screen: it holds the latest state from the server, the player's own choice and
 * the clock, and hands them to grid, slots, showcases and sounds. Init and each phase result store
 * the state, take the choice from it and end in UpdateForPhase, which redraws everything. Clicks
 * change _choice and tell the server, but picks and bans are shown from the state that comes back.
 * Frame counts down and submits when time runs out. Without _draft, Frame and UpdateForPhase do
 * nothing.
 */
#include "menu/draft/draft_panel.h"

#include "base/clock.h"
#include "base/maths.h"
#include "base/random.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "menu/lobby/identities.h"
#include "net/connection/server_clock.h"
#include "net/lobby/draft_channel.h"
#include "net/match/participants.h"
#include "net/network_manager.h"
#include "net/wardrobe/loadout_store.h"
#include "net/wardrobe/ownership.h"
#include "ui/loc/loc.h"
#include "ui/sound/hover_sound.h"

namespace menu {
namespace {

using engine::Time, net::NetworkManager, net::OrEmpty, ui::Loc, ui::SoundManager, ui::Sounds;

// A watcher chooses nothing, so he reads the name of the phase where a player is asked to choose.
std::string PhaseName(const core::DraftState& draft, bool isReadOnly) {
  if (draft.IsComplete) return Loc::T("code.draftpanel.en_attente_du_debut_du_match");
  if (draft.IsBanPhase()) return Loc::T("code.draftpanel.phase_de_ban");
  return isReadOnly ? Loc::TOr("code.draftpanel.phase_de_pick", "Phase de pick")
                    : Loc::T("code.draftpanel.choisis_ton_champion");
}

DraftScreenFx::LineUp LineUpOf(const DraftSides& draft, bool isRed) {
  DraftScreenFx::LineUp lineUp;
  // Ids without a champion are left out, so the list can be shorter than the picks.
  for (base::Name id : draft.Picks(isRed))
    if (Champion pick = FindChampion(id)) lineUp.picks.push_back(pick);
  // The end screen has room for one ban a side: of several, the last is taken.
  if (DraftSides::Ids bans = draft.Bans(isRed); !bans.empty()) lineUp.ban = FindChampion(bans.back());
  return lineUp;
}

}  // namespace

DraftSides DraftPanel::Sides() const { return {_draft, _localPlayerId}; }

// The skin told by the draft comes first. The local loadout fills in only for the blue side of a
// player; a watcher's own skins must not appear on someone else's champion. Null means that
// neither names one.
const content::SkinSO* DraftPanel::SkinFor(Champion pawn, bool isRed) const {
  base::Name skinId = Sides().PickSkin(isRed, pawn->pawnId);
  if (!skinId && !isRed && !_readOnly)
    skinId = NetworkManager::Instance().loadout.GetChampionSkin(pawn->pawnId.String());
  return skinId ? pawn->GetSkin(skinId) : nullptr;
}

// --- setting up ---

void DraftPanel::EnsureScreen() {
  // The screen is made once and kept for later drafts. Afterwards either _showcases.fx or
  // _showcases.older is set, depending on which page was found, and the code below tells the two
  // pages apart by that.
  if (_controls) return;
  if (auto source = engine::LoadForDevice<engine::Template>(screenPath)) {
    Object& screen = SpawnNeeded(source, screenCanvas);
    _controls = screen.Get<DraftControls>();
    _showcases.fx = &screen.GetOrAdd<DraftScreenFx>();
    _showcases.fx->skinFor = [this](Champion pawn, bool isRed) { return SkinFor(pawn, isRed); };
    _showcases.fx->Init();
  } else {
    base::LogWarning("[DraftPanel] " + screenPath + " is missing: the older page is used.");
    _controls = _showcases.older = Spawn(olderPage, *this)->Get<OlderDraftView>();
  }
  WhenClicked(_controls->actionButton, *this, &DraftPanel::OnButtonActionClicked);
  // Reads _onQuit at the click, so a later SetReadOnly can replace it without wiring the button
  // again.
  WhenClicked(_controls->quitButton, *this, [this] {
    if (_onQuit) _onQuit();
  });
  ui::UIHoverSound::Attach(_controls->actionButton, [] { return &content::Get().sounds.draftValidateHover; });
}

// Belongs before Init, which already uses _readOnly for showcases, player looks and grid. Offset
// and quit callback are kept for watchers only.
void DraftPanel::SetReadOnly(bool isReadOnly, std::int64_t serverClockOffsetMs, std::function<void()> quit) {
  EnsureScreen();
  _readOnly = isReadOnly;
  _serverClockOffsetMs = isReadOnly ? serverClockOffsetMs : 0;
  _onQuit = isReadOnly ? std::move(quit) : nullptr;
  _choice.pawnId = {};
  SetActive(_controls->actionButton, !isReadOnly);
  SetActive(_controls->quitButton, isReadOnly);
}

void DraftPanel::Init(const Draft& draft, const std::string& localPlayerId, const std::string& gameId,
                      const std::string& localName, const std::string& opponentName) {
  EnsureScreen();
  // Ends a sequence still waiting from the draft before, such as ShowEndAfterReveal, which would
  // otherwise show its line-ups over this one.
  StopSequences();
  _draft = draft;
  _localPlayerId = localPlayerId;
  _gameId = gameId;
  _completedAt.reset();
  _endShown = _autoDraft = false;
  _showcases.Begin(Sides(), _readOnly);
  ShowPlayers(localName, opponentName);
  Ref<Text> circleName = _showcases.fx ? _showcases.fx->view->circleNameTemplate : nullptr;
  // The grid must exist before UpdateForPhase below refreshes it and marks the choice.
  _grid.Build(_controls->grid, pawnCirclePrefab, circleName, Sides(), [this](base::Name id) { OnCircleClicked(id); });
  Listen();
  _sounds.Begin(OrEmpty(draft));
  TakeOwnChoice();
  UpdateForPhase();
  SoundManager::Sfx(&Sounds::draftAppear);
}

// A watcher lends nothing of his own to the blue side.
void DraftPanel::ShowPlayers(const std::string& localName, const std::string& opponentName) {
  net::Participants told = NetworkManager::Instance().participants;
  for (bool isRed : {false, true}) {
    const net::Participant& player = isRed ? told.Opponent : told.Local;
    // The look equipped here serves only the player's own side. The opponent's missing ids stay
    // empty, so he isn't dressed in the local player's things.
    ui::PlayerLook own = isRed || _readOnly ? ui::PlayerLook{} : EquippedLook();
    auto worn = [](const net::Text& id, const std::string& equipped) {
      // What the participants data says wins; the equipped id is used where it says nothing.
      return net::UnlessEmpty(id).value_or(equipped);
    };
    const DraftPlayerView& view = _controls->Player(isRed);
    ShowName(view.playerName, isRed ? opponentName : localName, worn(player.NameStyleId, own.nameStyleId));
    SetActive(view.avatar,
              ShowAvatar(view.avatar, worn(player.AvatarId, own.avatarId), worn(player.BorderId, own.borderId)));
  }
}

void DraftPanel::Listen() {
  NetworkManager& network = NetworkManager::Instance();
  WhileEnabled(network.draft.OnDraftPhaseResult, &DraftPanel::OnDraftPhaseResult, "phases");
  WhileEnabled(network.ownership.OnOwnershipChanged, &DraftPanel::UpdateForPhase, "ownership");
  WhileEnabled(ui::LocalizationManager::OnLanguageChanged, &DraftPanel::WriteAnew, "language");
}

// Nothing of this draft may tick or be sent while the next one is being announced.
void DraftPanel::Disabled() {
  // With no state, Frame and UpdateForPhase return at once, and the next result has nothing to be
  // compared with.
  _draft.reset();
  _sounds.SetPhaseLoop(nullptr);
}

// --- phases ---

void DraftPanel::ApplyDraftState(const Draft& draft) {
  // States that come before the screen has been made are dropped.
  if (draft && _controls) OnDraftPhaseResult(draft);
}

void DraftPanel::OnDraftPhaseResult(const Draft& draft) {
  Draft before = std::exchange(_draft, draft);
  if (!draft) return;
  // Taken only on the step to complete. A complete state sent again must not start the countdown
  // anew.
  if (draft->IsComplete && !(before && before->IsComplete)) _completedAt = Time().realTime;
  if (before) {
    // The old state is needed beside the new one to find what has changed, so this is skipped when
    // there was none.
    _showcases.Follow({before, _localPlayerId}, Sides());
    _sounds.Result({before, _localPlayerId}, Sides());
  }
  TakeOwnChoice();
  UpdateForPhase();
}

// None at the beginning of a phase; who comes back in the middle of one has perhaps chosen already.
void DraftPanel::TakeOwnChoice() {
  // A locked selection counts as submitted, which closes the grid again for someone who comes
  // back. A soft one is only marked and can still be changed.
  _choice = {};
  if (!_draft || _draft->IsComplete || _readOnly) return;
  const core::PlayerDraftState& own = Sides().Of(false);
  if (own.Locked && own.Selection) _choice = {*own.Selection, true};
  else if (own.SoftSelection) _choice = {*own.SoftSelection};
}

void DraftPanel::UpdateForPhase() {
  if (!_draft) return;
  _sounds.Phase(*_draft);
  SetText(_controls->phaseLabel, PhaseName(*_draft, _readOnly));
  UpdateButton();
  // Refresh opens buttons and clears the mark, so Select and Close have to come after it.
  _grid.Refresh(Sides(), _readOnly);
  if (_choice.pawnId) _grid.Select(_choice.pawnId);
  if (_draft->IsComplete || _choice.isSubmitted) _grid.Close();
  UpdateSlots();
  _showcases.Show(Sides(), _choice);
  // Each update puts off the next automatic move by a full step.
  _autoDraftNextAt = Time().realTime + AutoDraftStepSeconds;

  Ref<DraftScreenFx> fx = _showcases.fx;
  if (!fx) return;
  fx->SetActionStyle(_draft->IsBanPhase() && !_draft->IsComplete);
  fx->SetSteps(_draft->TotalBanPhases, _draft->TotalPickPhases, _draft->CurrentPhase, _draft->IsComplete);
  fx->SetThinking(true, !_draft->IsComplete);
  // The exchange runs only once the draft is complete, so later updates, such as a change of
  // language, don't start the end again.
  if (_draft->IsComplete && !std::exchange(_endShown, true)) Start(ShowEndAfterReveal());
}

void DraftPanel::WriteAnew() {
  UpdateForPhase();
  // No test for fx is needed: _endShown becomes true only behind the one in UpdateForPhase.
  if (_endShown) _showcases.fx->WriteEnd(LineUpOf(Sides(), false), LineUpOf(Sides(), true));
}

void DraftPanel::UpdateSlots() {
  auto stamp = [fx = _showcases.fx](Object& slot) {
    if (fx) fx->StampSlot(&slot);
  };
  for (bool isRed : {false, true}) {
    const DraftPlayerView& view = _controls->Player(isRed);
    SetActive(view.banSlots, _draft->TotalBanPhases > 0);
    // The stamp is called just for slots that were empty before, so a repeated update doesn't
    // animate them again.
    DraftGrid::UpdateSlotList(view.banSlots, Sides().Bans(isRed), stamp);
    DraftGrid::UpdateSlotList(view.pickSlots, Sides().Picks(isRed), stamp);
  }
}

Sequence DraftPanel::ShowEndAfterReveal() {
  // Line-ups are taken before the wait and the seconds after it: a reveal of 2 seconds leaves 2
  // fewer on the countdown.
  DraftScreenFx::LineUp blue = LineUpOf(Sides(), false), red = LineUpOf(Sides(), true);
  if (float delay = _showcases.RevealSecondsLeft(); delay > 0) co_await engine::RealSeconds(delay);
  _showcases.fx->ShowEnd(blue, red, SecondsUntilMatch());
}

float DraftPanel::SecondsUntilMatch() const {
  // If no moment of completion was noted, the full time is returned.
  return DraftCompleteShowcaseSeconds - static_cast<float>(Time().realTime - _completedAt.value_or(Time().realTime));
}

// --- choosing ---

void DraftPanel::OnCircleClicked(base::Name pawnId) {
  // Asks the grid as well, so a champion banned, picked or locked away since is refused, whoever
  // calls.
  if (!MayChoose() || !Has(_grid.Choices(), pawnId)) return;
  _choice.pawnId = pawnId;
  _grid.Select(pawnId);
  SoundManager::Sfx(&Sounds::draftChampionClick);
  // Only a preference: the choice stays open until Submit sends the action.
  NetworkManager::Instance().draft.SendDraftSoftSelect(_gameId, pawnId.String());
  _showcases.Show(Sides(), _choice);
  UpdateButton();
}

void DraftPanel::UpdateButton() {
  std::string name = _choice.pawnId ? NameOf(FindChampion(_choice.pawnId)) : "", label;
  if (_draft->IsBanPhase())
    label = name.empty() ? Loc::TOr("draft.button.ban", "BAN") : Loc::TOr("draft.button.ban_name", "BAN {0}", name);
  else
    label = name.empty() ? Loc::TOr("draft.button.pick", "PICK") : Loc::TOr("draft.button.pick_name", "PICK {0}", name);
  // The newer page sets its button in capitals; the older one takes the label as written.
  SetText(_controls->actionLabel, _showcases.fx ? base::Upper(label) : label);
  // After submitting, the champion's name stays on the button, but it can't be pressed again.
  bool isReady = _choice.pawnId && !_choice.isSubmitted;
  SetInteractable(_controls->actionButton, isReady);
  if (_showcases.older)
    Play(_showcases.older->buttonActionRig, isReady ? "accepted_active" : "accepted_inactive", true);
}

void DraftPanel::OnButtonActionClicked() {
  if (MayChoose() && _choice.pawnId)
    Submit(_draft->IsBanPhase() ? &Sounds::draftConfirmBan : &Sounds::draftConfirmPick);
}

// The flag is set first, because showcase and button are redrawn from _choice. The grid closes at
// once, without waiting for the server's answer.
void DraftPanel::Submit(ui::SoundPicker sound) {
  _choice.isSubmitted = true;
  SoundManager::Sfx(sound);
  // On a timeout there may be no champion; the empty id is then sent as no value.
  NetworkManager::Instance().draft.SendDraftAction(_gameId, net::UnlessEmpty(_choice.pawnId.String()));
  _showcases.Show(Sides(), _choice);
  UpdateButton();
  _grid.Close();
}

// --- time ---

void DraftPanel::Frame() {
  if (!_draft) return;
  // At least 1, since ShowTime divides by it.
  auto length = static_cast<float>(std::max(1, _draft->PhaseDurationSeconds));
  if (_draft->IsComplete && _completedAt) return ShowTime(SecondsUntilMatch(), DraftCompleteShowcaseSeconds, false);
  // A phase without a deadline shows its full length and stands still.
  if (_draft->PhaseDeadlineUtc <= 0) return ShowTime(length, length, false);

  TickAutoDraft();
  constexpr std::int64_t hour = 3'600'000;
  // A watcher's time is this device's clock plus the offset given to SetReadOnly; a player uses
  // the server clock.
  std::int64_t now = _readOnly ? base::UtcMilliseconds() + _serverClockOffsetMs : net::ServerClock::NowUtc();
  // Held to an hour, so a deadline far off still gives a number that can be shown.
  std::int64_t left = std::min(_draft->PhaseDeadlineUtc - now, hour);
  float seconds = static_cast<float>(left) / 1000;
  ShowTime(seconds, length, true);
  if (!MayChoose()) return;
  // 4200 milliseconds left are ticked as 5. At 0 or below, whatever is chosen by then is
  // submitted.
  if (left > 0) _sounds.Tick(static_cast<int>(std::ceil(seconds)));
  else Submit(&Sounds::draftTimeout);
}

void DraftPanel::ShowTime(float secondsLeft, float of, bool mayBeUrgent) {
  // Rounded up, so the text turns red at exactly 5 seconds: 5.2 still reads 6. Time below zero
  // reads 0.
  int whole = static_cast<int>(std::ceil(std::max(0.0f, secondsLeft)));
  SetText(_controls->timerText, std::to_string(whole) + "s");
  SetColor(_controls->timerText, mayBeUrgent && whole < 6 ? Color{1, 0, 0, 1} : Color{});
  SetFill(_controls->timerFill, base::Clamp01(secondsLeft / of));
}

void DraftPanel::DebugStartRandomDraft() {
  // A second call changes nothing. The 0 lies in the past, so the first move comes with the next
  // frame that allows one.
  if (!_readOnly && !std::exchange(_autoDraft, true)) _autoDraftNextAt = 0;
}

void DraftPanel::TickAutoDraft() {
  if (!_autoDraft || !MayChoose() || Time().realTime < _autoDraftNextAt) return;
  DraftSides::Ids choices = _grid.Choices();
  // With nothing to click, it tries again next frame.
  if (choices.empty()) return;
  // Takes the same path as a player's two clicks, with the same checks, sounds and messages.
  OnCircleClicked(base::SharedRandom().Pick(choices));
  OnButtonActionClicked();
}

}  // namespace menu
