/*
 * Fills the news tiles of the lists, and the older cards. A tile keeps a copy of its item, from
 * which ShowArt picks the pictures once and ShowLines writes the texts that may change with time.
 * The older card goes by the addresses and colours in the item instead of its template.
 */
#include "features/news/tiles/news_tile_view.h"

#include "features/news/news_screen.h"
#include "ui/identity/avatar_image_util.h"

namespace features {
namespace {

Ref<Sprite> ArtOf(const NewsItemInfo& item) {
  // Items without a template fall back on the icon they name; a template not listed here gets no
  // art.
  if (!item.HasTemplate()) return NewsBackdrop::LoadIcon(item.icon);
  if (item.Template == "announce") return NewsScreenSO::Instance().Pictogram(item.pictogram);
  if (item.Template == "season") return NewsScreenSO::Instance().cupGold;
  return item.Template == "offer" ? NewsTemplates::ChestOpen(item) : nullptr;
}

// Of the champion that it is about, or of the player who won.
Ref<Sprite> FaceOf(const NewsItemInfo& item) {
  if (item.Template == "champion") return NewsTemplates::Face(item.championId);
  // The first champion in the list stands for the whole balance change, and the check for empty
  // guards front().
  if (item.Template == "balance" && !item.balance.empty()) return NewsTemplates::Face(item.balance.front().pawnId);
  const NewsPlayerRef* winner = item.Template == "results" ? NewsTemplates::Winner(item) : nullptr;
  return winner ? ui::AvatarImageUtil::SpriteOf(winner->avatarId) : nullptr;
}

constexpr float bannerFocus = 0.48f;

std::string FirstOf(std::initializer_list<std::string_view> addresses) {
  for (std::string_view address : addresses)
    if (!address.empty()) return std::string(address);
  return "";
}

}  // namespace

void NewsTileView::Bind(const NewsItemInfo& item, std::function<void(const NewsItemInfo&)> onClick) {
  // Must come first, as ShowArt and ShowLines read _news and not the parameter.
  _news = item;
  ShowHeading(item);
  ShowArt();
  ShowLines();
  SetActive(newDot, !NewsClient::IsSeen(item));
  SetSelected(false);
  WhenClicked(
      button, *this, [this, onClick = std::move(onClick)] { onClick(_news); }, "click");
}

void NewsTileView::ShowArt() {
  Ref<Sprite> sprite = ArtOf(_news);
  ShowSprite(art, sprite);
  SetActive(artGlow, sprite && _news.Template == "offer");
  // A patch has no sprite in ArtOf, so its version number takes that place.
  SetOrHide(artText, _news.Template == "patch" ? _news.version : "");
  Ref<Sprite> face = FaceOf(_news);
  SetActive(avatarRoot, bool(face));
  SetSprite(avatar, face);
}

// Works from _news alone, so it can be called again without a new Bind.
void NewsTileView::ShowLines() {
  std::string chip = NewsTemplates::ChipText(_news);
  SetActive(chipRoot, !chip.empty());
  SetText(chipText, chip);
  RewardPiece meta = NewsTemplates::Meta(_news);
  SetOrHide(metaText, meta.label);
  SetSprite(metaIcon, meta.icon);
  // The icon goes with its label; without a text it is hidden too.
  SetActive(metaIcon, meta.icon && !meta.label.empty());
}

// --- the older card ---

void NewsCardView::ApplyVisual(const NewsItemInfo& item, Ref<NewsBackdrop> tile, Ref<Picture> icon, bool isHero) {
  if (!tile) return;
  // For a hero with no imageUrl but a bgImageUrl, the latter is the address; with an overlay of 40
  // it is shown at brightness 0.6.
  std::string address =
      isHero ? FirstOf({item.imageUrl, item.bgImageUrl, item.iconUrl}) : FirstOf({item.iconUrl, item.imageUrl});
  Ref<Sprite> banner = isHero && address.empty() ? NewsBackdrop::LoadBanner(item.icon) : nullptr;
  ShowSprite(icon, address.empty() && !banner ? NewsBackdrop::LoadIcon(item.icon) : nullptr);
  // A banner covers the tile at once, so neither gradient nor download is needed.
  if (banner) return tile->SetCover(banner, bannerFocus);
  // The gradient comes before the picture, since it clears the cover; it stays visible if the
  // picture can't be had.
  tile->ShowGradient(item);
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
  WhenClicked(
      button, *this, [item, onClick = std::move(onClick)] { onClick(item); }, "click");
}

void NewsCardView::ApplyCardBackground(const NewsItemInfo& item) {
  if (!cardBg) return;
  SetActive(cardBg, item.cardBackground);
  // The tile's own picture is hidden while the card background shows, and comes back when the card
  // is bound to an item without one.
  if (tile) tile->object().GetOrAdd<Picture>().isVisible = !item.cardBackground;
  if (item.cardBackground) cardBg->ApplyBackground(item);
}

}  // namespace features
