/*
 * Finds the prefab of an article and the sprite of a pictogram in the NewsScreen asset, with a
 * fallback for names that have no usable entry.
 */
#include "features/news/news_screen.h"

namespace features {

const NewsScreenSO& NewsScreenSO::Instance() {
  static const NewsScreenSO empty;
  Ref<NewsScreenSO> authored = engine::Load<NewsScreenSO>(ResourcePath);
  return authored ? *authored : empty;
}

Ref<engine::Template> NewsScreenSO::ArticleFor(std::string_view name) const {
  // An entry without a prefab is passed over, so a "patch" left unfilled also ends at "announce".
  for (std::string_view key : {name.empty() ? "legacy" : name, std::string_view("announce")})
    for (const ArticleEntry& entry : articles)
      if (entry.Template == key && entry.prefab) return entry.prefab;
  return nullptr;
}

Ref<Sprite> NewsScreenSO::Pictogram(std::string_view key) const {
  for (const PictoEntry& entry : pictograms)
    if (entry.key == key && entry.sprite) return entry.sprite;
  return pictograms.empty() ? nullptr : pictograms.front().sprite;
}

}  // namespace features
