#pragma once
// Writes authored attributes into an object and its components. Only the sources of this folder include this.
//
//   name active layer                       the object
//   anchor stretch pivot offset size width height inset    its rectangle
//   span="0 0.5"                            the part of the parent's width that a stretched rectangle lies in
//   position scale angle rotation z         its place
//   any described field                     of the first component that has it; it comes before a place of that name
//   text.size="30"                          of that component, which is added if need be
//   rect.size="30 20"                       of the rectangle or place, where a component has a field of that name
//   button="yes"                            adds a component
//   phone.size="28"                         only on phones

#include <functional>
#include <string>
#include <vector>

#include "engine/assets/theme.h"
#include "engine/objects/action.h"

namespace engine {

class AttributeWriter {
 public:
  // A field that refers to a part of the template: fill="barFill".
  struct PartReference {
    Component* component;
    const base::Type* type;
    void* value;
    std::string id;
  };
  using Complain = std::function<void(std::string)>;

  explicit AttributeWriter(Complain complain) : _complain(std::move(complain)) {}
  // Later attributes of the same name win.
  void Write(Object& object, const std::vector<Attribute>& attributes);
  std::vector<PartReference> TakeReferences() { return std::exchange(_references, {}); }

 private:
  const Attribute* Find(std::string_view name) const;
  void AddComponents(Object& object);
  void WriteObject(Object& object);
  void WriteRectangle(Transform& transform);
  void WritePlace(Transform& transform);
  void WriteField(Object& object, const Attribute& attribute);
  bool WriteField(Component& component, std::string_view field, const std::string& value);
  void WriteAction(Component& component, Action& action, const std::string& value);
  template <class T>
  bool Take(std::string_view name, T& value);  // whether the attribute is there and good
  template <class T>
  bool TakePlace(std::string_view name, T& value);

  Complain _complain;
  Object* _object = nullptr;
  std::vector<Attribute> _attributes;  // those not yet used
  std::vector<PartReference> _references;
};

}  // namespace engine
