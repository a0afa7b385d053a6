#pragma once
// A card for each champion that the player has played: the more often, the taller.

#include "features/profile/champions/profile_champion_row_view.h"

namespace features {

// Hides the cards for which its row has no room.
class ProfileCardsFit : public Component {
 public:
  static constexpr bool needsRectangle = true;
  void Refit();
  void Resized() override { Refit(); }
};

class ProfileChampionCards : public Component {
 public:
  Ref<ProfileCardsFit> championsContainer;
  Ref<ProfileChampionRowView> championRowTemplate;
  Ref<Text> championsEmptyText;
  float championCardMaxHeight = 300, championCardMinHeight = 190;
  FIELDS(ProfileChampionCards, championsContainer, championRowTemplate, championsEmptyText, championCardMaxHeight,
         championCardMinHeight)

  void FillChampions(const std::vector<net::ChampionCareer>& careers);
  void SetHeights(float least, float most);

 private:
  struct PlayedCard {
    Ref<ProfileChampionRowView> view;
    int games;
  };
  void AddCard(const net::ChampionCareer& career);
  void SizeCards();

  std::vector<PlayedCard> _cards;
};

}  // namespace features
