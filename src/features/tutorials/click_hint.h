#pragma once
// A white plus that breathes and hops on something that may be clicked. It is a child of that thing, and its only one.

#include "base/name.h"
#include "features/common.h"

namespace features {

class ClickHint : public Component {
 public:
  static constexpr std::string_view ObjectName = "ClickHint", SpritePath = "UI/ClickHintPlus";
  static constexpr float Opacity = 0.75f;

  float hopInterval = 2.4f;  // seconds
  FIELDS(ClickHint, hopInterval)

  static Ref<Sprite> PlusSprite();
  static ClickHint* AttachUI(Part target, float size, Vec2 anchor, Vec2 offset);  // one that is there stays as it is
  static ClickHint* AttachWorld(Part target, base::Vec3 worldPosition, float worldSize, base::Name sortingLayer,
                                int sortingOrder);

  void Created() override;
  void Frame() override;

 private:
  void Rest();
  float Height() const;

  base::Vec3 _baseScale{1, 1, 1}, _basePos;  // of a rectangle, its anchored position
  float _clock = 0;
};

}  // namespace features
