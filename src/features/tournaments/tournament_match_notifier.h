#pragma once
// Tells the player, wherever he is, that a tournament begins, that a match waits for him, and how it all ended.

#include "features/tournaments/match_alert_views.h"
#include "ui/widgets/lasting.h"

namespace features {

class TournamentMatchNotifier : public ui::Lasting<TournamentMatchNotifier> {
 public:
  static constexpr std::string_view ObjectName = "TournamentMatchNotifier";

  void Refresh();
  void GoToMatch();
  void Created() override;
  void Frame() override;

 private:
  bool Build();
  void KeepListFresh();
  void OnSceneLoaded(const std::string& scene);
  Sequence OpenLobbySoon();
  void Dismiss();

  Ref<MatchAlertView> _view;
  bool _built = false;
  std::string _dismissedMatchKey, _timedKey;
  std::int64_t _totalMs = 300'000;  // that the forfeit bar stands for
  double _nextTick = 0, _nextPoll = 0;
};

}  // namespace features
