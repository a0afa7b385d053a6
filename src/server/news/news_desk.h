#pragma once
// The news are a file that may change while the server runs. Their keys are the client's business.

#include "server/actions.h"
#include "server/clock.h"
#include "server/desk_parts.h"

namespace server {

class NewsDesk {
 public:
  explicit NewsDesk(const DeskParts& parts);
};

}  // namespace server
