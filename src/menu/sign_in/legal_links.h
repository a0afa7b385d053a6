#pragma once
// The legal documents, on the web and in the player's language.

#include <string>

namespace menu {

enum class LegalDoc { Terms, Privacy, Sales, Notice };

struct LegalLinks {
  static constexpr int CurrentTermsVersion = 1;

  static std::string BaseUrl();  // the setting "Legal.BaseUrl"; it ends in "/legal/"
  static std::string Url(LegalDoc doc);
  static void Open(LegalDoc doc);  // in the browser
};

}  // namespace menu
