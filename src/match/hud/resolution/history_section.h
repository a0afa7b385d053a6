#pragma once
// A part of the history that folds away: a turn, or one of its phases. It tells the column around it how much of its
// own column shows, so the turn's height follows that of a phase by itself.

#include <functional>

#include "engine/ui/layout_group.h"
#include "match/common.h"

namespace match {

class HistorySection : public Component, public engine::LayoutSource {
 public:
  Ref<engine::Column> column;
  Ref<engine::Graphic> background, phaseRail;
  FIELDS(HistorySection, column, background, (phaseRail, engine::MayMiss))

  std::function<void()> fill;  // called before it first opens: a long match has thousands of rows

  bool IsExpanded() const { return _isExpanded; }
  void SetExpanded(bool isExpanded, float seconds = 0);

  engine::Room Wants(engine::Axis axis) override;
  int LayoutPriority() const override { return 1; }
  void Disabled() override { _shown = _isExpanded ? 1 : 0; }

 private:
  Sequence Fold(float seconds);

  bool _isExpanded = false;
  float _shown = 0;  // the share of its full height
  engine::SequenceHandle _folding;
};

}  // namespace match
