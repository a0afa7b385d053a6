/*
 * Takes a guest on a simulated device through signing in and out, replacement, a rejected session
 * and the upgrade to an address and password of the player's own. The cases with the `Device`
 * fixture start on a fresh device and pool, also for each subcase. `losesAnswerTo` drops one
 * answer after the pool has done the work, and `Asked` lists the operations since the last look
 * and clears the list.
 */
#include <regex>

#include "account/device.h"
#include "account/guest_account.h"

TEST_CASE("a guest's password has one character of each kind in front, and none that can be mistaken") {
  // Four characters of fixed kinds and 20 of any kind make 24. The ranges leave out I, O, l, o, 0
  // and 1.
  std::regex shape("[A-HJ-NP-Z][a-km-np-z][2-9][!#%*+=?@-][A-HJ-NP-Za-km-np-z2-9!#%*+=?@-]{20}");
  for (int i = 0; i < 100; ++i) CHECK(std::regex_match(account::GenerateGuestPassword(), shape));
  CHECK(account::GenerateGuestPassword() != account::GenerateGuestPassword());
}

TEST_CASE_FIXTURE(Device, "a guest is signed in without a code, and is the same one after signing out") {
  std::string userId = BecomeGuest();
  CHECK(Auth::IsGuestSession());
  CHECK(std::regex_match(Auth::Email(), std::regex("guest-[0-9a-f]{32}@guest.quenvale.example")));
  Auth::SetUsername("Guest1");
  Auth::SignOut();
  // Signing out removes the username but not the guest's own name and credentials, which lead back
  // to the same account.
  CHECK(!settings.Has("quenvale_username"));
  CHECK(Auth::GuestName() == "Guest1");
  CHECK(Auth::DeviceKnowsAnAccount());
  CHECK(BecomeGuest() == userId);

  Auth::ForgetGuest();
  CHECK(Auth::GuestName() == "");
  CHECK(BecomeGuest() != userId);
}

TEST_CASE_FIXTURE(Device, "only a refusal replaces a guest") {
  std::string userId = BecomeGuest(), address = Auth::Email();
  // A timeout doesn't tell whether the guest still exists, so no `SignUp` may follow.
  losesAnswerTo = "InitiateAuth";
  CHECK(Went(Auth::SignInOrCreateGuestAsync()) == "Timeout was reached");
  CHECK(Asked() == "InitiateAuth");

  secrets.Set("quenvale_guest_password", "wrong");
  CHECK(BecomeGuest() != userId);
  CHECK(Secret("quenvale_guest_email") != address);

  // This answers every request, the `SignUp` too, so the attempt can't succeed; only the order of
  // requests counts.
  answersWith = {.status = 400, .body = R"({"__type":"UserNotFoundException","message":"User does not exist."})"};
  Auth::SignInOrCreateGuestAsync();
  CHECK(Asked() == "InitiateAuth SignUp");
}

TEST_CASE_FIXTURE(Device, "a guest whose session is rejected is signed in again by the device") {
  std::string userId = BecomeGuest();
  // With this token spoiled and the clock moved on, the guest's stored credentials have to bring
  // the session back.
  secrets.Set("quenvale_cognito_refresh_token", "revoked");
  clock.Advance(3600);
  Restart();
  CHECK(AutoLogin());
  CHECK(Auth::UserId() == userId);
}

TEST_CASE_FIXTURE(Device, "an upgrade keeps the account, and the device forgets the guest") {
  CHECK(Went(Auth::BeginGuestUpgradeAsync(email, password)) == "Not a guest account");
  std::string userId = BecomeGuest();
  CHECK(Went(Auth::BeginGuestUpgradeAsync("nonsense", password)) == "InvalidParameterException");
  // The password is changed before the address is refused. The device must therefore keep the new
  // password, or it couldn't sign the guest in again.
  CHECK(Asked() == "ChangePassword UpdateUserAttributes");
  CHECK(Secret("quenvale_guest_password") == password);
  CHECK(Auth::PendingUpgradeEmail() == "");

  clock.Advance(3600);
  CHECK(Went(Auth::BeginGuestUpgradeAsync(email, password)) == "well");
  // `ChangePassword` is missing because the first attempt already set this password.
  CHECK(Asked() == "InitiateAuth UpdateUserAttributes InitiateAuth");
  Auth::SignOut();
  // Until the code is confirmed, the device can still get back into the account as a guest.
  CHECK(BecomeGuest() == userId);

  CHECK(Went(Auth::VerifyUpgradedEmailAsync("no")) == "CodeMismatchException");
  CHECK(Auth::PendingUpgradeEmail() == email);
  CHECK(Went(Auth::ResendUpgradeCodeAsync()) == "well");
  CHECK(Went(Auth::VerifyUpgradedEmailAsync(Code())) == "well");
  CHECK(!Auth::IsGuestSession());
  CHECK(!Auth::HasGuestCredentials());
  CHECK(Auth::LastEmail() == email);
  Auth::SignOut();
  CHECK(Went(Auth::SignInAsync(email, password)) == "well");
  CHECK(Auth::UserId() == userId);
}

TEST_CASE_FIXTURE(Device, "the account outlives a lost answer to the new password") {
  std::string userId = BecomeGuest();
  // The pool now has the new password while the device can't know it. The sign-in after the
  // restart has to cope with that, and the proposed password is gone once it has worked.
  losesAnswerTo = "ChangePassword";
  CHECK(Went(Auth::BeginGuestUpgradeAsync(email, password)) == "Timeout was reached");
  // Empty on purpose: doctest runs the case once for each subcase, and this run goes straight to
  // the restart.
  SUBCASE("at the next start") {}
  SUBCASE("when another password is tried") { CHECK(Went(Auth::BeginGuestUpgradeAsync(email, "An0ther!")) == "well"); }
  Restart();
  CHECK(BecomeGuest() == userId);
  CHECK(Secret("quenvale_guest_proposed_password") == "");
}

TEST_CASE_FIXTURE(Device, "the account outlives a lost answer to the code") {
  std::string userId = BecomeGuest();
  REQUIRE(Went(Auth::BeginGuestUpgradeAsync(email, password)) == "well");
  losesAnswerTo = "VerifyUserAttribute";
  CHECK(Went(Auth::VerifyUpgradedEmailAsync(Code())) == "Timeout was reached");
  SUBCASE("the code is good a second time") {
    CHECK(Went(Auth::VerifyUpgradedEmailAsync(Code())) == "well");
    CHECK(!Auth::HasGuestCredentials());
  }
  SUBCASE("the refusal of the old address doesn't count while the new one has no answer") {
    // The first sign-in request gets no answer. The attempt has to report that instead of creating
    // another guest, and the next one finds the account.
    losesAnswerTo = "InitiateAuth";
    CHECK(Went(Auth::SignInOrCreateGuestAsync()) == "Timeout was reached");
    BecomeGuest();
  }
  // Checked after either subcase: the same account, now under the new address.
  CHECK(Auth::UserId() == userId);
  CHECK(Auth::Email() == email);
}
