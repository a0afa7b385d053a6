#pragma once
// For recordings: each frame stands for the same time, however long it takes to make.

namespace engine {

void SetFixedFrameRate(int perSecond);  // for the whole process; 0: frames last as long as they do

}  // namespace engine
