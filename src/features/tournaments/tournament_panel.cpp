#include "features/tournaments/tournament_panel.h"

#include "content/device/device_platform.h"
#include "engine/objects/scenes.h"
#include "features/tournaments/page/banner_strip.h"
#include "features/tournaments/page/overview_pane.h"
#include "features/tournaments/page/tournament_list.h"
#include "features/tournaments/registration.h"
#include "menu/shell/navigation/menu_navigator.h"
#include "menu/shell/navigation/menu_page_layout.h"
#include "net/lobby/tournament_channel.h"
#include "net/network_manager.h"
#include "ui/identity/cosmetic_icon_resolver.h"
#include "ui/sound/sound_manager.h"
#include "ui/sound/ui_sfx.h"
#include "ui/widgets/tournament_screen.h"

namespace features {
namespace {

using namespace tournament_page;
using menu::MenuNavigator, ui::SoundManager, ui::Sounds;

constexpr double tickSeconds = 0.5;

double Now() { return engine::Time().realTime; }

void AskForDetail(const std::string& id) {
  net::NetworkManager::Instance().tournaments.GetTournament(id);
}

}  // namespace

void TournamentPanel::Created() {
  WhileAlive(TournamentClient::OnListReceived, [this](const auto&) { RenderIfOpen(); });
  WhileAlive(TournamentClient::OnDetailReceived, &TournamentPanel::OnDetail);
  WhileAlive(TournamentClient::OnRegistration, &TournamentPanel::OnRegistration);
  WhileAlive(TournamentClient::OnLobbyState, [this](const auto& lobby) {
    if (lobby.tournamentId == _selectedId) RenderIfOpen();
  });
  WhileAlive(world().scenes().loaded, [this](const std::string& scene, auto) { OnSceneLoaded(scene); });
  WhileAlive(ui::CosmeticIconResolver::OnCatalogChanged(), [this] {
    _panes.ForgetRewards();
    RenderIfOpen();
  });
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, &TournamentPanel::RenderIfOpen);
}

// --- opening and closing ---

// A page goes with its scene, and is built anew then.
bool TournamentPanel::Build() {
  if (_view) return true;
  Ref<ui::TournamentScreenSO> screen = ui::TournamentScreenSO::Load();
  Ref<engine::Template> layout = screen ? content::DevicePlatform::Pick(screen->page, screen->pageMobile) : nullptr;
  Object* root = layout ? engine::Spawn(layout, object()) : nullptr;
  if (!root) {
    base::LogError("[Tournois] La page des tournois est introuvable (TournamentScreen).");
    return false;
  }
  _view = root->GetOrAdd<TournamentPageView>();
  _hero = {};
  _panes = {};
  SetActive(root->Find("Templates"), false);
  Wire(*_view);
  _isPage = menu::MenuPageLayout::TryMount(root, PageName);
  if (!_isPage) root->SetActive(false);
  _wasOpen = false;
  return true;
}

void TournamentPanel::Wire(TournamentPageView& view) {
  for (std::size_t i = 0; i < view.listTabs.size(); ++i)
    WhenClicked(view.listTabs[i]->Button(), view, [this, i] { SelectGroup(static_cast<ListGroup>(i)); });
  for (std::size_t i = 0; i < view.detailTabs.size(); ++i)
    WhenClicked(view.detailTabs[i]->Button(), view, [this, i] { SelectPane(static_cast<Pane>(i)); });
  WhenClicked(view.ctaMain, view, [this] { _hero.PressMain(); });
  WhenClicked(view.ctaSecondary, view, [this] { SelectPane(Pane::Live); });
  WhenClicked(view.subLink, view, [this] { AskToUnregister(_selectedId); });
  WhenClicked(view.closeButton, view, [this] { Hide(); });
}

bool TournamentPanel::IsOpen() const {
  if (!_view) return false;
  if (!_isPage) return _view->object().IsActiveSelf();
  return MenuNavigator::Instance() && MenuNavigator::Instance()->IsPageActive(PageName);
}

bool TournamentPanel::Open() {
  if (!Build()) return false;
  ui::CosmeticIconResolver::EnsureCatalog();
  if (_isPage) {
    MenuNavigator::Instance()->OpenPage(PageName);
  } else if (!IsOpen()) {
    SoundManager::Sfx(&Sounds::windowOpen);
    SetActive(_view, true);
  }
  _wasOpen = true;
  _nextRefresh = Now() + RefreshSeconds;
  return true;
}

bool TournamentPanel::Show() {
  if (!Open()) return false;
  _group = DefaultGroup();
  TakeSelection({});
  RenderAll();
  AskForTournaments();
  return true;
}

void TournamentPanel::ShowTournament(const std::string& tournamentId) {
  if (!Open()) return;
  Select(tournamentId);
  AskForTournaments();
}

void TournamentPanel::Hide() {
  _wasOpen = false;
  if (!IsOpen()) return;
  if (_isPage) return MenuNavigator::Instance()->GoBack();
  SoundManager::Sfx(&Sounds::windowClose);
  SetActive(_view, false);
}

// A window of another scene would stay one in the menu.
void TournamentPanel::OnSceneLoaded(const std::string& scene) {
  if (scene != "MainMenu") return Hide();
  if (!_isPage) Destroy(_view);
  std::string pending = std::exchange(TournamentClient::PendingOpenTournamentId, {});
  if (!pending.empty()) Start(OpenNextFrame(pending));
}

Sequence TournamentPanel::OpenNextFrame(std::string tournamentId) {
  co_await engine::NextFrame();
  ShowTournament(tournamentId);
}

// --- what is chosen ---

void TournamentPanel::TakeSelection(const std::string& id) {
  if (std::exchange(_selectedId, id) != id) _detail.reset();
  _panes.ForgetChoice();
}

void TournamentPanel::Select(const std::string& id) {
  TakeSelection(id);
  RenderAll();
  AskForDetail(id);
  _nextRefresh = Now() + RefreshSeconds;
}

void TournamentPanel::SelectGroup(ListGroup group) {
  if (group == _group) return;
  ui::UiSfx::Replace(&Sounds::uiTab);
  _group = group;
  TakeSelection({});
  RenderAll();
}

void TournamentPanel::SelectPane(Pane pane) {
  if (pane == _panes.Shown()) return;
  ui::UiSfx::Replace(&Sounds::uiTab);
  _panes.Choose(pane);
  RenderAll();
}

// One that has left the list stays chosen while its detail is held.
void TournamentPanel::KeepSelectionAmong(const std::vector<Summary>& items) {
  auto isItem = [&](const std::string& id) { return std::ranges::count(items, id, &Summary::tournamentId) > 0; };
  bool staysUnlisted = !_selectedId.empty() && !Find(_selectedId) && (_detail || items.empty());
  if (isItem(_selectedId) || staysUnlisted) return;
  TournamentClient::Lobby lobby = TournamentClient::ActiveLobby();
  if (lobby && isItem(lobby->tournamentId)) TakeSelection(lobby->tournamentId);
  else TakeSelection(items.empty() ? "" : items.front().tournamentId);
  AskForDetail(_selectedId);
}

const Summary* TournamentPanel::Selected() const {
  const Summary* listed = Find(_selectedId);
  return listed ? listed : _detail ? &_detail->summary : nullptr;
}

// --- what the server says ---

void TournamentPanel::OnDetail(const Detail& detail) {
  if (!IsOpen() || detail.summary.tournamentId != _selectedId) return;
  _detail = detail;
  RenderAll();
}

void TournamentPanel::OnRegistration(bool success, const std::string& error, const std::string& tournamentId,
                                     bool joins) {
  if (!success) TellRefusal(error, tournamentId, joins);
  else if (joins) SoundManager::Sfx(&Sounds::tournamentRegistered);
  if (!IsOpen()) return;
  AskForTournaments();
  if (tournamentId == _selectedId) AskForDetail(tournamentId);
}

void TournamentPanel::Refresh() {
  _nextRefresh = Now() + RefreshSeconds;
  AskForTournaments();
  AskForDetail(_selectedId);
}

// --- drawing ---

void TournamentPanel::RenderIfOpen() {
  if (IsOpen()) RenderAll();
}

void TournamentPanel::RenderAll() {
  if (!_view) return;
  _countdowns = {};
  if (const Summary* listed = Find(_selectedId)) _group = tournament_page::GroupOf(*listed);
  std::vector<Summary> items = InGroup(_group);
  KeepSelectionAmong(items);
  RenderList(*_view, _countdowns, {_group, items, _selectedId, [this](std::string id) { Select(id); }});

  const Summary* summary = Selected();
  SetActive(_view->detailRoot, summary);
  SetActive(_view->noSelection, !summary);
  SetText(_view->noSelectionText, Loc::TOr("tournament.empty", "Aucun tournoi pour le moment."));
  if (!summary) return;
  Drawing page{*_view, _countdowns, *summary, _detail ? &*_detail : nullptr};
  _hero.Render(page);
  RenderStrip(page);
  _panes.Render(page);
  _nextTick = 0;
}

void TournamentPanel::Frame() {
  bool isOpen = IsOpen(), hasComeBack = isOpen && !_wasOpen;
  _wasOpen = isOpen;
  if (!isOpen) return;
  if (hasComeBack) {
    RenderAll();
    Refresh();
  }
  Turn(_view->emblemSpin, -20);
  _panes.Frame(*_view);
  if (Now() >= _nextTick) TickCountdowns();
  if (Now() >= _nextRefresh) Refresh();
}

void TournamentPanel::TickCountdowns() {
  _nextTick = Now() + tickSeconds;
  _countdowns.Tick();
  if (!_countdowns.HasOpened()) return;
  RenderAll();
  AskForTournaments();
}

}  // namespace features
