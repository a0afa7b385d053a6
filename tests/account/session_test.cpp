#include "account/device.h"
#include "account/jwt.h"
#include "base/encoding.h"

TEST_CASE_FIXTURE(Device, "a new account needs its code, then signs in; nothing secret is logged or in the settings") {
  CHECK(!Auth::DeviceKnowsAnAccount());
  CHECK(Went(Auth::SignUpAsync(email, password)) == "well");
  CHECK(asked[0].url == "https://cognito-idp.eu-west-3.amazonaws.com/");
  CHECK(asked[0].headers[0].second == "application/x-amz-json-1.1");
  CHECK(asked[0].seconds == 15);
  CHECK(asked[0].body == R"({"ClientId":"game","Username":"ann@example.org","Password":"Pa\"ss\\w0rd",)"
                         R"("UserAttributes":[{"Name":"email","Value":"ann@example.org"}]})");
  CHECK(Went(Auth::SignInAsync(email, password)) == "UserNotConfirmedException");
  CHECK(Went(Auth::ConfirmSignUpAsync(email, "no")) == "CodeMismatchException");
  CHECK(Went(Auth::ResendConfirmationCodeAsync(email)) == "well");
  CHECK(Went(Auth::ConfirmSignUpAsync(email, Code())) == "well");
  CHECK(!Auth::IsAuthenticated());

  CHECK(Went(Auth::SignInAsync(email, password)) == "well");
  CHECK(Auth::Email() == email);
  CHECK(Auth::UserId().size() == 32);
  CHECK(!Auth::IsGuestSession());
  CHECK(Secret("quenvale_cognito_id_token") == Auth::IdToken());
  CHECK(Secret("quenvale_cognito_access_token") == Auth::AccessToken());
  CHECK(Secret("quenvale_cognito_refresh_token") == Auth::RefreshToken());
  CHECK(!settings.Has("quenvale_cognito_refresh_token"));
  CHECK(!logged.Has("w0rd"));
  CHECK(!logged.Has(Auth::RefreshToken()));
}

TEST_CASE_FIXTURE(Device, "a restart asks nobody while the token has more than a minute left, and refreshes after") {
  SignUpAndIn();
  Auth::SetUsername("Ann");
  std::string userId = Auth::UserId(), idToken = Auth::IdToken(), refreshToken = Auth::RefreshToken();
  clock.Advance(3600 - 61);
  Restart();
  CHECK(!Auth::IsAuthenticated());
  CHECK(AutoLogin());
  CHECK(Asked() == "");
  CHECK(Auth::UserId() == userId);
  CHECK(Auth::Username() == "Ann");

  clock.Advance(1);
  Restart();
  CHECK(AutoLogin());
  CHECK(Asked() == "InitiateAuth");
  CHECK(Auth::IdToken() != idToken);
  CHECK(Secret("quenvale_cognito_refresh_token") == refreshToken);
}

TEST_CASE_FIXTURE(Device, "a refresh that fails is tried three times, and the stale session stays") {
  SignUpAndIn();
  clock.Advance(3600);
  Restart();
  answersWith = {.error = "No network"};
  CHECK(!AutoLogin());
  CHECK(asked.size() == 3);
  CHECK(waited == doctest::Approx(4.5).epsilon(0.02));
  CHECK(Auth::IsAuthenticated());
  CHECK(Auth::Email() == email);
  CHECK(logged.Has("[Auth] Auto-login: echec transitoire (3/3) : No network"));
}

TEST_CASE_FIXTURE(Device, "a refresh that is rejected signs out at once") {
  SignUpAndIn();
  SUBCASE("after a new password") {
    CHECK(Went(Auth::ForgotPasswordAsync(email)) == "well");
    CHECK(Went(Auth::ConfirmForgotPasswordAsync(email, Code(), "An0ther!one")) == "well");
  }
  SUBCASE("whatever the message beside the type") {
    answersWith = {.status = 400, .body = R"({"__type":"notAUTHORIZED","message":"Revoked"})"};
  }
  clock.Advance(3600);
  Restart();
  CHECK(!AutoLogin());
  CHECK(asked.size() == 1);
  CHECK(!Auth::IsAuthenticated());
  CHECK(!Auth::DeviceKnowsAnAccount());
  CHECK(Went(Auth::RefreshSessionAsync()) == "No refresh token");
}

TEST_CASE_FIXTURE(Device, "a session that the pool renews no more has ended, though its token is still good") {
  SignUpAndIn();
  answersWith = {.status = 400, .body = R"({"__type":"TooManyRequestsException","message":"Rate exceeded"})"};
  Auth::RefreshSessionAsync();
  CHECK(!Auth::HasSessionEnded());
  answersWith = {.status = 400, .body = R"({"__type":"NotAuthorizedException","message":"Revoked"})"};
  Auth::RefreshSessionAsync();
  CHECK(Auth::HasSessionEnded());
  CHECK(!AutoLogin());
  CHECK(!Auth::IsAuthenticated());
}

TEST_CASE_FIXTURE(Device, "every answer without tokens is a failure, be it without a word") {
  struct {
    web::HttpAnswer answer;
    std::string text;
    bool isOutage;
  } cases[] = {
      {{400, R"({"__type":"X","message":"No."})"}, "No.", false},
      {{400, R"({"__type":"X","message":""})"}, R"({"__type":"X","message":""})", false},
      {{400, ""}, "", true},
      {{500, "<html>"}, "<html>", true},
      {{0, "", "Timeout"}, "Timeout", true},
      {{200, R"({"ChallengeName":"SMS_MFA"})"}, "Parse error: no AuthenticationResult", true},
  };
  for (const auto& [answer, text, isOutage] : cases) {
    answersWith = answer;
    account::Failure error = Auth::SignInAsync(email, password).Result();
    REQUIRE(error);
    CHECK(error->text == text);
    CHECK(error->isOutage == isOutage);
    CHECK(!Auth::IsAuthenticated());
  }
}

TEST_CASE_FIXTURE(Device, "an answer that comes late signs nobody in") {
  SignUpAndIn();
  heldBack.emplace();
  account::Attempt refresh = Auth::RefreshSessionAsync();
  Auth::SignOut();
  SUBCASE("after signing out") {}
  SUBCASE("in the next run") { Restart(); }
  heldBack->Complete(late);
  CHECK(refresh.IsOver());
  CHECK(!Auth::IsAuthenticated());
  CHECK(Secret("quenvale_cognito_id_token") == "");
}

TEST_CASE("what can't be read as a token has expired") {
  CHECK(!account::IsTokenExpired("a." + base::Base64Url(R"({"exp":99999999999,"email":"???>>>"})")));
  for (std::string token : {"", "nodots", "a.bcdef.g", "a.!!!!.c", "a.bm8.c"}) CHECK(account::IsTokenExpired(token));
}
