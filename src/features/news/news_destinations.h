#pragma once
// Where the news lead.

#include <functional>

#include "features/news/news_records.h"

namespace features {

struct NewsDestinations {
  static void Activate(const NewsItemInfo& item);  // its article; or, without a template, straight where it leads
  static void Open(const NewsDestInfo& dest);
  static void OpenPage(std::string_view page);
  static void OpenAddress(std::string_view address);  // only https
};

}  // namespace features
