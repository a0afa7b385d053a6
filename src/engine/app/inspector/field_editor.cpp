/*
 * Turns described fields into ImGui widgets that write straight into the record's memory.
 * EditFields goes through the fields, EditValue picks a widget by kind, and nested records lead
 * back to EditFields.
 */
#include "engine/app/inspector/field_editor.h"

#include <imgui.h>
#include <imgui_stdlib.h>

#include "base/json.h"
#include "base/vector.h"
#include "engine/objects/object.h"

namespace engine {
namespace {

// Unchecked: the caller must have made sure of the type by its kind.
template <class T>
T& As(void* value) {
  return *static_cast<T*>(value);
}

// A closed list returns early, because EndCombo may only follow a BeginCombo that returned true.
bool EditEnum(const char* label, const base::Type& type, int& value) {
  bool isWritten = false;
  if (!ImGui::BeginCombo(label, std::string(base::NameOf(type, value)).c_str())) return false;
  for (const base::EnumValue& one : type.values())
    if (ImGui::Selectable(std::string(one.name).c_str(), one.value == value)) {
      value = one.value;
      isWritten = true;
    }
  ImGui::EndCombo();
  return isWritten;
}

bool EditValue(const char* label, const base::Type& type, void* value);

// Descriptors are compared by address, as there is one for each type. Vectors are edited as
// adjoining floats; other records unfold into their own fields, and while folded nothing in them
// is visited.
bool EditPlaceLike(const char* label, const base::Type& type, void* value) {
  if (&type == &base::typeOf<base::Vec2>) return ImGui::DragFloat2(label, static_cast<float*>(value));
  if (&type == &base::typeOf<base::Vec3>) return ImGui::DragFloat3(label, static_cast<float*>(value));
  if (!ImGui::TreeNode(label)) return false;
  bool isWritten = EditFields(type.Fields(), value);
  ImGui::TreePop();
  return isWritten;
}

// References and everything that has no editor of its own.
void ShowText(const char* label, const base::Type& type, const void* value) {
  base::JsonWriter writer;
  base::WriteJson(writer, type, value, {.enumNames = true});
  ImGui::LabelText(label, "%s", writer.Result().c_str());
}

bool EditValue(const char* label, const base::Type& type, void* value) {
  switch (type.kind) {
    case base::Kind::Bool: return ImGui::Checkbox(label, &As<bool>(value));
    case base::Kind::Int32: return ImGui::DragInt(label, &As<int>(value));
    case base::Kind::Float: return ImGui::DragFloat(label, &As<float>(value), 0.05f);
    case base::Kind::Enum: return EditEnum(label, type, As<int>(value));
    case base::Kind::Text: return ImGui::InputText(label, &As<std::string>(value));
    case base::Kind::Record: return EditPlaceLike(label, type, value);
    default: break;
  }
  // Reached only because a color's kind has no case above. HDR lets its channels go beyond 1.
  if (&type == &base::typeOf<base::Color>)
    return ImGui::ColorEdit4(label, static_cast<float*>(value), ImGuiColorEditFlags_Float | ImGuiColorEditFlags_HDR);
  ShowText(label, type, value);
  return false;
}

}  // namespace

bool EditFields(std::span<const base::Field> fields, void* record) {
  bool isWritten = false;
  for (const base::Field& field : fields)
    if (!(field.flags & base::Derived))
      isWritten |= EditValue(std::string(field.name).c_str(), *field.type, field.In(record));
  return isWritten;
}

}  // namespace engine
