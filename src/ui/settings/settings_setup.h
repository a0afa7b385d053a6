#pragma once

namespace ui {

void RegisterSettings();

}  // namespace ui
