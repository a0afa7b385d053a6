#pragma once
// Makes prototypes from XML. Only the sources of this folder include this.

#include <map>

#include "engine/assets/binder.h"
#include "engine/assets/template.h"
#include "engine/assets/xml_file.h"

namespace engine {

class TemplateReader {
 public:
  // Where a prototype's object stands in its file, and what it was said to lack.
  struct Place {
    std::string file;
    int line;
    std::string without;
  };

  explicit TemplateReader(Problems& problems) : _problems(problems) {}
  Object* Read(const std::string& file);  // none if the file holds no tree

  static bool Load(Template& into, const std::string& file);
  static World& Shelf();  // where all prototypes lie
  const Place& PlaceOf(const Object& object) const { return _places.at(&object); }
  const std::vector<Binder::NamedPart>& Parts() const { return _parts; }

 private:
  // A file on its way: what its words in braces mean, and who put it in.
  struct Context {
    const XmlFile& xml;
    std::map<std::string, std::string, std::less<>> values;
    pugi::xml_node user;
    const Context* usersContext = nullptr;
    int depth = 0;
  };
  using Attributes = std::vector<Attribute>;

  Object* ReadFile(const std::string& file, Object* parent, pugi::xml_node user, const Context* usersContext,
                   Attributes extra);
  Object* ReadNode(pugi::xml_node node, Object* parent, const Context& context, const Attributes& extra = {});
  const std::string& ElementFile(const std::string& name);  // empty for names of types
  void ReadChildren(pugi::xml_node node, Object* parent, const Context& context);
  void Repeat(pugi::xml_node node, Object* parent, const Context& context);
  Object& Make(pugi::xml_node node, const ComponentType* type, Object* parent, const Context& context,
               const Attributes& extra);
  Attributes OwnAttributes(pugi::xml_node node, const Context& context);
  std::string Expand(std::string_view text, pugi::xml_node node, const Context& context);
  void Complain(const Context& context, pugi::xml_node node, std::string what);

  Problems& _problems;
  std::vector<Binder::NamedPart> _parts;
  std::vector<AttributeWriter::PartReference> _references;
  std::map<const Object*, Place> _places;
  std::map<std::string, std::string> _elementFiles;
};

}  // namespace engine
