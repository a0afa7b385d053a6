#pragma once

namespace features {

void RegisterCollection();  // with the theatre of the spell demonstrations

}  // namespace features
