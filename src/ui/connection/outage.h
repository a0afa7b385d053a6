#pragma once
// What players read when something can't reach the server, or nobody knows whether it has.

#include <string>

namespace ui {

bool CheckOnline();      // and tells the player if not
std::string NoAnswer();  // what was asked for may have been done

}  // namespace ui
