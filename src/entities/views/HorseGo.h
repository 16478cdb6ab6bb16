#pragma once

#include <string_view>

#include "entities/views/EntityGo.h"

namespace Vantor::Cubora {

// A view whose coat depends on the animal's mark.
class HorseGo : public EntityGo {
public:
    void Fields(Engine::FieldList& fields) override;
    void SetEntity(Cubora::Entity* entity) override;
    Engine::Vector3 SaddleOffset() const { return _offsetEnabled ? _saddleOffset : Engine::Vector3::Zero; }

protected:
    // What the name of the body's object ends with.
    virtual std::string_view ModelName() const { return "Horse"; }
    // Null for an unknown mark.
    virtual const char* GetTextureName(int mark) const;

private:
    Engine::Vector3 _saddleOffset;
    bool _offsetEnabled = false;
};

class ElephantGo : public HorseGo {
protected:
    std::string_view ModelName() const override { return "Elephant"; }
    const char* GetTextureName(int) const override { return "Elephant_texture"; }
};

}  // namespace Vantor::Cubora
