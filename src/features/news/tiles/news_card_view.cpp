/*
 * Fills the compact news card. Bind sets the texts and colours, has ApplyVisual choose the
 * picture, then lets ApplyCardBackground decide whether the item's background covers the whole
 * card.
 */
#include "features/news/tiles/news_card_view.h"

#include "features/news/news_heading.h"

namespace features {
namespace {

constexpr float bannerFocus = 0.48f;

std::string FirstOf(std::initializer_list<std::string_view> addresses) {
  for (std::string_view address : addresses)
    if (!address.empty()) return std::string(address);
  return "";
}

}  // namespace

void NewsCardView::ApplyVisual(const NewsItemInfo& item, Ref<NewsBackdrop> tile, Ref<Picture> icon, bool isHero) {
  if (!tile) return;
  // The order is the preference: a hero takes the large picture first, a card its icon.
  std::string address =
      isHero ? FirstOf({item.imageUrl, item.bgImageUrl, item.iconUrl}) : FirstOf({item.iconUrl, item.imageUrl});
  Ref<Sprite> banner = isHero && address.empty() ? NewsBackdrop::LoadBanner(item.icon) : nullptr;
  // The named icon shows only where there is neither an address nor a banner.
  ShowSprite(icon, address.empty() && !banner ? NewsBackdrop::LoadIcon(item.icon) : nullptr);
  if (banner) return tile->SetCover(banner, bannerFocus);
  tile->ShowGradient(item);
  // Only a hero's background picture is dimmed; others keep full brightness.
  tile->LoadImage(address, isHero && address == item.bgImageUrl ? NewsBackdrop::Brightness(item) : 1);
}

void NewsCardView::Bind(const NewsItemInfo& item, std::function<void(const NewsItemInfo&)> onClick) {
  SetColor(border, NewsClient::TypeColor(item));
  SetColor(tagText, NewsClient::TypeColor(item));
  SetText(tagText, NewsClient::TypeLabel(item));
  SetText(titleText, NewsClient::Title(item));
  SetOrHide(metaText, NewsClient::Subtitle(item));
  ApplyVisual(item, tile, icon, false);
  ApplyCardBackground(item);
  SetSelected(false);
  // The handler holds its own copy of the item.
  WhenClicked(button, *this, [item, onClick = std::move(onClick)] { onClick(item); }, "click");
}

void NewsCardView::ApplyCardBackground(const NewsItemInfo& item) {
  // The background may be missing from a card.
  if (!cardBg) return;
  SetActive(cardBg, item.cardBackground);
  if (tile) tile->object().GetOrAdd<Picture>().isVisible = !item.cardBackground;
  if (item.cardBackground) cardBg->ApplyBackground(item);
}

}  // namespace features
