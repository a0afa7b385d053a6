#pragma once
// The skeleton of a pawn's object and the animations it has. Their names follow from that of the idle one:
// "pawn_south_IDLE" makes "pawn_south_WALK", and an invisible pawn plays "pawn_south_WALK_INV".

#include "engine/skeleton/skeleton_graphic.h"
#include "match/common.h"

namespace match {

enum class PawnStateAnim { Walk, Hit, Action, Victory, Jump, Special };
ENUM(PawnStateAnim, Walk, Hit, Action, Victory, Jump, Special)

// A state animation in progress, to be carried over to another figure of the same pawn.
struct RunningStateAnim {
  std::string Suffix;  // the name behind "pawn_south_"
  float TrackTime = 0;
  float TimeScale = 1;
  bool Loop = false;
};

// Operations on an object without a skeleton or without the animation do nothing and give false.
class PawnFigure {
 public:
  static constexpr float minMix = 0.1f;  // seconds into and out of every animation

  explicit PawnFigure(engine::Part pawnObject);
  engine::SkeletonGraphic* Skeleton() const { return _skeleton.Get(); }
  std::string IdleName() const;     // empty if unknown
  std::string_view Playing() const; // empty for nothing

  bool PlayState(PawnStateAnim state, bool loop, float timeScale = 1);
  bool IsInState(PawnStateAnim state) const;
  bool PlayOnce(std::string_view animation);
  void ReturnToIdle();  // stays invisible
  void ShowIdle(FacingDirection facing);
  void ShowInvisibleIdle(FacingDirection facing);

  void BeginAnywhere();            // so that pawns don't move in step
  void ShowWings(int crystals);    // of the one who grows them

  std::optional<RunningStateAnim> Running() const;
  void Continue(const RunningStateAnim& running);

  static std::string StateAnimName(std::string_view idleName, PawnStateAnim state);  // empty without one
  static bool IsInvisibleAnim(std::string_view animation);

 private:
  bool Has(std::string_view animation) const;
  void PlayThenIdle(std::string_view animation, bool loop, float timeScale, std::string_view idle);

  Ref<Object> _object;
  Ref<engine::SkeletonGraphic> _skeleton;
};

}  // namespace match
