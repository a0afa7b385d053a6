#include "base/guid.h"

#include "base/random.h"

namespace base {

std::string NewGuid() {
  std::string text = NewUuid();
  for (std::size_t at : {20u, 16u, 12u, 8u}) text.insert(at, "-");
  return text;
}

}  // namespace base
