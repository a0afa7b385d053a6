#pragma once
// An item of the news at full length. Each template has a view of its own, which adds its blocks to what all share.
// An article is filled once: its rows are copies of hidden ones, put beside those. Its lines go on with the time.

#include "features/news/news_heading.h"

namespace features {

// The parts that a row may have.
struct NewsSlot {
  Ref<Object> root, avatarRoot;
  Ref<Picture> icon, icon2, avatar;
  Ref<Text> label, label2, label3, buttonText, badgeText;
  Ref<Button> button;
  Ref<Graphic> frame, badgeFill, badgeBorder;

  void ShowPlayer(const NewsPlayerRef& player) const;
  void ShowBadge(std::string_view text, Color ink, Color fill, Color border) const;
};

struct NewsSlotView : Component, NewsSlot {
  FIELDS(NewsSlotView, (avatarRoot, MayMiss), (icon, MayMiss), (icon2, MayMiss), (avatar, MayMiss), (label, MayMiss),
         (label2, MayMiss), (label3, MayMiss), (buttonText, MayMiss), (badgeText, MayMiss), (button, MayMiss),
         (frame, MayMiss), (badgeFill, MayMiss), (badgeBorder, MayMiss))
};

// Opens the links in the text beside it.
struct NewsLinks : Component, engine::ClickHandler {
  void PointerClick(engine::PointerEvent& event) override;
};

class NewsArticleView : public NewsHeading {
 public:
  Ref<Object> statusRoot;
  Ref<Text> statusText, subtitleText, footerText, ctaText;
  Ref<Button> ctaButton;
  Ref<engine::ScrollView> bodyScroll;
  FIELDS_AFTER(NewsHeading, NewsArticleView, statusRoot, statusText, subtitleText, footerText, ctaText, ctaButton,
               bodyScroll)

  base::Event<const std::string& /*gameId*/, const std::string& /*viewerId*/> OnReplay;
  base::Event<const std::string& /*pawnId*/> OnOpenChampion;

  void Fill(const NewsItemInfo& item);
  void ShowLines(const NewsItemInfo& item);  // subtitle, status, footer and button

 protected:
  virtual void FillLines(const NewsItemInfo&) {}
  virtual void FillBlocks(const NewsItemInfo&) {}

  static NewsSlot AddRow(Ref<NewsSlotView> hidden);  // without parts where that is missing
  void SetStatus(std::string_view status);
  void SetCta(std::string_view text);
  void SuggestCta(const NewsItemInfo& item, std::string_view text);  // unless the item has words of its own
};

template <class Item>
std::vector<Item> FirstOf(std::vector<Item> items, std::size_t count) {
  if (items.size() > count) items.resize(count);
  return items;
}

template <class Item>
std::vector<Item> SortedBy(std::vector<Item> items, int Item::*rank) {
  std::ranges::stable_sort(items, {}, rank);
  return items;
}

}  // namespace features
