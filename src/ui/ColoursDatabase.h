#pragma once
#include "engine/resources/Assets.h"

namespace Vantor::Cubora {

// The colours of an edition's interface.
class ColoursDatabase : public Engine::DataAsset {
public:
    void Fields(Engine::FieldList& fields) override;
};

}  // namespace Vantor::Cubora
