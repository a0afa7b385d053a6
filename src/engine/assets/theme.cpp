/*
 * Reads the theme file into two maps, one of styles and one of named values, and answers lookups
 * in them. Theme::Get loads the file when it is first asked, so RegisterThemes has to come before.
 * Styles are lists of attributes in the order in which they are written, so that later ones count.
 * ApplyStyle and ThemeColor are the ways for running code to use them.
 */
#include "engine/assets/theme.h"

#include <optional>

#include "base/color_names.h"
#include "base/log.h"
#include "engine/assets/asset.h"
#include "engine/assets/attributes.h"
#include "engine/assets/theme_reader.h"
#include "engine/assets/values.h"
#include "engine/assets/xml_file.h"

namespace engine {

void ThemeReader::Read(Theme& theme, const std::string& file, Problems& problems) {
  auto xml = XmlFile::Read(file, problems);
  if (!xml) return;
  for (pugi::xml_node node : xml->document.child("theme").children()) {
    std::string name = node.attribute("name").value();
    auto complain = [&](std::string what) { problems.push_back({file, xml->Line(node), std::move(what)}); };
    if (name.empty()) {
      complain("<" + std::string(node.name()) + "> wants a name");
    } else if (node.name() != std::string_view("style")) {
      // `<color name="gold" value="#E3B341"/>` is kept as "color gold", the same key that
      // FindValue builds from "Color" and "gold". A later entry of the same name replaces it.
      theme._values[std::string(node.name()) + " " + name] = node.attribute("value").value();
    } else {
      std::vector<Attribute> style;
      if (std::string_view like = node.attribute("like").value(); !like.empty()) {
        // The attributes are copied as they are at this point, which is why the other style has to
        // stand above. This style's own are appended behind them and so win.
        if (const auto* other = theme.FindStyle(like)) style = *other;
        else complain("there is no style \"" + std::string(like) + "\" above");
      }
      for (pugi::xml_attribute attribute : node.attributes())
        if (attribute.name() != std::string_view("name") && attribute.name() != std::string_view("like"))
          style.push_back({attribute.name(), attribute.value()});
      theme._styles[name] = std::move(style);
    }
  }
}

// None both for a name that the theme lacks and for a value that is no colour.
static std::optional<base::Color> FindColorRole(std::string_view name) {
  const std::string* value = Theme::Get().FindValue("Color", name);
  return value ? base::ParseColor(*value) : std::nullopt;
}

void RegisterThemes() {
  base::findColorRole = &FindColorRole;
  RegisterAssets<Theme>({"theme", {".xml"}, [](const std::string& file) {
                           auto theme = std::make_unique<Theme>();
                           Problems problems;
                           // Problems are logged but don't stop the load: the theme holds whatever
                           // could be read, and is empty if the file could not be.
                           ThemeReader::Read(*theme, file, problems);
                           for (const Problem& problem : problems) base::LogError(problem.Text());
                           return theme;
                         }});
}

const Theme& Theme::Get() {
  static const Theme plain;
  static Ref<Theme> theme;
  // Tried again at each call until there is a theme. Until then callers get the empty one, in
  // which no name is found.
  if (!theme) theme = Load<Theme>("theme");
  return theme ? *theme : plain;
}

// The result points into the theme's map, so it is good only as long as the theme is.
const std::vector<Attribute>* Theme::FindStyle(std::string_view name) const {
  auto found = _styles.find(name);
  return found == _styles.end() ? nullptr : &found->second;
}

const std::string* Theme::FindValue(std::string_view type, std::string_view name) const {
  auto found = _values.find(AuthoredTypeName(type) + " " + std::string(name));
  return found == _values.end() ? nullptr : &found->second;
}

void ApplyStyle(Part part, std::string_view name) {
  if (!part) return;
  auto complain = [&](const std::string& what) { base::LogError(part->Path() + ": " + what); };
  const std::vector<Attribute>* style = Theme::Get().FindStyle(name);
  if (!style) return complain("there is no style \"" + std::string(name) + "\"");
  AttributeWriter(complain).Write(*part.Get(), *style);
  // The attributes are written past the components, so each is told afterwards. The size is asked
  // anew each round, in case the list grows meanwhile.
  for (std::size_t i = 0; i < part->Components().size(); ++i) part->Components()[i]->FieldsChanged();
}

// Goes through ReadValue and so takes "gold 0.5" as well. An unknown name is logged and gives the
// default colour.
base::Color ThemeColor(std::string_view name) {
  base::Color color;
  if (std::string error = ReadValue(base::typeOf<base::Color>, &color, name); !error.empty()) base::LogError(error);
  return color;
}

}  // namespace engine
