#pragma once
// What mattered in a match of the history.

#include "net/wire/profile_records.h"

namespace features {

struct KeyMoments {
  using Moment = net::MatchMomentEntry;

  static bool GoodForMe(const Moment& moment);
  static int MomentWeight(const Moment& moment);  // 0: not worth telling
  static std::vector<Moment> MostImportant(std::vector<Moment> moments);  // five, as they happened
  static std::string Tell(const std::vector<Moment>& moments);            // those, in lines of rich text
};

}  // namespace features
