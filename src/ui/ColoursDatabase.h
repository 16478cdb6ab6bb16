#pragma once
#include <vector>

#include "engine/maths/Maths.h"
#include "engine/resources/Assets.h"
#include "shared/util/NamedEnum.h"

namespace Vantor::Cubora {

NAMED_ENUM(ColourType, int32_t, MainTheme, Background, MenuFrame, BigBannerFrame, CancelButton, HouseDraft, GreenButton)

struct ColourData {
    Cubora::ColourType ColourType = Cubora::ColourType::MainTheme;
    Engine::Color Color = Engine::Color::Clear;

    void Fields(Engine::FieldList& fields) { fields("type", ColourType)("color", Color); }
};

// The colours of an edition's interface.
class ColoursDatabase : public Engine::DataAsset {
public:
    std::vector<ColourData> Colours;

    void Fields(Engine::FieldList& fields) override { fields("colours", Colours); }
    // Transparent black for one that the edition lacks.
    Engine::Color Find(ColourType type) const;
};

}  // namespace Vantor::Cubora
