#pragma once
// To the server, each list of the training is a campaign of the same id. This is what it has told of them.

#include <map>
#include <set>

#include "features/puzzles/campaign/milestone_claims.h"
#include "features/training/champion_tutorial_catalog.h"
#include "net/wire/puzzle_records.h"
#include "ui/style/rgb.h"

namespace features {

struct TrainingReward {
  enum class State { Locked, Ready, Claimed };

  const net::PuzzleCampaignMilestoneInfo* top = nullptr;  // none: the list brings nothing
  State state = State::Locked;
  int progress = 0;  // at most its stars

  static TrainingReward Of(TrainingList list, const net::PuzzleCampaignInfo* campaign);
};

class TrainingRewards {
 public:
  void AskAnew() { _asked.clear(); }
  const net::PuzzleCampaignInfo* Campaign(const PuzzleListSO* list);  // the first call asks the server
  TrainingReward RewardOf(const PuzzleListSO* list) { return TrainingReward::Of({list}, Campaign(list)); }
  bool EntryHasPendingReward(const TrainingEntry& entry);

  // Those with a reward to claim, then begun ones by their progress, untouched ones, finished ones.
  std::vector<int> DisplayOrder(std::span<const TrainingEntry> entries);

  bool IsClaiming() const { return _claims.IsUnderWay(); }
  void Claim(const PuzzleListSO* list);
  void Take(const net::PuzzleCampaignInfo& campaign);
  void TakeClaim(const net::PuzzleMilestoneClaimed& claim);

 private:
  std::map<std::string, net::PuzzleCampaignInfo> _campaigns;
  std::set<std::string> _asked;
  MilestoneClaims _claims;
};

// What finishing a list of the training brings: still locked, ready to be claimed, or claimed.
struct TutoRewardStyle {
  Color fill, border, tint, title, how, chest, badge;
  FIELDS(TutoRewardStyle, fill, border, tint, title, how, chest, badge)
};

class TutoRewardAnimator : public Component {
 public:
  Ref<Object> rays, chest, button;
  Ref<Graphic> glow;
  float raysSpeed = 0.07f;  // turns a second
  float bobPeriod = 1.6f, bobHeight = 3, bobAngle = 5;
  float pulsePeriod = 1.4f, pulseScale = 0.05f;
  float glowPeriod = 2, glowMin = 0.35f, glowMax = 0.9f;
  FIELDS(TutoRewardAnimator, rays, chest, button, glow, raysSpeed, bobPeriod, bobHeight, bobAngle, pulsePeriod,
         pulseScale, glowPeriod, glowMin, glowMax)

  void SetPlaying(bool on);

  void Frame() override;
  void Disabled() override { ResetPose(); }

 private:
  void Bob(float phase);
  void Lift(float height, float angle);
  void ResetPose();

  bool _playing = false;
  std::optional<Vec2> _chestRest;
};

class TutoRewardBox : public Component {
 public:
  Ref<Text> rewardTitleText, rewardHowText, claimLabel, claimCountText, claimedPillLabel;
  Ref<Object> rewardItems, rewardItemTemplate;  // with the children "Icon" and "Amount"
  Ref<Button> claimButton;
  Ref<Graphic> rewardFill, rewardBorder, rewardTint, rewardGlow, chestRays, chestBadge, segmentTemplate;
  Ref<Picture> chestIcon;
  Ref<Object> badgeLockIcon, badgeCheckIcon, progressSegments, claimedPill;
  TutoRewardStyle lockedStyle{ui::Rgb(0x111A44), ui::Rgb(0x6E5C34), {0, 0, 0, 0},     ui::Rgb(0xC9CFEE),
                              ui::Rgb(0x8E98C8), ui::Rgb(0x6A6E82), ui::Rgb(0x1C2657)};
  TutoRewardStyle readyStyle{
      ui::Rgb(0x131D45), ui::Rgb(0xF0CF7A), ui::Rgb(0x6A4C14).WithAlpha(0.9f), ui::Rgb(0xF0CF7A), {}, {}, {0, 0, 0, 0}};
  TutoRewardStyle claimedStyle{ui::Rgb(0x111A44), ui::Rgb(0xD4A64F), ui::Rgb(0x34280C).WithAlpha(0.9f),
                               ui::Rgb(0xF0CF7A), ui::Rgb(0xB9C1E6), {1, 1, 1, 0.9f},
                               ui::Rgb(0xD4A64F)};
  Color segmentDoneColor = ui::Rgb(0x4A5AA8), segmentTodoColor = ui::Rgb(0x1C2657);
  FIELDS(TutoRewardBox, rewardTitleText, rewardHowText, claimLabel, claimCountText, claimedPillLabel, rewardItems,
         rewardItemTemplate, claimButton, rewardFill, rewardBorder, rewardTint, rewardGlow, chestRays, chestBadge,
         segmentTemplate, chestIcon, badgeLockIcon, badgeCheckIcon, progressSegments, claimedPill, lockedStyle,
         readyStyle, claimedStyle, segmentDoneColor, segmentTodoColor)

  void Show(const TrainingReward& reward, bool isClaiming);

 private:
  void ApplyRewardStyle(const TutoRewardStyle& style);
  void BuildRewardItems(const net::PuzzleCampaignMilestoneInfo& milestone, bool claimed);
  void AddRewardItem(Ref<Sprite> icon, const std::string& amount);
  void BuildSegments(int count, int done);
};

}  // namespace features
