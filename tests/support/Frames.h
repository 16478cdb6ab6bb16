#pragma once

// FREE_WORKERS=1 lets workers run beside the frames, as players have them. Then nothing waits for them, and what
// plays at random finds what only some orders of threads break.
bool AreWorkersFree();

// One frame, and all the work that it causes, unless the workers are free.
void PassFrame(float seconds);
