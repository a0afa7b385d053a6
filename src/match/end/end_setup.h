#pragma once

namespace match {

void RegisterMatchEnd();

}  // namespace match
