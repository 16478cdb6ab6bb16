#pragma once

#include "common/pools/IPoolable.h"
#include "engine/core/Component.h"
#include "engine/maths/Maths.h"
#include "shared/types/Direction.h"

namespace Engine {
class Text;
}

namespace Vantor::Cubora {

// Shows the text of a sign, in the light of its place.
class SignGO : public Engine::Component, public Pool::IPoolable {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnGetFromPool() override;
    void OnPutToPool() override;

    // For a reader on the side `face`. The text stands as it is: it is never markup.
    void Show(const std::string& text, Engine::Vector3 position, Orbweave::Direction face);
    Engine::Text& Text() const;  // spare

private:
    void UpdateLight();

    Engine::Ref<Engine::Text> _text;
    Engine::Color _initialColor = Engine::Color::White;  // in full light
    int _lastLight = -1;
};

}  // namespace Vantor::Cubora
