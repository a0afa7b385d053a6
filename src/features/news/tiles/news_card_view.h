#pragma once
// The older, compact card: an item in the colours and pictures that it names itself, whatever its template.

#include "features/news/tiles/news_backdrop.h"

namespace features {

struct NewsCardView : Component {
  Ref<Button> button;
  Ref<Graphic> border;
  Ref<NewsBackdrop> tile, cardBg;
  Ref<Picture> icon;
  Ref<Text> tagText, titleText, metaText;
  Ref<Object> selectedFrame;
  FIELDS(NewsCardView, button, border, tile, (cardBg, MayMiss), icon, tagText, titleText, metaText, selectedFrame)

  static void ApplyVisual(const NewsItemInfo& item, Ref<NewsBackdrop> tile, Ref<Picture> icon, bool isHero);

  void Bind(const NewsItemInfo& item, std::function<void(const NewsItemInfo&)> onClick);
  void ApplyCardBackground(const NewsItemInfo& item);
  void SetSelected(bool isSelected) { SetActive(selectedFrame, isSelected); }
};

}  // namespace features
