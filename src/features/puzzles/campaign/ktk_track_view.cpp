/*
 * Shows campaign tiers as equal columns over a bar of stars. Show clears the old columns, fills
 * the bar through FillFor and binds a fresh view for each tier, with a state taken from the star
 * total and the record's pending milestones. A claim button only raises claimClicked with the
 * tier's star count; what follows is up to the listener.
 */
#include "features/puzzles/campaign/ktk_track_view.h"

#include <numbers>

#include "base/maths.h"
#include "features/puzzles/campaign/tier_rewards.h"
#include "match/end/screen/parts.h"
#include "ui/loc/loc.h"

namespace features {

using ui::Loc;

void KtkTierView::Bind(const CampaignTier& tier, State state) {
  // A claimable tier counts as neither later nor done with its reward: it glows like the next one,
  // but shows the pill instead of the reward text.
  bool standsOut = state.isClaimable || state.isNext, isLater = !state.isReached && !state.isClaimable;
  TierReward reward = MilestoneReward(tier);
  // A tier without a chest keeps goldSize even when it stands out.
  float side = tier.chestCount < 1 ? goldSize : standsOut ? chestNextSize : chestSize;
  match::ShowSprite(icon, reward.closed);
  SetSize(icon, {side, side});
  SetColor(icon, standsOut ? Color() : isLater ? iconLaterColor : iconDoneColor);
  // The badge stands in for the icon when the reward has XP but no picture.
  SetActive(xpBadge, !reward.closed && tier.xp > 0);
  SetActive(nextGlow, standsOut);

  SetColor(starsBadge, isLater ? badgeColor : badgeDoneColor);
  SetColor(starIcon, isLater ? Color() : starIconDoneColor);
  SetText(starsText, std::to_string(tier.stars));
  SetColor(starsText, isLater ? starsTextColor : starsTextDoneColor);

  SetActive(rewardText, !state.isClaimable);
  SetText(rewardText, isLater ? reward.label : Loc::TOr("ktk.tier_done", "Obtenu"));
  SetColor(rewardText, !isLater ? rewardDoneColor : state.isNext ? rewardNextColor : rewardLaterColor);
  SetActive(claimPill, state.isClaimable);
  SetText(claimLabel, Loc::TOr("ktk.claim", "RÉCUPÉRER"));
  SetInteractable(claimButton, state.isClaimable);
}

void KtkTierView::Frame() {
  if (!IsActive(claimPill)) return;
  // Swings between 0.92 and 1.08 every 1.3 seconds.
  SetScale(pulseRoot, 1 + 0.08f * static_cast<float>(std::sin(2 * std::numbers::pi * engine::Time().realTime / 1.3)));
}

// Tiers must come in rising order of stars. With tiers at 10 and 30 the centres are 0.25 and 0.75,
// so 20 stars fill 0.5 of the bar. Once all are reached, the fill stays at the last centre, here
// 0.75, and without tiers it is 0.
float KtkTrackView::FillFor(std::span<const CampaignTier> tiers, int total) {
  float reached = 0, count = static_cast<float>(tiers.size());
  int before = 0;
  for (std::size_t i = 0; i < tiers.size(); ++i) {
    float centre = (static_cast<float>(i) + 0.5f) / count;
    if (total < tiers[i].stars)
      return base::Lerp(reached, centre, float(total - before) / float(std::max(1, tiers[i].stars - before)));
    reached = centre;
    before = tiers[i].stars;
  }
  return reached;
}

void KtkTrackView::Show(const CampaignRecord& record, int total) {
  std::span<const CampaignTier> tiers = record.Tiers();
  SetActive(*this, !tiers.empty());
  if (tiers.empty() || !tierHost || !tierTemplate) return;
  tierHost->ClearChildren();
  match::SetBar(trackFill, FillFor(tiers, total));
  // When every tier is reached this is the end, and no tier is marked as next.
  auto next = std::ranges::find_if(tiers, [total](const CampaignTier& tier) { return tier.stars > total; });
  float share = 1.0f / static_cast<float>(tiers.size());
  for (auto tier = tiers.begin(); tier != tiers.end(); ++tier) {
    auto* view = match::ShownCopy(tierTemplate, tierHost, base::Format("Tier{0}", tier->stars))->Get<KtkTierView>();
    // With four tiers the second spans 0.25 to 0.5. Its middle, 0.375, is the centre FillFor uses,
    // so the two must change together.
    float left = share * static_cast<float>(tier - tiers.begin());
    view->transform().SetAnchors({left, 0}, {left + share, 1});
    view->Bind(*tier, {total >= tier->stars, tier == next, record.IsMilestonePending(tier->stars)});
    WhenClicked(view->claimButton, *view, [this, stars = tier->stars] { claimClicked.Raise(stars); });
  }
}

}  // namespace features
