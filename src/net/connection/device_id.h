#pragma once

#include <string>
#include <string_view>

namespace base {
class Storage;
}

namespace net {

// Tells devices apart, whoever signs in on them: the platform's own identifier, or else one that this installation made
// up and keeps.
std::string DeviceId(base::Storage& settings, std::string_view platformId = {});

}  // namespace net
