#pragma once

#include <string>
#include <string_view>

namespace menu {

// A name as part of a text's key: "Camp d'entraînement" is "camp_d_entrainement".
std::string Slug(std::string_view text);

}  // namespace menu
