#pragma once

namespace match {

void RegisterHud();

}  // namespace match
