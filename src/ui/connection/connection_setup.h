#pragma once

namespace ui {

// Makes templates know the components of this folder.
void RegisterConnection();

}  // namespace ui
