#include "engine/assets/template.h"

#include "base/log.h"
#include "engine/assets/template_reader.h"
#include "engine/assets/theme_reader.h"
#include "engine/objects/scenes.h"
#include "engine/objects/world.h"

namespace engine {

Template::~Template() {
  Destroy(_prototype);
  TemplateReader::Shelf().FreeDestroyed();
}

bool TemplateReader::Load(Template& into, const std::string& file) {
  Problems problems;
  into._prototype = TemplateReader(problems).Read(file);
  for (const Problem& problem : problems) base::LogError(problem.Text());
  return into._prototype != nullptr;
}

void RegisterTemplates() {
  RegisterThemes();
  RegisterAssets<Template>({"template", {".xml"}, [](const std::string&) { return std::make_unique<Template>(); },
                            [](Asset& asset, const std::string& file) {
                              return TemplateReader::Load(static_cast<Template&>(asset), file);
                            }});
}

Object* Spawn(Ref<Template> source, Part parent) { return source ? Clone(source->Prototype(), parent) : nullptr; }

Object* Spawn(std::string_view path, Part parent) {
  Ref<Template> source = LoadForDevice<Template>(path);
  if (!source) base::LogError("There is no template \"" + std::string(path) + "\"");
  return Spawn(source, parent);
}

void AddScene(Scenes& scenes, std::string name, std::string path) {
  scenes.Add(std::move(name), [path = std::move(path)](World&) {
    Ref<Object> root = Spawn(path);
    while (root && root->ChildCount()) root->Child(0)->SetParent(nullptr);
    Destroy(root);
  });
}

}  // namespace engine
