/*
 * Free functions that forward to a part's object or transform; on an empty part the setters do
 * nothing and IsActive answers false.
 */
#include "engine/objects/world.h"

namespace engine {

void SetActive(Part part, bool active) {
  if (part) part->SetActive(active);
}
bool IsActive(Part part) { return part && part->IsActive(); }

void SetPosition(Part part, base::Vec2 position) {
  if (!part) return;
  Transform& transform = part->transform();
  // Only the local position takes a z, so the present one is passed back and the depth stays.
  if (transform.IsRectangle()) transform.SetAnchoredPosition(position);
  else transform.SetLocalPosition({position, transform.LocalPosition().z});
}

void SetSize(Part part, base::Vec2 size) {
  if (part) part->transform().SetSize(size);
}
void SetScale(Part part, float scale) {
  if (part) part->transform().SetLocalScale(scale);
}
void SetAngle(Part part, float degrees) {
  if (part) part->transform().SetLocalAngle(degrees);
}

}  // namespace engine
