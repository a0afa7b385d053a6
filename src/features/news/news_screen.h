#pragma once
// The articles and pictures of the news: assets/NewsScreen.json.

#include "engine/assets/template.h"
#include "features/common.h"

namespace features {

struct NewsScreenSO : engine::Asset {
  static constexpr std::string_view ResourcePath = "NewsScreen";

  struct ArticleEntry {
    std::string Template;  // "legacy" for items that name none
    Ref<engine::Template> prefab;
    FIELDS(ArticleEntry, Template, prefab)
  };
  struct PictoEntry {
    std::string key;
    Ref<Sprite> sprite;
    FIELDS(PictoEntry, key, sprite)
  };

  std::vector<ArticleEntry> articles;
  Ref<Sprite> tournamentArt, resultsArt, offerArt, championBackground, balanceBackground, seasonBackground, windowBody;
  Ref<Sprite> cupGold, cupSilver, cupBronze;
  std::vector<PictoEntry> pictograms;
  FIELDS(NewsScreenSO, articles, tournamentArt, resultsArt, offerArt, championBackground, balanceBackground,
         seasonBackground, windowBody, cupGold, cupSilver, cupBronze, pictograms)

  static const NewsScreenSO& Instance();  // an empty one while the file is missing

  Ref<engine::Template> ArticleFor(std::string_view name) const;  // else that of announcements
  Ref<Sprite> Pictogram(std::string_view key) const;              // else the first one
  Ref<Sprite> Cup(int rank) const { return rank < 2 ? cupGold : rank == 2 ? cupSilver : cupBronze; }
};

}  // namespace features
