#pragma once

namespace menu {

void RegisterDraft();

}  // namespace menu
