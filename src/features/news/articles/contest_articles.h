/*
 * Declares three article views built alike: references to parts of the scene, then overrides
 * through which the base class has them filled. NewsArticleView::Fill calls FillLines by way of
 * ShowLines, and then FillBlocks. ShowLines can be called again as time goes by, so FillLines has
 * to bear being repeated, while rows added in FillBlocks would pile up if it ran twice.
 */
#pragma once
// Articles on tournaments to come, on their results, and on seasons.

#include "features/news/articles/news_article_view.h"

namespace features {

class TournamentArticle : public NewsArticleView {
 public:
  Ref<Object> prizeRoot, otherRewardsRoot;
  Ref<Picture> prizeCup;
  Ref<Text> prizeLabel;
  Ref<NewsSlotView> prizeItemTemplate, infoTemplate, stepTemplate, otherRewardTemplate;
  // Repeats the references declared above, behind the base class; a reference added to one list
  // belongs in the other too.
  FIELDS_AFTER(NewsArticleView, TournamentArticle, prizeRoot, otherRewardsRoot, prizeCup, prizeLabel, prizeItemTemplate,
               infoTemplate, stepTemplate, otherRewardTemplate)

 private:
  void FillLines(const NewsItemInfo& item) override;
  void FillBlocks(const NewsItemInfo& item) override;
  // A pointer, unlike the references its neighbours take, so the caller can pass null where there
  // is no such tier.
  void ShowFirstPrize(const NewsRewardTier* tier);
  void ShowInfo(const NewsTournamentInfo& tournament);
  void ShowSteps(const NewsTournamentInfo& tournament);
  // Taken by value, so the list can be sorted or cut here without changing the item; SortedBy and
  // FirstOf take theirs the same way.
  void ShowLowerPrizes(std::vector<NewsRewardTier> tiers);
};

class ResultsArticle : public NewsArticleView {
 public:
  Ref<Object> winnerRoot, podiumRoot, finalRoot, standingsRoot;
  Ref<Picture> winnerAvatar, finalAvatar1, finalAvatar2;
  Ref<Text> winnerName, winnerSub, finalTitle, finalName1, finalName2, finalScore;
  Ref<NewsSlotView> podiumTemplate, gameTemplate, standingTemplate;
  FIELDS_AFTER(NewsArticleView, ResultsArticle, winnerRoot, podiumRoot, finalRoot, standingsRoot, winnerAvatar,
               finalAvatar1, finalAvatar2, winnerName, winnerSub, finalTitle, finalName1, finalName2, finalScore,
               podiumTemplate, gameTemplate, standingTemplate)

 private:
  void FillLines(const NewsItemInfo& item) override;
  void FillBlocks(const NewsItemInfo& item) override;
  void ShowPodium(const NewsTournamentInfo& tournament);
  void ShowFinal(const NewsFinalInfo& final);
  void AddGame(const NewsFinalInfo& final, const NewsGameRef& game, int number);
  void ShowStandings(const NewsTournamentInfo& tournament);
};

class SeasonArticle : public NewsArticleView {
 public:
  Ref<Object> seasonEndedRoot, seasonNextRoot;
  Ref<Text> seasonEndedTitle, seasonNextTitle, seasonNextDates;
  Ref<NewsSlotView> seasonPodiumTemplate, tierTemplate;
  FIELDS_AFTER(NewsArticleView, SeasonArticle, seasonEndedRoot, seasonNextRoot, seasonEndedTitle, seasonNextTitle,
               seasonNextDates, seasonPodiumTemplate, tierTemplate)

 private:
  void FillLines(const NewsItemInfo& item) override;
  void FillBlocks(const NewsItemInfo& item) override;
  void ShowEnded(const NewsSeasonInfo& ended);
  void ShowNext(const NewsSeasonInfo& next);
};

}  // namespace features
