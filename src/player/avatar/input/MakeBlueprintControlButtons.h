#pragma once
#include <array>

#include "player/avatar/input/MoveControlButtonsBase.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

// The direction buttons, and six more that resize the box of a new blueprint.
class MakeBlueprintControlButtons : public MoveControlButtonsBase {
public:
    // One cell more or less: x in width, y in height, z in depth.
    Engine::Event<Orbweave::Vector3i> ChangeSizeDown, ChangeSizeUp, ChangeSizePressed;

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void OnUpdate() override;
    void ResetButtonsState() override;

private:
    struct SizeControl {
        const char* field;
        Orbweave::Vector3i delta;
        ButtonRef button;
        bool held = false;
    };

    void SetHeld(SizeControl& control, bool held);

    std::array<SizeControl, 6> _sizeControls{{
        {"IncreaseWidth", {1, 0, 0}},
        {"DecreaseWidth", {-1, 0, 0}},
        {"IncreaseDepth", {0, 0, 1}},
        {"DecreaseDepth", {0, 0, -1}},
        {"IncreaseHeight", {0, 1, 0}},
        {"DecreaseHeight", {0, -1, 0}},
    }};
};

}  // namespace Vantor::Cubora
