#pragma once
// The player's account: signing in, staying signed in, guests. Main thread only.
//
//   std::string name = CognitoAuthService::Username();
//   if (Failure error = co_await CognitoAuthService::SignInAsync(email, password)) Show(*error);

#include <string>
#include <string_view>

#include "account/auth_error.h"
#include "base/event.h"

namespace account {

struct AccountSetup;

class CognitoAuthService {
 public:
  // Begins a run, signed out; what the run before was waiting for is called off. Before the first one the service
  // knows nobody, reaches nobody and keeps nothing.
  static void Start(AccountSetup setup);
  static void Stop();

  // --- who is signed in; all empty while nobody is ---
  static const std::string& IdToken();
  static const std::string& AccessToken();
  static const std::string& RefreshToken();
  static const std::string& UserId();
  static const std::string& Email();
  static const std::string& Username();
  static void SetUsername(const std::string& name);
  static inline base::Event<> UsernameChanged;  // by that
  static bool IsAuthenticated() { return !IdToken().empty(); }  // the token may be out of date
  static bool HasSessionEnded();  // only signing in helps
  static bool IsGuestSession() { return IsAuthenticated() && IsGuestEmail(Email()); }

  static bool IsLostOnExit();  // a guest whom the device can't keep

  // --- what the device remembers ---
  static bool DeviceKnowsAnAccount();
  static engine::Task<bool> OutlivesRunAsync();  // false without a keyring
  static std::string LastEmail();
  static void RememberEmail(const std::string& email);

  // --- accounts ---
  static engine::Task<bool> TryAutoLoginAsync();
  static Attempt SignInAsync(std::string email, std::string password);
  static Attempt RefreshSessionAsync();
  static void SignOut();  // a guest's credentials stay
  static Attempt SignUpAsync(std::string email, std::string password);
  static Attempt ConfirmSignUpAsync(std::string email, std::string code);
  static Attempt ResendConfirmationCodeAsync(std::string email);
  static Attempt ForgotPasswordAsync(std::string email);
  static Attempt ConfirmForgotPasswordAsync(std::string email, std::string code, std::string newPassword);

  // --- guests ---
  static bool IsGuestEmail(std::string_view address);
  static bool HasGuestCredentials();
  static std::string GuestName();
  static std::string PendingUpgradeEmail();
  static Attempt SignInOrCreateGuestAsync();
  static Attempt SignInGuestAsync();
  static Attempt BeginGuestUpgradeAsync(std::string realEmail, std::string newPassword);  // a code goes to the address
  static Attempt VerifyUpgradedEmailAsync(std::string code);
  static Attempt ResendUpgradeCodeAsync();
  static void ForgetGuest();
};

}  // namespace account
