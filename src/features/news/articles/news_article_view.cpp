/*
 * Builds an article in a fixed order: heading, lines, then the blocks of the derived view. The
 * heading comes first so that a view can replace its title. Rows are slots of references into
 * copied templates, which the views fill.
 */
#include "features/news/articles/news_article_view.h"

#include "features/news/news_destinations.h"
#include "ui/identity/avatar_image_util.h"

namespace features {

void NewsSlot::ShowPlayer(const NewsPlayerRef& player) const {
  ui::AvatarImageUtil::Apply(avatar, player.avatarId);
  SetText(label, player.pseudo);
}

void NewsSlot::ShowBadge(std::string_view text, Color ink, Color fill, Color border) const {
  SetText(badgeText, text);
  SetColor(badgeText, ink);
  SetColor(badgeFill, fill);
  SetColor(badgeBorder, border);
}

void NewsLinks::PointerClick(engine::PointerEvent& event) {
  if (Text* text = object().Get<Text>()) NewsDestinations::OpenAddress(text->LinkAt(event.position));
}

void NewsArticleView::Fill(const NewsItemInfo& item) {
  ShowHeading(item);
  ShowLines(item);
  FillBlocks(item);
}

void NewsArticleView::ShowLines(const NewsItemInfo& item) {
  SetOrHide(subtitleText, NewsClient::Subtitle(item));
  // Footer and status are emptied before FillLines, so that a later pass leaves no old countdown
  // standing.
  SetOrHide(footerText, "");
  SetStatus("");
  SetCta(item.dest.kind.empty() || item.dest.kind == "none" ? "" : NewsClient::Cta(item));
  FillLines(item);
}

NewsSlot NewsArticleView::AddRow(Ref<NewsSlotView> hidden) {
  // The copy goes under the parent of its template. If there is none, the caller gets a slot
  // without parts.
  NewsSlotView* row = hidden ? ShowCopy(hidden, hidden->object().Parent()) : nullptr;
  if (!row) return {};
  // The root is not among the fields listed for NewsSlotView, so it is set here. What is returned
  // is a copy of the references, not of the component.
  row->root = row->object();
  return *row;
}

void NewsArticleView::SetStatus(std::string_view status) {
  SetActive(statusRoot, !status.empty());
  SetText(statusText, status);
}

void NewsArticleView::SetCta(std::string_view text) {
  SetActive(ctaButton, !text.empty());
  SetText(ctaText, text);
}

void NewsArticleView::SuggestCta(const NewsItemInfo& item, std::string_view text) {
  if (!NewsClient::Says(item.cta)) SetCta(text);
}

}  // namespace features
