/*
 * Takes accounts through sign-up, code, sign-in, refresh and a new password, then opens
 * connections with their tokens, and follows a guest who becomes a full player. Pool sends the
 * account operations with Ask and gets the codes through a server command; game messages go over a
 * connection with Say and Hear. A connection needs an identity token, so the account steps come
 * first, and Wait passes the time that limits and expiry depend on.
 */
#include "clients.h"
#include "server/pool/tokens.h"

namespace {

struct Pool : Clients {
  // An accepted operation has no __type in its answer, so the result is then empty. The error's
  // message is not returned; a test that wants it has to read the answer of Ask.
  std::string Refusal(std::string_view operation, std::vector<Json::Member> keys) {
    return std::string(Ask(operation, std::move(keys))["__type"].Text());
  }
  Json SignIn(const std::string& email, const std::string& password) {
    return Ask("InitiateAuth", {{"AuthFlow", "USER_PASSWORD_AUTH"},
                                {"AuthParameters", Json::Object({{"USERNAME", email}, {"PASSWORD", password}})}});
  }
  Json Refresh(const std::string& token) {
    return Ask("InitiateAuth",
               {{"AuthFlow", "REFRESH_TOKEN_AUTH"}, {"AuthParameters", Json::Object({{"REFRESH_TOKEN", token}})}});
  }
  std::string Code(const std::string& email) { return server.Command("code " + email); }
};

Json Claims(std::string_view token) {
  // A token has three parts with dots between them, and the middle one holds the claims. In
  // "aa.bbb.c", from is 3 and the last dot is at 6, so 3 characters are cut out. The signature is
  // not looked at.
  std::size_t from = token.find('.') + 1;
  return Json::Parse(base::FromBase64(token.substr(from, token.rfind('.') - from)).value()).value();
}

}  // namespace

TEST_CASE("an account: sign up, code, sign in, refresh") {
  Pool pool;
  auto signUp = [&](const char* email, const char* password) {
    return pool.Refusal("SignUp", {{"Username", email}, {"Password", password}});
  };
  CHECK(signUp("ann@example.org", "short1!") == "InvalidPasswordException");
  // Long enough, with a digit and a sign, but without a capital letter.
  CHECK(signUp("ann@example.org", "longbutlower1!") == "InvalidPasswordException");
  CHECK(signUp("ann.example.org", "Passw0rd!") == "InvalidParameterException");
  CHECK(signUp("ann@example.org", "Passw0rd!") == "");
  CHECK(signUp("Ann@Example.org", "Passw0rd!") == "UsernameExistsException");
  CHECK(pool.SignIn("ann@example.org", "Passw0rd!")["message"].Text() == "User is not confirmed.");
  // This code is read before a new one is asked for. Afterwards it no longer confirms the account;
  // the newer one does.
  std::string first = pool.Code("ann@example.org");
  pool.Wait(30'000);
  pool.Ask("ResendConfirmationCode", {{"Username", "ann@example.org"}});
  auto confirm = [&](const std::string& code) {
    return pool.Refusal("ConfirmSignUp", {{"Username", "ann@example.org"}, {"ConfirmationCode", code}});
  };
  CHECK(confirm(first) == "CodeMismatchException");
  CHECK(confirm(pool.Code("ann@example.org")) == "");
  // Bob has no account, and the answer leaves open whether the name or the password is wrong.
  CHECK(pool.SignIn("bob@example.org", "Passw0rd!")["message"].Text() == "Incorrect username or password.");

  Json tokens = pool.SignIn("ann@example.org", "Passw0rd!")["AuthenticationResult"];
  CHECK(Claims(tokens["IdToken"].Text())["email"].Text() == "ann@example.org");
  std::string refreshToken(tokens["RefreshToken"].Text());
  Json refreshed = pool.Refresh(refreshToken)["AuthenticationResult"];
  CHECK(refreshed["IdToken"].IsText());
  // A refresh brings no new refresh token, so a client has to keep the one from its sign-in.
  CHECK_FALSE(refreshed["RefreshToken"].Exists());
  CHECK(pool.Refresh("made up")["message"].Text() == "Invalid Refresh Token");

  // A new password ends all sessions.
  pool.Ask("ForgotPassword", {{"Username", "ann@example.org"}});
  CHECK(pool.Refusal("ConfirmForgotPassword", {{"Username", "ann@example.org"},
                                               {"Password", "An0ther!"},
                                               {"ConfirmationCode", pool.Code("ann@example.org")}}) == "");
  CHECK(pool.Refresh(refreshToken)["__type"].Text() == "NotAuthorizedException");
  // Four tries with the old password are refused as wrong; the next is turned down for the number
  // of tries, though its password is right. After the wait the same sign-in succeeds.
  for (int i = 0; i < 4; ++i)
    CHECK(pool.SignIn("ann@example.org", "Passw0rd!")["__type"].Text() == "NotAuthorizedException");
  CHECK(pool.SignIn("ann@example.org", "An0ther!")["__type"].Text() == "LimitExceededException");
  pool.Wait(60'000);
  CHECK(pool.SignIn("ann@example.org", "An0ther!")["AuthenticationResult"].IsObject());
  CHECK_FALSE(pool.logged.Has("Passw0rd"));
}

TEST_CASE("only a valid identity token opens a connection") {
  Pool pool;
  TestClient& ann = pool.SignUp("ann@example.org");
  std::string good = ann.idToken;
  Json tokens = pool.SignIn("ann@example.org", "Passw0rd!")["AuthenticationResult"];
  // User, expiry and use are filled in properly; what is wrong is the key, so it takes a check of
  // the signature to refuse this token.
  std::string forged = server::Tokens("my own key").Write({.sub = ann.userId, .exp = 9'999'999'999, .token_use = "id"});
  // Each is wrong in its own way: nothing at all, three parts without content, an access token in
  // place of an identity token, a foreign key, a signature cut short by two characters, and a
  // token without its first part.
  for (const std::string& bad : {std::string(), std::string("a.b.c"), std::string(tokens["AccessToken"].Text()), forged,
                                 good.substr(0, good.size() - 2), good.substr(good.find('.'))}) {
    ann.idToken = bad;
    CHECK(pool.Connect(ann) == 401);
  }
  ann.idToken = good;
  CHECK(pool.Connect(ann) == 101);
  // The token that just gave 101 has run out after this wait.
  pool.Wait(3'600'000);
  CHECK(pool.Connect(ann) == 401);
  CHECK(pool.server.Open(99, "/?probe=1&device=test") == 403);
}

TEST_CASE("a guest plays at once, and becomes a full player") {
  Pool pool;
  std::string address = "guest-0123456789abcdef0123456789abcdef@guest.quenvale.example";
  TestClient& guest = pool.SignUp(address);
  pool.Connect(guest);
  pool.Say(guest, R"({"action":"getProfile"})");
  Json profile = pool.Hear(guest, "profileResult");
  CHECK_FALSE(profile["hasProfile"].Bool());
  CHECK(profile["termsVersion"].Int(-1) == 0);
  pool.Say(guest, R"({"action":"guestSetup","idToken":"","language":"fr"})");
  CHECK_FALSE(pool.Hear(guest, "guestSetupResult")["success"].Bool());
  std::string token = "\"idToken\":\"" + guest.idToken + "\"";
  pool.Say(guest, "{\"action\":\"guestSetup\"," + token + "}");
  std::string name(pool.Hear(guest, "guestSetupResult")["username"].Text());
  CHECK(name.starts_with("Guest"));
  pool.Say(guest, R"({"action":"getProfile"})");
  profile = pool.Hear(guest, "profileResult");
  CHECK(profile["hasProfile"].Bool());
  CHECK(profile["isGuest"].Bool());
  CHECK(profile["ridozId"].Text() == "classic");
  CHECK(profile["voiceLoadout"].IsObject());
  pool.Say(guest, R"({"action":"getInventory"})");
  Json inventory = pool.Hear(guest, "inventoryResult");
  CHECK(inventory["unlockedPawns"].Size() == 5);
  CHECK(inventory["unlockedItems"].IsArray());
  CHECK(inventory["defaultBorderId"].Text() == "border_simple");
  pool.Say(guest, R"({"action":"markOnboardingSeen"})");
  Json marked = pool.Hear(guest, "onboardingMarked");
  CHECK(marked["starterGold"].Int() == 0);
  CHECK(marked["starterGoldOffer"].Int() == 500);

  // The new address waits until its code has come back.
  std::string upgrade = R"({"action":"upgradeGuestAccount","username":"Ann",)";
  // upgrade is a message cut off after a comma; each use adds an identity token and the closing
  // brace.
  pool.Say(guest, upgrade + token + "}");
  CHECK(pool.Hear(guest, "guestUpgradeResult")["error"].Text() == "email_not_verified");
  std::string access(pool.SignIn(address, "Passw0rd!")["AuthenticationResult"]["AccessToken"].Text());
  Json attributes = Json::Array({Json::Object({{"Name", "email"}, {"Value", "ann@example.org"}})});
  pool.Ask("UpdateUserAttributes", {{"AccessToken", access}, {"UserAttributes", attributes}});
  CHECK(pool.SignIn("ann@example.org", "Passw0rd!")["__type"].Text() == "NotAuthorizedException");
  CHECK(pool.Refusal("VerifyUserAttribute",
                     {{"AccessToken", access}, {"AttributeName", "email"}, {"Code", pool.Code("ann@example.org")}}) ==
        "");
  // Once verified, the new address replaces the old one, which can't sign in any more.
  CHECK(pool.SignIn(address, "Passw0rd!")["__type"].Text() == "NotAuthorizedException");
  // The guest's identity token dates from before the change, so a refresh fetches one that carries
  // the verified address.
  std::string fresh(pool.Refresh(guest.refreshToken)["AuthenticationResult"]["IdToken"].Text());
  pool.Say(guest, upgrade + "\"idToken\":\"" + fresh + "\"}");
  Json upgraded = pool.Hear(guest, "guestUpgradeResult");
  CHECK(upgraded["success"].Bool());
  CHECK(upgraded["username"].Text() == "Ann");
  // The 500 offered to the guest is paid with the upgrade; marking the onboarding again adds
  // nothing.
  CHECK(upgraded["starterGold"].Int() == 500);
  pool.Say(guest, R"({"action":"markOnboardingSeen"})");
  CHECK(pool.Hear(guest, "onboardingMarked")["starterGold"].Int() == 0);  // once
}

TEST_CASE("names are unique in any letter case; terms want an age") {
  Clients clients;
  TestClient &ann = clients.Enter("Ann"), &bob = clients.Enter("Bob");
  auto rename = [&](const char* name) {
    clients.Say(bob, R"({"action":"setUsername","username":")" + std::string(name) + "\"}");
    return std::string(clients.Hear(bob, "usernameResult")["error"].Text());
  };
  CHECK(rename("ANN").find("pris") != std::string::npos);
  CHECK(rename("a") != "");
  // Bob may change the letter case of his own name, since nobody but himself holds it.
  CHECK(rename("BOB") == "");
  // The change to Carl frees the old name, which Ann then finds available.
  CHECK(rename("Carl") == "");
  clients.Say(ann, R"({"action":"checkUsername","username":"bob"})");
  CHECK(clients.Hear(ann, "checkUsernameResult")["available"].Bool());

  auto accept = [&](const char* age) {
    clients.Say(ann, R"({"action":"acceptTerms","version":1,"ageBracket":")" + std::string(age) + "\"}");
    return clients.Hear(ann, "termsResult")["success"].Bool();
  };
  CHECK_FALSE(accept(""));
  CHECK_FALSE(accept("12"));
  CHECK(accept("13-14"));
  // The same call was refused at first; it passes now that an age bracket has been accepted.
  CHECK(accept(""));
}
