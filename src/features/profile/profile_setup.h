#pragma once

namespace features {

void RegisterProfile();

}  // namespace features
