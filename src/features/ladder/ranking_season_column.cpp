/*
 * Draws one season: its name, its countdown and a row of reward chips for each tier. Show switches
 * the boxes and, if there is a season, has RenderTiers rebuild the rows; the tier of the local
 * player is then scrolled into the middle one frame later.
 */
#include "features/ladder/ranking_season_column.h"

#include "features/ladder/ranking_screen_view.h"
#include "features/ladder/ranking_scroll.h"
#include "features/parts.h"

namespace features {
namespace {

Ref<Sprite> IconOf(SeasonGift gift) {
  Ref<RankingScreenSO> screen = RankingScreenSO::Load();
  if (!screen) return nullptr;
  // The order must match the numbers in gift.kind: 0 takes the gold icon, 3 the chest. A new kind
  // needs a new icon here, or the index runs past the end.
  return std::array{screen->goldIcon, screen->xpIcon, screen->diamondIcon, screen->chestIcon}[gift.kind];
}

}  // namespace

void RankingSeasonColumn::Show(const std::optional<net::SeasonInfo>& season, bool isHeard,
                               const RankingColors& colors) {
  object().SetActive(season || !hideColumnWithoutSeason);
  SetActive(tiersBox, season.has_value());
  SetActive(seasonTimerRow, season.has_value());
  // Three states are told apart: with a season the tiers show, without one after an answer this
  // box shows, and before any answer neither does.
  SetActive(noSeasonBox, isHeard && !season);
  SetText(seasonNameText, SeasonTexts::Name(season));
  _timer.Set(seasonTimerText, season);
  if (season && tiersContent && tierTemplate) RenderTiers(*season, colors);
}

void RankingSeasonColumn::RenderTiers(const net::SeasonInfo& season, const RankingColors& colors) {
  tiersContent->ClearChildren();
  for (int index = 0; const net::SeasonTierInfo& tier : season.tiers) {
    RankingTierRowView& row = *ShowCopy(tierTemplate, tiersContent, "Tier_" + std::to_string(index));
    // The comparison uses the index before it is raised. A myTierIndex that fits no tier, such as
    // -1, marks no row and starts no scrolling.
    bool isMine = index++ == season.myTierIndex;
    colors.PaintRow(row.background, row.glow, isMine);
    SetActive(row.youTag, isMine);
    SetText(row.rangeText, SeasonTexts::RankRange(tier));
    AddChips(row.rewardsRow, tier);
    if (isMine && IsOn()) Start(ScrollTiersTo(row));
  }
}

void RankingSeasonColumn::AddChips(Part row, const net::SeasonTierInfo& tier) {
  std::vector<SeasonGift> gifts = SeasonTexts::Gifts(tier);
  // Beside an icon the short text is enough; without one the full text has to say what the gift
  // is.
  for (SeasonGift gift : gifts) AddChip(row, IconOf(gift), IconOf(gift) ? gift.Short() : gift.Full());
  if (gifts.empty()) AddChip(row, nullptr, SeasonTexts::Nothing());
}

void RankingSeasonColumn::AddChip(Part row, Ref<Sprite> icon, const std::string& text) {
  RankingRewardChipView* chip = ShowCopy(rewardChipTemplate, row);
  if (!chip) return;
  SetSprite(chip->icon, icon);
  SetActive(chip->icon, static_cast<bool>(icon));
  SetText(chip->label, text);
}

Sequence RankingSeasonColumn::ScrollTiersTo(Ref<RankingTierRowView> row) {
  // The sequence is started in the middle of the loop in RenderTiers, when later tiers may still
  // be lacking. Waiting a frame lets the centring measure the whole list.
  co_await engine::NextFrame();
  RankingScroll::CentreOn(tiersScroll, row);
}

}  // namespace features
