/*
 * Makes the components, articles and asset records of the news known to the engine, and adds the
 * news widget to the menu's map slot.
 */
#include "features/features_setup.h"
#include "features/news/articles/contest_articles.h"
#include "features/news/articles/game_articles.h"
#include "features/news/news_screen.h"
#include "features/news/news_widget.h"
#include "features/news/news_window.h"
#include "features/news/tiles/news_tile_view.h"
#include "menu/shell/menu_slots.h"

namespace features {

void RegisterNews() {
  using engine::Register;
  Register<NewsBackdrop, NewsCardView, NewsGradient, NewsLinks, NewsSlotView, NewsTileView, NewsWidget, NewsWindow>();
  Register<AnnounceArticle, BalanceArticle, ChampionArticle, OfferArticle, PatchArticle, ResultsArticle, SeasonArticle,
           TournamentArticle>();
  engine::RegisterRecords<NewsScreenSO>("articles of the news", "");

  // Only the path of the prefab is handed over; no widget is built here.
  menu::MenuSlots::Add(menu::MenuSlot::Map, std::string(NewsWidget::PrefabPath));
}

}  // namespace features
