/*
 * Takes the player from a news item to a place in the game or on the web. Activate chooses between
 * the article and the item's own destination, Open goes by the kind of destination, and OpenPage
 * and OpenAddress handle the kinds that carry a page name or an address. Kinds and page names are
 * compared in lower case, and unknown ones do nothing.
 */
#include "features/news/news_destinations.h"

#include "base/text.h"
#include "engine/app/device.h"
#include "features/collection/champion_collection_panel.h"
#include "features/news/news_window.h"
#include "features/tournaments/tournament_panel.h"
#include "menu/shell/destinations.h"

namespace features {

using menu::Destination, menu::Destinations;

void NewsDestinations::Activate(const NewsItemInfo& item) {
  // An empty kind and none both mean nowhere, so such an item opens its article even without a
  // template.
  bool leadsSomewhere = !item.dest.kind.empty() && base::Lower(item.dest.kind) != "none";
  if (!item.HasTemplate() && leadsSomewhere) Open(item.dest);
  else NewsWindow::Show(item.id);
}

void NewsDestinations::Open(const NewsDestInfo& dest) {
  std::string kind = base::Lower(dest.kind);
  // The case with an id has to come first, as the next one takes any tournament. The champion
  // panel is opened inside the last condition, for that kind alone, and a null panel ends it
  // there.
  if (kind == "tournament" && !dest.targetId.empty()) TournamentPanel::Instance().ShowTournament(dest.targetId);
  else if (kind == "tournament") Destinations::Open(Destination::Tournaments);
  else if (kind == "shop") Destinations::TryOpen(Destination::Shop);
  else if (kind == "page") OpenPage(dest.targetId);
  else if (kind == "url") OpenAddress(dest.targetId);
  else if (auto* collection = kind == "champion" ? ChampionCollectionPanel::Open() : nullptr)
    collection->OpenForChampion(base::Name(dest.targetId), base::Name(dest.extra));
}

void NewsDestinations::OpenPage(std::string_view page) {
  std::string name = base::Lower(page);
  if (name == "tournaments") Destinations::Open(Destination::Tournaments);
  else if (name == "ranking") Destinations::Open(Destination::Ranking);
  else if (name == "quests") Destinations::Open(Destination::Quests);
  else if (name == "collection") ChampionCollectionPanel::Open();
}

// The first eight characters must be the scheme, in capitals or not, and are written anew in small
// letters. A shorter or empty address fails the comparison and nothing opens.
void NewsDestinations::OpenAddress(std::string_view address) {
  constexpr std::string_view https = "https://";
  if (base::EqualAnyCase(address.substr(0, https.size()), https))
    engine::OpenAddress(std::string(https) + std::string(address.substr(https.size())));
}

}  // namespace features
