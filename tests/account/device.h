#pragma once
// The account service on a device of its own, with the stand-in pool at the other end. Answers come at once.

#include <doctest/doctest.h>

#include "account/account_setup.h"
#include "account/cognito_auth_service.h"
#include "base/clock.h"
#include "base/log.h"
#include "base/secrets.h"
#include "base/text.h"
#include "server/server.h"

using Auth = account::CognitoAuthService;

struct Device {
  static constexpr const char *email = "ann@example.org", *password = R"(Pa"ss\w0rd)";

  base::LogCapture logged;
  base::FakeClock clock{1'900'000'000'000};
  server::Server server{{.isDev = true, .passwordRounds = 1}};
  base::Storage settings{""};
  base::Secrets secrets{base::Secrets::Place::Nowhere, ""};

  std::vector<web::HttpRequest> asked;
  std::string losesAnswerTo;                      // once; the pool has done it all the same
  std::optional<web::HttpAnswer> answersWith;     // instead of the pool
  std::optional<engine::TaskSource<web::HttpAnswer>> heldBack;  // while there is one, answers wait in `late`
  web::HttpAnswer late;

  Device() { Restart(); }
  ~Device() { Auth::Stop(); }

  void Restart() {
    asked.clear();
    Auth::Start({{.Region = "eu-west-3", .ClientId = "game", .GuestEmailDomain = "guest.quenvale.example"},
                 settings,
                 secrets,
                 std::bind_front(&Device::Carry, this)});
  }

  engine::Task<web::HttpAnswer> Carry(web::HttpRequest request) {
    using Answer = engine::Task<web::HttpAnswer>;
    asked.push_back(request);
    if (answersWith) return Answer::Of(*answersWith);
    auto answer = server.AskPool(request.headers[1].second, *request.body);
    late = {.status = answer.status, .body = answer.body};
    if (heldBack) return heldBack->GetTask();
    if (OperationOf(request) != losesAnswerTo) return Answer::Of(late);
    losesAnswerTo.clear();
    return Answer::Of({.error = "Timeout was reached"});
  }

  static std::string OperationOf(const web::HttpRequest& request) {
    return std::string(base::Split(request.headers[1].second, ".")[1]);
  }
  std::string Asked() { return base::Join(std::exchange(asked, {}), " ", &OperationOf); }
  std::string Code() { return server.Command(std::string("code ") + email); }
  std::string Secret(const std::string& key) { return secrets.Get(key).value_or(""); }

  // Frames go by until there is a result; time passes only once somebody has been asked.
  double waited = 0;
  bool AutoLogin() {
    auto signedIn = Auth::TryAutoLoginAsync();
    for (waited = 0; !signedIn.IsOver(); waited += asked.empty() ? 0 : 0.01)
      engine::RunMainThreadCalls(asked.empty() ? 0 : 0.01);
    return signedIn.Result();
  }

  void SignUpAndIn() {
    REQUIRE(Went(Auth::SignUpAsync(email, password)) == "well");
    REQUIRE(Went(Auth::ConfirmSignUpAsync(email, Code())) == "well");
    REQUIRE(Went(Auth::SignInAsync(email, password)) == "well");
    asked.clear();
  }
  std::string BecomeGuest() {
    REQUIRE(Went(Auth::SignInOrCreateGuestAsync()) == "well");
    asked.clear();
    return Auth::UserId();
  }

  static std::string Went(const account::Attempt& attempt) {
    account::Failure error = attempt.Result();
    return !error ? "well" : error->type.empty() ? error->text : error->type;
  }
};
