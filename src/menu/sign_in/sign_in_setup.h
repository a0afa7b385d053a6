#pragma once

namespace menu {

void RegisterSignIn();

}  // namespace menu
