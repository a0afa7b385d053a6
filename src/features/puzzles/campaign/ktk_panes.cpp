/*
 * Draws the two panes beside the campaign's path: the chosen level with its medals, and the track
 * of reward tiers. The level pane is a plain function of puzzle, stars and index. The track places
 * one copy of a template per tier and combines the local star total, which decides what is
 * reached, with the server's record, which decides what can be claimed. A click on a claim is only
 * raised as an event, and the listener does the claiming.
 */
#include "features/puzzles/campaign/ktk_panes.h"

#include <numbers>
#include <ranges>

#include "base/maths.h"
#include "content/device/art.h"
#include "features/puzzles/campaign/campaign_record.h"
#include "features/puzzles/play/objective_text.h"
#include "match/end/screen/parts.h"
#include "ui/loc/loc.h"
#include "ui/tooltip/reward_tooltip.h"

namespace features {

using match::ShowLine, ui::Loc, ui::LocFormat;

// The lock is tested first, so a level that is not open gets the hint whatever its own record is.
static std::string RecordLine(const PuzzleSO* level, const CampaignStars& stars, int index) {
  if (!stars.IsUnlocked(index))
    return Loc::TOr("ktk.locked_hint", "Gagne au moins une étoile au niveau {0} pour débloquer celui-ci.",
                    index);  // the one before, as players count
  int own = stars.ofLevel[index];
  if (own == 3) return Loc::TOr("ktk.record_all", "Ton record : {0}. On ne fait pas mieux !", MedalName(own));
  if (own > 0) return Loc::TOr("ktk.record", "Ton record : {0}. Rejoue pour en gagner plus.", MedalName(own));
  if (!IsSolved(level)) return Loc::TOr("ktk.record_none", "Pas encore réussi.");
  return Loc::TOr("ktk.record_no_star",
                  "Réussi, mais trop lentement pour une étoile. Il en faut une pour débloquer la suite.");
}

void KtkMedalRowView::Bind(int stars, int turns, bool isOpen, bool isOwned) {
  SetText(label, MedalName(stars) + " · " + LocFormat::Plural(turns, "ktk.in_turns"));
  SetColor(label, isOpen ? labelColor : labelLockedColor);
  SetColor(background, isOwned ? backgroundOwnedColor : backgroundColor);
  SetColor(border, isOwned ? borderOwnedColor : borderColor);
  SetActive(ownedTag, isOwned);
  SetText(ownedTagText, Loc::TOr("ktk.your_medal", "TA MÉDAILLE"));
}

// Index counts from 0 and must lie within stars.ofLevel, which is read even for a locked level.
void KtkLevelPane::Show(const PuzzleSO* level, const CampaignStars& stars, int index) {
  bool isOpen = stars.IsUnlocked(index);
  ShowBoard(level);
  SetActive(illustrationLock, !isOpen);
  SetText(levelTagText, Loc::TOr("ktk.level_tag_short", "NIVEAU {0}", index + 1));
  SetText(levelTitleText, level ? level->LocalizedName() : "");
  std::string objective = level ? ObjectiveParts(*level) : "";
  ShowLine(objectiveText, objective.empty() ? "" : Loc::TOr("champtraining.objective", "Objectif : {0}", objective));
  ShowMedals(level, stars.ofLevel[index], isOpen);
  ShowLine(recordText, RecordLine(level, stars, index));
  ShowSolveButton(isOpen);
  SetInteractable(solveButton, isOpen && level);
}

void KtkLevelPane::ShowBoard(const PuzzleSO* level) {
  SetActive(boardPreview, level);
  if (level && boardPreview) boardPreview->Show(*level);
  // With a board preview in the template the picture gets a null sprite, so the two don't show the
  // level twice.
  match::ShowSprite(illustration, level && !boardPreview ? content::Load(level->previewSprite) : nullptr);
}

void KtkLevelPane::ShowMedals(const PuzzleSO* level, int stars, bool isOpen) {
  for (int row = 0; row < std::ssize(medalRows); ++row) {
    bool isShown = row < 3 && level && level->HasMedals();
    SetActive(medalRows[row], isShown);
    // Past this point level is not null and row is below 3, which the turns array and its use rely
    // on.
    if (!isShown) continue;
    const int turns[] = {level->goldNbTurns, level->silverNbTurns, level->bronzeNbTurns};
    // The stars count down as the rows go from gold to bronze, so a best of 3 marks row 0 alone.
    medalRows[row]->Bind(3 - row, turns[row], isOpen, isOpen && stars == 3 - row);
  }
}

void KtkLevelPane::ShowSolveButton(bool isOpen) {
  SetText(solveLabel, isOpen ? Loc::TOr("champtraining.solve", "RÉSOUDRE") : Loc::TOr("ktk.locked", "VERROUILLÉ"));
  SetActive(solveGlow, isOpen);
}

// A tier's first reward above the others.
struct TierRewardTooltip : ui::RewardTooltipTrigger {
  TierReward reward;

 protected:
  ui::CosmeticInfo Info() const override {
    // The first reward is already the tooltip's name, so the description starts from the second.
    std::string others = base::Join(reward.parts | std::views::drop(1), " · ");
    return {.Icon = reward.closed, .Name = reward.First(), .Description = others};
  }
};

void KtkTierView::Bind(const CampaignTier& tier, State state) {
  // A claimable tier is not treated as later even if the local total has not reached it: the
  // server's word on the claim wins.
  bool standsOut = state.isClaimable || state.isNext, isLater = !state.isReached && !state.isClaimable;
  TierReward reward = MilestoneReward(tier);
  // A tier without a chest keeps the gold size even when it stands out; only chests grow.
  float side = tier.chestCount < 1 ? goldSize : standsOut ? chestNextSize : chestSize;
  match::ShowSprite(icon, reward.closed);
  SetSize(icon, {side, side});
  SetColor(icon, standsOut ? Color() : isLater ? iconLaterColor : iconDoneColor);
  // The badge appears only when there is no chest picture and the tier gives experience.
  SetActive(xpBadge, !reward.closed && tier.xp > 0);
  SetActive(nextGlow, standsOut);

  SetColor(starsBadge, isLater ? badgeColor : badgeDoneColor);
  SetColor(starIcon, isLater ? Color() : starIconDoneColor);
  SetText(starsText, std::to_string(tier.stars));
  SetColor(starsText, isLater ? starsTextColor : starsTextDoneColor);

  SetActive(rewardText, !state.isClaimable);
  // Three cases: a later tier names its first reward, a claimed one says so, and the rest are
  // waiting. A claimable tier gets that last text too, but its line is hidden above in favour of
  // the claim pill.
  SetText(rewardText, isLater           ? reward.First()
                      : state.isClaimed ? Loc::TOr("ktk.tier_done", "Obtenu")
                                        : Loc::TOr("tdcourse.reward_waiting", "En attente"));
  SetColor(rewardText, !isLater ? rewardDoneColor : state.isNext ? rewardNextColor : rewardLaterColor);
  SetActive(claimPill, state.isClaimable);
  SetText(claimLabel, Loc::TOr("ktk.claim", "RÉCUPÉRER"));
  SetInteractable(claimButton, state.isClaimable);
  // Only later tiers get the tooltip. GetOrAdd reuses the one already there if the same view is
  // bound again.
  if (isLater && claimButton) claimButton->object().GetOrAdd<TierRewardTooltip>().reward = reward;
}

void KtkTierView::Frame() {
  // The claim pill is active only on a claimable tier, so the others don't pulse.
  if (!IsActive(claimPill)) return;
  // The scale swings between 0.92 and 1.08, one full swing for each 1.3 of realTime.
  SetScale(pulseRoot, 1 + 0.08f * static_cast<float>(std::sin(2 * std::numbers::pi * engine::Time().realTime / 1.3)));
}

// The bar is filled in straight pieces from one tier's centre to the next, so tiers must come in
// ascending order. With tiers 5, 10 and 20 the centres are 1/6, 1/2 and 5/6. A total of 7 is 2/5
// of the way from 5 to 10, which gives 0.3.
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
  // Past the last tier the fill stops at that tier's centre, 5/6 with three tiers, and not at the
  // end of the bar. Without tiers it is 0.
  return reached;
}

void KtkTrackView::Show(const CampaignRecord& record, int total) {
  std::span<const CampaignTier> tiers = record.Tiers();
  SetActive(*this, !tiers.empty());
  if (tiers.empty() || !tierHost || !tierTemplate) return;
  // The tiers are rebuilt on each call, so the copies of the last one have to go first.
  tierHost->ClearChildren();
  match::SetBar(trackFill, FillFor(tiers, total));
  // Ends at tiers.end() once every tier is reached, and then no tier is marked as next.
  auto next = std::ranges::find_if(tiers, [total](const CampaignTier& tier) { return tier.stars > total; });
  float share = 1.0f / static_cast<float>(tiers.size());
  for (auto tier = tiers.begin(); tier != tiers.end(); ++tier) {
    auto* view = match::ShownCopy(tierTemplate, tierHost, base::Format("Tier{0}", tier->stars))->Get<KtkTierView>();
    // Of four tiers the third spans 0.5 to 0.75; its middle, 0.625, is the centre that FillFor
    // uses.
    float left = share * static_cast<float>(tier - tiers.begin());
    view->transform().SetAnchors({left, 0}, {left + share, 1});
    // Reached comes from the local total, pending and claimed from the record. A tier reached here
    // that the record lists as neither shows as waiting.
    view->Bind(*tier, {total >= tier->stars, tier == next, record.IsMilestonePending(tier->stars),
                       record.IsMilestoneClaimed(tier->stars)});
    // The star count is captured by value, since the iterator is gone by the time of the click.
    WhenClicked(view->claimButton, *view, [this, stars = tier->stars] { claimClicked.Raise(stars); });
  }
}

}  // namespace features
