/*
 * Runs the tournament page: which group, tournament and pane are chosen, when the server is asked
 * and when the page is redrawn. Most news from outside only sets _isStale, and Frame then calls
 * RenderAll once nothing is held down. RenderAll settles the selection first, then gives one
 * Drawing to the hero, the strip and the panes. A chosen tournament is drawn from its list summary
 * until its detail comes in through OnDetail. Two clocks run beside this, one for the countdowns
 * and one for asking again.
 */
#include "features/tournaments/tournament_panel.h"

#include "engine/graphics/screen.h"
#include "engine/objects/scenes.h"
#include "features/tournaments/page/banner_strip.h"
#include "features/tournaments/page/overview_pane.h"
#include "features/tournaments/page/tournament_list.h"
#include "net/lobby/tournament_channel.h"
#include "net/match/spectator_channel.h"
#include "net/network_manager.h"
#include "ui/connection/server_questions.h"
#include "ui/identity/cosmetic_icon_resolver.h"
#include "ui/pointer/input_helper.h"
#include "ui/sound/sound_manager.h"
#include "ui/sound/ui_sfx.h"
#include "ui/widgets/screen_fit.h"

namespace features {
namespace {

using namespace tournament_page;
using ui::SoundManager, ui::Sounds;

constexpr double tickSeconds = 0.5;

double Now() { return engine::Time().realTime; }

void AskForDetail(const std::string& id) { net::NetworkManager::Instance().tournaments.GetTournament(id); }

}  // namespace

void TournamentPanel::Created() {
  WhileAlive(TournamentClient::OnListReceived, [this](const auto&) { _isStale = true; });
  WhileAlive(TournamentClient::OnDetailReceived, &TournamentPanel::OnDetail);
  WhileAlive(TournamentClient::OnRegistration, &TournamentPanel::OnRegistration);
  // The old flag is kept in the expression, so a lobby of another tournament doesn't cancel a
  // redraw that is still due.
  WhileAlive(TournamentClient::OnLobbyState,
             [this](const auto& lobby) { _isStale = _isStale || lobby.tournamentId == _selectedId; });
  WhileAlive(net::NetworkManager::Instance().spectating.OnSpectateError, [this](const auto&) {
    if (IsOpen()) Refresh();  // the match has just ended
  });
  WhileAlive(world().scenes().loaded, [this](const std::string& scene, auto) { OnSceneLoaded(scene); });
  WhileAlive(ui::CosmeticIconResolver::OnCatalogChanged(), [this] {
    // Remembered rewards are dropped before the redraw, so that they are made again from the
    // changed catalog.
    _panes.ForgetRewards();
    _isStale = true;
  });
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, [this] { _isStale = true; });
  WhileAlive(engine::ScreenChanged(), [this] { Start(FitScreen()); });
}

// --- opening and closing ---

void TournamentPanel::Built() {
  TournamentPageView& view = *_view;
  // The hero and panes start afresh with the view just built and keep nothing of an earlier one.
  _hero = {};
  _panes = {};
  SetActive(view.object().Find("Templates"), false);
  // A tab's place in the view is cast to the enum, so the order of listTabs must be that of
  // ListGroup. The same holds for detailTabs and Pane below.
  for (std::size_t i = 0; i < view.listTabs.size(); ++i)
    WhenClicked(view.listTabs[i]->Button(), view, [this, i] { SelectGroup(static_cast<ListGroup>(i)); });
  for (std::size_t i = 0; i < view.detailTabs.size(); ++i)
    WhenClicked(view.detailTabs[i]->Button(), view, [this, i] { SelectPane(static_cast<Pane>(i)); });
  WhenClicked(view.ctaMain, view, [this] { _hero.PressMain(); });
  WhenClicked(view.ctaSecondary, view, [this] { SelectPane(Pane::Live); });
  // The id is read at the press, so the link needs no new wiring when the selection changes.
  WhenClicked(view.subLink, view, [this] { AskToUnregister(_selectedId); });
  WhenClicked(view.upcomingButton, view, [this] { SelectGroup(ListGroup::Upcoming); });
}

void TournamentPanel::Show() {
  if (!Open()) return;
  _group = DefaultGroup();
  // With nothing chosen, RenderAll picks for itself: the tournament of the waiting match if it is
  // in this group, otherwise the first one.
  TakeSelection({});
  RenderAll();
}

void TournamentPanel::ShowTournament(const std::string& tournamentId) {
  if (!Open()) return;
  Select(tournamentId);
}

void TournamentPanel::Opened() {
  ui::AskServer(_view, [this] {
    ui::CosmeticIconResolver::EnsureCatalog();
    Refresh();
  });
}

void TournamentPanel::CameBack() {
  // Draws what is already held, then asks, so the page doesn't wait for the answer.
  RenderAll();
  Refresh();
}

void TournamentPanel::OnSceneLoaded(const std::string& scene) {
  if (scene != "MainMenu") return;
  // The exchange empties the id, so a tournament left for later opens once and not at every return
  // to the menu.
  std::string pending = std::exchange(TournamentClient::PendingOpenTournamentId, {});
  if (!pending.empty()) Start(OpenNextFrame(pending));
}

// The id is taken by value because the sequence goes on after the caller's string is gone.
Sequence TournamentPanel::OpenNextFrame(std::string tournamentId) {
  co_await engine::NextFrame();
  ShowTournament(tournamentId);
}

// --- what is chosen ---

void TournamentPanel::TakeSelection(const std::string& id) {
  // Only a real change drops the detail, which must belong to the selected tournament, and scrolls
  // back to the top. Choosing the same one again keeps both, but the pane choice is forgotten
  // either way.
  if (std::exchange(_selectedId, id) != id) {
    _detail.reset();
    if (Object* panes = _view->panelRect.Get())
      for (auto* scroll : panes->AllInChildren<engine::ScrollView>(engine::Inactive::Include)) ScrollToTop(scroll);
  }
  _panes.ForgetChoice();
}

void TournamentPanel::Select(const std::string& id) {
  TakeSelection(id);
  RenderAll();
  AskForDetail(id);
  // The detail has just been asked for, so the regular refresh is put off by its full ten seconds.
  _nextRefresh = Now() + RefreshSeconds;
}

void TournamentPanel::SelectGroup(ListGroup group) {
  if (group == _group) return;
  ui::UiSfx::Replace(&Sounds::uiTab);
  _group = group;
  // Without this, RenderAll would see the old selection in the list and switch back to its group.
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
void TournamentPanel::KeepSelectionAmong(const std::vector<const Summary*>& items) {
  auto isItem = [&](const std::string& id) { return std::ranges::count(items, id, &Summary::tournamentId) > 0; };
  // An unlisted choice also stays while the group has no items, so an id given to ShowTournament
  // can wait for its detail.
  bool staysUnlisted = !_selectedId.empty() && !Find(_selectedId) && (_detail || items.empty());
  if (isItem(_selectedId) || staysUnlisted) return;
  TournamentClient::Lobby lobby = TournamentClient::ActiveLobby();
  if (lobby && isItem(lobby->tournamentId)) TakeSelection(lobby->tournamentId);
  else TakeSelection(items.empty() ? "" : items.front()->tournamentId);
  AskForDetail(_selectedId);
}

// The list's summary comes before the one in the detail, which serves for a tournament no longer
// listed. The pointer leads into that held data, so use it before either is replaced.
const Summary* TournamentPanel::Selected() const {
  const Summary* listed = Find(_selectedId);
  return listed ? listed : _detail ? &_detail->summary : nullptr;
}

// --- what the server says ---

void TournamentPanel::OnDetail(const Detail& detail) {
  // An answer for a tournament chosen earlier is dropped, or _detail would no longer match the
  // selection.
  if (!IsOpen() || detail.summary.tournamentId != _selectedId) return;
  _detail = detail;
  _isStale = true;
}

void TournamentPanel::OnRegistration(bool success, const std::string& error, const std::string& tournamentId,
                                     bool joins) {
  // The sound and the refusal come even while the page is closed; only asking again needs it open.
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

void TournamentPanel::RenderAll() {
  if (!_view) return;
  _isStale = false;
  // Emptied here, as the drawing below fills it again for what is now on screen.
  _countdowns = {};
  // The group follows a listed selection, so a tournament that passes from upcoming to running
  // takes the open tab along. It has to be settled before the items are gathered.
  if (const Summary* listed = Find(_selectedId)) _group = tournament_page::GroupOf(*listed);
  std::vector<const Summary*> items = InGroup(_group);
  KeepSelectionAmong(items);
  RenderList(*_view, _countdowns, {_group, items, _selectedId, [this](std::string id) { Select(id); }});

  const Summary* summary = Selected();
  SetActive(_view->detailRoot, summary);
  SetActive(_view->noSelection, !summary);
  SetText(_view->noSelectionText, Loc::TOr("tournament.empty", "Aucun tournoi pour le moment."));
  SetActive(_view->upcomingButton, _group != ListGroup::Upcoming && !InGroup(ListGroup::Upcoming).empty());
  if (!summary) return;
  Drawing page{*_view, _countdowns, *summary, _detail ? &*_detail : nullptr};
  _hero.Render(page);
  RenderStrip(page);
  _panes.Render(page);
  // Makes the next Frame write the new countdowns at once, not up to half a second later.
  _nextTick = 0;
}

Sequence TournamentPanel::FitScreen() {
  // Waits for the new fit before asking for a redraw, so that the page is drawn at its new size.
  co_await ui::ScreenFitted();
  _isStale = true;
}

void TournamentPanel::Frame() {
  if (!IsOpen()) return;
  if (_isStale && !ui::InputHelper::PrimaryHeld()) RenderAll();  // what is pressed stays until it is let go
  Turn(_view->emblemSpin, -20);
  _panes.Frame(*_view);
  if (Now() >= _nextTick) TickCountdowns();
  if (Now() >= _nextRefresh) Refresh();
}

void TournamentPanel::TickCountdowns() {
  _nextTick = Now() + tickSeconds;
  _countdowns.Tick();
  // When a countdown reports an opening, the page is redrawn and a new list asked for ahead of the
  // regular refresh.
  if (!_countdowns.HasOpened()) return;
  _isStale = true;
  AskForTournaments();
}

}  // namespace features
