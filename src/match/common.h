#pragma once
// Words of the lower layers that everything about a match uses as its own.

#include "base/vector.h"
#include "core/model/game_state.h"
#include "engine/objects/object.h"

namespace match {

using base::Color, base::Name, base::Vec2, base::Vec3;
using core::EvolutionLevel, core::FacingDirection, core::GameState, core::Pawn, core::Position;
using core::StatusEffect, core::StatusEffectType;
using engine::Component, engine::Object, engine::Ref, engine::Sequence;

}  // namespace match
