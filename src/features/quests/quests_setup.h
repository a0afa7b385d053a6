#pragma once

namespace features {

void RegisterQuests();

}  // namespace features
