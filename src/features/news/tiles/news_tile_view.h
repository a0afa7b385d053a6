#pragma once
// An item of the news in a list: beside the map, or in the window.

#include "features/news/news_heading.h"
#include "features/news/tiles/news_backdrop.h"

namespace features {

class NewsTileView : public NewsHeading {
 public:
  Ref<Button> button;
  Ref<Picture> art, avatar, metaIcon;
  Ref<Text> artText, chipText, metaText;
  Ref<Object> artGlow, avatarRoot, chipRoot, selectedFrame, newDot;
  FIELDS_AFTER(NewsHeading, NewsTileView, button, art, avatar, metaIcon, artText, chipText, metaText, artGlow,
               avatarRoot, chipRoot, selectedFrame, newDot)

  void Bind(const NewsItemInfo& item, std::function<void(const NewsItemInfo&)> onClick);
  void SetSelected(bool isSelected) { SetActive(selectedFrame, isSelected); }
  const NewsItemInfo& News() const { return _news; }
  void ShowLines();  // again: some tell the time that is left

 private:
  void ShowArt();

  NewsItemInfo _news;
};

// The older, compact card: an item in the colours and pictures that it names itself, whatever its template.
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
