#pragma once

namespace features {

void RegisterNews();

}  // namespace features
