#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include "engine/core/Component.h"

namespace Vantor::Cubora {

// Values for the code that one writes while measuring. The game reads none of them.
class DebugPerf : public Engine::Component {
public:
    static inline bool UseNativeMeshBuilder = true, UseNativeServerLight = true;
    int X = 0, Z = 0;

    void Fields(Engine::FieldList& fields) override;
};

}  // namespace Vantor::Cubora
