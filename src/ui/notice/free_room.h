#pragma once
// What floats over a screen covers nothing that players read or tap: it asks here for the room that is left.
//
//   <panel name="Clock" keptClear="yes"/>   what floats keeps off it while it is seen
//   <panel name="Strip" floats="yes"/>      stands as near to its place as such things leave room
//   <rect name="Window" belowBanner="yes"/> begins below the banner of a search for a match
//   <rect name="Steps" givesWay="yes"/>     on a full screen: a strip that must be read stands here instead

#include <optional>
#include <vector>

#include "engine/objects/object.h"

namespace ui {

class FreeRoom {
 public:
  static inline engine::Ref<engine::Object> banner;  // of the search; it comes and goes, over every scene
  static inline engine::Ref<engine::Object> call;    // to a tournament's match, below that banner if both are there
  static engine::Object* VisibleBanner() { return IsActive(banner) ? banner.Get() : nullptr; }
  static engine::Object* Uppermost() { return IsActive(banner) ? banner.Get() : IsActive(call) ? call.Get() : nullptr; }
  static float TakenBy(const engine::Object* shown, const engine::Object& space);  // of the top of that space
  static float TakenByBanners(const engine::Object& space);
  static float Towards(float lowered, float wanted);  // a frame's step for whatever makes way for it

  static std::vector<base::Rect> KeptClear(const engine::Object& space, const engine::Object* asking = nullptr);
  // How far up from its place something covers nothing of these, in its canvas's units: less than 0 for down, none
  // where the screen has no room. It may have been moved before, and have more of its kind below it.
  enum class Ways { Both, Down };
  static std::optional<float> WayOut(engine::Object& floating, float moved = 0, Ways ways = Ways::Both,
                                     float below = 0);
};

class GivesWay : public engine::Component {
 public:
  static constexpr bool needsRectangle = true;
  static GivesWay* Shown() { return IsActive(_shown) ? _shown.Get() : nullptr; }

  void To(engine::Object& other) { _instead = &other; }

  void Enabled() override { _shown = this; }
  void Frame() override;

 private:
  static inline engine::Ref<GivesWay> _shown;
  engine::Ref<engine::Object> _instead;
};

class Floats : public engine::Component {
 public:
  static constexpr bool needsRectangle = true;
  static constexpr int stepOrder = 50;  // behind all that place themselves
  bool upwards = true;                  // off: above it lies a bar
  bool mustBeRead = false;              // takes the place of what gives way
  FIELDS(Floats, upwards, mustBeRead)

  void Late() override;

 private:
  struct Place {
    base::Vec2 min, max;
  };
  void StandInsteadOf(GivesWay& other);

  float _way = 0;
  std::optional<Place> _own;  // while it stands elsewhere
};

// What stretches from top to bottom gets lower, anything else moves down as far as there is room, then gets smaller.
class BelowBanner : public engine::Component {
 public:
  static constexpr bool needsRectangle = true;
  static constexpr int stepOrder = 50;  // behind all that place it
  float padding = 0;                    // that it leaves free itself at its top
  FIELDS(BelowBanner, padding)

  void Late() override;

 private:
  struct Place {
    base::Vec2 min, max;
    base::Vec3 scale;
    bool operator==(const Place&) const = default;
  };
  Place Now() const;
  float Covered() const;
  void Lower(float way);

  std::optional<Place> _own, _lowest;  // as others have placed it, and where this has put it
  float _lowered = 0;
};

}  // namespace ui
