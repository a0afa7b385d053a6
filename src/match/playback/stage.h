#pragma once
// Where a turn is played: the board with its match, and whatever was put there for the time being. All who play events
// share it.

#include <algorithm>

#include "match/board/match_info.h"
#include "match/playback/playback_settings.h"
#include "match/playback/turn_memory.h"

namespace content {
struct SpellSO;
}

namespace match::playback {

// Lets a playback begin in the middle: steps that would have begun before the target are left out. It counts in the
// seconds that steps are expected to take, not in those that they take.
class SkipClock {
 public:
  void Restart(float target) { *this = {}, _target = target; }

  bool BeginPhase(float expectedSeconds) {  // false: left out
    float start = _time;
    _time += std::max(0.0f, expectedSeconds);
    return start >= _target;
  }

 private:
  float _time = 0, _target = 0;
};

constexpr int overPawns = 100;  // as a sortOffset

const content::SpellSO* SpellOf(Name spellId);  // none if nobody has it

class Stage {
 public:
  Stage(Component& player, const PlaybackSettings& settings) : settings(settings), _player(player) {}

  const PlaybackSettings& settings;
  TurnMemory turn;
  SkipClock clock;
  bool isCancelled = false;  // asked for; read between events
  bool isReplay = false;
  bool IsCommented() const { return settings.AnnouncesResolution && !isReplay; }  // by mascots and champions

  // Runs beside whoever starts it, until its end or that of all animations.
  engine::SequenceHandle Start(Sequence sequence) const { return _player.Start(std::move(sequence)); }
  engine::World& world() const { return _player.world(); }
  Object& host() const { return _player.object(); }

  // --- the match ---
  BoardRenderer* board() const;
  const MatchInfo& match() const;
  GameState* stateBeforeOverride = nullptr;
  const GameState* stateAfterOverride = nullptr;
  GameState* StateBefore() const;       // follows what was shown of the turn, as far as levels go
  const GameState* StateAfter() const;
  const Pawn* FindPawn(Name pawnId) const;  // as it was, else as it will be

  // --- the board; without one there are no pawns, and all places are the same ---
  Object* PawnObject(Name pawnId) const;
  std::optional<Position> TileOf(Name pawnId) const;  // under its object right now
  Vec3 PlaceOf(Position tile) const;
  int OrderAt(Position tile) const;  // of a pawn's body there

  // --- what is there only for a while ---
  Object* ReplayInstantiate(Ref<engine::Template> source, Vec3 place);  // everything that is seen comes this way
  void TrackForCleanup(Object& object);
  // Drawn this much above the pawns of the tile, and gone after its lifetime. None without a template or a board.
  Object* SpawnOneShotAt(Ref<engine::Template> source, Position tile, float lifetime, int sortOffset);
  void SetReplayMode(bool enabled);
  void DestroyTimedObjects();
  void CleanupReplayVFX();

 private:
  Component& _player;
  std::vector<Ref<Object>> _timed;
  Ref<Object> _replayParent;
};

// Waits for sequences that run side by side; also for those that are stopped or fail.
Sequence WaitForAll(std::vector<engine::SequenceHandle> running);

}  // namespace match::playback
