/*
 * KtkTrackView splits the bar among the tiers and decides each one's State; KtkTierView turns that
 * State into colours, texts and a button. The views are made anew on every Show that has tiers, so
 * nothing should hold on to them between calls. The star count of a tier doubles as its key:
 * claimClicked carries it, and the record is asked by it.
 */
#pragma once
// The tiers of a campaign along a bar that fills with the player's stars.

#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "engine/ui/picture.h"
#include "features/puzzles/campaign/campaign_record.h"
#include "ui/style/rgb.h"

namespace features {

struct KtkTierView : Component {
  Ref<Picture> icon;
  Ref<Object> xpBadge, nextGlow, claimPill, pulseRoot;
  Ref<Graphic> starsBadge, starIcon;
  Ref<Text> starsText, rewardText, claimLabel;
  Ref<Button> claimButton;
  // Side lengths of the square icon: chestNextSize is for a chest that is next or claimable,
  // goldSize for any reward without a chest.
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
    // isClaimable wins over the other two where they overlap: a reached tier shows as done only
    // when nothing is left to claim.
    bool isReached = false, isNext = false, isClaimable = false;
  };
  void Bind(const CampaignTier& tier, State state);

  // Pulses pulseRoot while claimPill is active, and otherwise leaves its scale as it is.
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
