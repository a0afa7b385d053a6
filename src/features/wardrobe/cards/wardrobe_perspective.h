#pragma once
// Turns a flat card about its upright middle line, by bending all that is drawn on it.

#include "features/common.h"

namespace features {

class WardrobePerspective;

class WardrobePerspectiveVertex : public Component, public engine::MeshModifier {
 public:
  Ref<WardrobePerspective> owner;

  void Modify(engine::Mesh& mesh, const Rect&) override;
  void Mark();
  bool HasMoved() const { return _bentAt != transform().Version(); }

 private:
  std::uint32_t _bentAt = 0;
};

class WardrobePerspective : public Component {
 public:
  float distance = 1700;  // from the eye to the card
  Ref<Object> rigid;      // follows as one piece, and is not bent
  FIELDS(WardrobePerspective, distance, (rigid, MayMiss))

  float Yaw() const { return _yaw; }
  void SetYaw(float degrees);  // above 0 the right half recedes
  bool IsTurned() const { return std::abs(_yaw) >= 0.01f; }
  void Rescan();  // after graphics were added
  void Refresh();
  Vec2 Project(Vec2 point) const;

  void Late() override;

 private:
  float SizeAt(float x) const;
  void PlaceRigid();

  float _yaw = 0;
  std::optional<Vec2> _rigidHome;
  std::vector<Ref<WardrobePerspectiveVertex>> _bent;
};

}  // namespace features
