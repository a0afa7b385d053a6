#pragma once
// While a turn is played: its phases, and under them the spells of the current one.

#include "match/hud/resolution/resolution_strips.h"

namespace match {

class ResolutionPhaseBar : public Component, public PhaseBarLook {
 public:
  static constexpr bool needsRectangle = true;

  Ref<engine::Group> group;
  float fadeSeconds = 0.25f;
  float staleHideSeconds = 6;  // without news, unless the turn is still being played
  static std::span<const base::Field> DescribedFields();

  ResolutionPhaseBar();
  void Created() override;
  void Enabled() override;
  void Late() override;

 private:
  void OnPlan(ResolutionPhaseFeed::Phases phases);
  void OnPhase(std::string_view phase, ResolutionPhaseFeed::Chips chips);
  void OnSpells(ResolutionPhaseFeed::Keys keys);
  bool IsStale() const;
  void Fade(float delta);

  PhaseStrip _phases{*this};
  SpellStrip _spells{*this};
  bool _visible = false;
  double _lastFeedTime = 0;
};

}  // namespace match
