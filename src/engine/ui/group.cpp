/*
 * Applies settings to whole branches of objects, and finds out whether groups let a control react
 * by walking up its parents.
 */
#include "engine/ui/group.h"

#include "engine/graphics/graphic.h"

namespace engine {

void SetAlpha(Ref<Group> group, float alpha) {
  if (group) group->alpha = alpha;
}

Group& GroupOf(Object& object) { return object.GetOrAdd<Group>(); }

bool IsInteractable(Part part) {
  for (const Object* at = part.Get(); at; at = at->Parent()) {
    const Group* group = at->Get<Group>();
    if (!group || !group->IsOn()) continue;
    if (!group->isInteractable) return false;
    // Its own isInteractable has been tested by now; a disabled group further up has no say.
    if (group->isAlone) return true;
  }
  return true;
}

void SetPointerTargets(Part part, bool areTargets) {
  if (!part) return;
  for (Graphic* graphic : part->AllInChildren<Graphic>(Inactive::Include)) graphic->isPointerTarget = areTargets;
}

}  // namespace engine
