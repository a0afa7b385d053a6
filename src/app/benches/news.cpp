// The stand-in's news, and examples of the templates that it has no use for.

#include "app/benches/pages.h"

#include "app/stand_in/stand_in.h"
#include "base/files.h"
#include "base/json.h"
#include "engine/assets/asset.h"
#include "engine/objects/world.h"
#include "features/news/news_client.h"
#include "features/news/news_window.h"

namespace app {
namespace {

using features::NewsClient;

struct NewsUsher : engine::Component {
  // Puts the examples in front of the news that has arrived. It waits for that news first, since
  // the combined list is built from it.
  engine::Sequence Show(std::string itemId) {
    co_await engine::Until([] { return !NewsClient::Items().empty(); });
    std::vector<features::NewsItemInfo> items;
    base::ParseJson(base::ReadFile(engine::FindAssetFile("bench/news.json")).value_or("[]"), items);
    items.insert(items.end(), NewsClient::Items().begin(), NewsClient::Items().end());
    NewsClient::SetItemsForPreview(std::move(items));
    // Without an id the menu stays as it is, with the longer list behind it.
    if (!itemId.empty()) features::NewsWindow::Show(itemId);
  }
};

}  // namespace

void ShowNewsItem(engine::World& world, const std::string& itemId) {
  StandIn::SignedIn(world);
  engine::Object& object = world.Create("Usher");
  object.SurviveScenes();
  NewsUsher& usher = object.Add<NewsUsher>();
  usher.Start(usher.Show(itemId));
  engine::LoadScene("MainMenu");
}

}  // namespace app
