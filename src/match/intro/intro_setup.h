#pragma once

namespace match {

void RegisterIntro();  // the opening of a match

}  // namespace match
