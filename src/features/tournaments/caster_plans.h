#pragma once
// What both players of a cast game have planned, and when: a caster who lags behind sees it come at the same pace.

#include "net/wire/tournament_records.h"

namespace features {

class CasterPlans {
 public:
  void Add(const net::CasterActionsInfo& info, double now);  // one of another game makes it forget the rest
  void DropBefore(int turn);

  // Makes visible those of the turn that had come by then, and gives how many they are.
  int Reveal(int turn, double until);
  void Conceal();
  const std::map<std::string, net::CasterActionsInfo>& Visible() const { return _visible; }  // each player's latest

 private:
  struct TimedPlan {
    double At;
    net::CasterActionsInfo Info;
  };
  std::string _plansGameId;
  std::map<int, std::vector<TimedPlan>> _plansByTurn;
  std::map<std::string, net::CasterActionsInfo> _visible;
  std::pair<int, int> _revealed{-1, -1};  // the turn, and how many
};

}  // namespace features
