#pragma once
// The large screen at the end of a duel, of a tower-defence level or of a kill-the-king puzzle.
//
//   MatchEndScreen::Show({.outcome = Outcome::Victory, .resultText = title, .onLobby = leave});
//   MatchEndScreen::SetRewards(rewards);             before or after, and again whenever more is known
//
// The screen outlives the scene: the actions of a request must not rely on what they captured being there.

#include "match/end/end_request.h"
#include "match/end/lasting_window.h"
#include "match/end/screen/match_end_view.h"

namespace match {

class MatchEndScreen : public LastingWindow<MatchEndScreen, MatchEndView> {
 public:
  static constexpr std::string_view ObjectName = "MatchEndScreen";
  using Outcome = GameOverResult;
  using Request = EndRequest;
  using Rewards = MatchRewards;

  static Ref<MatchEndScreenSO> Config() { return MatchEndScreenSO::Load(); }
  static content::Layouts Look() {
    return content::Layouts::Of(&MatchEndScreenSO::endPrefab, &MatchEndScreenSO::endPrefabMobile);
  }
  static Object* RootObject() { return engine::Part(OpenView()).Get(); }
  static bool IntroDone() { return IsOpen() && OpenView()->IsIntroDone(); }

  static bool Show(Request request);  // an open screen begins anew
  static void Hide();
  static void SetRewards(const Rewards& rewards);

  // These do nothing while it is closed.
  static void SetTDRewards(int gold, int xp);
  static void RefreshButtons();
  static void SetLobbyLabel(const std::string& label);
  static void SetExtraText(const std::string& text);  // rich text

  void Created() override;

 private:
  Rewards _rewards;
};

}  // namespace match
