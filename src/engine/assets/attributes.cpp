/*
 * Turns authored attributes into the state of an object and its components. Write gathers them in
 * one list, and each stage takes out what it understands: first components are added, then the
 * object, its rectangle and its place are set, and the rest goes to the fields of components. What
 * nobody takes ends in a complaint. References to objects and components aren't resolved here but
 * collected for TakeReferences, which hands them on to be bound.
 */
#include "engine/assets/attributes.h"

#include <algorithm>

#include "engine/assets/values.h"

namespace engine {
namespace {

// Distances from the sides that a stretched rectangle follows.
struct Inset {
  float left = 0, bottom = 0, right = 0, top = 0;
  FIELDS(Inset, left, bottom, right, top)
};

}  // namespace

using base::Vec2, base::Vec3;

namespace {

// The theme names how high canvases may lie. A number would leave to chance what lies over what.
bool IsCanvasOrder(const Component& component, std::string_view field) {
  return field == "order" && component.type().name == "Canvas";
}

std::string ReadOrder(void* value, std::string_view name) {
  // The theme's text is read as a number. As with ReadValue, an empty result means success.
  const std::string* meant = Theme::Get().FindValue("Order", name);
  return meant ? ReadValue(base::typeOf<std::int32_t>, value, *meant)
               : "\"" + std::string(name) + "\" is no <order> of the theme";
}

// Whether a component takes the attribute as a value of its own, such as a text's "text".
bool HasValue(const Object& object, std::string_view name) {
  // Fields that refer to something don't count, so an attribute of that name can still add a
  // component or set the place.
  for (const auto& component : object.Components())
    for (const base::Field& field : component->type().record->Fields())
      if (AuthoredName(field.name) == name && !AsRefType(*field.type)) return true;
  return false;
}

}  // namespace

void AttributeWriter::Write(Object& object, const std::vector<Attribute>& attributes) {
  _object = &object;
  _attributes.clear();
  for (Attribute attribute : attributes) {
    // On a phone "phone.size" becomes plain "size" and replaces an earlier one, but a "size"
    // written after it wins. Elsewhere it is dropped.
    if (attribute.name.starts_with("phone.")) {
      if (!IsPhone()) continue;
      attribute.name.erase(0, 6);
    }
    std::erase_if(_attributes, [&](const Attribute& earlier) { return earlier.name == attribute.name; });
    _attributes.push_back(std::move(attribute));
  }
  // Components come first, because HasValue looks at them to decide whether "size" belongs to a
  // component or to the rectangle.
  AddComponents(object);
  WriteObject(object);
  WriteRectangle(object.transform());
  WritePlace(object.transform());
  for (const Attribute& attribute : std::exchange(_attributes, {})) WriteField(object, attribute);
}

template <class T>
bool AttributeWriter::Take(std::string_view name, T& value) {
  auto found = std::ranges::find(_attributes, name, &Attribute::name);
  if (found == _attributes.end()) return false;
  std::string error = ReadValue(base::typeOf<T>, &value, found->value);
  // A bad value is taken out as well, so that WriteField doesn't complain about it a second time.
  if (!error.empty()) _complain(std::string(name) + ": " + error);
  _attributes.erase(found);
  return error.empty();
}

// A component's own field of the same name comes first: a text's "size" is that of its letters.
template <class T>
bool AttributeWriter::TakePlace(std::string_view name, T& value) {
  // On a text, rect.size="30 20" goes to the rectangle, while size="30" stays in the list for
  // WriteField.
  return Take("rect." + std::string(name), value) || (!HasValue(*_object, name) && Take(name, value));
}

// "view" names a component, "button" and "button.click" bring a Button, "key" whoever claims that attribute.
void AttributeWriter::AddComponents(Object& object) {
  // At most one of each type is added here, so "button.click" finds the Button that "button"
  // brought.
  auto add = [&](const ComponentType& type) {
    auto isOfType = [&](const auto& component) { return &component->type() == &type; };
    if (std::ranges::none_of(object.Components(), isOfType)) object.Add(type);
  };
  std::string view;
  if (Take("view", view)) {
    if (const ComponentType* type = FindComponentType(view)) add(*type);
    else _complain("there is no component \"" + view + "\"");
  }
  // Only a bare type name with "yes" is used up here. "button.click" adds its component but stays,
  // since its value is still to be written, and so does an attribute that a component claims. A
  // bare name with another value, such as button="ok", adds nothing by its type name and is left
  // to the fields.
  std::erase_if(_attributes, [&](const Attribute& attribute) {
    std::string_view name = attribute.name;
    std::size_t dot = name.find('.');
    if (HasValue(object, name)) return false;
    if (const ComponentType* claims = FindComponentTypeFor(name)) add(*claims);
    const ComponentType* type = FindComponentType(name.substr(0, dot));
    if (!type || (dot == name.npos && attribute.value != "yes")) return false;
    add(*type);
    return dot == name.npos;
  });
}

void AttributeWriter::WriteObject(Object& object) {
  std::string name;
  bool isActive = true;
  int layer = 0;
  if (Take("name", name)) object.Rename(name);
  if (Take("active", isActive)) object.SetActive(isActive);
  if (Take("layer", layer)) object.SetLayer(layer);
}

void AttributeWriter::WriteRectangle(Transform& transform) {
  static constexpr std::string_view names[] = {"anchor", "stretch", "pivot",  "offset",
                                               "size",   "width",   "height", "inset"};
  // A plain "size" that a component has as its own value doesn't turn the object into a rectangle;
  // "rect.size" does.
  auto isOfRectangle = [&](const Attribute& attribute) {
    std::string_view name = attribute.name;
    if (name.starts_with("rect.")) name.remove_prefix(5);
    return std::ranges::count(names, name) && (name.size() != attribute.name.size() || !HasValue(*_object, name));
  };
  if (std::ranges::any_of(_attributes, isOfRectangle)) transform.MakeRectangle();
  if (!transform.IsRectangle()) return;

  std::string anchor;
  if (TakePlace("anchor", anchor)) {
    Vec2 at{0.5f, 0.5f};
    auto has = [&](std::string_view side) { return anchor.find(side) != anchor.npos; };
    if (anchor.find_first_of("0123456789") != anchor.npos) {
      if (std::string error = ReadValue(base::typeOf<Vec2>, &at, anchor); !error.empty()) _complain("anchor: " + error);
    } else {
      // "top left" gives (0, 1), "left" alone (0, 0.5), and a word that names no side the middle.
      // The pivot follows the anchor until a "pivot" attribute replaces it below.
      at.x = has("left") ? 0 : has("right") ? 1 : 0.5f;
      at.y = has("bottom") ? 0 : has("top") ? 1 : 0.5f;
    }
    transform.SetAnchors(at, at);
    transform.SetPivot(at);
  }
  Vec2 pivot, offset, size = transform.SizeDelta();
  // The order decides: with size="30 20", stretch="x" and width="-10" the size goes from (30, 20)
  // to (0, 20) to (-10, 20). Without any of them it stays as it was.
  TakePlace("size", size);
  std::string stretch;
  if (TakePlace("stretch", stretch)) {  // whatever size a style gave
    Vec2 min = transform.AnchorMin(), max = transform.AnchorMax();
    if (stretch == "x" || stretch == "both") min.x = 0, max.x = 1, size.x = 0;
    if (stretch == "y" || stretch == "both") min.y = 0, max.y = 1, size.y = 0;
    transform.SetAnchors(min, max);
  }
  if (TakePlace("pivot", pivot)) transform.SetPivot(pivot);
  if (TakePlace("offset", offset)) transform.SetAnchoredPosition(offset);
  TakePlace("width", size.x);
  TakePlace("height", size.y);
  transform.SetSizeDelta(size);
  Inset inset;
  if (!TakePlace("inset", inset)) return;
  // An inset needs a stretched side to act on, so a rectangle anchored to a point is stretched
  // both ways. One that is stretched along a single axis keeps its offsets on the other. Right and
  // top are negated because they lead inwards: a right inset of 20 is an offset of -20.
  if (transform.AnchorMin() == transform.AnchorMax()) transform.SetAnchors({0, 0}, {1, 1});
  Vec2 min = transform.OffsetMin(), max = transform.OffsetMax();
  if (transform.AnchorMin().x != transform.AnchorMax().x) min.x = inset.left, max.x = -inset.right;
  if (transform.AnchorMin().y != transform.AnchorMax().y) min.y = inset.bottom, max.y = -inset.top;
  transform.SetOffsets(min, max);
  // Both numbers are horizontal, the left and the right end; the vertical anchors stay.
  if (Vec2 span; TakePlace("span", span))
    transform.SetAnchors({span.x, transform.AnchorMin().y}, {span.y, transform.AnchorMax().y});
}

void AttributeWriter::WritePlace(Transform& transform) {
  Vec2 position;
  Vec3 place = transform.LocalPosition(), rotation = transform.LocalRotation();
  if (TakePlace("position", position)) place = {position, place.z};
  TakePlace("z", place.z);
  transform.SetLocalPosition(place);
  TakePlace("rotation", rotation);
  // After "rotation", so it replaces only that z: "10 0 0" with angle 45 gives (10, 0, 45).
  TakePlace("angle", rotation.z);
  transform.SetLocalRotation(rotation);
  Vec2 scale;
  if (TakePlace("scale", scale)) transform.SetLocalScale({scale, 1});
}

void AttributeWriter::WriteField(Object& object, const Attribute& attribute) {
  // Without a dot, find gives npos, and npos + 1 is 0, so the field is the whole name and any
  // component may take it.
  std::string_view name = attribute.name, field = name.substr(name.find('.') + 1);
  bool namesType = field.size() != name.size();
  for (const auto& component : object.Components()) {
    if (namesType && !IsSameWord(component->type().name, name.substr(0, name.find('.')))) continue;
    if (WriteField(*component, field, attribute.value)) return;
  }
  _complain("there is no attribute \"" + attribute.name + "\" here");
}

bool AttributeWriter::WriteField(Component& component, std::string_view name, const std::string& value) {
  for (const base::Field& field : component.type().record->Fields()) {
    if (AuthoredName(field.name) != name || (field.flags & base::Derived)) continue;
    const RefType* reference = AsRefType(*field.type);
    if (reference && reference->target != RefType::ToAsset) {
      // The part may not be known yet. The entry points into the component, so it must be bound
      // while the component lives.
      _references.push_back({&component, field.type, field.In(&component), value});
    } else if (field.type == &base::typeOf<Action>) {
      WriteAction(component, *static_cast<Action*>(field.In(&component)), value);
    } else {
      std::string error = IsCanvasOrder(component, name) ? ReadOrder(field.In(&component), value)
                                                         : ReadValue(*field.type, field.In(&component), value);
      if (!error.empty()) _complain(std::string(name) + ": " + error);
    }
    // Also after a bad value: otherwise the search would go on and write it into another
    // component.
    return true;
  }
  return false;
}

void AttributeWriter::WriteAction(Component& component, Action& action, const std::string& value) {
  // "window.Close" gives the operation "Close" and a reference to the part "window". "Close" alone
  // is all operation and leaves the target as it is. Only the first dot splits.
  std::size_t dot = value.find('.');
  action.operation = value.substr(dot + 1);
  if (dot == value.npos) return;
  _references.push_back({&component, &base::typeOf<Ref<Object>>, &action.target, value.substr(0, dot)});
}

}  // namespace engine
