#pragma once
// What the linter looks at, one function for each subject. Only the sources of this folder include this.

#include "content/catalogues.h"
#include "content/files/faults.h"

namespace content {

void CheckPawns(const Catalogues& all, Faults& complain);
void CheckResolutionOrder(const Catalogues& all, Faults& complain);
void CheckNames(const Catalogues& all, Faults& complain);
void CheckMaps(const Catalogues& all, Faults& complain);
void CheckPuzzles(const Catalogues& all, Faults& complain);
void CheckCourses(const Catalogues& all, Faults& complain);
void PlayPuzzles(const Catalogues& all, Faults& complain);
void CheckDemonstrations(const Catalogues& all, Faults& complain);

}  // namespace content
