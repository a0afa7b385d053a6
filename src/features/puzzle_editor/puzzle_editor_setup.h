#pragma once

namespace features {

void RegisterPuzzleEditor();

}  // namespace features
