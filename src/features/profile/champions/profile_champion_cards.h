#pragma once
// The champions that the player has played, as a row of cards.

#include "engine/ui/layout.h"
#include "engine/ui/pointer_event.h"
#include "features/profile/champions/profile_challenge_row_view.h"

namespace features {

// A champion's card: the picture on its front, the player's career with it on its back.
struct ProfileChampionRowView : Component {
  Ref<Picture> portrait;
  Ref<Text> nameText, gamesText;
  Ref<Text> backNameText, backWinRateText, backWinRateLabel, backRecordText, backKdText, backLastText;
  Ref<Text> backChallengesTitle;
  Ref<engine::LayoutElement> barWins, barDraws, barLosses;
  std::vector<Ref<ProfileChallengeRowView>> backChallenges;
  FIELDS(ProfileChampionRowView, portrait, nameText, gamesText, backNameText, backWinRateText, backWinRateLabel,
         backRecordText, backKdText, backLastText, backChallengesTitle, barWins, barDraws, barLosses, backChallenges)

  engine::LayoutElement& Layout() { return object().GetOrAdd<engine::LayoutElement>(); }
  void Fill(const net::ChampionCareer& career);
  static std::string LastPlayed(const net::ChampionCareer& career);  // empty where it is not known

 private:
  void FillChampionBack(const net::ChampionCareer& career);
  void FillRecord(const net::ChampionCareer& career);
};

// Hides the cards for which its row has no room.
class ProfileCardsFit : public Component {
 public:
  static constexpr bool needsRectangle = true;
  void Refit();
  void Resized() override { Refit(); }
};

// A card for each of them: the more often played, the taller.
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

// Turns a card over while it is pointed at. A click opens it; of a finger the first tap only turns it.
class ProfileCardFlip : public Component, public engine::HoverHandler, public engine::ClickHandler {
 public:
  Ref<Object> front, back;
  float halfSeconds = 0.12f, hoverScale = 1.04f;
  FIELDS(ProfileCardFlip, front, back, halfSeconds, hoverScale)

  std::function<void()> onOpen;

  void Enabled() override;
  void Frame() override;
  void PointerEnter(engine::PointerEvent& event) override;
  void PointerExit(engine::PointerEvent& event) override;
  void PointerClick(engine::PointerEvent& event) override;

 private:
  void ShowFace(bool isBack);
  void ApplyScales();

  bool _wantBack = false, _showingBack = false, _closing = false;
  float _phase = 1;  // 0: edge-on
};

}  // namespace features
