#include "menu/lobby/matchmaking_overlay.h"

#include "base/text.h"
#include "match/hud/frame/turn_info_bar.h"
#include "menu/lobby/matchmaking_session.h"
#include "menu/shell/navigation/menu_navigator.h"
#include "ui/loc/loc.h"
#include "ui/sound/sound_manager.h"

namespace menu {

using ui::Loc, ui::SoundManager, ui::Sounds;

std::string RankedModeLine(const MatchmakingSession& session) {
  return Loc::TOr("matchmaking.found.mode", "{0} · Classé", session.GameModeLabel());
}

Object* MatchmakingOverlay::VisibleBanner() {
  return _current && IsActive(_current->bannerRoot) ? _current->bannerRoot.Get() : nullptr;
}

void MatchmakingOverlay::Follow(MatchmakingSession& session) {
  _current = this;
  _session = &session;
  match::TurnInfoBar::searchBanner = bannerRoot;
  WhenClicked(bannerButton, session, &MatchmakingSession::ReturnToLobby);
  WhenClicked(bannerCancelButton, session, &MatchmakingSession::CancelSearch);
  WhileAlive(session.OnStateChanged, [this] { RefreshBanner(false); });
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, [this] { RefreshBanner(true); });
  RefreshBanner(true);
}

// --- the banner ---

void MatchmakingOverlay::RefreshBanner(bool isQuiet) {
  if (!_session || !bannerRoot) return;
  bool isSearching = _session->IsSearching();
  if (bannerRoot->IsActiveSelf() != isSearching) {
    SetActive(bannerRoot, isSearching);
    _lastShownSeconds = -1;
    bool isInLobby = MenuNavigator::Instance() && MenuNavigator::Instance()->IsPageActive("Lobby");
    if (isSearching && !isQuiet && !isInLobby) SoundManager::Sfx(&Sounds::searchBannerShow);
  }
  if (!isSearching) return;
  SetText(bannerModeText, bannerSubText ? Loc::TOr("matchmaking.banner.title", "Recherche d'un adversaire")
                                        : Loc::T("code.matchmakingoverlay.recherche_0", _session->GameModeLabel()));
  SetText(bannerSubText, RankedModeLine(*_session));
}

void MatchmakingOverlay::Frame() {
  if (!_session || !IsActive(bannerRoot)) return;
  auto seconds = static_cast<int>(_session->SearchElapsed());
  if (std::exchange(_lastShownSeconds, seconds) != seconds)
    SetText(bannerTimerText, base::Format("{0}:{1:D2}", seconds / 60, seconds % 60));
}

// Over a match it stands above the middle of the turn's bar.
void MatchmakingOverlay::Late() {
  if (!IsActive(bannerRoot) || !bannerRoot->Parent()) return;
  const engine::Transform& parent = bannerRoot->Parent()->transform();
  auto center = match::TurnInfoBar::TryGetVisualCenter();
  float target = center ? parent.FromWorld(*center).x - parent.Rect().Center().x : 0;
  Vec2 place = bannerRoot->transform().AnchoredPosition();
  if (std::abs(place.x - target) > 0.5f) SetPosition(bannerRoot, {target, place.y});
}

// --- the popup ---

void MatchmakingOverlay::ShowPopup(const net::MatchAcceptanceState& state) {
  if (!popup) return base::LogError("[MatchmakingOverlay] popup not assigned");
  SoundManager::Sfx(&Sounds::matchFound);
  _latestPopupState = state;
  _pendingPopupShow.Restart(*this, ShowPopupSoon());
}

Sequence MatchmakingOverlay::ShowPopupSoon() {
  if (popupShowDelaySeconds > 0) co_await engine::RealSeconds(popupShowDelaySeconds);
  if (popup) popup->Show(_latestPopupState);
}

void MatchmakingOverlay::UpdatePopup(const net::MatchAcceptanceState& state) {
  if (_pendingPopupShow.IsRunning()) _latestPopupState = state;
  else if (popup) popup->UpdateState(state);
}

void MatchmakingOverlay::HidePopup() {
  _pendingPopupShow.Stop();
  if (popup) popup->Hide();
}

}  // namespace menu
