#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include "engine/core/Component.h"
#include "ui/ColoursDatabase.h"

namespace Vantor::Cubora {

// Paints the graphic on its object in one of the edition's colours.
class Colouring : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override { fields("colourType", _colourType); }
    void OnCreate() override;

private:
    ColourType _colourType = ColourType::MainTheme;
};

}  // namespace Vantor::Cubora
