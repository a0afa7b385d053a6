#pragma once
// Tells the player's place at the end of a tournament, and what it has earned. Results wait for each other, and for
// the end of a match.

#include <deque>

#include "features/owned/prize.h"
#include "net/wire/tournament_records.h"
#include "ui/widgets/lasting.h"

namespace features {

struct TournamentRewardView : Component {
  Ref<Group> veil;
  Ref<Object> emblem, rays, cardsRow;
  Ref<Picture> vignette, crown;
  Ref<Text> title, subtitle, rankText, rankOf, rewardsHeader, note, primaryLabel;
  Ref<Button> primary, secondary;
  Ref<PrizeCard> cardTemplate;
  FIELDS(TournamentRewardView, veil, emblem, rays, cardsRow, vignette, crown, title, subtitle, rankText, rankOf,
         rewardsHeader, note, primaryLabel, primary, secondary, cardTemplate)
};

class TournamentRewardPopup : public ui::Lasting<TournamentRewardPopup> {
 public:
  static constexpr std::string_view ObjectName = "TournamentRewardPopup";
  static void Show(const net::TournamentFinishedInfo& info);

  void Created() override;
  void Frame() override;

 private:
  bool Build();
  void GiveWay();   // to a match
  void ShowNext();  // if it may
  void Fill(const net::TournamentFinishedInfo& info);
  Sequence Intro();
  void OnPrimary();
  void OnSecondary();

  std::deque<net::TournamentFinishedInfo> _queue;
  std::optional<net::TournamentFinishedInfo> _current;
  Ref<TournamentRewardView> _view;
  engine::SequenceHandle _intro;
};

}  // namespace features
