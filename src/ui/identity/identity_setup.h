#pragma once

namespace ui {

void RegisterIdentity();

}  // namespace ui
