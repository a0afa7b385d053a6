#pragma once
// Memory of coroutine frames. Sequences come and go by the dozen with every spell.

#include <cstddef>

namespace engine {

void* TakeFrame(std::size_t size);
void GiveFrame(void* frame, std::size_t size);

}  // namespace engine
