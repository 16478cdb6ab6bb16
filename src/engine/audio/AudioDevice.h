#pragma once
#include "engine/maths/Maths.h"

namespace Engine {

class AudioClip;

// How a voice sounds.
struct AudioTone {
    bool loop = false;
    float volume = 1, pitch = 1;
    float maxDistance = 0;  // 0: heard the same everywhere
    Vector3 position;
};

// The machine's loudspeakers, for the sources' own use. Without one every call does nothing, and voices are 0.
class AudioDevice {
public:
    static bool Exists();  // for tests
    // Starts a clip; 0 when none can be heard. Stop it to free it, also after its end.
    static unsigned Start(AudioClip& clip, const AudioTone& tone);
    // Once a frame, changed or not: long clips are unpacked here as they go.
    static void Change(unsigned voice, const AudioTone& tone);
    static bool Sounds(unsigned voice);
    static void Stop(unsigned voice);
    static void SetEar(Vector3 position, Vector3 forward, Vector3 up);
    static void Forget(AudioClip& clip);
};

}  // namespace Engine
