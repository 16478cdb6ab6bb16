#pragma once
#include <array>

#include "engine/core/Component.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Text.h"

namespace Vantor::Cubora {

// The frame rate of the last frames as bars, with the ceiling beside them. Its template is "UI/Debug/FpsGraph".
class FpsGraph : public Engine::Component {
public:
    static constexpr int LanesCount = 30;

    void Fields(Engine::FieldList& fields) override { fields("image", _image)("fpsMaxText", _fpsMaxText); }
    void OnStart() override;
    void OnUpdate() override;

private:
    void ShowCeiling(bool enabled, int maxFps);
    void OnGameEjected();

    Engine::Ref<Engine::RawImage> _image;
    Engine::Ref<Engine::Text> _fpsMaxText;
    std::array<float, LanesCount> _fpsData{};  // shares of the target frame rate, oldest first
};

}  // namespace Vantor::Cubora
