#pragma once
// Whose profile the page shows.

#include "net/wire/profile_records.h"

namespace features {

struct ShownPlayer {
  std::string userId;
  std::optional<net::PlayerProfileInfo> profile;  // none until it has arrived

  bool IsSelfTarget() const;
  std::string IdToAskFor() const { return IsSelfTarget() ? "" : userId; }
  bool IsOwn() const { return profile && profile->isSelf; }
  bool IsOthers() const { return profile && !profile->isSelf; }

  // One's own are those worn now, which may be newer than the profile.
  std::string AvatarId() const;
  std::string BorderId() const;
  std::string NameStyleId() const;
};

}  // namespace features
