#pragma once

namespace features {

void RegisterActionPrototype();

}  // namespace features
