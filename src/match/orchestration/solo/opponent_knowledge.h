#pragma once

#include "core/ai/opponent_knowledge.h"

namespace match {

class OpponentKnowledge : public core::OpponentKnowledge {};  // a class of its own: headers here only declare it

}  // namespace match
