/*
 * Walks the templates that hold a LocalizedText, either to report their keys with the French
 * beside them or to measure them in every language. To measure, a template is spawned under a
 * canvas in a world of its own, laid out, and each label compared with its rectangle. The language
 * is shared by the whole program, so LintTextFits puts the former one back.
 */
#include "base/log.h"
#include "base/text.h"
#include "engine/assets/template.h"
#include "engine/objects/world.h"
#include "engine/text/text.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout.h"
#include "ui/linters.h"
#include "ui/loc/lint/text_keys.h"
#include "ui/loc/localized_text.h"

namespace ui {
namespace {

template <class Use>
void EachTemplateWithTexts(Use use) {
  for (const std::string& path : engine::TemplatePaths()) {
    // A template that fails to load is skipped without a line.
    auto file = engine::Load<engine::Template>(path);
    if (file && file->Prototype()->InChildren<LocalizedText>(engine::Inactive::Include)) use(path, *file);
  }
}

// Whether the text leaves its rectangle, as it stands there now.
bool IsTooLong(engine::Text& label) {
  constexpr float hair = 1;
  base::Vec2 room = label.transform().Size();
  // A label with an ellipsis shortens itself, and a rectangle without width or height gives
  // nothing to measure against.
  if (label.ellipsis || room.x <= 0 || room.y <= 0) return false;
  // A wrapping label is measured at the width it has, so more text makes it taller. Any other gets
  // practically endless width and tells how long its lines really are. With a room 100 wide, 100.8
  // still passes and 101.5 does not.
  base::Vec2 wants = label.PreferredSize(label.wrap ? room.x : 1e9f);
  return wants.x > room.x + hair || wants.y > room.y + hair;
}

}  // namespace

void FindTemplateTexts(const TellUse& tell) {
  EachTemplateWithTexts([&](const std::string& path, engine::Template& file) {
    for (LocalizedText* text : file.Prototype()->AllInChildren<LocalizedText>(engine::Inactive::Include)) {
      auto* label = text->object().Get<engine::Text>();
      // The same choice as in LocalizedText::Resolve: the authored text counts as French where no
      // source text is given.
      std::string french = text->sourceText.empty() && label ? label->text : text->sourceText;
      if (!text->key.empty()) tell({text->key, french, "assets/" + path + ".xml"});
    }
  });
}

std::vector<std::string> LintTextFits() {
  std::vector<std::string> lines;
  if (engine::IsPhone()) return lines;  // LintPhoneScreen measures them where they stand
  GameLanguage before = LocalizationManager::Language();
  for (GameLanguage language : LocalizationManager::AllLanguages) {
    // Has to come before the spawning, because the texts take their words when they are enabled.
    LocalizationManager::SetLanguage(language);
    EachTemplateWithTexts([&](const std::string& path, engine::Template& file) {
      engine::World world;
      engine::Object& canvas = world.Create("Canvas");
      canvas.Add<engine::Canvas>().Fit();
      engine::Object* shown = Spawn(engine::Ref(&file), canvas);
      // Sizes mean something only after this.
      RebuildLayouts(world);
      for (LocalizedText* text : shown->AllInChildren<LocalizedText>()) {
        auto* label = text->object().Get<engine::Text>();
        if (label && IsTooLong(*label))
          lines.push_back(base::Format("assets/{0}.xml: \"{1}\" does not fit {2}: {3}", path, text->key,
                                       text->object().Path(), label->text));
      }
    });
  }
  LocalizationManager::SetLanguage(before);
  return lines;
}

}  // namespace ui
