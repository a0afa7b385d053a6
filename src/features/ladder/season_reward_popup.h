#pragma once
// Shows the final rank and the rewards of each closed season that the server says are unclaimed, one after the other.
// It needs no caller.

#include <deque>

#include "features/shop/levels/level_up_intro.h"
#include "net/wire/ranking_records.h"
#include "ui/widgets/lasting.h"

namespace features {

// Stands in where the window of rewards has no template for seasons.
struct PlainSeasonRewardView : Component {
  Ref<Text> titleText, rankText, rewardText, claimLabel;
  Ref<Button> claimButton;
  FIELDS(PlainSeasonRewardView, titleText, rankText, rewardText, claimButton, claimLabel)
};

class SeasonRewardPopup : public ui::Lasting<SeasonRewardPopup> {
 public:
  static constexpr std::string_view ObjectName = "SeasonRewardPopup";
  static constexpr double ClaimTimeout = 8;
  static constexpr Color PodiumGold{0.914f, 0.769f, 0.416f, 1}, PodiumSilver{0.722f, 0.753f, 0.847f, 1},
      PodiumBronze{0.753f, 0.478f, 0.271f, 1};

  static void AutoCreate() { Instance(); }  // after the first scene
  static bool UseTemplate();
  static std::string RankMarkup(int rank);

  const std::optional<net::SeasonRewardInfo>& Current() const { return _current; }

  void Created() override;
  void Frame() override;

 private:
  void OnSeasonInfo(const std::vector<net::SeasonRewardInfo>& rewards);
  void ShowNext();
  bool BuildFace();
  void FillFace();
  void FillCards();
  void ShowPlainFace();
  std::string Title() const;

  void OnClaimClicked();
  void OnClaimed(bool success, const std::string& error);
  void SetClaim(bool isPossible, const std::string& label, const std::string& hint = {});
  void Leave();

  std::deque<net::SeasonRewardInfo> _queue;
  std::optional<net::SeasonRewardInfo> _current;
  std::optional<double> _claimSentAt;  // while a claim is on its way

  Ref<LevelUpView> _view;
  Ref<Graphic> _frame;
  Color _frameDefault;
  LevelUpIntro::Cards _cards;
  std::optional<LevelUpIntro> _intro;
  engine::SequenceHandle _entrance;
  Ref<PlainSeasonRewardView> _plain;
};

}  // namespace features
