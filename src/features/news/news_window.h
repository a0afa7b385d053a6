/*
 * Declares the one news window, which callers reach through Show. Its private methods redraw it
 * from three pieces of state: the list last shown, the filter and the selected item.
 */
#pragma once
// All the news, over the menu: tabs, the list, and the article of the chosen item.

#include "features/news/tiles/news_tile_view.h"
#include "ui/escape/escape_router.h"

namespace net {
struct ReplayPayload;
}

namespace features {

class NewsArticleView;

class NewsWindow : public ui::ClosableView {
 public:
  static constexpr std::string_view PrefabPath = "UI/NewsWindow";

  Ref<Button> dimButton, filterTemplate;
  Ref<Object> filtersRoot, listRoot, articleSlot;
  Ref<NewsTileView> bandTemplate;
  Ref<Text> emptyText;
  FIELDS_AFTER(ui::ClosableView, NewsWindow, dimButton, filterTemplate, filtersRoot, listRoot, articleSlot,
               bandTemplate, emptyText)

  static bool Show(std::string itemId = {});  // false while there are no news
  void Close();

 private:
  void SetUp();
  void SelectById(const std::string& itemId);
  void OnNewsChanged();
  void RebuildInPlace();
  void Rebuild();
  void BuildTabs();
  void Select(const NewsItemInfo* item);
  void Follow(NewsDestInfo dest);
  void RequestReplay(const std::string& gameId, const std::string& viewerId);
  void OnReplayData(const std::optional<net::ReplayPayload>& payload, const std::optional<std::string>& error);

  // Shared by all calls to Show, so that a second call reuses the open window.
  static inline Ref<NewsWindow> _open;
  // A copy of the list as last built, which OnNewsChanged compares with the new one.
  std::vector<NewsItemInfo> _shown;
  std::vector<Ref<NewsTileView>> _cards;
  std::vector<Ref<Button>> _tabs;
  NewsCategory _filter = NewsCategory::All;
  NewsItemInfo _selected;
  Ref<NewsArticleView> _article;
  // An empty _replayWanted means that no replay is awaited, and answers are then ignored.
  std::string _replayWanted, _replayPov;
};

}  // namespace features
