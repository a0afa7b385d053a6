/*
 * Sends operations to the user pool and turns its answers into an Answer or a Failure. Requests go
 * through PostCognito, which hands them to the courier; Ask drops the response, and AskAbout and
 * SignUp add the fields that name the player. ErrorIn tells a refusal from an outage, which
 * matters to callers before they drop a password.
 */
#include "account/pool_client.h"

#include "base/log.h"
#include "net/servers.h"

namespace account {
namespace {

using base::Json;

AuthError ErrorIn(const web::HttpAnswer& answer, const std::string& text) {
  Json record = Json::Parse(text).value_or(Json());
  std::string message(record["message"].Text()), type(record["__type"].Text());
  // A 400 with a __type is a refusal; a 503, or text with neither field, is an outage. Text with
  // no message is passed on whole.
  bool isOutage = answer.status >= 500 || (message.empty() && type.empty());
  return {message.empty() ? text : message, type, isOutage};
}

}  // namespace

engine::Task<web::HttpAnswer> AskServers(web::HttpRequest request) {
  engine::TaskSource<web::HttpAnswer> answer;
  // The callback holds its own copy of the source, as this function returns before the answer
  // comes.
  net::Servers::Current().Ask(std::move(request), [answer](const web::HttpAnswer& came) { answer.Complete(came); });
  return answer.GetTask();
}

engine::Task<PoolClient::Answer> PoolClient::PostCognito(std::string operation, std::string payload) {
  std::string target = "AWSCognitoIdentityProviderService." + operation;
  web::HttpRequest request{.url = _settings.Endpoint(),
                           .headers = {{"Content-Type", "application/x-amz-json-1.1"}, {"X-Amz-Target", target}},
                           .body = std::move(payload),
                           .seconds = RequestTimeoutSeconds};
  web::HttpAnswer answer = co_await _waits.For(_courier(std::move(request)));
  if (answer.IsSuccess()) co_return Answer{.response = answer.body};
  // If nothing arrived, the reason stands in for the body. The payload is not logged: it may carry
  // a password.
  const std::string& text = answer.Arrived() ? answer.body : answer.error;
  base::LogWarning("Cognito error (" + target + "): " + text);
  co_return Answer{.error = ErrorIn(answer, text)};
}

Attempt PoolClient::Ask(std::string operation, Keys keys) {
  Answer answer = co_await PostCognito(operation, Json::Object(std::move(keys)).Write());
  co_return answer.error;
}

Attempt PoolClient::AskAbout(std::string operation, std::string email, Keys keys) {
  // These go in front: SignUp sends ClientId, Username, Password, UserAttributes.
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
