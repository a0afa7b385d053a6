#pragma once
// The ways from match to match, behind their boxes.

#include "features/common.h"

namespace features {

class TournamentBracketLines : public Graphic {
 public:
  static constexpr bool needsRectangle = true;

  TournamentBracketLines() { isPointerTarget = false; }
  void Add(Part from, Part to, Color ink) { _links.push_back({from.Get(), to.Get(), ink}); }

 protected:
  bool HasChanged() override;
  void Fill(engine::Mesh& mesh) override;

 private:
  struct Link {
    Ref<Object> from, to;
    Color ink;
  };
  std::vector<std::pair<Vec2, Vec2>> Ends() const;  // between the boxes' sides, where the layout has put them

  std::vector<Link> _links;
  std::vector<std::pair<Vec2, Vec2>> _drawn;
};

}  // namespace features
