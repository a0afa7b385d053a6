/*
 * Turns an XML file, and the files it uses, into a tree of objects in a dormant world. ReadFile
 * opens a file and settles what its words in braces mean; ReadNode decides what an element stands
 * for and goes on to another file or to Make, which reads the elements inside in turn. Parts with
 * ids and references to them are only collected on the way, and Read binds them once the whole
 * tree stands. Faults go into the shared list of problems with file and line, and reading carries
 * on with the next element.
 */
#include "engine/assets/template_reader.h"

#include <algorithm>

#include "engine/assets/authored_place.h"
#include "engine/assets/values.h"
#include "engine/objects/world.h"

namespace engine {
namespace {

// The file given to Read has depth 0, so the first one refused is at 31.
constexpr int deepest = 30;  // files inside files; more is a file that uses itself

bool IsLetter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '_'; }

// Several spaces in a row count as one, so no word is empty.
std::vector<std::string> Words(std::string_view text) {
  std::vector<std::string> words;
  for (std::size_t at = 0; (at = text.find_first_not_of(' ', at)) != text.npos;) {
    std::size_t end = std::min(text.find(' ', at), text.size());
    words.emplace_back(text.substr(at, end - at));
    at = end;
  }
  return words;
}

// On a phone another file may stand for the one that is named, and may itself build on that one.
std::string TemplateFile(const std::string& path, const std::string& user) {
  // Without the comparison with `user`, "UI/Shop_Mobile.xml" asking for "UI/Shop" would get itself
  // again and again until the depth runs out.
  std::string phone = IsPhone() ? FindAssetFile(path + "_Mobile.xml") : "";
  return phone.empty() || phone == user ? FindAssetFile(path + ".xml") : phone;
}

}  // namespace

World& TemplateReader::Shelf() {
  static World& shelf = *new World(World::Kind::Dormant);
  return shelf;
}

Object* TemplateReader::Read(const std::string& file) {
  Object* root = ReadFile(file, nullptr, {}, nullptr, {});
  if (!root) return nullptr;
  // A reference may name a part that stands further down, so binding waits for the end. The binder
  // takes the parts over and they are fetched back afterwards, because the linter asks which of
  // them were taken.
  Binder binder(std::move(_parts), [&](const Object& object, std::string what) {
    const Place& place = PlaceOf(object);
    _problems.push_back({place.file, place.line, std::move(what)});
  });
  binder.Bind(*root, _references);
  _parts = binder.Parts();
  return root;
}

Object* TemplateReader::ReadFile(const std::string& file, Object* parent, pugi::xml_node user,
                                 const Context* usersContext, Attributes extra) {
  auto xml = XmlFile::Read(file, _problems);
  if (!xml) return nullptr;
  // The context refers to this frame and to those of the callers. That holds because all that uses
  // it is read before ReadFile returns.
  Context context{*xml, {}, user, usersContext, usersContext ? usersContext->depth + 1 : 0};
  pugi::xml_node root = xml->document.document_element();
  if (context.depth > deepest) return Complain(context, root, "the file uses itself"), nullptr;
  if (root.name() == std::string_view("template")) {
    // The attributes of <template> are the defaults, and the tree itself is its first child.
    for (pugi::xml_attribute value : root.attributes()) context.values[value.name()] = value.value();
    root = root.first_child();
  }
  // What the file asks for stays here, the rest goes to its root.
  Attributes given;
  // Expanded with the user's context, as the braces were written in the user's file. What was
  // handed down from further out is appended, so for a word named in both the outer value is the
  // one that stays.
  if (user) given = OwnAttributes(user, *usersContext);
  given.insert(given.end(), extra.begin(), extra.end());
  extra.clear();
  for (Attribute& attribute : given) {
    if (attribute.name == "template" || attribute.name == "if") continue;
    auto value = context.values.find(attribute.name);
    // With `<template amount="1">` and `<use template="UI/Reward" id="reward" amount="5"/>`,
    // amount becomes 5 here, while id is passed on to the root.
    if (value != context.values.end()) value->second = std::move(attribute.value);
    else extra.push_back(std::move(attribute));
  }
  return ReadNode(root, parent, context, extra);
}

Object* TemplateReader::ReadNode(pugi::xml_node node, Object* parent, const Context& context, const Attributes& extra) {
  // An element that is left out is not read at all, nor is what stands inside it.
  if (pugi::xml_attribute condition = node.attribute("if")) {
    std::string value = Expand(condition.value(), node, context);
    if (value.empty() || value == "no" || value == "0") return nullptr;
  }
  std::string name = node.name();
  if (name == "repeat") return Repeat(node, parent, context), nullptr;
  if (name == "children") {
    // The elements come from the user's file, so they are read with the user's context, but they
    // are hung under the parent in this file. A file that nobody uses has none to put here.
    if (context.user) ReadChildren(context.user, parent, *context.usersContext);
    return nullptr;
  }
  if (name == "use") {
    std::string path = Expand(node.attribute("template").value(), node, context);
    std::string file = TemplateFile(path, context.xml.name);
    if (file.empty()) return Complain(context, node, "there is no template \"" + path + "\""), nullptr;
    return ReadFile(file, parent, node, &context, extra);
  }
  const std::string& file = ElementFile(name);
  // Inside elements/button.xml the element <button> means the component type. Without the
  // comparison the file would go on using itself.
  if (!file.empty() && file != context.xml.name) return ReadFile(file, parent, node, &context, extra);
  const ComponentType* type = FindComponentType(name);
  // The type is null for the bare ones, which then get no component from it.
  if (type || name == "object" || name == "rect" || name == "scene") return &Make(node, type, parent, context, extra);
  Complain(context, node, "there is no element <" + name + ">");
  return nullptr;
}

const std::string& TemplateReader::ElementFile(const std::string& name) {
  // Misses are remembered as empty strings too, so names of component types are looked for on disk
  // only once. "icon-button" becomes "elements/icon_button.xml".
  auto [known, isNew] = _elementFiles.try_emplace(name);
  if (!isNew) return known->second;
  std::string file = name;
  std::ranges::replace(file, '-', '_');
  return known->second = FindAssetFile("elements/" + file + ".xml");
}

void TemplateReader::ReadChildren(pugi::xml_node node, Object* parent, const Context& context) {
  // Texts and comments are nodes as well. Text reaches the object through OwnAttributes instead.
  for (pugi::xml_node child : node.children())
    if (child.type() == pugi::node_element) ReadNode(child, parent, context);
}

void TemplateReader::Repeat(pugi::xml_node node, Object* parent, const Context& context) {
  std::string name = node.attribute("as").as_string("i");
  // A copy, so the word exists only inside the <repeat>, where it hides one of the same name from
  // outside. Nested repeats need different names if both are to be used.
  Context inner = context;
  std::vector<std::string> each = Words(Expand(node.attribute("each").value(), node, context));
  int from = node.attribute("from").as_int(0);
  int count = std::atoi(Expand(node.attribute("count").value(), node, context).c_str());
  // Numbers follow the words of `each`: from="2" count="3" adds 2, 3 and 4.
  for (int i = 0; i < count; ++i) each.push_back(std::to_string(from + i));
  if (each.empty()) Complain(context, node, "<repeat> wants a count or a list of each");
  for (std::string& value : each) {
    inner.values[name] = std::move(value);
    ReadChildren(node, parent, inner);
  }
}

Object& TemplateReader::Make(pugi::xml_node node, const ComponentType* type, Object* parent, const Context& context,
                             const Attributes& extra) {
  Object& object = Shelf().Create(node.name(), parent);
  Place& place = _places[&object] = {context.xml.name, context.xml.Line(node), {}};
  auto complain = [&](std::string what) { _problems.push_back({place.file, place.line, std::move(what)}); };
  if (AuthoredPlace::isNoted) {
    auto& noted = object.Add<AuthoredPlace>();
    noted.file = place.file;
    noted.line = place.line;
  }
  if (node.name() == std::string_view("rect")) object.transform().MakeRectangle();
  if (type) object.Add(*type);

  Attributes own = OwnAttributes(node, context);
  own.insert(own.end(), extra.begin(), extra.end());
  // Takes all attributes of the name out and returns the last value. As `extra` stands behind the
  // element's own, an id given by the user replaces the one on the file's root. What is taken
  // never reaches the writer.
  auto take = [&](std::string_view name) {
    std::string value;
    std::erase_if(own, [&](const Attribute& attribute) {
      if (attribute.name == name) value = attribute.value;
      return attribute.name == name;
    });
    return value;
  };
  Attributes all;
  auto add = [&](const Attributes* style) {
    if (style) all.insert(all.end(), style->begin(), style->end());
  };
  // Order is precedence, since a later value is written over an earlier one: first the style named
  // like the element, then those listed in `style` from left to right, then the element's own
  // attributes.
  add(Theme::Get().FindStyle(node.name()));
  for (const std::string& name : Words(take("style"))) {
    add(Theme::Get().FindStyle(name));
    if (!Theme::Get().FindStyle(name)) complain("there is no style \"" + name + "\"");
  }
  for (const std::string& id : Words(take("id"))) {
    // Only the first id renames the object: id="gold total" makes an object "gold" that is listed
    // as two parts. The last entry tells whether there was one already, as no child has been read
    // yet.
    if (_parts.empty() || _parts.back().object != &object) object.Rename(id);
    _parts.push_back({&object, id});
  }
  place.without = take("without");
  take("if");
  add(&own);

  AttributeWriter writer(complain);
  writer.Write(object, all);
  // The writer ends with this call, but its references can only be resolved when the tree is
  // complete.
  for (auto& reference : writer.TakeReferences()) _references.push_back(std::move(reference));
  ReadChildren(node, &object, context);
  return object;
}

TemplateReader::Attributes TemplateReader::OwnAttributes(pugi::xml_node node, const Context& context) {
  Attributes attributes;
  for (pugi::xml_attribute attribute : node.attributes()) {
    std::string value = Expand(attribute.value(), node, context);
    // With text="{label}" and an empty label the attribute is dropped, so the value of a style
    // stays. A plain text="" is kept and clears it.
    bool wasLeftOpen = value.empty() && *attribute.value();  // nobody gave its "{word}"
    if (!wasLeftOpen) attributes.push_back({attribute.name(), std::move(value)});
  }
  // Text between the tags is added last and so wins over a `text` attribute.
  std::string_view text = node.text().get();
  if (!text.empty()) attributes.push_back({"text", Expand(text, node, context)});
  return attributes;
}

// Only words are looked up: "{0}" and JSON stay as they are.
std::string TemplateReader::Expand(std::string_view text, pugi::xml_node node, const Context& context) {
  std::string expanded;
  while (!text.empty()) {
    // Without an opening brace both searches run to the end and the rest is copied as it is. The
    // same goes for a brace that is never closed.
    std::size_t open = std::min(text.find('{'), text.size()), close = text.find('}', open);
    expanded += text.substr(0, open);
    if (close == text.npos) return expanded.append(text.substr(open));
    std::string_view name = text.substr(open + 1, close - open - 1);
    auto value = context.values.find(name);
    if (value != context.values.end()) {
      // The value is inserted as it stands; braces in it are not looked up again.
      expanded += value->second;
    } else if (!name.empty() && std::ranges::all_of(name, IsLetter)) {
      Complain(context, node, "nothing is called {" + std::string(name) + "}");
    } else {
      // Only the brace itself is copied and the search goes on right behind it, so words further
      // in are still found: with amount 5, "{{amount}}" becomes "{5}".
      expanded += '{';
      close = open;
    }
    text.remove_prefix(close + 1);
  }
  return expanded;
}

void TemplateReader::Complain(const Context& context, pugi::xml_node node, std::string what) {
  _problems.push_back({context.xml.name, context.xml.Line(node), std::move(what)});
}

}  // namespace engine
