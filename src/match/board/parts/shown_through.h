#pragma once

#include "engine/skeleton/skeleton_copy.h"
#include "match/common.h"

namespace match {

// A pale copy of a figure above all others: whoever stands before it doesn't hide it. Where nobody does, the copy lies on
// what it shows and can't be told from it.
class ShownThrough : public engine::SkeletonCopy {
 public:
  static constexpr float Alpha = 0.42f;
  static constexpr int Above = 120;  // all figures; badges and names lie higher

 protected:
  bool HasChanged() override { return SkeletonCopy::HasChanged() || (source && _flattened.IsLost()); }
  void Fill(engine::Mesh& mesh) override;

 private:
  engine::Flattened _flattened;  // else the parts behind others would shine through, too
};

}  // namespace match
