/*
 * Checks the names in the tutorials' uiTargets against the scene templates they are meant for,
 * without running a scene. For each entry it tries all four name paths with FindByNames, and adds
 * a line of text for each one not found. An empty result means no miss, or that a template did not
 * load.
 */
#include "features/tutorials/target_linter.h"

#include "base/text.h"
#include "engine/assets/template.h"
#include "features/tutorials/onboarding/menu_tutorial_controller.h"
#include "features/tutorials/steps/tutorial_controller.h"

namespace features {

template <class Controller>
static void LintTargets(std::string_view file, std::string_view scene, std::vector<std::string>& lines) {
  auto tutorials = engine::Load<engine::Template>(file), screen = engine::Load<engine::Template>(scene);
  if (!tutorials || !screen) return;  // the linter of all files tells
  // Inactive controllers are checked too. Empty names are passed over, since an entry need not
  // fill every part.
  for (auto* controller : tutorials->Prototype()->AllInChildren<Controller>(engine::Inactive::Include))
    for (const UITargetEntry& entry : controller->uiTargets)
      for (const std::string& names : {entry.target, entry.button, entry.hoverProxy, entry.toggleObject})
        if (!names.empty() && !FindByNames(*screen->Prototype(), names))
          lines.push_back(base::Format("assets/{0}.xml: \"{1}\" looks for \"{2}\", which {3} does not have", file,
                                       entry.key, names, scene));
}

std::vector<std::string> LintTutorialTargets() {
  std::vector<std::string> lines;
  LintTargets<TutorialController>("tutorials/in_match", "scenes/game", lines);
  LintTargets<MenuTutorialController>(MenuTutorialController::TemplatePath, "scenes/main_menu", lines);
  return lines;
}

}  // namespace features
