#pragma once
// The first turn of an online match begins when all players have seen its opening: each says "introComplete", and the
// server answers "gameReady". Offline these end at once.

#include "engine/objects/sequence.h"

namespace match::intro {

constexpr float PlayerPatience = 60, SpectatorPatience = 10;  // seconds of game time

engine::Sequence HandshakeAfterOpening();
engine::Sequence HandshakeWithoutOpening();

}  // namespace match::intro
