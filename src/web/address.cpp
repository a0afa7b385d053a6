/*
 * Splits an address into the parts a connection needs, and decides whether it may be reached at
 * all. ReadAddress lets curl parse the text, checks the scheme, then the host, and reads the rest
 * only after both have passed. Refusals start from a fresh Address, so that no part of the
 * rejected one is left in them.
 */
#include "web/address.h"

#include <curl/curl.h>

#include <cstdio>

namespace web {
namespace {

std::string PartOf(CURLU* url, CURLUPart part, unsigned flags = 0) {
  char* text = nullptr;
  // A part that is absent is an error to curl and comes back empty; the port and the query rely on
  // that.
  if (curl_url_get(url, part, &text, flags)) return {};
  std::string copy = text;
  curl_free(text);
  return copy;
}

struct NumericHost {
  int a = 0, b = 0;
  bool isValid = false;

  explicit NumericHost(const std::string& host) {
    int c, d;
    char rest;
    isValid = std::sscanf(host.c_str(), "%3d.%3d.%3d.%3d%c", &a, &b, &c, &d, &rest) == 4;
  }
  bool IsThisMachine() const { return isValid && a == 127; }
  bool IsPrivate() const { return isValid && (a == 10 || (a == 172 && b >= 16 && b < 32) || (a == 192 && b == 168)); }
};

bool MayBePlain(const std::string& host, const Trust& trust) {
  NumericHost number(host);
  return host == "localhost" || host == "::1" || number.IsThisMachine() || (trust.localNetwork && number.IsPrivate());
}

Address Refused(std::string why) {
  Address address;
  address.error = std::move(why);
  return address;
}

}  // namespace

Address ReadAddress(const std::string& text, std::string_view scheme, const Trust& trust) {
  std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> url(curl_url(), &curl_url_cleanup);
  if (curl_url_set(url.get(), CURLUPART_URL, text.c_str(), CURLU_NON_SUPPORT_SCHEME)) return Refused("not an address");
  Address address;
  std::string given = PartOf(url.get(), CURLUPART_SCHEME);
  address.isSecure = given == std::string(scheme) + "s";
  if (!address.isSecure && given != scheme) return Refused("not an address of this kind");

  address.host = PartOf(url.get(), CURLUPART_HOST);
  if (address.host.starts_with('[')) address.host = address.host.substr(1, address.host.size() - 2);
  if (!address.isSecure && !MayBePlain(address.host, trust))
    return Refused("unencrypted connections go to this machine only");

  address.port = PartOf(url.get(), CURLUPART_PORT);
  if (address.port.empty()) address.port = address.isSecure ? "443" : "80";
  address.target = PartOf(url.get(), CURLUPART_PATH);
  if (std::string query = PartOf(url.get(), CURLUPART_QUERY); !query.empty()) address.target += "?" + query;
  return address;
}

}  // namespace web
