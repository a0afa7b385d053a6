/*
 * Keeps prototypes for as long as recent scenes use them, and clones them into the world. A path
 * leads to a template, the template to its prototype, and the prototype to a copy. A template
 * remembers its file, so FreeUnused can destroy the prototype and the next call of Prototype reads
 * it again. The scene number and the list of read templates are shared: loading and use stamp a
 * template with the number, and FreeUnused compares the stamps and then counts on.
 */
#include "engine/assets/template.h"

#include <set>

#include "base/log.h"
#include "engine/assets/template_reader.h"
#include "engine/assets/theme_reader.h"
#include "engine/objects/scenes.h"
#include "engine/objects/world.h"

namespace engine {

static int sceneNumber = 0;
static std::vector<Ref<Template>>& ReadTemplates() {
  static auto& all = *new std::vector<Ref<Template>>;
  return all;
}

Object* Template::Prototype() {
  _usedIn = sceneNumber;
  // The file is noted only after a successful load, so a template that never had a tree isn't read
  // again here.
  if (!_prototype && !_file.empty()) TemplateReader::Load(*this, _file);
  return _prototype.Get();
}

void Template::FreeUnused() {
  constexpr int scenes = 2;  // so what is opened between all matches stays
  std::vector<Ref<Template>>& all = ReadTemplates();
  // A prototype last used in scene 5 survives the call made while the number is 6 and goes in the
  // one at 7, as 5 + 2 <= 7.
  for (Ref<Template> one : all)
    if (one && one->_usedIn + scenes <= sceneNumber) Destroy(std::exchange(one->_prototype, nullptr));
  // Templates without a prototype leave the list, because Load adds them again when they are read
  // anew. Otherwise they would stand in it twice.
  std::erase_if(all, [](Ref<Template> one) { return !one || !one->_prototype; });
  TemplateReader::Shelf().FreeDestroyed();
  ++sceneNumber;
}

Template::~Template() {
  Destroy(_prototype);
  TemplateReader::Shelf().FreeDestroyed();
}

bool TemplateReader::Load(Template& into, const std::string& file) {
  Problems problems;
  into._prototype = TemplateReader(problems).Read(file);
  if (into._prototype) {
    into._file = file;
    into._usedIn = sceneNumber;
    ReadTemplates().push_back(&into);
  }
  std::set<std::string> told;  // a part that is used ten times is wrong once
  for (const Problem& problem : problems)
    if (told.insert(problem.Text()).second) base::LogError(problem.Text());
  return into._prototype != nullptr;
}

void RegisterTemplates() {
  RegisterThemes();
  RegisterAssets<Template>({"template",
                            {".xml"},
                            [](const std::string&) { return std::make_unique<Template>(); },
                            [](Asset& asset, const std::string& file) {
                              return TemplateReader::Load(static_cast<Template&>(asset), file);
                            }});
}

std::vector<std::string> TemplatePaths() {
  std::vector<std::string> paths = AssetPaths(typeid(Template), "");
  std::erase(paths, "theme");  // the other XML file
  return paths;
}

Object* Spawn(Ref<Template> source, Part parent) { return source ? Clone(source->Prototype(), parent) : nullptr; }

Object* Spawn(std::string_view path, Part parent) {
  Ref<Template> source = LoadForDevice<Template>(path);
  // A file that is there but broken isn't called missing.
  if (!source && !IsBrokenAsset(typeid(Template), path))
    base::LogError("There is no template \"" + std::string(path) + "\"");
  return Spawn(source, parent);
}

Object& SpawnNeeded(Ref<Template> source, Part parent) {
  if (Object* made = Spawn(source, parent)) return *made;
  throw std::runtime_error("a template that is needed here is missing");
}

void AddScene(Scenes& scenes, std::string name, std::string path) {
  scenes.Add(std::move(name), [path = std::move(path)](World&) {
    // The root is only a wrapper. Moving out Child(0) shortens the list until none is left, and
    // only then is the root destroyed, so that the children don't go with it.
    Ref<Object> root = Spawn(path);
    while (root && root->ChildCount()) root->Child(0)->SetParent(nullptr);
    Destroy(root);
  });
}

}  // namespace engine
