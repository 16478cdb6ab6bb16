#pragma once
#include <span>

#include "engine/core/Object.h"
#include "shared/types/Vector3i.h"

namespace Engine {
class MeshRenderer;
}

namespace Vantor::Cubora {
using namespace Orbweave;

// Draws into the world what the culler knows of each section: its box, which of its faces are joined by open space, and
// through which ones the sight came in. For developers; a changed switch shows with the culler's next look.
class CullerGizmo {
public:
    static inline bool Enabled = false;
    static inline bool BoxesEnabled = false;
    // Only the sections at most SliceCount chunks from the camera along one axis: 0 x, 1 y, 2 z.
    static inline bool SliceEnabled = false;
    static inline int SlicePlane = 0, SliceCount = 0;
    // Leave lines out: all, those of single faces, or those that join one face with others.
    static inline bool FilterEnabled = true, FilterAll = true, FilterSides = false;
    static inline bool FilterBack = false, FilterFront = false, FilterLeft = false, FilterRight = false,
                       FilterBottom = false, FilterTop = false;
    // Where the sight came in: as a square on the face, as a line from there to the middle.
    static inline bool WaveEnabled = true, WavePlane = true, WaveLine = false;

    struct Section {
        Vector3i WorldPos;
        uint32_t VisibilityMask;
        uint8_t WaveMask;
    };
    void Show(std::span<const Section> sections, Vector3i eye);
    void Clear();

private:
    Engine::Ref<Engine::MeshRenderer> _renderer;
};

}  // namespace Vantor::Cubora
