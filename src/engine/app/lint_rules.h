#pragma once

namespace engine {

// What the linter knows of texts and skeletons: letters that no font has, animations and skins that are not there.
void AddLintRules();

}  // namespace engine
