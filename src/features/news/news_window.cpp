/*
 * Opens the news window over the menu and keeps its tabs, list and article in step with the news
 * client. SetUp subscribes to the events and then marks the news as seen, and the change this
 * raises brings about the first Rebuild. Rebuild redraws everything from the filter and the
 * selected item, and ends in Select, which makes the article. A replay takes a longer way:
 * RequestReplay notes the wanted game, and OnReplayData accepts an answer only while that note
 * stands.
 */
#include "features/news/news_window.h"

#include <set>

#include "base/log.h"
#include "features/news/articles/news_article_view.h"
#include "features/news/news_destinations.h"
#include "features/news/news_screen.h"
#include "features/profile/history/past_match_viewer.h"
#include "match/orchestration/history/replay_controller.h"
#include "match/orchestration/history/replay_session.h"
#include "net/network_manager.h"
#include "net/social/profile_channel.h"
#include "net/wire/replay_payload.h"
#include "ui/connection/outage.h"
#include "ui/connection/server_questions.h"
#include "ui/loc/loc.h"
#include "ui/sound/ui_sfx.h"

namespace features {
namespace {

using ui::SoundManager, ui::Sounds;

// A single category needs no tab beside that of all.
std::set<NewsCategory> Categories() {
  std::set categories{NewsCategory::All};
  for (const NewsItemInfo& item : NewsClient::Items()) categories.insert(NewsTemplates::Category(item));
  // All is itself in the set, so two entries mean one real category. With only patches in the list
  // the set is {All, patches}, size 2, and {All} comes back.
  return categories.size() > 2 ? categories : std::set{NewsCategory::All};
}

}  // namespace

bool NewsWindow::Show(std::string itemId) {
  if (!_open) {
    Ref<engine::Template> window = engine::LoadForDevice<engine::Template>(PrefabPath);
    // Nothing is spawned for an empty list, so Show returns false and leaves no empty window
    // behind.
    Object* made = window && !NewsClient::Items().empty() ? Spawn(window) : nullptr;
    _open = made ? made->Get<NewsWindow>() : nullptr;
    if (!_open) return false;
    _open->SetUp();
    SoundManager::Sfx(&Sounds::windowOpen);
  }
  // Also runs when the window is open already, so a second Show moves it to another item.
  _open->SelectById(itemId);
  return true;
}

void NewsWindow::SetUp() {
  WhenClicked(dimButton, *this, &NewsWindow::Close);
  WhenClicked(closeButton, *this, &NewsWindow::Close);
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, &NewsWindow::Rebuild);
  WhileAlive(NewsClient::Changed, &NewsWindow::OnNewsChanged);
  WhileAlive(net::NetworkManager::Instance().profiles.OnReplayData, &NewsWindow::OnReplayData);
  ui::AskServer(*this, [this] { net::NetworkManager::Instance().profiles.RequestReplay(_replayWanted); });
  // Must stay below the subscriptions: _shown is still empty here, so OnNewsChanged sees a
  // difference and builds the list.
  NewsClient::MarkAllSeen();  // which fills the window
}

void NewsWindow::Close() {
  SoundManager::Sfx(&Sounds::windowClose);
  Destroy(object());
}

void NewsWindow::SelectById(const std::string& itemId) {
  auto found = std::ranges::find(NewsClient::Items(), itemId, &NewsItemInfo::id);
  // An empty or unknown id leaves the present selection alone.
  if (itemId.empty() || found == NewsClient::Items().end()) return;
  // The filter goes back to All, or Rebuild might skip the wanted item and choose another one.
  _filter = NewsCategory::All;
  _selected = *found;
  Rebuild();
}

// The list comes once a minute. Whoever reads an article keeps the line, and the times that are left go on.
void NewsWindow::OnNewsChanged() {
  // Compares by content with the copy taken at the last Rebuild. An equal list only has its lines
  // written again, so the article and its scroll position are not touched.
  if (!base::Equal(base::typeOf<std::vector<NewsItemInfo>>, &_shown, &NewsClient::Items())) return RebuildInPlace();
  for (Ref<NewsTileView> tile : _cards) tile->ShowLines();
  if (_article) _article->ShowLines(_selected);
}

void NewsWindow::RebuildInPlace() {
  // Id and position are read before Rebuild, which replaces both the selection and the article.
  std::string read = _selected.id;
  Vec2 line = _article ? _article->bodyScroll->Position() : Vec2{0, 1};
  Rebuild();
  // If the item that was read has gone, another article is shown, and the old position means
  // nothing there.
  if (!_article || _selected.id != read) return;
  // The new article needs its layout before the old scroll position can be applied to it.
  engine::RebuildLayout(_article->object());
  _article->bodyScroll->SetPosition(line);
}

void NewsWindow::Rebuild() {
  _shown = NewsClient::Items();
  // Comes before the list is filtered, since it may set _filter back to All.
  BuildTabs();
  DestroyAll(_cards);
  const NewsItemInfo* chosen = nullptr;
  for (const NewsItemInfo& item : NewsClient::Items()) {
    if (_filter != NewsCategory::All && NewsTemplates::Category(item) != _filter) continue;
    // The first item that passes the filter is chosen until the selected one turns up. With A, B,
    // C and B selected, A is taken first, then B, and C changes nothing; if B has gone, A stays.
    if (!chosen || item.id == _selected.id) chosen = &item;
    if (NewsTileView* tile = ShowCopy(bandTemplate, listRoot, "Band_" + item.id))
      _cards.emplace_back(tile)->Bind(item, [this](const NewsItemInfo& clicked) {
        _replayWanted.clear();  // it would start over the article that is read now
        Select(&clicked);
      });
  }
  SetActive(emptyText, !chosen);
  Select(chosen);
}

void NewsWindow::BuildTabs() {
  DestroyAll(_tabs);
  std::set<NewsCategory> categories = Categories();
  // The last item of a category may have left the list, and its tab with it.
  if (!categories.contains(_filter)) _filter = NewsCategory::All;
  for (NewsCategory category : categories) {
    Button* tab = ShowCopy(filterTemplate, filtersRoot);
    if (!tab) return;
    Text* label = tab->object().InChildren<Text>(engine::Inactive::Include);
    SetText(label, NewsTemplates::CategoryLabel(category));
    SetColor(label, category == _filter ? Color{} : ui::Rgb(0xB3C0F0));
    SetActive(tab->object().Find("Line"), category == _filter);
    WhenClicked(_tabs.emplace_back(tab), *tab, [this, category] {
      // The sound is played only when the filter really changes. Rebuild comes last because it
      // destroys the tabs, this one included.
      if (std::exchange(_filter, category) != category) ui::UiSfx::Replace(&Sounds::uiTab);
      Rebuild();
    });
  }
}

void NewsWindow::Select(const NewsItemInfo* item) {
  // A copy is kept, so the selection outlasts the client's list. Null gives an empty item, which
  // clears the article.
  _selected = item ? *item : NewsItemInfo();
  for (Ref<NewsTileView> tile : _cards) tile->SetSelected(tile->News().id == _selected.id);
  if (!articleSlot) return;
  articleSlot->ClearChildren();
  Ref<engine::Template> prefab = item ? NewsScreenSO::Instance().ArticleFor(item->Template) : nullptr;
  Object* made = prefab ? Spawn(prefab, articleSlot) : nullptr;
  _article = made ? made->Get<NewsArticleView>() : nullptr;
  if (!_article) return;
  _article->Fill(_selected);
  // Reads _selected when clicked. This hook and the next belong to the article, while the replay
  // one belongs to the window, which outlives its articles.
  WhenClicked(_article->ctaButton, *_article, [this] { Follow(_selected.dest); });
  _article->WhileAlive(_article->OnOpenChampion, [this](const std::string& pawnId) { Follow({"champion", pawnId}); });
  WhileAlive(_article->OnReplay, &NewsWindow::RequestReplay, "replay");
}

// The destination is taken by value, because Close destroys the window that holds _selected.
void NewsWindow::Follow(NewsDestInfo dest) {
  Close();
  NewsDestinations::Open(dest);
}

void NewsWindow::RequestReplay(const std::string& gameId, const std::string& viewerId) {
  net::NetworkManager& network = net::NetworkManager::Instance();
  if (gameId.empty() || !ui::CheckOnline()) return;
  // Noted before the request goes out, so that the answer finds it whenever it comes.
  _replayWanted = gameId;
  _replayPov = viewerId;
  network.profiles.RequestReplay(gameId);
}

void NewsWindow::OnReplayData(const std::optional<net::ReplayPayload>& payload,
                              const std::optional<std::string>& error) {
  // Drops answers nobody waits for and those for another game. An error names no game, so it
  // counts as the answer to the wanted one.
  if (_replayWanted.empty() || (payload && payload->GameId != _replayWanted)) return;
  // Clearing the note lets one request start at most one replay.
  std::string gameId = std::exchange(_replayWanted, {});
  if (!payload) return PastMatchViewer::TellUnavailable(error == "no_start_state");
  match::ReplayController::Session session;
  // Building the session can throw on a payload it can't use; the player is then told, and the
  // window stays open.
  try {
    session = std::make_shared<const match::ReplaySession>(*payload);
  } catch (const std::exception& problem) {
    base::LogWarning("[News] replay " + gameId + " illisible : " + problem.what());
    return PastMatchViewer::TellUnavailable(false);
  }
  Close();
  // Holds its own copy of the item, as the title may be asked for after the window has gone.
  auto title = [item = _selected] { return NewsClient::Title(item); };
  if (!match::ReplayController::Begin(session, base::Name(_replayPov), "", title))
    PastMatchViewer::TellUnavailable(false);
}

}  // namespace features
