#include "account/pool_client.h"

#include "account/next_turn.h"
#include "base/log.h"

namespace account {
namespace {

using base::Json;

engine::Task<web::HttpAnswer> Exchange(std::shared_ptr<web::HttpClient> client, web::HttpRequest request) {
  auto answer = std::make_shared<std::optional<web::HttpAnswer>>();
  client->Send(std::move(request), [answer](const web::HttpAnswer& arrived) { *answer = arrived; });
  while (!*answer) {
    co_await NextTurn();
    client->Poll();
  }
  co_return **answer;
}

AuthError ErrorIn(const web::HttpAnswer& answer, const std::string& text) {
  Json record = Json::Parse(text).value_or(Json());
  std::string message(record["message"].Text()), type(record["__type"].Text());
  bool isOutage = answer.status >= 500 || (message.empty() && type.empty());
  return {message.empty() ? text : message, type, isOutage};
}

}  // namespace

Courier Https(web::Trust trust) {
  // Its thread starts with the first request: a session that is still fresh needs none.
  return [trust, client = std::shared_ptr<web::HttpClient>()](web::HttpRequest request) mutable {
    if (!client) client = std::make_shared<web::HttpClient>(trust);
    return Exchange(client, std::move(request));
  };
}

engine::Task<PoolClient::Answer> PoolClient::PostCognito(std::string operation, std::string payload) {
  std::string target = "AWSCognitoIdentityProviderService." + operation;
  web::HttpRequest request{.url = _settings.Endpoint(),
                           .headers = {{"Content-Type", "application/x-amz-json-1.1"}, {"X-Amz-Target", target}},
                           .body = std::move(payload),
                           .seconds = RequestTimeoutSeconds};
  web::HttpAnswer answer = co_await _waits.For(_courier(std::move(request)));
  if (answer.IsSuccess()) co_return Answer{.response = answer.body};
  const std::string& text = answer.Arrived() ? answer.body : answer.error;
  base::LogWarning("Cognito error (" + target + "): " + text);
  co_return Answer{.error = ErrorIn(answer, text)};
}

Attempt PoolClient::Ask(std::string operation, Keys keys) {
  Answer answer = co_await PostCognito(operation, Json::Object(std::move(keys)).Write());
  co_return answer.error;
}

Attempt PoolClient::AskAbout(std::string operation, std::string email, Keys keys) {
  keys.insert(keys.begin(), {{"ClientId", ClientId()}, {"Username", email}});
  return Ask(std::move(operation), std::move(keys));
}

Attempt PoolClient::SignUp(const std::string& email, const std::string& password) {
  return AskAbout("SignUp", email, {{"Password", password}, EmailAttribute(email)});
}

Json::Member PoolClient::EmailAttribute(const std::string& email) {
  return {"UserAttributes", Json::Array({Json::Object({{"Name", "email"}, {"Value", email}})})};
}

}  // namespace account
