#pragma once

namespace ui {

// Makes templates know the components of this folder.
void RegisterUi();

}  // namespace ui
