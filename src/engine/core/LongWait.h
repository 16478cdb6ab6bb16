#pragma once

namespace Engine::Clock {

// The stopwatch goes on from so many seconds later. For tests of long waits.
void SkipAhead(double seconds);  // for tests

}  // namespace Engine::Clock
