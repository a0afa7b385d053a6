/*
 * Runs the popup of a found match and the banner of a search. ShowPopup waits a moment and then
 * hands the latest state to the popup, which counts down to the server's deadline in Frame and
 * sends one answer: the player's, or a refusal at zero. Hide drops the deadline and lets the popup
 * fade. The banner follows the session's state changes, while its clock and its place are brought
 * up to date in each frame.
 */
#include "menu/lobby/matchmaking_overlay.h"

#include "base/maths.h"
#include "base/text.h"
#include "match/hud/frame/turn_info_bar.h"
#include "match/orchestration/game_manager.h"
#include "menu/lobby/matchmaking_session.h"
#include "menu/lobby/surroundings.h"
#include "menu/shell/navigation/menu_navigator.h"
#include "net/connection/server_clock.h"
#include "net/lobby/lobby_channel.h"
#include "net/network_manager.h"
#include "ui/loc/loc.h"
#include "ui/motion/canvas_group_fader.h"
#include "ui/motion/ease.h"
#include "ui/notice/free_room.h"
#include "ui/phone/on_screen_keyboard.h"
#include "ui/rig/play_then_loop.h"
#include "ui/sound/sound_manager.h"

namespace menu {
namespace {

using ui::Loc, ui::PlayThenLoop, ui::SoundManager, ui::Sounds;

// Stands in for the length of the countdown when too little of it is left to measure by.
constexpr std::int64_t usualMs = 15'000;
constexpr float fadeSeconds = 0.3f, closingSeconds = 1.5f;

}  // namespace

void AcceptanceButton::Offer() {
  SetAlpha(label, activeTextAlpha);
  SetInteractable(button, true);
  Play(skeleton, activeAnim, true);
}

void AcceptanceButton::Close(bool wasChosen) {
  SetAlpha(label, wasChosen ? activeTextAlpha : inactiveTextAlpha);
  SetInteractable(button, false);
  Play(skeleton, wasChosen ? selectedAnim : inactiveAnim, true);
}

void AcceptanceButton::Hover(const std::string& animation) {
  // After Close the button can't be pressed, and the pointer leaving it must not replace the
  // chosen or inactive animation.
  if (button && button->isInteractable) Play(skeleton, animation, true);
}

void MatchmakingPopupController::Created() {
  if (timerText) {
    // Pulse and the urgent colour change both, so the authored values are kept to return to.
    _timerBaseScale = timerText->transform().LocalScale();
    _timerBaseColor = timerText->color;
  }
  if (accept) WhenClicked(accept->button, *this, &MatchmakingPopupController::OnAcceptClicked);
  if (decline) WhenClicked(decline->button, *this, &MatchmakingPopupController::OnDeclineClicked);
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, &MatchmakingPopupController::RefreshTexts);
}

void MatchmakingPopupController::Show(const net::MatchAcceptanceState& state) {
  _deadline = state.deadlineUnixMs;
  _choice = Choice::None;
  // A popup still closing would otherwise switch off the new one when its sequence ends.
  _hiding.Stop();
  ui::OnScreenKeyboard::Close();
  SetActive(popupRoot, true);
  base::LogInfo(base::Format("[MatchmakingPopup] Show: active={0}", IsActive(popupRoot)));
  // Undoes the last Vanish, which left the card faded out and without input.
  ui::SetShown(card, true);
  // No real second is -1, so the first Frame writes the number and starts a pulse.
  _lastTimerSeconds = -1;
  // The arc measures against the time left now, so it starts full even if the popup opens late.
  // With 12 s left it stands at half after 6 s; with one second or less, 15 s are taken as the
  // whole.
  _totalMs = state.deadlineUnixMs - net::ServerClock::NowUtc();
  if (_totalMs <= 1000) _totalMs = usualMs;
  RefreshTexts();
  for (Ref<AcceptanceButton> button : {accept, decline})
    if (button) button->Offer();
  PlayThenLoop(matchFoundFront, frontStartAnim, frontIdleAnim);
  PlayThenLoop(matchFoundBack, backStartAnim, backIdleAnim);
  // Fills in number, arc and colours at once, so that nothing of the previous match is seen.
  Frame();
}

void MatchmakingPopupController::RefreshTexts() {
  const MatchmakingSession& session = MatchmakingSession::Instance();
  SetText(titleText, Loc::TOr("matchmaking.found.title", "ADVERSAIRE TROUVÉ"));
  SetText(modeText, RankedModeLine(session));
  if (accept) SetText(accept->label, Loc::TOr("matchmaking.found.accept", "ACCEPTER"));
  if (decline) SetText(decline->label, Loc::TOr("matchmaking.found.decline", "REFUSER"));
  bool isEditing = LobbySurroundings::isEditorOpen && LobbySurroundings::isEditorOpen();
  // Warns only of something to lose: an open editor comes first, then a busy session, unless the
  // player is just watching a live match.
  SetActive(noticeRoot, isEditing || (session.IsBusy() && !match::GameManager::Instance().IsLiveSpectator()));
  SetText(noticeText, isEditing ? Loc::TOr("matchmaking.found.notice_editor",
                                           "Ton puzzle en cours d'édition est enregistré avant de partir.")
                                : Loc::TOr("matchmaking.found.notice_puzzle",
                                           "Accepter quitte ce puzzle. Ta partie en cours n'est "
                                           "pas gardée, tu pourras la recommencer."));
}

// What is being closed asks nothing any more: a refusal at zero would be one of the next match.
void MatchmakingPopupController::Hide() {
  if (!IsActive(popupRoot)) return;
  _deadline.reset();
  PlayThenLoop(matchFoundFront, frontEndAnim, "");
  PlayThenLoop(matchFoundBack, backEndAnim, "");
  _hiding.Restart(*this, Vanish());
}

Sequence MatchmakingPopupController::Vanish() {
  ui::SetInput(card, false);
  // Starts from the present alpha, so that closing a half-faded card doesn't make it flash up.
  float from = card ? card->alpha : 0;
  co_await engine::Tween(fadeSeconds, [this, from](float t) {
    SetAlpha(card, from * (1 - t));
    SetAlpha(countdownArc, from * (1 - t));
  });
  // The fade takes 0.3 s and this wait another 1.2 s, leaving the emblem's end animations 1.5 s in
  // all before the root goes off.
  co_await engine::Seconds(closingSeconds - fadeSeconds);
  SetActive(popupRoot, false);
}

// --- answering ---

void MatchmakingPopupController::Choose(Choice choice) {
  // The first answer stands. This also stops the refusal that Frame repeats for as long as the
  // countdown is at zero.
  if (_choice != Choice::None) return;
  _choice = choice;
  bool accepts = choice == Choice::Accepted;
  SoundManager::Sfx(accepts ? &Sounds::matchAccept : &Sounds::matchDecline);
  if (accept) accept->Close(accepts);
  if (decline) decline->Close(!accepts);
  Respond(accepts);
}

void MatchmakingPopupController::Respond(bool accepts) {
  // The session answers if it is the one waiting for acceptance; otherwise the answer goes
  // straight to the lobby channel.
  if (MatchmakingSession::Instance().InAcceptance()) MatchmakingSession::Instance().Respond(accepts);
  else net::NetworkManager::Instance().lobby.RespondMatchAcceptance(accepts);
}

// --- counting down ---

void MatchmakingPopupController::Frame() {
  if (!_deadline || !timerText) return;
  std::int64_t remaining = std::max<std::int64_t>(0, *_deadline - net::ServerClock::NowUtc());
  // Rounded up, so 4001 ms still reads 5 and 4000 ms reads 4; zero appears only when no time is
  // left.
  std::int64_t seconds = (remaining + 999) / 1000;
  if (std::exchange(_lastTimerSeconds, seconds) != seconds) {
    SetText(timerText, std::to_string(seconds));
    _timerPulseElapsed = 0;
    // Ticks once for each of the last five seconds, and falls silent when an answer is given.
    if (seconds >= 1 && seconds <= 5 && _choice == Choice::None) SoundManager::Sfx(&Sounds::matchPopupTick);
  }
  bool isUrgent = seconds > 0 && seconds <= urgentSeconds;
  SetFill(countdownArc, base::Clamp01(static_cast<float>(remaining) / static_cast<float>(_totalMs)));
  SetColor(countdownArc, isUrgent ? arcUrgentColor : arcColor);
  SetColor(timerText, isUrgent ? timerUrgentColor : _timerBaseColor);
  if (remaining == 0) OnDeclineClicked();
  Pulse();
}

void MatchmakingPopupController::Pulse() {
  _timerPulseElapsed += ui::RealDelta();
  // Each new second starts at 1.4 times the size and settles within half a second, fast at first:
  // by 0.25 s it is already down to 1.05.
  float settled = ui::Ease::OutCubic(ui::Ease::K(_timerPulseElapsed, 0, timerPulseDuration));
  timerText->transform().SetAngle(0);
  timerText->transform().SetLocalScale(_timerBaseScale * base::Lerp(timerPulseScale, 1.0f, settled));
}

std::string RankedModeLine(const MatchmakingSession& session) {
  return Loc::TOr("matchmaking.found.mode", "{0} · Classé", session.GameModeLabel());
}

void MatchmakingOverlay::Follow(MatchmakingSession& session) {
  _session = &session;
  ui::FreeRoom::banner = bannerRoot;
  WhenClicked(bannerButton, session, &MatchmakingSession::ReturnToLobby);
  WhenClicked(bannerCancelButton, session, &MatchmakingSession::CancelSearch);
  WhileAlive(session.OnStateChanged, [this] { RefreshBanner(false); });
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, [this] { RefreshBanner(true); });
  // Catches up with a search that is already running, without the sound of a new one.
  RefreshBanner(true);
}

// --- the banner ---

void MatchmakingOverlay::RefreshBanner(bool isQuiet) {
  if (!_session || !bannerRoot) return;
  bool isSearching = _session->IsSearching();
  // Only a change of visibility gets in here, so further state changes during one search don't
  // sound again or reset the clock.
  if (bannerRoot->IsActiveSelf() != isSearching) {
    SetActive(bannerRoot, isSearching);
    _lastShownSeconds = -1;
    bool isInLobby = MenuNavigator::Instance() && MenuNavigator::Instance()->IsPageActive("Lobby");
    if (isSearching && !isQuiet && !isInLobby) SoundManager::Sfx(&Sounds::searchBannerShow);
  }
  if (!isSearching) return;
  // With a second line the title stays general and the mode goes below; without one the mode has
  // to fit into the title.
  SetText(bannerModeText, bannerSubText ? Loc::TOr("matchmaking.banner.title", "Recherche d'un adversaire")
                                        : Loc::T("code.matchmakingoverlay.recherche_0", _session->GameModeLabel()));
  SetText(bannerSubText, RankedModeLine(*_session));
}

void MatchmakingOverlay::Frame() {
  if (!_session || !IsActive(bannerRoot)) return;
  auto seconds = static_cast<int>(_session->SearchElapsed());
  // Written once a second, not each frame: 75 seconds give 1:15 and 65 give 1:05.
  if (std::exchange(_lastShownSeconds, seconds) != seconds)
    SetText(bannerTimerText, base::Format("{0}:{1:D2}", seconds / 60, seconds % 60));
}

// Over a match it stands above the middle of the turn's bar.
void MatchmakingOverlay::Late() {
  if (!IsActive(bannerRoot) || !bannerRoot->Parent()) return;
  const engine::Transform& parent = bannerRoot->Parent()->transform();
  auto center = match::TurnInfoBar::TryGetVisualCenter();
  // The bar's middle is brought into the parent's space and measured from the parent's centre.
  // Without a bar the banner goes back to 0.
  float target = center ? parent.FromWorld(*center).x - parent.Rect().Center().x : 0;
  Vec2 place = bannerRoot->transform().AnchoredPosition();
  // Moves of half a unit or less are ignored, so the banner isn't placed anew in every frame.
  if (std::abs(place.x - target) > 0.5f) SetPosition(bannerRoot, {target, place.y});
}

// --- the popup ---

void MatchmakingOverlay::ShowPopup(const net::MatchAcceptanceState& state) {
  if (!popup) return base::LogError("[MatchmakingOverlay] popup not assigned");
  SoundManager::Sfx(&Sounds::matchFound);
  _latestPopupState = state;
  // A second match found during the delay starts the wait again, and only its state is shown.
  _pendingPopupShow.Restart(*this, ShowPopupSoon());
}

Sequence MatchmakingOverlay::ShowPopupSoon() {
  if (popupShowDelaySeconds > 0) co_await engine::RealSeconds(popupShowDelaySeconds);
  // Read after the wait, so changes made by UpdatePopup in the meantime are included.
  if (popup) popup->Show(_latestPopupState);
}

void MatchmakingOverlay::UpdatePopup(const net::MatchAcceptanceState& state) {
  // Until the popup is open the new state is only stored; passed on now, it would be overwritten
  // by Show.
  if (_pendingPopupShow.IsRunning()) _latestPopupState = state;
  else if (popup) popup->UpdateState(state);
}

void MatchmakingOverlay::HidePopup() {
  // Otherwise a match called off during the delay would still open its popup.
  _pendingPopupShow.Stop();
  if (popup) popup->Hide();
}

}  // namespace menu
