#pragma once

namespace match {

// Makes templates know the components of this folder.
void RegisterMatch();

}  // namespace match
