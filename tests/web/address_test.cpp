/*
 * Checks which addresses web::ReadAddress accepts and how it splits them. The scheme argument
 * picks the family, "http" for http and https or "ws" for ws and wss, and an empty error means
 * accepted.
 */
#include "web/address.h"

#include <doctest/doctest.h>

TEST_CASE("unencrypted connections go to this machine, with a developer's setting to the local network") {
  struct Case {
    const char* url;
    const char* scheme;
    bool normally, inLocalNetwork;
  };
  for (Case c : {Case{"https://example.com/a", "http", true, true},
                 {"http://example.com/a", "http", false, false},
                 {"http://localhost:80/", "http", true, true},
                 {"http://127.0.0.1:8080", "http", true, true},
                 {"http://[::1]:8080/", "http", true, true},
                 {"http://192.168.0.7/", "http", false, true},
                 {"http://10.1.2.3/", "http", false, true},
                 {"http://172.32.0.1/", "http", false, false},
                 {"http://127.0.0.1.example.com/", "http", false, false},
                 {"http://localhost@example.com/", "http", false, false},
                 {"http://8.8.8.8/", "http", false, false},
                 {"file:///etc/passwd", "http", false, false},
                 {"wss://game.example.com", "ws", true, true},
                 {"ws://game.example.com", "ws", false, false},
                 {"https://example.com/", "ws", false, false},
                 {"", "http", false, false},
                 {"nonsense", "ws", false, false}}) {
    CAPTURE(c.url);
    CHECK(web::ReadAddress(c.url, c.scheme, {}).error.empty() == c.normally);
    CHECK(web::ReadAddress(c.url, c.scheme, {.localNetwork = true}).error.empty() == c.inLocalNetwork);
  }
}

TEST_CASE("an address is taken apart as it stands") {
  web::Address address = web::ReadAddress("wss://game.example.com?token=a%2Bb&device=1", "ws", {});
  CHECK(address.isSecure);
  CHECK(address.host == "game.example.com");
  // The address names no port, so the default of wss applies.
  CHECK(address.port == "443");
  // A missing path becomes "/", and %2B stays encoded, since a bare + could be read as a space.
  CHECK(address.target == "/?token=a%2Bb&device=1");
}
