#pragma once
// On phones: the tabs begin below the menu's back arrow, and the overview's column gives its room to the cards.

#include "engine/ui/layout_group.h"
#include "features/profile/champions/profile_champion_cards.h"
#include "features/profile/overview/profile_rating_graph.h"

namespace features {

class ProfilePhoneLayout : public Component {
 public:
  static constexpr float MobileEloMin = 110, MobileEloWanted = 150, MobileEloEmpty = 56;
  Ref<engine::Row> header;
  Ref<ProfileRatingGraph> fittedGraph;
  Ref<engine::LayoutElement> graphBlock;
  Ref<ProfileChampionCards> cardsBlock;
  FIELDS(ProfilePhoneLayout, header, fittedGraph, graphBlock, cardsBlock)

  void Created() override;
  void Late() override;

 private:
  void AlignTabsWithBackArrow();
  void FitGraph();
  void FitCards();

  float _baseCardMax = 0, _baseCardMin = 0;  // as authored
  float _mobileCardsFor = -1;
};

}  // namespace features
