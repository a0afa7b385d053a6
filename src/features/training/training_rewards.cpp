/*
 * Works out what a list's reward is worth and how far it is, keeps the server's answers, and draws
 * the result. TrainingRewards asks for a campaign once per id and returns null until Take has
 * stored the answer. From that answer TrainingReward::Of derives the state, which
 * TutoRewardBox::Show turns into colours, texts and items. The box also starts the animator on its
 * own object while the reward is ready, and stops it otherwise.
 */
#include "features/training/training_rewards.h"

#include <algorithm>
#include <numbers>

#include "base/maths.h"
#include "features/parts.h"
#include "net/network_manager.h"
#include "net/puzzles/puzzle_channel.h"
#include "ui/identity/reward_screen.h"
#include "ui/loc/loc.h"

namespace features {

using net::PuzzleCampaignInfo, net::PuzzleCampaignMilestoneInfo, ui::Loc, ui::LocFormat;

// Only the milestone with the most stars counts as the reward. Any pending milestone makes it
// Ready, even a lower one. Otherwise it is Claimed when enough is done and the server either lists
// the top one as claimed or lists none at all. With milestones at 3 and 6, 6 done, nothing pending
// and only 3 claimed, it is Locked.
TrainingReward TrainingReward::Of(TrainingList list, const PuzzleCampaignInfo* campaign) {
  if (!campaign || !campaign->found) return {};
  auto top = std::ranges::max_element(campaign->milestones, {}, &PuzzleCampaignMilestoneInfo::stars);
  if (top == campaign->milestones.end() || top->stars <= 0) return {};
  // Campaigns that count completions go by solved puzzles, the others by the best stars of each
  // puzzle.
  int done = campaign->CountsCompletions() ? list.DoneCount() : list.StarCount();
  const std::vector<int>& claimed = campaign->claimedMilestones;
  bool isClaimed = done >= top->stars && (claimed.empty() || std::ranges::count(claimed, top->stars));
  State state = !campaign->pendingMilestones.empty() ? State::Ready : isClaimed ? State::Claimed : State::Locked;
  // The pointer leads into the campaign's own milestones, so the reward must not outlive the
  // campaign or a change to it. Progress is capped: 8 done of 6 shows as 6.
  return {&*top, state, std::min(done, top->stars)};
}

// Inserting into _asked succeeds only the first time, which keeps repeated calls from sending
// repeated requests. AskAnew clears that set but not _campaigns, so the old answer still serves
// while a new one is on its way. The pointer leads into the map, and Take overwrites what it
// points to.
const PuzzleCampaignInfo* TrainingRewards::Campaign(const PuzzleListSO* list) {
  if (!list || !list->listId) return nullptr;
  std::string id = list->listId.String();
  if (_asked.insert(id).second) net::NetworkManager::Instance().puzzles.GetPuzzleCampaign(id);
  auto known = _campaigns.find(id);
  return known == _campaigns.end() ? nullptr : &known->second;
}

bool TrainingRewards::EntryHasPendingReward(const TrainingEntry& entry) {
  for (int i = 0; i < entry.ListCount(); ++i)
    if (RewardOf(entry.List(i)).state == TrainingReward::State::Ready) return true;
  return false;
}

// Returns indices into the entries, with hidden entries left out. Sorting goes by rank, then by
// negated progress, then by index: begun entries at 0.75 and 0.25 get the keys (1, -0.75) and (1,
// -0.25), so the fuller one comes first. Equal ones keep the order of the catalogue. Looking for
// rewards may also ask the server about lists it wasn't asked about yet.
std::vector<int> TrainingRewards::DisplayOrder(std::span<const TrainingEntry> entries) {
  std::vector<std::tuple<int, float, int>> ranked;
  for (int i = 0; i < std::ssize(entries); ++i) {
    if (!entries[i].IsVisible()) continue;
    float progress = entries[i].Progress();
    int rank = EntryHasPendingReward(entries[i]) ? 0 : progress >= 1 ? 3 : progress > 0 ? 1 : 2;
    ranked.emplace_back(rank, rank == 1 ? -progress : 0, i);
  }
  std::ranges::sort(ranked);
  std::vector<int> order;
  for (const auto& [rank, progress, index] : ranked) order.push_back(index);
  return order;
}

void TrainingRewards::Claim(const PuzzleListSO* list) {
  const PuzzleCampaignInfo* campaign = Campaign(list);
  // One milestone per call, the first that is pending.
  if (campaign && !campaign->pendingMilestones.empty()) _claims.Claim(*campaign, campaign->pendingMilestones.front());
}

void TrainingRewards::Take(const PuzzleCampaignInfo& campaign) {
  // Replaces the whole record, so rewards made from the old one must be made again.
  _campaigns[campaign.campaignId] = campaign;
  _claims.Forget();
}

// Other campaigns have windows of their own, which fetch what those bring.
void TrainingRewards::TakeClaim(const net::PuzzleMilestoneClaimed& claim) {
  // Any answer ends the wait, even one for a campaign that isn't kept here.
  _claims.Forget();
  auto known = _campaigns.find(claim.campaignId);
  if (known != _campaigns.end() && _asked.contains(claim.campaignId)) _claims.Settle(known->second, claim);
}

using State = TrainingReward::State;

void TutoRewardBox::Show(const TrainingReward& reward, bool isClaiming) {
  object().SetActive(reward.top);
  // The rest reads the milestone, so a list without a reward stops here, with the box hidden.
  if (!reward.top) return;
  bool ready = reward.state == State::Ready, claimed = reward.state == State::Claimed, locked = !ready && !claimed;
  int stars = reward.top->stars;
  ApplyRewardStyle(claimed ? claimedStyle : ready ? readyStyle : lockedStyle);
  SetText(rewardTitleText, Loc::TOr("champtraining.reward_title", "RÉCOMPENSE DU TUTO"));
  SetText(rewardHowText, claimed ? Loc::TOr("champtraining.reward_claimed",
                                            "Coffre récupéré. Tu peux rejouer les puzzles quand tu veux.")
                         : ready ? LocFormat::Plural(stars, "champtraining.reward_ready")
                                 : LocFormat::Plural(stars, "champtraining.reward_how"));
  BuildRewardItems(*reward.top, claimed);

  // A count of 0 clears and hides the bar. With 4 of 6 stars, six segments are made and the first
  // four get the done colour.
  BuildSegments(locked ? stars : 0, reward.progress);
  SetText(claimCountText, base::Format("{0} / {1}", reward.progress, stars));
  SetActive(claimCountText, locked);
  SetActive(badgeLockIcon, locked);

  SetText(claimLabel, Loc::TOr("champtraining.claim", "RÉCUPÉRER"));
  SetActive(claimButton, ready);
  // The button stays visible during a claim but can't be pressed a second time.
  if (claimButton) claimButton->isInteractable = !isClaiming;
  SetActive(chestRays, ready);
  SetActive(rewardGlow, ready);
  if (auto* animator = object().Get<TutoRewardAnimator>()) animator->SetPlaying(ready);

  SetText(claimedPillLabel, Loc::TOr("champtraining.claimed", "RÉCUPÉRÉ"));
  SetActive(claimedPill, claimed);
  SetActive(badgeCheckIcon, claimed);
}

void TutoRewardBox::ApplyRewardStyle(const TutoRewardStyle& style) {
  SetColor(rewardFill, style.fill);
  SetColor(rewardBorder, style.border);
  SetColor(rewardTint, style.tint);
  SetActive(rewardTint, style.tint.a > 0.01f);
  SetColor(rewardTitleText, style.title);
  SetColor(rewardHowText, style.how);
  SetColor(chestIcon, style.chest);
  SetColor(chestBadge, style.badge);
  SetActive(chestBadge, style.badge.a > 0.01f);
}

void TutoRewardBox::BuildRewardItems(const net::PuzzleCampaignMilestoneInfo& milestone, bool claimed) {
  Ref<ui::RewardScreenSO> looks = ui::RewardScreenSO::Load();
  // The first chest decides the look for all of them.
  const ui::ChestArt* art = looks && !milestone.chests.empty() ? looks->ArtFor(milestone.chests.front()) : nullptr;
  Ref<Sprite> chest = !art ? nullptr : claimed ? art->Opened() : art->Closed();
  SetSprite(chestIcon, chest);
  // The parent is switched rather than the icon, so whatever else it holds goes with it.
  if (chestIcon) SetActive(chestIcon->object().Parent(), milestone.chestCount >= 1 && chest);

  if (!rewardItems) return;
  rewardItems->ClearChildren();
  // A single chest is told by the large icon alone. From two on, an item gives the number, such as
  // "x3".
  if (milestone.chestCount > 1)
    AddRewardItem(art ? art->Closed() : nullptr, base::Format("x{0}", milestone.chestCount));
  if (milestone.gold > 0) AddRewardItem(looks ? looks->goldIcon : nullptr, std::to_string(milestone.gold));
  if (milestone.xp > 0)
    AddRewardItem(looks ? looks->xpIcon : nullptr, Loc::TOr("ktk.reward_xp", "{0} XP", milestone.xp));
  SetActive(rewardItems, rewardItems->ChildCount() > 0);
}

void TutoRewardBox::AddRewardItem(Ref<Sprite> icon, const std::string& amount) {
  if (!rewardItemTemplate) return;
  Object& item = *ShowCopy(rewardItemTemplate, rewardItems);
  if (Object* picture = item.Find("Icon")) {
    SetSprite(Ref(picture->Get<Picture>()), icon);
    SetActive(picture, bool(icon));
  }
  if (Object* text = item.Find("Amount")) SetText(text->Get<Text>(), amount);
}

void TutoRewardBox::BuildSegments(int count, int done) {
  if (!progressSegments) return;
  progressSegments->ClearChildren();
  SetActive(progressSegments, count > 0);
  for (int i = 0; segmentTemplate && i < count; ++i)
    ShowCopy(segmentTemplate, progressSegments)->color = i < done ? segmentDoneColor : segmentTodoColor;
}

// --- while it waits to be claimed ---

void TutoRewardAnimator::SetPlaying(bool on) {
  _playing = on;
  // A stop must restore the pose, or the chest would stay wherever its last frame left it.
  if (!on) ResetPose();
}

void TutoRewardAnimator::ResetPose() {
  Lift(0, 0);
  SetScale(button, 1);
  SetAngle(rays, 0);
}

// Each motion is derived from real time instead of a running sum, so it can't drift. A phase runs
// from 0 to 1 within its period, and swell goes from 0 up to 1 at half the period and back. At a
// pulseScale of 0.05 the button thus grows to 1.05 at most. A period or speed of 0 switches its
// motion off and never reaches the division.
void TutoRewardAnimator::Frame() {
  if (!_playing) return;
  auto phase = [](double period) { return static_cast<float>(base::Repeat(engine::Time().realTime / period, 1.0)); };
  auto swell = [&](float period) { return (1 - std::cos(2 * std::numbers::pi_v<float> * phase(period))) / 2; };
  if (raysSpeed != 0) SetAngle(rays, -360 * phase(1 / raysSpeed));
  if (bobPeriod > 0) Bob(phase(bobPeriod));
  if (pulsePeriod > 0) SetScale(button, 1 + pulseScale * swell(pulsePeriod));
  if (glowPeriod > 0) SetAlpha(glow, base::Lerp(glowMin, glowMax, swell(glowPeriod)));
}

// It rises tilting one way, rocks over, settles, and rests for two fifths of the time.
void TutoRewardAnimator::Bob(float phase) {
  // The five parts join without a jump: at 1 both sides give height 1 and angle -1, at 2 height 1
  // and angle 1, at 3 both are 0.
  float fifths = phase * 5;
  if (fifths < 1) Lift(fifths, -fifths);
  else if (fifths < 2) Lift(1, 2 * fifths - 3);
  else if (fifths < 3) Lift(3 - fifths, 3 - fifths);
  else Lift(0, 0);
}

void TutoRewardAnimator::Lift(float height, float angle) {
  if (!chest) return;
  // The resting place is read once, before the first move. Each later position is set from it, so
  // lifts don't add up.
  if (!_chestRest) _chestRest = chest->transform().AnchoredPosition();
  SetPosition(chest, *_chestRest + Vec2{0, height * bobHeight});
  SetAngle(chest, angle * bobAngle);
}

}  // namespace features
