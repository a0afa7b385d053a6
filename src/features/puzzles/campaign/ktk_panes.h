#pragma once
// The two panes beside the campaign's path.

#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "engine/ui/picture.h"
#include "features/common.h"
#include "features/community/board/puzzle_board_preview.h"
#include "features/puzzles/campaign/campaign_record.h"
#include "ui/style/rgb.h"

namespace features {

// The chosen level of the campaign: its board, what it asks for, the player's record, and the way into it.
struct KtkMedalRowView : Component {
  Ref<Graphic> background, border;
  Ref<Text> label, ownedTagText;
  Ref<Object> ownedTag;
  Color backgroundColor = ui::Rgb(0x17234C), backgroundOwnedColor = ui::Rgb(0x243372);
  Color borderColor = ui::Rgb(0x253468), borderOwnedColor = ui::Rgb(0xF1C84B);
  Color labelColor = ui::Rgb(0xE9E4D4), labelLockedColor = ui::Rgb(0x6C749A);
  FIELDS(KtkMedalRowView, background, border, label, ownedTagText, ownedTag, backgroundColor, backgroundOwnedColor,
         borderColor, borderOwnedColor, labelColor, labelLockedColor)

  void Bind(int stars, int turns, bool isOpen, bool isOwned);
};

class KtkLevelPane : public Component {
 public:
  Ref<Text> levelTagText, levelTitleText, objectiveText, recordText;
  Ref<PuzzleBoardPreview> boardPreview;
  Ref<Picture> illustration;  // in its place, for templates without one
  Ref<Object> illustrationLock;
  std::vector<Ref<KtkMedalRowView>> medalRows;  // from gold down
  Ref<Button> solveButton;
  Ref<Text> solveLabel;
  Ref<Object> solveGlow;
  FIELDS(KtkLevelPane, levelTagText, levelTitleText, objectiveText, recordText, boardPreview, illustration,
         illustrationLock, medalRows, solveButton, solveLabel, solveGlow)

  void Show(const PuzzleSO* level, const CampaignStars& stars, int index);

 private:
  void ShowBoard(const PuzzleSO* level);
  void ShowMedals(const PuzzleSO* level, int stars, bool isOpen);
  void ShowSolveButton(bool isOpen);
};

// The tiers of a campaign along a bar that fills with the player's stars.
struct KtkTierView : Component {
  Ref<Picture> icon;
  Ref<Object> xpBadge, nextGlow, claimPill, pulseRoot;
  Ref<Graphic> starsBadge, starIcon;
  Ref<Text> starsText, rewardText, claimLabel;
  Ref<Button> claimButton;
  float chestSize = 62, chestNextSize = 76, goldSize = 40;
  Color iconDoneColor{0.78f, 0.78f, 0.78f, 1}, iconLaterColor{0.72f, 0.72f, 0.78f, 1};
  Color badgeColor = ui::Rgb(0x0C1433, 242), badgeDoneColor = ui::Rgb(0xF1C84B);
  Color starsTextColor = ui::Rgb(0xF3D98B), starsTextDoneColor = ui::Rgb(0x1B1405);
  Color starIconDoneColor = ui::Rgb(0x1B1405);
  Color rewardDoneColor = ui::Rgb(0xF0CF7A), rewardNextColor = ui::Rgb(0xF3D98B), rewardLaterColor = ui::Rgb(0xAAB3D6);
  FIELDS(KtkTierView, icon, xpBadge, nextGlow, claimPill, pulseRoot, starsBadge, starIcon, starsText, rewardText,
         claimLabel, claimButton, chestSize, chestNextSize, goldSize, iconDoneColor, iconLaterColor, badgeColor,
         badgeDoneColor, starsTextColor, starsTextDoneColor, starIconDoneColor, rewardDoneColor, rewardNextColor,
         rewardLaterColor)

  struct State {
    bool isReached = false, isNext = false, isClaimable = false;
    bool isClaimed = false;  // else the server doesn't know yet that it is reached
  };
  void Bind(const CampaignTier& tier, State state);

  void Frame() override;
};

class KtkTrackView : public Component {
 public:
  Ref<Object> tierHost;
  Ref<KtkTierView> tierTemplate;
  Ref<Graphic> trackFill;
  FIELDS(KtkTrackView, tierHost, tierTemplate, trackFill)

  void Show(const CampaignRecord& record, int total);  // hides itself without tiers
  base::Event<int /*stars*/> claimClicked;

  // Each tier stands in the middle of an equal share of the bar.
  static float FillFor(std::span<const CampaignTier> tiers, int total);
};

}  // namespace features
