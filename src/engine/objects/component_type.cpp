/*
 * Finds component types by name or by template attribute, and hands out running numbers.
 * `Register` fills both tables with the address of the type, which therefore has to live as long
 * as they are used; a later type with the same name or attribute replaces the earlier.
 */
#include "engine/objects/component_type.h"

#include <map>
#include <string>

namespace engine {
namespace {

// Templates write "skeleton-graphic" for SkeletonGraphic.
std::string Folded(std::string_view name) {
  // Both spellings become "skeletongraphic".
  std::string folded;
  for (char c : name)
    if (c != '-') folded += c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c;
  return folded;
}

// By their folded names.
std::map<std::string, const ComponentType*>& Registered() {
  // Made at the first call and never freed, so it can be used while static objects are still being
  // set up or already destroyed.
  static auto& types = *new std::map<std::string, const ComponentType*>;
  return types;
}

// By the attributes that bring them.
std::map<std::string_view, const ComponentType*>& Claims() {
  static auto& types = *new std::map<std::string_view, const ComponentType*>;
  return types;
}

}  // namespace

void Register(const ComponentType& type) {
  Registered()[Folded(type.name)] = &type;
  for (std::string_view words = type.attribute; !words.empty();) {
    std::size_t end = std::min(words.find(' '), words.size());
    Claims()[words.substr(0, end)] = &type;
    // The limit covers the last word, which has no space behind it to skip.
    words.remove_prefix(std::min(end + 1, words.size()));
  }
}

const ComponentType* FindComponentType(std::string_view name) {
  auto found = Registered().find(Folded(name));
  return found == Registered().end() ? nullptr : found->second;
}

const ComponentType* FindComponentTypeFor(std::string_view attribute) {
  auto found = Claims().find(attribute);
  return found == Claims().end() ? nullptr : found->second;
}

std::vector<const ComponentType*> RegisteredComponentTypes() {
  std::vector<const ComponentType*> types;
  for (auto [name, type] : Registered()) types.push_back(type);
  return types;
}

int detail::NextComponentIndex() {
  static int next = 0;
  return next++;
}

int detail::NextCastIndex() {
  static int next = 0;
  return next++;
}

}  // namespace engine
