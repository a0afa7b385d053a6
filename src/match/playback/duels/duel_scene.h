#pragma once
// What every duel does on its tile, wherever its pawns came from.

#include "match/playback/stage.h"

namespace match {
class DuelAnimationController;
}

namespace match::playback {

class Deaths;
class DuelSmokes;
class Emotes;
class Energy;
class Voices;

class DuelScene {
 public:
  DuelScene(Stage& stage, DuelSmokes& smokes, Deaths& deaths, Energy& energy, Emotes& emotes, Voices& voices)
      : _stage(stage), _smokes(smokes), _deaths(deaths), _energy(energy), _emotes(emotes), _voices(voices) {}
  using Card = Ref<DuelAnimationController>;  // none: the pawns fight without one

  Card MakeCard(Position tile);
  // Kings die when the cards are gone, everybody else as soon as the loser's falls to dust.
  Sequence PlayDuelEvent(core::DuelEvent duel, Position tile, Card card);
  // Here kings die like all others, and the orb waits for the cards.
  Sequence PlayTauntDuelAtEnemyTile(core::DuelEvent duel);

 private:
  Sequence FaceOff(core::DuelEvent duel, Position tile);
  Sequence Clash(core::DuelEvent duel, Card card);
  Sequence Settle(Card card, std::vector<engine::SequenceHandle> aftermath);
  std::vector<engine::SequenceHandle> StartDeaths(const core::DuelEvent& duel, const std::vector<Name>& losers,
                                                  Position tile);
  void BeginCard(const core::DuelEvent& duel, Card card);
  void PlayDuelSound(const core::DuelEvent& duel) const;
  Sequence Die(core::DuelEvent duel, Name loserId, Position tile);
  bool IsKing(Name pawnId) const;

  Stage& _stage;
  DuelSmokes& _smokes;
  Deaths& _deaths;
  Energy& _energy;
  Emotes& _emotes;
  Voices& _voices;
};

}  // namespace match::playback
