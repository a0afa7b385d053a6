#pragma once
// Signing up, names, terms, bans: what passes between sign-in and the main menu, and the profile itself.

#include "base/event.h"
#include "net/connection/until_answered.h"

namespace net {

struct GuestUpgradeResult;
struct OnboardingMarked;
class PlayerProfile;
struct ProfileResult;
class ProgressChannel;
class WardrobeChannel;

class AccountChannel {
 public:
  struct Parts {
    PlayerProfile& profile;
    ProgressChannel& progress;
    WardrobeChannel& wardrobe;
  };
  AccountChannel(const Sender& sender, Dispatcher& dispatcher, const Hooks& hooks, Parts parts);

  void GetProfile();
  void GuestSetup();
  void UpgradeGuestAccount(const Text& username);
  void SetUsername(const Text& username);
  void CheckUsername(const Text& username);
  void AcceptTerms(int version, const Text& ageBracket);  // while not connected it is refused at once
  void MarkOnboardingSeen();                              // now or later

  base::Event<bool /*compatible*/, const std::string& /*minVersion*/> OnVersionCheckResult;
  base::Event<const Text& /*username*/, bool /*hasProfile*/> OnProfileResult;
  base::Event<bool /*success*/, const Text& /*username*/> OnGuestSetupResult;
  base::Event<bool /*success*/, const Text& /*username*/, int /*starterGold*/, int /*gold*/, const Text& /*error*/>
      OnGuestUpgradeResult;
  base::Event<bool /*success*/, const Text& /*username*/, const Text& /*error*/> OnUsernameResult;
  base::Event<const Text& /*username*/, bool /*available*/> OnCheckUsernameResult;
  base::Event<const std::string& /*username*/> OnUsernameChangedByAdmin;
  base::Event<bool /*success*/> OnTermsResult;
  base::Event<const std::string& /*reason*/, const std::string& /*until*/, const std::string& /*scope*/>
      OnAccountBanned;
  base::Event<> OnOnboardingMarked;
  base::Event<bool /*isGuest*/, int /*starterGold*/, int /*starterGoldOffer*/, int /*gold*/> OnStarterGoldInfo;

 private:
  struct Onboarding {
    std::string userId;
    FIELDS(Onboarding, userId)
  };

  void ListenTo(Dispatcher& dispatcher);
  void Take(const ProfileResult& told);
  void Take(const GuestUpgradeResult& upgrade);
  void Take(const OnboardingMarked& marked);

  Connection& _server;
  const Hooks _hooks;
  const Parts _parts;
  UntilAnswered<Onboarding> _onboarding;
};

}  // namespace net
