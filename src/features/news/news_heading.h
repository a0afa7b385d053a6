#pragma once
// What tiles and articles both begin with: a background, a tag and a title.

#include "features/news/news_templates.h"
#include "features/news/tiles/news_backdrop.h"
#include "features/parts.h"

namespace features {

struct NewsHeading : Component {
  Ref<NewsBackdrop> background;
  Ref<Graphic> tagBackground;
  Ref<Text> tagText, titleText;
  FIELDS(NewsHeading, background, tagBackground, tagText, titleText)

  void ShowHeading(const NewsItemInfo& item) {
    SetText(tagText, NewsTemplates::TagLabel(item));
    SetColor(tagText, NewsTemplates::TagInk);
    SetColor(tagBackground, NewsTemplates::Accent(item));
    SetText(titleText, NewsClient::Title(item));
    if (!background) return;
    if (item.HasTemplate()) background->SetCover(NewsTemplates::BackgroundFor(item));
    else background->ApplyBackground(item);
  }
};

}  // namespace features
