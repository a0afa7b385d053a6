/*
 * Drives an HttpClient against a real HttpServer on the loopback address and checks answers,
 * failures, refusals, redirects, shared requests and handlers that change the client while it
 * delivers. The server calls the Stage on its own thread, which notes the call and answers by its
 * path, or holds it for "/later". The answers reach a test through Poll, which it calls in a Wait
 * loop. Both threads use calls and held, so the server's side writes them under the lock.
 */
#include "web/http.h"

#include <doctest/doctest.h>

#include <mutex>

#include "wait.h"
#include "web/server/http_server.h"

namespace {

// Answers by the path; calls to "/later" wait until the test answers them.
struct Stage : web::HttpServer::Listener {
  web::HttpClient client;
  std::mutex lock;
  std::vector<web::HttpCall> calls;
  std::vector<web::HttpServer::Id> held;
  web::HttpServer server{*this};  // last: its thread uses the others

  void Called(web::HttpServer::Id id, const web::HttpCall& call) override {
    std::scoped_lock guard(lock);
    calls.push_back(call);
    if (call.target.starts_with("/later")) held.push_back(id);
    else if (call.target == "/refused") server.Answer(id, {400, R"({"message":"no"})"});
    else if (call.target == "/moved") server.Answer(id, {302, "", {{"Location", Url("/inside")}}});
    else if (call.target == "/broken") server.BreakOff(id);
    else server.Answer(id, {200, call.method + call.body});
  }

  std::string Url(const std::string& path) { return "http://127.0.0.1:" + std::to_string(server.Port()) + path; }
  std::size_t Held() {
    std::scoped_lock guard(lock);
    return held.size();
  }

  // Polls the client until the answer is there. If Wait gives up, an answer with an error takes
  // its place, so that checks for success fail instead of hanging.
  web::HttpAnswer Ask(web::HttpRequest request) {
    std::optional<web::HttpAnswer> got;
    client.Send(std::move(request), [&](const web::HttpAnswer& answer) { got = answer; });
    Wait([&] { return client.Poll(), got.has_value(); });
    return got.value_or(web::HttpAnswer{.error = "nothing came"});
  }
};

}  // namespace

TEST_CASE("an answer brings status and text, also when it is a refusal") {
  Stage stage;
  web::HttpAnswer answer = stage.Ask({stage.Url("/x"), {{"X-Amz-Target", "Sign.In"}}, "hé\"llo"});
  CHECK(answer.IsSuccess());
  // The body makes the request a POST, and the server returns method and body joined together.
  CHECK(answer.body == "POSThé\"llo");
  // Found in lower case, though it was sent as X-Amz-Target.
  CHECK(stage.calls[0].headers["x-amz-target"] == "Sign.In");

  answer = stage.Ask({stage.Url("/refused")});
  CHECK(answer.status == 400);
  CHECK(answer.body == R"({"message":"no"})");
}

TEST_CASE("what brings no answer says why, and never names the address") {
  Stage stage;
  struct Case {
    web::HttpRequest request;
    const char* error;
  };
  // The numbers in a request limit its time in seconds and the length of its answer: "/later"
  // isn't answered within 0.2, and "POST" with 100 letters makes 104 bytes where 50 are allowed. A
  // header value with a line break would turn into two headers on the wire, so it is turned down.
  for (const Case& c :
       {Case{{stage.Url("/later?token=secret"), {}, {}, 0.2}, "Timeout was reached"}, Case{{stage.Url("/broken")}, ""},
        Case{{stage.Url("/x"), {}, std::string(100, 'x'), 15, 50}, "the answer is too long"},
        Case{{"http://127.0.0.1:1/?token=secret"}, "Couldn't connect to server"},
        Case{{"http://example.com/"}, "unencrypted connections go to this machine only"},
        Case{{stage.Url("/x"), {{"A", "b\r\nC: d"}}}, "a header holds a line break"}}) {
    CAPTURE(c.request.url);
    web::HttpAnswer answer = stage.Ask(c.request);
    CHECK_FALSE(answer.Arrived());
    CHECK(answer.body.empty());
    CHECK_FALSE(answer.error.empty());
    CHECK(answer.error.find("token") == std::string::npos);
    // An empty text stands for any reason; then it is enough that there is one.
    if (*c.error) CHECK(answer.error == c.error);
  }
}

TEST_CASE("a request that can't be taken is told why") {
  Stage stage;
  // 2 << 20 is 2 MiB. This request and the next are refused before the listener hears of them, and
  // the server still serves the one after.
  CHECK(stage.Ask({stage.Url("/x"), {}, std::string(2 << 20, 'x')}).status == 413);
  CHECK(stage.Ask({stage.Url("/x"), {{"Content-Length", "-1"}}, "x"}).status == 400);
  CHECK(stage.calls.empty());
  CHECK(stage.Ask({stage.Url("/x"), {}, "x"}).IsSuccess());
  CHECK(stage.calls[0].caller == "127.0.0.1");
}

TEST_CASE("an answer can't send the client on to an unencrypted address") {
  Stage stage;
  // The redirect names this same server over plain http. Asked directly, that address would be
  // accepted, but as a redirect it isn't followed, so "/inside" is never called.
  CHECK_FALSE(stage.Ask({stage.Url("/moved")}).Arrived());
  CHECK(stage.calls.size() == 1);
}

TEST_CASE("shared requests to one address travel once; each can be cancelled by itself") {
  Stage stage;
  std::string heard;
  auto ask = [&](char name, bool isShared) {
    return stage.client.Send({.url = stage.Url("/later"), .isShared = isShared},
                             [&heard, name](const web::HttpAnswer&) { heard += name; });
  };
  // a, b and c travel as one call and d makes its own, so four requests leave two held.
  ask('a', true);
  auto second = ask('b', true);
  ask('c', true);
  ask('d', false);
  CHECK(Wait([&] { return stage.Held() == 2; }));
  stage.client.Cancel(second);
  for (auto id : stage.held) stage.server.Answer(id, {});
  CHECK(Wait([&] { return stage.client.Poll(), heard.size() == 3; }));
  // The two calls may finish in either order, so only the set of letters counts.
  std::ranges::sort(heard);
  CHECK(heard == "acd");

  ask('e', true);  // what was answered is asked anew
  CHECK(Wait([&] { return stage.Held() == 3; }));
}

TEST_CASE("a handler may cancel others, send and destroy the client") {
  Stage stage;
  auto client = std::make_unique<web::HttpClient>();
  std::string heard;
  // Captured by reference, because the first handler cancels a ticket that the next Send has yet
  // to give out.
  web::HttpClient::Ticket second = 0;
  web::HttpRequest shared{.url = stage.Url("/later"), .isShared = true};
  // Runs while the shared answer is being delivered: b must be skipped although its turn was due,
  // and the new request must not disturb the delivery.
  client->Send(shared, [&](auto&) { heard += 'a', client->Cancel(second), client->Send(shared, [](auto&) {}); });
  second = client->Send(shared, [&](auto&) { heard += 'b'; });
  // Destroys the client inside its own Poll, which must not touch it afterwards; d therefore stays
  // silent.
  client->Send(shared, [&](auto&) { heard += 'c', client.reset(); });
  client->Send(shared, [&](auto&) { heard += 'd'; });
  CHECK(Wait([&] { return stage.Held() == 1; }));
  stage.server.Answer(stage.held[0], {});
  // Looks at the pointer right after Poll, so that no further round calls Poll through an empty
  // one.
  CHECK(Wait([&] { return client->Poll(), !client; }));
  CHECK(heard == "ac");
}
