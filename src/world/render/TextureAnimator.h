#pragma once
#include <cstdint>

#include "engine/core/Event.h"

namespace Vantor::Cubora {

class IServiceLocator;

// Makes liquids flow and fire flicker, by two values that all their materials share.
class TextureAnimator : public Engine::Subscriber {
public:
    explicit TextureAnimator(IServiceLocator* container);
    void Fire(int64_t tick);
    void Water();

private:
    static constexpr float WaterLavaScrollSpeed = 0.06f;
    void OnEjectedGame();

    IServiceLocator* _container;
    float _offset = 0;
};

}  // namespace Vantor::Cubora
