#pragma once
// Tells the interface which phases a turn will have, which spells belong to them, and when each one is played.

#include "match/playback/resolution_phase_feed.h"
#include "match/playback/stage.h"

namespace match::playback {

struct TurnPhases;

class ResolutionPlan {
 public:
  explicit ResolutionPlan(const Stage& stage) : _stage(stage) {}

  void BuildResolutionPlan(const TurnPhases& phases);
  void AnnouncePhase(std::string_view phase) const;  // only a planned one
  void FeedSpells(const std::vector<int>& keys) const;  // just before they are played

 private:
  using Chips = std::vector<ResolutionSpellChip>;
  const Chips& ChipsOf(std::string_view phase) const;

  const Stage& _stage;
  std::vector<std::string_view> _plannedPhases;
  Chips _preDuelChips, _postDuelChips, _auraChips;
};

}  // namespace match::playback
