#pragma once
// Folds a screen's header away while one of its lists is scrolled down.

#include "engine/ui/group.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"

namespace ui {

class MobileCollapsingHeader : public engine::Component {
 public:
  struct Entry {
    engine::Ref<engine::Object> target;
    bool position = false, size = false, scale = false;  // which of the three change
    base::Vec2 collapsedPosition, collapsedSize;
    float collapsedScale = 1;
    base::Vec2 openPosition, openSize;
    float openScale = 1;
    FIELDS(Entry, target, position, collapsedPosition, size, collapsedSize, scale, collapsedScale)
  };
  engine::Ref<engine::Object> scrollRoot;
  float threshold = 30;  // in units of the list
  float speed = 9;       // of the whole way, a second
  std::vector<Entry> entries;
  std::vector<engine::Ref<engine::Group>> fadeOut;
  std::vector<engine::Ref<engine::LayoutElement>> collapseHeight;
  FIELDS(MobileCollapsingHeader, scrollRoot, threshold, speed, (entries, engine::MayMiss), (fadeOut, engine::MayMiss),
         (collapseHeight, engine::MayMiss))

  void ForceState(float collapsed);  // 0 to 1, at once

  void Enabled() override { _nextScan = 0; }
  void Frame() override;

 private:
  struct OpenHeight {
    float preferred = 0, min = 0;
  };
  void Capture();
  void Rescan();
  bool IsScrolledDown() const;
  void Apply(float k);

  std::vector<engine::ScrollView*> _found;  // reused
  std::vector<engine::Ref<engine::ScrollView>> _scrolls;
  std::vector<OpenHeight> _openHeights;
  float _t = 0;
  double _nextScan = 0;
  bool _captured = false;
};

}  // namespace ui
