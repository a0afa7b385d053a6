/*
 * A column component with the two kinds of row that it copies from templates, one for a tier and
 * one for a reward in it. Its owner hands in the season through Show; from then on Frame keeps the
 * countdown going without further calls.
 */
#pragma once
// Beside the ladder: the season, the time it has left, and what each final rank earns.

#include "engine/ui/scroll_view.h"
#include "features/ladder/ranking_rows.h"
#include "features/ladder/season_texts.h"

namespace features {

// The icon is switched off when there is no sprite for the gift, and the label then carries the
// full text.
struct RankingRewardChipView : Component {
  Ref<Picture> icon;
  Ref<Text> label;
  FIELDS(RankingRewardChipView, icon, label)
};

struct RankingTierRowView : Component {
  Ref<engine::Panel> background;
  Ref<Object> glow, rewardsRow, youTag;
  Ref<Text> rangeText;
  FIELDS(RankingTierRowView, background, glow, rangeText, rewardsRow, youTag)
};

class RankingSeasonColumn : public Component {
 public:
  Ref<Text> seasonNameText, seasonTimerText;
  Ref<Object> seasonTimerRow, tiersBox, tiersContent, noSeasonBox;
  Ref<engine::ScrollView> tiersScroll;
  Ref<RankingTierRowView> tierTemplate;
  Ref<RankingRewardChipView> rewardChipTemplate;
  // If true, Show turns off the whole object when there is no season, so noSeasonBox can't be seen
  // either.
  bool hideColumnWithoutSeason = false;
  FIELDS(RankingSeasonColumn, seasonNameText, seasonTimerRow, seasonTimerText, tiersBox, tiersScroll, tiersContent,
         tierTemplate, rewardChipTemplate, noSeasonBox, hideColumnWithoutSeason)

  void Show(const std::optional<net::SeasonInfo>& season, bool isHeard, const RankingColors& colors);

  void Frame() override { _timer.Tick(); }

 private:
  void RenderTiers(const net::SeasonInfo& season, const RankingColors& colors);
  void AddChips(Part row, const net::SeasonTierInfo& tier);
  void AddChip(Part row, Ref<Sprite> icon, const std::string& text);
  Sequence ScrollTiersTo(Ref<RankingTierRowView> row);

  SeasonTimer _timer;
};

}  // namespace features
