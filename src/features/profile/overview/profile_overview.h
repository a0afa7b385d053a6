#pragma once
// The first tab: who the player is, four numbers, the rating over time, recent results, and the champions.

#include "features/profile/champions/profile_champion_cards.h"
#include "features/profile/overview/profile_identity.h"
#include "features/profile/overview/profile_rating_graph.h"
#include "features/profile/profile_widgets.h"

namespace features {

struct ProfileOverview : Component {
  Ref<ProfileIdentity> identity;
  Ref<Text> eloValue, eloSub, recordValue, recordSub, winRateValue, winRateSub, streakValue, streakSub;
  Ref<ProfileFormStrip> formContainer;
  Ref<ProfileChampionCards> champions;
  Ref<ProfileRatingGraph> rating;
  Ref<Object> playButton;  // where there are no champions yet
  FIELDS(ProfileOverview, identity, eloValue, eloSub, recordValue, recordSub, winRateValue, winRateSub, streakValue,
         streakSub, formContainer, champions, rating, playButton)

  void Wire(const ShownPlayer& player);  // who outlives this
  void Fill(const net::PlayerProfileInfo& profile);

 private:
  void FillNumbers(const net::PlayerProfileInfo& profile);
};

// The player's king, and the light that he throws over the whole page.
class ProfileKing : public Component {
 public:
  Ref<Graphic> glowMain, glowSecond;
  float glowAlpha = 0.5f, glowSecondAlpha = 0.28f;
  Ref<Picture> kingSplash;
  Ref<Object> kingShade;  // the card in which he stands
  FIELDS(ProfileKing, glowMain, glowSecond, glowAlpha, glowSecondAlpha, kingSplash, kingShade)

  void ApplyKingSkin(std::string_view skinId);
  void ShowArt(bool isShown) { SetActive(kingShade, isShown); }
};

}  // namespace features
