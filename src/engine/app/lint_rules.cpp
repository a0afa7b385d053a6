/*
 * Registers one rule that is given a component and passes it to the check for its type: texts are
 * laid out to find missing letters, skeleton graphics are held against their loaded data.
 */
#include "engine/app/lint_rules.h"

#include "base/log.h"
#include "base/text.h"
#include "engine/assets/linter.h"
#include "engine/objects/component_type.h"
#include "engine/skeleton/rig/skeleton_data.h"
#include "engine/skeleton/skeleton_asset.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "engine/text/text.h"

namespace engine {
namespace {

using Complain = std::function<void(std::string)>;

void LintText(const Text& text, const Complain& complain) {
  constexpr char32_t replacement = 0xFFFD;
  TextLayout layout;
  // The box is a million wide and high, so that lack of room has no part in the result.
  layout.Build(text.text, text, {0, 0, 1e6f, 1e6f});
  for (const GlyphRecord& glyph : layout.Glyphs())
    if (glyph.shape.font && glyph.letter != replacement &&
        glyph.shape.glyph == glyph.shape.font->Search(replacement).glyph)
      complain("no font has the letter \"" + base::FromCharacters({&glyph.letter, 1}) + "\"");
}

void LintSkeleton(const SkeletonGraphic& graphic, const Complain& complain) {
  if (!graphic.skeleton) return;
  // Has to stand before Data(), or faults logged while loading would escape it. They are passed on
  // even when no data comes of it.
  base::LogCapture log;  // of a file that is read only now
  const SkeletonData* data = graphic.skeleton->Data().get();
  for (std::string_view fault : base::Split(base::Trim(log.Text()), "\n"))
    if (!fault.empty()) complain(std::string(fault));
  if (!data) return;
  if (!graphic.animation.empty() && !data->FindAnimation(graphic.animation))
    complain(base::Format("{0} has no animation \"{1}\"", graphic.skeleton->Path(), graphic.animation));
  bool hasOneLook = data->skins.size() == 1;  // worn whatever is asked for
  if (!hasOneLook && !graphic.skin.empty() && !data->FindSkin(graphic.skin))
    complain(base::Format("{0} has no skin \"{1}\"", graphic.skeleton->Path(), graphic.skin));
}

}  // namespace

void AddLintRules() {
  AddLintRule([](Component& component, const Complain& complain) {
    if (auto* text = As<Text>(&component)) LintText(*text, complain);
    if (auto* graphic = As<SkeletonGraphic>(&component)) LintSkeleton(*graphic, complain);
  });
}

}  // namespace engine
