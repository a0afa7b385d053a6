#pragma once
// The wheel of emotes as a crown around a mascot: a ring of six slots that leans back, a pointer, and a tag that names
// the emote under it. A wheel at rest costs nothing.

#include <array>

#include "content/cosmetics/ridoz.h"
#include "engine/text/text.h"
#include "engine/ui/group.h"
#include "engine/ui/picture.h"
#include "match/companions/wheel/wheel_slots.h"

namespace match {

// The pictures of the slots for mascots of one colour.
struct EmoteWheelPalette : Component {
  content::RidozColor color = content::RidozColor::Blue;
  Ref<engine::Sprite> body, hot, glow;
  FIELDS(EmoteWheelPalette, color, body, hot, glow)
};

class EmoteWheelView : public Component {
 public:
  static constexpr bool needsRectangle = true;
  static constexpr int SlotCount = 6;

  struct Slot {
    Ref<Object> segment, icon;
    Ref<engine::Group> segmentGroup, iconGroup;
    Ref<engine::Picture> body, glow, hot, iconImage;
    FIELDS(Slot, segment, icon, segmentGroup, iconGroup, body, glow, hot, iconImage)
  };
  Ref<Object> plane;  // the ring lies flat in its space, around its origin
  std::vector<Slot> slots;
  Ref<Object> pointer, tag, badge;
  Ref<engine::Group> pointerGroup, tagGroup;
  Ref<engine::Text> tagName, badgeText;
  Ref<engine::Graphic> badgeImage;
  std::vector<Ref<EmoteWheelPalette>> palettes;

  float tiltDegrees = 30;  // the top edge away
  float distance = 930;    // of the eye: the nearer, the stronger the perspective
  float iconRadius = 150, pointerRadius = 86, tagRadius = 232, tagPadding = 14, tagHeight = 40;
  float hoverPop = 12, hoverIconScale = 1.18f, hoverSeconds = 0.12f, glowAlpha = 0.8f;
  float introStagger = 0.035f, introSeconds = 0.2f, emptySlotAlpha = 0.45f;
  float deadZone = 40, outerZone = 250;  // between these radii of the flat ring a slot is picked
  static std::span<const base::Field> DescribedFields();

  struct Projected {
    Vec2 point;
    float scale = 1;
  };
  Projected Project(Vec2 flat) const;
  Vec2 Unproject(Vec2 drawn) const;
  base::Affine LocalToPlane(const Object& part) const;

  void SetEmotes(EmoteList emotes);
  void SetColor(content::RidozColor color);
  void BeginOpen();
  void SetHovered(int index, const content::EmoteSO* emote);  // -1: none
  void SetPointer(std::optional<float> angle);

  struct Picked {
    int index = -1;
    float angle = 0;
    bool inZone = false;
  };
  Picked Pick(Vec2 displayedPoint) const;  // in the plane's space

  void Created() override;
  void Frame() override;

 private:
  float ScaleAt(float flatY) const;
  void Apply();
  void PlaceSlot(int index);
  void FillTag(const content::EmoteSO& emote);
  void PlaceTag(int index);

  std::array<float, SlotCount> _hoverT{};
  unsigned _filled = 0;  // a bit for each slot
  int _hovered = -1;
  float _introTime = 999;
  float _pointerAngle = 90, _pointerTarget = 90;
  bool _pointerVisible = false;
  float _pointerAlpha = 0, _tagAlpha = 0;
  std::vector<Ref<engine::Graphic>> _tilted;
};

}  // namespace match
