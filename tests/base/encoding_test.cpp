#include "base/encoding.h"

#include <doctest/doctest.h>

TEST_CASE("Base64 of both kinds") {
  struct Case {
    std::string_view bytes, text, urlText;
  };
  for (auto [bytes, text, urlText] : {Case{"", "", ""},
                                      {"f", "Zg==", "Zg"},
                                      {"fo", "Zm8=", "Zm8"},
                                      {"foo", "Zm9v", "Zm9v"},
                                      {{"\xFB\xFF\0\xFE", 4}, "+/8A/g==", "-_8A_g"}}) {
    CHECK(base::Base64(bytes) == text);
    CHECK(base::Base64Url(bytes) == urlText);
    CHECK(base::FromBase64(text) == bytes);
    CHECK(base::FromBase64(urlText) == bytes);
  }
  for (std::string_view text : {"Z", "Zg=", "Zm9v=", "Zm 9", "====", "Z=9v"})
    CHECK_MESSAGE(!base::FromBase64(text), text);
}

TEST_CASE("text in addresses") {
  CHECK(base::PercentEncode("a.b~c-d_e f+é/?&=") == "a.b~c-d_e%20f%2B%C3%A9%2F%3F%26%3D");
  CHECK(base::PercentDecode("a.b~c-d_e%20f%2B%c3%A9%2F%3F%26%3D") == "a.b~c-d_e f+é/?&=");
  CHECK(base::PercentDecode("100%, 5%x1, %-1, %4") == "100%, 5%x1, %-1, %4");
}

TEST_CASE("gzip: there and back, broken, too large") {
  std::string text;
  for (int i = 0; i < 50000; ++i) text += std::to_string(i * 31);
  std::string data = base::Gzip(text);
  CHECK(data.size() < text.size());
  CHECK(base::Gunzip(data) == text);
  CHECK(base::Gunzip(data, text.size()) == text);
  CHECK_FALSE(base::Gunzip(data, text.size() - 1));
  CHECK_FALSE(base::Gunzip(data.substr(0, data.size() - 1)));
  CHECK_FALSE(base::Gunzip("no gzip at all"));
  CHECK_FALSE(base::Gunzip(""));
  CHECK(base::Gunzip(base::Gzip("")) == "");
  data[data.size() / 2] ^= 1;
  CHECK_FALSE(base::Gunzip(data));
  CHECK_FALSE(base::Gunzip(base::Gzip(std::string(10'000'000, 'x')), 1'000'000));
}
