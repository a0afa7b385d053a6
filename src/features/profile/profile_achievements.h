#pragma once
// The third tab of the profile. Who builds it derives its view from this and names its template in the `Register…`;
// without one the page has two tabs, and shows neither title nor showcase.

#include "features/common.h"

namespace features {

class ProfileIdentity;
struct ShownPlayer;

// It lies below an object that is only active on its tab: subscribe with `WhileAlive`.
struct ProfileAchievements : Component {
  static inline std::string Template, PhoneTemplate;

  // The page turns to a player. Both last as long as this; the identity has the parts for title and showcase.
  virtual void Begin(const ShownPlayer& player, Ref<ProfileIdentity> identity) = 0;
  virtual void AskServer() = 0;
  virtual void TakeProfile() = 0;  // it has arrived
  virtual void Refresh() = 0;      // in another language
  virtual void Render() = 0;       // the tab is shown
};

}  // namespace features
