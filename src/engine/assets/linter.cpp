/*
 * Reads each template into a tree and gathers what the reader complains about, with checks of its
 * own, into one sorted list of lines without repeats. The trees stay alive after their own checks,
 * because a template and its "_Mobile" twin can only be compared once both are read. In the same
 * way, an id that nothing took is judged only at the end, since another template may have found a
 * field for it. Rules added from outside run in the same walk over the components, and the trees
 * are destroyed when all is compared.
 */
#include "engine/assets/linter.h"

#include <algorithm>
#include <map>
#include <set>

#include "base/log.h"
#include "engine/assets/template_reader.h"
#include "engine/assets/theme_reader.h"
#include "engine/assets/values.h"
#include "engine/objects/world.h"

namespace engine {
namespace {

// Built at the first call and never freed, so rules can be added from the initialisers of other
// sources and nothing depends on the order of destruction at exit.
std::vector<LintRule>& Rules() {
  static auto& rules = *new std::vector<LintRule>;
  return rules;
}

// The spaces put around both make only whole words match: "badge" is found in "icon badge" but not
// in "icon badges".
bool HasWord(std::string_view words, std::string_view word) {
  return (" " + std::string(words) + " ").find(" " + std::string(word) + " ") != std::string::npos;
}

class Linter {
 public:
  std::vector<std::string> Run() {
    {
      // Faults in records go to the log, as ReadRecord does it, and not into Problems. So the log
      // is captured while they load, and its text is taken before the block ends the capture.
      base::LogCapture log;
      LoadRecords();
      AddLines(log.Text());
    }
    for (const std::string& path : TemplatePaths()) LintTemplate(path);
    // A shared file is read again for each template that uses it, so the same file, line and id
    // can be in both sets. One reading that bound the id is enough to keep it out of the list.
    for (const auto& [place, id] : _untaken)
      if (!_taken.contains({place, id})) _lines.insert(place + ": no field is called " + Quote(id));
    for (const auto& [path, prototype] : _prototypes) {
      // "UI/Shop" is compared with "UI/Shop_Mobile". A template without such a twin is passed
      // over.
      auto phone = _prototypes.find(path + "_Mobile");
      if (phone != _prototypes.end()) Compare(*prototype, *phone->second, path + "_Mobile");
    }
    // The map holds plain pointers, so this has to come after the last comparison.
    for (const auto& [path, prototype] : _prototypes) Destroy(prototype);
    TemplateReader::Shelf().FreeDestroyed();
    return {_lines.begin(), _lines.end()};
  }

 private:
  using Complain = std::function<void(std::string)>;

  void AddLines(std::string_view text) {
    // Each line ends at its newline, which is not kept: "a\nb\n" gives "a" and "b".
    for (std::size_t at = 0, end; (end = text.find('\n', at)) != text.npos; at = end + 1)
      _lines.emplace(text.substr(at, end - at));
  }

  // The reader has to outlive LintTree, which asks it for the place of each object. Problems are
  // kept even when no tree came out.
  void LintTemplate(const std::string& path) {
    Problems problems;
    TemplateReader reader(problems);
    Object* root = reader.Read(FindAssetFile(path + ".xml"));
    for (const Problem& problem : problems) _lines.insert(problem.Text());
    if (!root) return;
    _prototypes[path] = root;
    for (const auto& part : reader.Parts()) {
      const auto& place = reader.PlaceOf(*part.object);
      auto& list = part.isTaken ? _taken : _untaken;
      list.insert({place.file + ":" + std::to_string(place.line), part.id});
    }
    LintTree(*root, reader);
  }

  // The place is that of the element that made the object, which may lie in another file than the
  // template being read. PlaceOf throws for an object it doesn't know, so the whole tree has to
  // come from this reader.
  void LintTree(Object& object, const TemplateReader& reader) {
    const TemplateReader::Place& place = reader.PlaceOf(object);
    Complain complain = [&](const std::string& what) { _lines.insert(Problem{place.file, place.line, what}.Text()); };
    for (const auto& component : object.Components()) {
      const ComponentType& type = component->type();
      LintFields(*type.record, component.get(), std::string(type.name), place.without, complain);
      for (std::string_view name : type.lookedUp)
        if (!object.FindDeep(name)) complain(std::string(type.name) + " looks for an object " + Quote(name));
      for (const LintRule& rule : Rules()) rule(*component, complain);
    }
    for (Object* child : object.Children()) LintTree(*child, reader);
  }

  // The name grows on the way down: a component type ShopView with an array field `_rows` whose
  // third entry is unset is reported as "ShopView.rows[2]".
  void LintFields(const base::Type& record, const void* value, const std::string& name, std::string_view without,
                  const Complain& complain) {
    for (const base::Field& field : record.Fields()) {
      std::string_view fieldName = AuthoredName(field.name);
      if (!HoldsParts(field) || (field.flags & MayMiss) || HasWord(without, fieldName)) continue;
      LintParts(*field.type, field.In(value), name + "." + std::string(fieldName), complain);
    }
  }

  void LintParts(const base::Type& type, const void* value, const std::string& name, const Complain& complain) {
    // Nested records get an empty `without`, so that attribute excuses only the fields of the
    // component itself.
    if (type.kind == base::Kind::Record) return LintFields(type, value, name, "", complain);
    const RefType* reference = AsRefType(type);
    // A reference counts as a container of one or none, by whether its id is set, so one test for
    // 0 serves both. It has no elements, which is why the loop below skips it.
    std::size_t size = reference ? reference->id(value) != 0 : type.container->size(value);
    if (size == 0) complain("there is no part for " + name);
    for (std::size_t i = 0; !reference && i < size; ++i) {
      const void* element = type.container->at(const_cast<void*>(value), i);
      LintParts(*type.element, element, name + "[" + std::to_string(i) + "]", complain);
    }
  }

  // Code that finds things by place or name wants the same tree on the phone.
  void Compare(const Object& desktop, const Object& phone, const std::string& path) {
    auto complain = [&](std::string what) { _lines.insert(path + ": " + phone.Path() + " has " + std::move(what)); };
    for (const auto& component : desktop.Components()) {
      // Types are compared by address. The test goes one way: a component that only the phone has
      // is no fault.
      auto isSame = [&](const auto& other) { return &other->type() == &component->type(); };
      if (std::ranges::none_of(phone.Components(), isSame)) complain("no " + std::string(component->type().name));
    }
    if (desktop.ChildCount() != phone.ChildCount())
      complain(std::to_string(phone.ChildCount()) + " children instead of " + std::to_string(desktop.ChildCount()));
    // With different counts the children that both have are still compared: of 3 and 2, the first
    // two.
    for (std::size_t i = 0; i < std::min(desktop.ChildCount(), phone.ChildCount()); ++i)
      Compare(*desktop.Child(i), *phone.Child(i), path);
  }

  using Place = std::pair<std::string, std::string>;  // file and line, id
  std::set<std::string> _lines;
  std::set<Place> _taken, _untaken;  // a file used by others may leave its parts to their views
  std::map<std::string, Object*> _prototypes;
};

}  // namespace

// A rule takes part only in runs that start after it was added.
void AddLintRule(LintRule rule) { Rules().push_back(std::move(rule)); }

std::vector<std::string> LintAssets() { return Linter().Run(); }

}  // namespace engine
