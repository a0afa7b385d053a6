#pragma once
// What stands on a board while a spell waits to strike: a bomb that counts down, an omen.

#include <span>

#include "match/common.h"

namespace match {

class BoardRenderer;

class DelayedSpellVisuals {
 public:
  struct Visual {
    Name casterId, spellId;
    Ref<Object> object;
  };
  explicit DelayedSpellVisuals(BoardRenderer& board) : _board(board) {}  // whose pawns they follow

  void RenderDelayedSpellVisuals(const GameState& state);  // brings them in line with it

  // It gets a `BombCountdownVisual`. One that stood there before goes its own way.
  void RegisterDelayedSpellVisual(Name casterId, Name spellId, Object& object);
  Object* GetDelayedSpellVisual(Name casterId, Name spellId) const;
  void RemoveDelayedSpellVisual(Name casterId, Name spellId);
  void UntrackDelayedSpellVisual(Name casterId, Name spellId);  // it belongs to the caller now
  void ClearAllDelayedSpellVisuals();
  std::span<const Visual> All() const { return _visuals; }

 private:
  BoardRenderer& _board;
  std::vector<Visual> _visuals;
};

}  // namespace match
