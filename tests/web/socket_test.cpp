/*
 * Runs web::Socket clients against a SocketServer in the same process and checks delivery, size
 * limits, readers that fall behind, and the ways in which a connection ends or never opens. Echo
 * is the server's side: by the target it admits a client, refuses it or leaves it waiting, and it
 * sends back what it receives. Client pairs a socket with a shared inbox, which the network thread
 * fills and the test empties. Since events come from other threads, the tests wait for a state
 * instead of expecting it at once.
 */
#include "web/socket.h"

#include <doctest/doctest.h>

#include <boost/asio.hpp>
#include <boost/beast/websocket.hpp>
#include <mutex>

#include "wait.h"
#include "web/inbox.h"
#include "web/server/socket_server.h"

namespace {

using web::MessageKind;
using web::SocketServer;

// Lets everybody in whose address doesn't say otherwise, and says back what it hears.
struct Echo : SocketServer::Listener {
  std::mutex lock;
  std::string log;
  std::atomic<SocketServer::Id> last = 0;
  SocketServer server{*this};  // last: its thread uses the others

  // The id is stored before Admit, so once a client is open its id can be found in last. "/wait"
  // is neither admitted nor refused, which keeps the connection pending until a test decides.
  void Knocked(SocketServer::Id id, const std::string& target, const std::string&) override {
    Log("knock " + target);
    last = id;
    if (target == "/refused?token=secret") server.Refuse(id, 401);
    else if (target != "/wait") server.Admit(id);
  }
  void Received(SocketServer::Id id, std::string message, MessageKind kind) override {
    server.Send(id, std::move(message), kind, 3);
  }
  void Left(SocketServer::Id) override { Log("left"); }

  void Log(const std::string& line) {
    std::scoped_lock guard(lock);
    log += line + "\n";
  }
  bool Has(const std::string& line) {
    std::scoped_lock guard(lock);
    return log.find(line) != std::string::npos;
  }
  std::string Url(const std::string& target) { return "ws://127.0.0.1:" + std::to_string(server.Port()) + target; }
};

// Notes each fragment, on the network thread.
struct Fragments : web::SocketInbox {
  std::vector<std::size_t> sizes;
  std::vector<bool> ends;
  void Received(std::string_view fragment, MessageKind kind, bool isLast) override {
    // Noted before the base class gets the fragment: once a message can be taken, its sizes and
    // ends are already there for the test to read.
    sizes.push_back(fragment.size());
    ends.push_back(isLast);
    SocketInbox::Received(fragment, kind, isLast);
  }
};

struct Client {
  // Declared before the socket, whose constructor needs it. It is shared, so a test can hold on to
  // it and read the end after the client is gone.
  std::shared_ptr<Fragments> inbox = std::make_shared<Fragments>();
  web::Socket socket;
  std::vector<web::SocketInbox::Message> messages;

  explicit Client(std::string url) : socket(std::move(url), inbox) {}
  bool Opens() {
    return Wait([&] { return socket.IsOpen(); });
  }
  // Take empties the inbox, so the messages are gathered here over several rounds.
  bool Hears(std::size_t count) {
    return Wait([&] {
      for (auto& message : inbox->Take()) messages.push_back(std::move(message));
      return messages.size() >= count;
    });
  }
  // If no end comes in time, the error says so, and checks that expect an empty error fail.
  web::SocketEnd End() {
    Wait([&] { return inbox->End().has_value(); });
    return inbox->End().value_or(web::SocketEnd{.error = "still there"});
  }
};

}  // namespace

TEST_CASE("messages arrive whole and in order, however they were split") {
  Echo echo;
  Client client(echo.Url("/?token=a%2Bb"));
  REQUIRE(client.Opens());
  CHECK(echo.Has("knock /?token=a%2Bb"));

  std::string large(20'000, 'x');
  std::atomic<int> sent = 0;
  // A success adds 1, so sent reaches 3 only if all three went out. The empty string must arrive
  // as a message of its own.
  for (std::string text : {std::string("é"), large, std::string()})
    client.socket.Send(text, [&](const std::string& error) { sent += error.empty(); });
  // The length is given because the zero byte would end a C string; 0xff never occurs in UTF-8, so
  // these bytes can't go as text.
  client.socket.Send(std::string("\xff\0", 2), {}, MessageKind::Binary);
  REQUIRE(client.Hears(4));
  CHECK(sent == 3);
  CHECK(client.messages[0].bytes == "é");
  CHECK(client.messages[1].bytes == large);
  CHECK(client.messages[2].bytes.empty());
  CHECK(client.messages[3].bytes == std::string("\xff\0", 2));
  CHECK(client.messages[3].kind == MessageKind::Binary);
  // 20000 bytes need at least three fragments of up to 8192, yet just one fragment per message is
  // marked as the last.
  CHECK(std::ranges::max(client.inbox->sizes) <= 8192);
  CHECK(std::ranges::count(client.inbox->ends, true) == 4);
}

TEST_CASE("a message beyond the limit ends the connection") {
  Echo echo;
  Client client(echo.Url("/"));
  REQUIRE(client.Opens());
  echo.server.Send(echo.last, std::string(web::MaxMessageBytes + 1, 'x'), MessageKind::Binary);
  CHECK_FALSE(client.End().error.empty());
  // Nothing of the oversized message may reach the reader, not even its beginning.
  CHECK(client.inbox->Take().empty());

  Client visitor(echo.Url("/"));
  REQUIRE(visitor.Opens());
  visitor.socket.Send(std::string(web::Listen().longestMessage + 1, 'x'));
  // 1009 is the WebSocket code for a message that is too big.
  CHECK(visitor.End().code == 1009);
}

TEST_CASE("who isn't listened to can't fill the server, nor who doesn't listen") {
  struct Hall : SocketServer::Listener {
    std::atomic<int> heard = 0;
    std::atomic<SocketServer::Id> last = 0;
    std::atomic<bool> hasLeft = false;
    // The server may hand over three messages before it has to wait for a call of Heard.
    SocketServer server{*this, {.mostUnheard = 3}};
    void Knocked(SocketServer::Id id, const std::string&, const std::string&) override { server.Admit(last = id); }
    void Received(SocketServer::Id, std::string, MessageKind) override { ++heard; }
    void Left(SocketServer::Id) override { hasLeft = true; }
  } hall;
  boost::asio::io_context io;
  // A bare stream reads only when told to, so after the handshake this visitor takes nothing that
  // the server sends.
  boost::beast::websocket::stream<boost::asio::ip::tcp::socket> visitor(io);
  visitor.next_layer().connect(
      {boost::asio::ip::address_v4::loopback(), static_cast<unsigned short>(hall.server.Port())});
  visitor.handshake("127.0.0.1", "/");
  for (int i = 0; i < 6; ++i) visitor.write(boost::asio::buffer("hello", 5));
  CHECK(Wait([&] { return hall.heard == 3; }));
  // A fourth message would need a moment to show up, so the count is looked at again after a
  // pause.
  std::this_thread::sleep_for(std::chrono::milliseconds(50));
  CHECK(hall.heard == 3);
  // One call of Heard frees one place, so one of the three messages still waiting follows.
  hall.server.Heard(hall.last);
  CHECK(Wait([&] { return hall.heard == 4; }));

  // Offers up to 30 MiB to a visitor that doesn't read; the server has to drop the connection
  // instead of storing it all.
  for (int i = 0; i < 30 && !hall.hasLeft; ++i) hall.server.Send(hall.last, std::string(1 << 20, 'x'));
  CHECK(Wait([&] { return hall.hasLeft.load(); }));
}

TEST_CASE("both sides can say goodbye or vanish") {
  // Doctest runs the case anew for each subcase, so each starts with a fresh server.
  Echo echo;
  SUBCASE("the client closes, after what it sent") {
    Client client(echo.Url("/"));
    REQUIRE(client.Opens());
    client.socket.Send("last words");
    client.socket.Close();
    // For the caller the socket is closed at once, without waiting for the other side to agree.
    CHECK_FALSE(client.socket.IsOpen());
    CHECK(client.End().error.empty());
    CHECK(Wait([&] { return echo.Has("left"); }));
  }
  SUBCASE("the client is gone right after closing") {
    auto client = std::make_unique<Client>(echo.Url("/"));
    REQUIRE(client->Opens());
    // Keeps the inbox for the test, since the closing is finished only after the client has been
    // destroyed.
    auto inbox = client->inbox;
    client->socket.Close();
    client.reset();
    CHECK(Wait([&] { return inbox->End().has_value(); }));
    CHECK(inbox->End()->code == 1000);
  }
  SUBCASE("the server closes") {
    Client client(echo.Url("/"));
    REQUIRE(client.Opens());
    echo.server.Close(echo.last, 4001, "enough");
    web::SocketEnd end = client.End();
    // 4001 is from the range left to applications and must come through unchanged.
    CHECK(end.code == 4001);
    CHECK(end.error.empty());
    CHECK_FALSE(client.socket.IsOpen());
  }
  SUBCASE("the server speaks and closes before the client is in") {
    Client client(echo.Url("/wait"));
    REQUIRE(Wait([&] { return echo.Has("knock"); }));
    // Message and closing are both asked for before Admit, so the server has to keep them, in this
    // order, until the client is in.
    echo.server.Send(echo.last, "sorry");
    echo.server.Close(echo.last);
    echo.server.Admit(echo.last);
    CHECK(client.Hears(1));
    CHECK(client.End().code == 1000);
  }
  SUBCASE("the server vanishes") {
    Client client(echo.Url("/"));
    REQUIRE(client.Opens());
    echo.server.BreakOff(echo.last);
    CHECK_FALSE(client.End().error.empty());
    std::atomic<bool> hasFailed = false;
    // Sending on a dead connection must report the failure to the handler, not drop the message in
    // silence.
    client.socket.Send("x", [&](const std::string& error) { hasFailed = !error.empty(); });
    CHECK(Wait([&] { return hasFailed.load(); }));
  }
  SUBCASE("the client aborts") {
    Client client(echo.Url("/"));
    REQUIRE(client.Opens());
    client.socket.Abort();
    // An end that the client itself asked for isn't an error.
    CHECK(client.End().error.empty());
    CHECK(Wait([&] { return echo.Has("left"); }));
  }
}

TEST_CASE("a connection that never opens ends with a reason that holds no token") {
  Echo echo;
  struct Case {
    std::string url, error;
  };
  // Nothing is expected to listen on port 1. The whole text is compared, which also shows that the
  // token isn't in it.
  for (const Case& c : {Case{echo.Url("/refused?token=secret"), "refused by the server (401)"},
                        Case{"ws://127.0.0.1:1/?token=secret", "Connection refused"},
                        Case{"ws://example.com/?token=secret", "unencrypted connections go to this machine only"}}) {
    Client client(c.url);
    CHECK(client.End().error == c.error);
    CHECK_FALSE(client.socket.IsOpen());
  }
}

TEST_CASE("connecting can be given up, and several clients talk at once") {
  Echo echo;
  Client waiting(echo.Url("/wait"));
  REQUIRE(Wait([&] { return echo.Has("knock /wait"); }));
  std::vector<std::unique_ptr<Client>> clients;
  for (int i = 0; i < 20; ++i) clients.push_back(std::make_unique<Client>(echo.Url("/")));
  for (auto& client : clients) REQUIRE(client->Opens());
  for (auto& client : clients) client->socket.Send("hello");
  for (auto& client : clients) CHECK(client->Hears(1));
  // The unanswered knock is still pending after twenty others have come in and talked.
  CHECK_FALSE(waiting.inbox->End());
  waiting.socket.Abort();
  CHECK(waiting.End().error.empty());
}
