#pragma once

namespace ui {

void RegisterWidgets();  // makes templates know them

}  // namespace ui
