#pragma once

namespace match {

void RegisterCrowds();

}  // namespace match
