#pragma once
// Why an order was refused, in the player's language. An older server names no reason: its own sentence stands then.

#include "core/rules/refusal.h"

namespace ui {

std::string RefusalText(const core::RefusalMessage& refusal);

}  // namespace ui
