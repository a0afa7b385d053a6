#pragma once
// One pill for each pawn of a side that acts in this turn.

#include "match/common.h"

namespace match {

class PillRow {
 public:
  enum class Side { Blue, Red };
  using Pills = std::vector<Ref<Object>>;
  explicit PillRow(Side side) : _color(side == Side::Blue ? "BLUE" : "RED") {}

  void Bind(Pills pills);  // all of them are out
  bool UpdatePills(int target);  // whether more of them are lit now
  void PlayReadyBurst();
  void DeactivateAllPills();

 private:
  void Play(Object* pill, const std::string& once) const;

  std::string _color;  // as the names of the animations end
  Pills _pills;
  int _count = 0;
};

}  // namespace match
