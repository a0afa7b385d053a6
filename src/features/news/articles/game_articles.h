/*
 * Declares five article views that differ in their scene parts and in which hooks of the base
 * class they override. FillLines holds what is set anew as time passes, FillBlocks what is built
 * once. Those that override FillBlocks alone keep the lines and the button that the base class
 * shows.
 */
#pragma once
// Articles on what is new in the game.

#include "features/news/articles/news_article_view.h"

namespace features {

class ChampionArticle : public NewsArticleView {
 public:
  Ref<Picture> heroArt;
  Ref<NewsSlotView> spellTemplate;
  FIELDS_AFTER(NewsArticleView, ChampionArticle, heroArt, spellTemplate)

 private:
  void FillLines(const NewsItemInfo& item) override;
  void FillBlocks(const NewsItemInfo& item) override;
};

class PatchArticle : public NewsArticleView {
 public:
  Ref<Text> versionText, bodyText;
  Ref<NewsSlotView> summaryTemplate;
  FIELDS_AFTER(NewsArticleView, PatchArticle, versionText, bodyText, summaryTemplate)

 private:
  void FillBlocks(const NewsItemInfo& item) override;
};

class BalanceArticle : public NewsArticleView {
 public:
  Ref<NewsSlotView> lineTemplate;
  FIELDS_AFTER(NewsArticleView, BalanceArticle, lineTemplate)

 private:
  void FillLines(const NewsItemInfo& item) override;
  void FillBlocks(const NewsItemInfo& item) override;
};

class OfferArticle : public NewsArticleView {
 public:
  Ref<Picture> heroArt;
  Ref<Object> heroGlow;
  // Both are filled from the same contents of the pack, in separate passes with limits of their
  // own.
  Ref<NewsSlotView> floatingTemplate, contentTemplate;
  FIELDS_AFTER(NewsArticleView, OfferArticle, heroArt, heroGlow, floatingTemplate, contentTemplate)

 private:
  void FillLines(const NewsItemInfo& item) override;
  void FillBlocks(const NewsItemInfo& item) override;
  // Belongs to FillLines, because the countdown changes; ShowContents adds rows and so belongs to
  // FillBlocks.
  void ShowDeadline(const NewsPackInfo& pack);
  void ShowContents(const NewsPackInfo& pack);
};

// Also for items whose template is unknown, or that have none.
class AnnounceArticle : public NewsArticleView {
 public:
  // Each holds a block that is switched off whole when the item has no picture or no highlighted
  // value for it.
  Ref<Object> pictogramRoot, highlightRoot;
  Ref<Picture> pictogram;
  Ref<Text> highlightLabel, highlightValue, bodyText;
  FIELDS_AFTER(NewsArticleView, AnnounceArticle, pictogramRoot, highlightRoot, pictogram, highlightLabel,
               highlightValue, bodyText)

 private:
  void FillBlocks(const NewsItemInfo& item) override;
};

}  // namespace features
