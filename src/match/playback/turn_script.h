#pragma once
// Plays a whole turn, phase after phase. It ends between two of them when it is cancelled.
//
// Steps that `BeginPhase` leaves out have gone by already: the board is drawn anew after the playback.

#include "match/playback/players.h"
#include "match/playback/turn_phases.h"

namespace match::playback {

class TurnScript {
 public:
  TurnScript(Players& players, const TurnEvents& events, float skipUntilWall);
  Sequence Play();

 private:
  void SetUp();
  void CollectFromTiles();
  Sequence Moves();
  Sequence EarlyExpiries();
  Sequence SmokesOfFirstDuels();
  Sequence Evolutions();
  Sequence SpellsBeforeDuels();
  Sequence DeathsBeforeDuels();
  Sequence FirstDuels();
  Sequence DeathsOfFirstDuels();
  Sequence SpellsAfterDuels();
  Sequence DeathsOfThoseSpells();
  Sequence Revivals();
  Sequence SecondDuels();
  Sequence DeathsOfSecondDuels();
  Sequence Auras();
  Sequence Reveals();
  Sequence PredatorMarks();
  Sequence Energy();
  Sequence EndOfTurnExplosions();
  Sequence LateExpiries();
  Sequence DelayedSpellTicks();
  Sequence CountdownAdvance();
  Sequence End();

  Sequence Gate(std::string phase);  // announces it
  Sequence PlayExpiries(std::vector<core::StatusEffectExpiredEvent> expired);
  Sequence PlaySpells(TurnEvents spells);
  Sequence PlayDuels(std::vector<core::DuelEvent> duels);
  Sequence PlayDeaths(std::vector<core::DeathEvent> deaths);
  Sequence PlayDeathsOfSpells(std::vector<core::DeathEvent> deaths);

  bool BeginPhase(float expectedSeconds) { return _stage.clock.BeginPhase(expectedSeconds); }
  float Each(float seconds, std::size_t count) const;  // with the pause behind each event
  Sequence Pause() const;

  Players& _players;
  Stage& _stage;
  const PlaybackSettings& _settings;
  TurnPhases _turn;
  float _skipUntilWall;
};

float EstimateEventsDuration(const TurnEvents& events, const PlaybackSettings& settings);

}  // namespace match::playback
