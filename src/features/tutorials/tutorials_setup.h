#pragma once

namespace features {

void RegisterTutorials();

}  // namespace features
