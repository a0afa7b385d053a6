#pragma once
// A champion's card: the picture on its front, the player's career with it on its back.

#include "engine/ui/layout.h"
#include "features/profile/champions/profile_challenge_row_view.h"

namespace features {

struct ProfileChampionRowView : Component {
  Ref<Picture> portrait;
  Ref<Text> nameText, gamesText;
  Ref<Text> backNameText, backWinRateText, backWinRateLabel, backRecordText, backKdText, backLastText;
  Ref<Text> backChallengesTitle;
  Ref<engine::LayoutElement> barWins, barDraws, barLosses;
  std::vector<Ref<ProfileChallengeRowView>> backChallenges;
  FIELDS(ProfileChampionRowView, portrait, nameText, gamesText, backNameText, backWinRateText,
         backWinRateLabel, backRecordText, backKdText, backLastText, backChallengesTitle, barWins, barDraws, barLosses,
         backChallenges)

  engine::LayoutElement& Layout() { return object().GetOrAdd<engine::LayoutElement>(); }
  void Fill(const net::ChampionCareer& career);
  static std::string LastPlayed(const net::ChampionCareer& career);  // empty where it is not known

 private:
  void FillChampionBack(const net::ChampionCareer& career);
  void FillRecord(const net::ChampionCareer& career);
};

}  // namespace features
