/*
 * Keeps the inspector's state and describes its two windows, one for the frame and the object
 * tree, one for the chosen object. F12 flips _isOpen in the Devices step; DeveloperWindows then
 * calls Describe while it is set, and the counters are read at the end of the Draw step, so the
 * window shows those of the frame before. Edits act on the live world at once.
 */
#include "engine/app/inspector/inspector.h"

#include <imgui.h>

#include "engine/app/inspector/developer_windows.h"
#include "engine/app/inspector/field_editor.h"
#include "engine/objects/world.h"
#include "engine/ui/devices.h"

namespace engine {
namespace {

void Line(const char* name, int value) { ImGui::Text("%-12s %d", name, value); }

}  // namespace

Inspector::Inspector(World& world) : _world(world) {
  constexpr int last = DeveloperWindows::overEverything;
  world.frame().At(
      Step::Devices,
      [this] {
        if (Input()[Key::F12].wentDown) SetOpen(!_isOpen);
      },
      last);
  world.frame().At(
      Step::Draw,
      [this] {
        // Whether this runs before or after the developer windows are drawn, the counters are the
        // same, as those put them back.
        if (_isOpen) ReadCounters();
      },
      last);
  world.System<DeveloperWindows>().Add({[this] { return _isOpen; }, [this] { Describe(); }});
}

void Inspector::Describe() {
  // With letters of size 26 the scale is 2, and the window first appears at 20, 20. FirstUseEver
  // leaves it alone once it has been moved.
  float scale = ImGui::GetFontSize() / 13;
  ImGui::SetNextWindowPos({10 * scale, 10 * scale}, ImGuiCond_FirstUseEver);
  ImGui::SetNextWindowSize({380 * scale, 600 * scale}, ImGuiCond_FirstUseEver);
  ImGui::Begin("Inspector");
  ShowFrame();
  if (ImGui::CollapsingHeader("Objects", ImGuiTreeNodeFlags_DefaultOpen)) {
    // A copy, because ShowTree can switch objects on or off, and code that this runs may change
    // the list. The same holds for the children there.
    std::vector<Object*> roots(_world.Roots().begin(), _world.Roots().end());
    for (Object* root : roots) ShowTree(*root);
  }
  ImGui::End();
  if (_chosen) ShowObject(*_chosen);
}

void Inspector::ReadCounters() {
  _counted = Count();
  // The count only grows, so a frame's share is a difference: 1500 before and 1620 now make 120.
  _allocated = allocationCount - std::exchange(_allocatedBefore, allocationCount);
}

void Inspector::ShowFrame() {
  constexpr float smoothing = 0.05f;
  // Each frame moves the value a twentieth of the way: from 10 ms, a frame of 30 ms leads to 11.
  _seconds += (static_cast<float>(_world.clock().realDelta) - _seconds) * smoothing;
  ImGui::Text("%.1f ms, %.0f frames a second", _seconds * 1000, _seconds > 0 ? 1 / _seconds : 0);
  Line("layouts", _counted.layouts);
  Line("meshes", _counted.meshes);
  Line("draws", _counted.draws);
  Line("vertices", _counted.vertices);
  Line("allocations", _allocated);
  float scale = TimeScale();
  if (ImGui::SliderFloat("time scale", &scale, 0, 4)) SetTimeScale(scale);
}

void Inspector::ShowTree(Object& object) {
  // All rows have the same labels, so the object's address tells their widgets apart.
  ImGui::PushID(&object);
  bool isActive = object.IsActiveSelf();
  if (ImGui::Checkbox("##active", &isActive)) object.SetActive(isActive);
  ImGui::SameLine();
  int flags = ImGuiTreeNodeFlags_OpenOnArrow | (object.ChildCount() ? 0 : ImGuiTreeNodeFlags_Leaf) |
              (_chosen == &object ? ImGuiTreeNodeFlags_Selected : 0);
  bool isUnfolded = ImGui::TreeNodeEx("##name", flags, "%s", std::string(object.Name()).c_str());
  // Asks about the item just before it, so nothing may come between this and the tree node.
  if (ImGui::IsItemClicked()) _chosen = &object;
  if (isUnfolded) {
    std::vector<Object*> children(object.Children().begin(), object.Children().end());
    for (Object* child : children) ShowTree(*child);
    ImGui::TreePop();
  }
  ImGui::PopID();
}

void Inspector::ShowObject(Object& object) {
  float scale = ImGui::GetFontSize() / 13;
  ImGui::SetNextWindowPos({400 * scale, 10 * scale}, ImGuiCond_FirstUseEver);
  ImGui::SetNextWindowSize({380 * scale, 600 * scale}, ImGuiCond_FirstUseEver);
  ImGui::Begin("Object");
  ImGui::TextWrapped("%s", object.Path().c_str());
  Transform& transform = object.transform();
  // The widgets change these copies; the setters are called only when one was edited.
  base::Vec3 position = transform.LocalPosition(), rotation = transform.LocalRotation(), size = transform.LocalScale();
  if (ImGui::DragFloat3("position", &position.x, 0.1f)) transform.SetLocalPosition(position);
  if (ImGui::DragFloat3("rotation", &rotation.x)) transform.SetLocalRotation(rotation);
  if (ImGui::DragFloat3("scale", &size.x, 0.01f)) transform.SetLocalScale(size);
  for (const auto& component : object.Components()) {
    ImGui::PushID(component.get());
    // A folded header skips the editing. EditFields writes past the component's own methods, so
    // FieldsChanged has to tell it afterwards.
    if (ImGui::CollapsingHeader(std::string(component->type().name).c_str(), ImGuiTreeNodeFlags_DefaultOpen) &&
        EditFields(component->type().record->Fields(), component.get()))
      component->FieldsChanged();
    ImGui::PopID();
  }
  ImGui::End();
}

}  // namespace engine
