#pragma once
// One match in the list.

#include "features/profile/history/past_match.h"

namespace features {

struct ProfileMatchRowView : Component {
  Ref<Button> button;
  Ref<Graphic> background, stripe;
  Ref<Object> selectedFrame, myPawns, theirPawns;
  Ref<Text> resultText, modeText, scoreText, eloText;
  FIELDS(ProfileMatchRowView, button, background, stripe, selectedFrame, myPawns, theirPawns, resultText, modeText,
         scoreText, eloText)

  void Fill(const net::MatchHistoryEntry& match, Part pawnIconTemplate);
  void Write(const net::MatchHistoryEntry& match);  // what depends on the language
};

}  // namespace features
