#pragma once
// Where the pointer is on the board, and what a click there takes: the figure that is drawn in front decides, and only
// where there is none, the tile. A tile behind a figure is pointed at by the part of it that can be seen, but the
// selected pawn covers neither free tiles that it could choose nor, above free tiles, who stands behind it.
// Figures breathe and turn towards the pointer, so one that is held down in its place goes on meaning what it pressed,
// and so does the second half of a double click.

#include "engine/graphics/box_collider.h"
#include "match/board/planning_input.h"

namespace match {

class BoardPointer {
 public:
  explicit BoardPointer(PlanningInput& input, const float& offset) : _input(input), _offset(offset) {}

  struct Target {
    const Pawn* pawn = nullptr;  // whose figure it is, else who stands on the tile
    Position tile = Position::None;  // where the pawn is shown: one that plans to move stands there already
    bool isFigure = false;       // not the ghost that it leaves behind
  };
  Target Under() const;
  Position Ground() const; // whoever stands before it
  Vec2 Place() const;      // in the world
  Vec2 TilePlace() const;  // the same, as far below as the ground is that the player means
  void ForgetPress() { _pressed.reset(); }  // the board moves away under the fingers
  template <class T>
  T* Find() const {  // on whatever can be pointed at there
    engine::FindColliders(_input.world(), Place(), _found);
    for (engine::BoxCollider* collider : _found)
      if (T* found = collider->object().InParents<T>()) return found;
    return nullptr;
  }

  std::optional<Position> simulated;  // stands for the pointer

 private:
  void Press(double now) const;
  float Reach() const;
  Target Look() const;
  bool AsksForTile(Position ground) const;
  bool CanBeMeant(const Target& behind) const;
  bool MayChoose(Position tile) const;  // the selected pawn, to go there or to cast
  std::optional<Target> Figure(const Pawn* butNot = nullptr) const;

  PlanningInput& _input;
  const float& _offset;
  mutable std::vector<engine::BoxCollider*> _found;
  struct Seen {
    Vec2 pixel;
    float reach = 0;  // pixels within which it still is the same place
    std::int64_t frame = 0;
    double pressTime = 0;
    Name pawnId;  // a turn replaces all pawns
    Target target;
  };
  mutable std::optional<Seen> _seen, _pressed;  // the latter by the last press that was no second one
};

}  // namespace match
