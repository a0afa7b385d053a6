#pragma once

namespace ui {

void RegisterPhone();

}  // namespace ui
