/*
 * Runs the single profile page: it opens it for a player, asks the server, and spreads the answer
 * over the tabs. Show resets the page and sends the request; HandleProfile later stores the answer
 * in _player and fills the parts, which read the player from there. SelectTab decides what is
 * visible, from the tab and from whether a profile has come, so it runs again when one arrives.
 * Answers can come late or for a player who has been left, hence the checks before anything is
 * stored.
 */
#include "features/profile/profile_page.h"

#include "account/cognito_auth_service.h"
#include "features/profile/champions/profile_champion_detail.h"
#include "features/profile/profile_style.h"
#include "features/social/moderation/report_target.h"
#include "net/network_manager.h"
#include "net/social/profile_channel.h"
#include "net/wire/replay_payload.h"
#include "ui/connection/server_questions.h"
#include "ui/loc/loc.h"
#include "ui/sound/ui_sfx.h"

namespace features {

using menu::MenuNavigator, net::NetworkManager, ui::Loc;

// --- opening ---

bool ProfilePage::Open(const std::string& userId, int tab) {
  ProfilePage* page = userId.empty() ? nullptr : EnsureInstance();
  if (!page) return false;
  page->Show(userId);
  // Show always goes back to the overview, so another tab can only be chosen after it.
  if (tab != Overview) page->SelectTab(tab);
  MenuNavigator::Instance()->OpenPage(PageName);
  // ComeBackToWindow switches the object off directly, so it is switched on directly here too.
  SetActive(page, true);
  return true;
}

bool ProfilePage::OpenSelf() { return Open(account::CognitoAuthService::UserId()); }

Ref<menu::ExternalSurface> ProfilePage::OpenFrom(const std::string& userId, ProfileEntrance::WayBack wayBack, int tab,
                                                 bool passThrough) {
  Ref<ProfilePage> page = userId.empty() ? nullptr : EnsureInstance();
  if (!page) return nullptr;
  MenuNavigator& navigator = *MenuNavigator::Instance();
  // Has to be read before Open below, which replaces the player. It stays empty if no profile was
  // on screen.
  std::string shownBefore = navigator.CurrentPage() == &page->object() ? page->_player.userId : "";

  menu::ExternalSurface window;
  window.Label = std::move(wayBack.label);
  window.PassThroughOnBack = passThrough;
  window.OnExit = std::move(wayBack.hide);
  Ref<menu::ExternalSurface> surface = navigator.OpenExternalSurface(std::move(window));
  // Runs when the menu comes back to the window: first the page beneath is put in order, then the
  // window opens again. The page is checked, as this can run long after it was captured.
  surface->OnEnter = [page, shownBefore, reopen = std::move(wayBack.reopen)] {
    if (page) page->ComeBackToWindow(shownBefore);
    if (reopen) reopen();
  };
  // The window's surface is opened before the page, so that back leads from the page to the
  // window.
  Open(userId, tab);
  return surface;
}

// A window that lay over a profile finds that one below it again.
void ProfilePage::ComeBackToWindow(const std::string& shownBefore) {
  // With no earlier profile the page just disappears. Otherwise that player is loaded anew,
  // starting at the overview.
  if (shownBefore.empty()) object().SetActive(false);
  else Show(shownBefore);
}

// Gives nothing without a menu or a page template. The view has to be set before Wire, which reads
// it throughout.
ProfilePage* ProfilePage::EnsureInstance() {
  MenuNavigator* navigator = MenuNavigator::Instance();
  if (!navigator || !IsAvailable()) return nullptr;
  if (_instance) return _instance.Get();

  Object* topBar = navigator->object().Find("TopbarParentSafeScreen");
  Object& root = SpawnNeeded(Look().ForDevice(), navigator);
  root.Rename("ProfilePage");
  // Takes over the top bar's index among its siblings, where there is such a bar.
  if (topBar) root.SetSiblingIndex(topBar->SiblingIndex());
  GroupOf(root);
  _instance = root.Add<ProfilePage>();
  _instance->_view = root.Get<ProfilePageView>();
  _instance->Wire();
  navigator->RegisterPage(PageName, root);
  return _instance.Get();
}

void ProfilePage::Wire() {
  // Each button gets its place in this list as its tab number, so the list must follow the order
  // of the Tab enum.
  for (int tab = 0; Ref<Button> button : {_view->tabOverview, _view->tabHistory, _view->tabAchievements})
    WhenClicked(button, *this, [this, tab = tab++] {
      // Only a change of tab makes the sound, but a click on the current tab still runs SelectTab
      // again.
      if (tab != _tab) ui::UiSfx::Replace(&ui::Sounds::uiTab);
      SelectTab(tab);
    });
  WhenClicked(_view->missingBackButton, *this, [] {
    if (MenuNavigator* navigator = MenuNavigator::Instance()) navigator->GoBack();
  });
  WhenClicked(_view->seeHistoryButton, *this, [this] { SelectTab(History); });
  // Both parts are handed _player itself, which Show and HandleProfile change in place, so they
  // need no new wiring for the next player.
  if (_view->overviewRoot) _view->overviewRoot->Wire(_player);
  if (_view->historyRoot) _view->historyRoot->Wire(_player);
  const std::string& tabPath = engine::IsPhone() ? ProfileAchievements::PhoneTemplate : ProfileAchievements::Template;
  // Without a template or a place for it, _achievements stays empty and the tab's button is hidden
  // below.
  if (auto tab = engine::Load<engine::Template>(tabPath); tab && _view->achievementsRoot)
    _achievements = Spawn(tab, _view->achievementsRoot)->Get<ProfileAchievements>();
  SetActive(_view->tabAchievements, static_cast<bool>(_achievements));

  NetworkManager& network = NetworkManager::Instance();  // its answers may come while another page is shown
  WhileAlive(network.profiles.OnPlayerProfile, &ProfilePage::HandleProfile);
  WhileAlive(network.profiles.OnMatchHistory, [this](const net::MatchHistoryPage& page) {
    if (_view->historyRoot) _view->historyRoot->HandleHistory(page);
  });
  WhileAlive(account::CognitoAuthService::UsernameChanged, &ProfilePage::HandleNewName);
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, &ProfilePage::HandleNewLanguage);
}

void ProfilePage::Enabled() {
  // Unlike the answers above, replay data is only taken while the page is enabled; Disabled stops
  // the wait for it.
  WhileEnabled(NetworkManager::Instance().profiles.OnReplayData, [this](const auto& payload, const net::Text& error) {
    if (_view->historyRoot) _view->historyRoot->HandleReplayData(payload, error);
  });
}

void ProfilePage::Disabled() {
  ProfileChampionDetail::Close();
  // EnsureInstance sets the view only after adding the component, so it is tested here.
  if (_view && _view->historyRoot) _view->historyRoot->StopWaitingForReplay();
}

// --- one player ---

void ProfilePage::Show(std::string userId) {
  // Replaces the whole player, so the old profile goes too and SelectTab shows the loading text.
  // It comes first because the calls below already hand on or read the new player.
  _player = {std::move(userId)};
  ProfileChampionDetail::Close();
  if (_view->historyRoot) _view->historyRoot->Forget();
  if (_achievements) _achievements->Begin(_player, _view->overviewRoot ? _view->overviewRoot->identity : nullptr);
  if (_view->king) _view->king->ApplyKingSkin({});
  SetText(_view->loadingText, Loc::TOr("profile.loading", "Chargement..."));
  ShowMissing(false);
  SelectTab(Overview);
  // The id is read from _player when the question is sent, not captured, so it belongs to whoever
  // is shown then.
  ui::AskServer(*this, [this] {
    NetworkManager::Instance().profiles.RequestPlayerProfile(_player.IdToAskFor());
    if (_achievements) _achievements->AskServer();
  });
}

// Safe to repeat with the current tab: HandleProfile does so to swap the loading text for the
// overview. History and achievements are told on every call that they are shown.
void ProfilePage::SelectTab(int tab) {
  _tab = tab;
  SetActive(_view->overviewRoot, tab == Overview && _player.profile);
  SetActive(_view->historyRoot, tab == History);
  SetActive(_view->achievementsRoot, tab == Achievements);
  SetActive(_view->loadingText, tab == Overview && !_player.profile);
  if (_view->king) _view->king->ShowArt(tab == Overview);
  ProfileStyle::StyleTab(_view->tabOverview, tab == Overview);
  ProfileStyle::StyleTab(_view->tabHistory, tab == History);
  ProfileStyle::StyleTab(_view->tabAchievements, tab == Achievements);
  if (tab == History && _view->historyRoot) _view->historyRoot->Begin();
  if (tab == Achievements && _achievements) _achievements->Render();
}

void ProfilePage::HandleProfile(const std::string&, const std::optional<net::PlayerProfileInfo>& info) {
  if (!info) return ShowMissing(!_player.profile);  // the answer may be about another one, left since
  // Drops answers about other players. One's own profile may carry another id than the one asked
  // for, so it also passes if the page was opened for oneself.
  if (info->userId != _player.userId && !(info->isSelf && _player.IsSelfTarget())) return;
  _player.profile = info;
  // Either source is enough to mark the profile as one's own; set before the parts are filled from
  // it.
  _player.profile->isSelf = info->isSelf || ReportTarget::IsSelf(info->userId);
  ShowMissing(false);
  SelectTab(_tab);
  if (_view->king) _view->king->ApplyKingSkin(info->kingSkinId);
  FillOverview();
  if (_achievements) _achievements->TakeProfile();
}

void ProfilePage::ShowMissing(bool isMissing) {
  SetActive(_view->missingBox, isMissing);
  SetActive(_view->tabs, !isMissing);
  SetActive(_view->king, !isMissing);
  SetText(_view->missingText, Loc::TOr("profile.not_found", "Joueur introuvable."));
  if (!isMissing) return;
  SelectTab(Overview);  // another one may have been chosen before the answer came
  // Has to follow SelectTab, which would show the loading text while there is no profile.
  SetActive(_view->overviewRoot, false);
  SetActive(_view->loadingText, false);
}

// Needs a profile; both callers make sure of it.
void ProfilePage::FillOverview() {
  if (_view->overviewRoot) _view->overviewRoot->Fill(*_player.profile);
  if (_view->historyRoot) _view->historyRoot->FillSummary();
}

void ProfilePage::HandleNewName() {
  if (!_player.IsOwn()) return;
  // Changes the stored profile, so that later fills keep the new name; on screen only the name is
  // rewritten.
  _player.profile->username = account::CognitoAuthService::Username();
  if (_view->overviewRoot && _view->overviewRoot->identity) _view->overviewRoot->identity->FillName();
}

void ProfilePage::HandleNewLanguage() {
  if (_player.profile) FillOverview();
  if (_achievements) _achievements->Refresh();
  // Not tied to the profile, as the match history arrives in an answer of its own.
  if (_view->historyRoot) _view->historyRoot->Rewrite();
}

}  // namespace features
