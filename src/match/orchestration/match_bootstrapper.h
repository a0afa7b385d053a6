#pragma once
// Begins the matches of one kind in the scene "Game", by what the scene has authored for it. Usually whoever opened the
// scene has said more precisely what is played.

#include "match/orchestration/match_kind.h"

namespace match {

class MatchBootstrapper : public Component {
 public:
  virtual GameMode Mode() const = 0;
  virtual void Begin() = 0;

  void Started() override;
};

}  // namespace match
