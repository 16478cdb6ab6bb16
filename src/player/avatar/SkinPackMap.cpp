/*
 * Registers the skin list as a component and ties each field of a record to its stored name.
 */
#include "player/avatar/SkinPackMap.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(SkinPackMap);

void SkinPackMapData::Fields(Engine::FieldList& fields) {
    fields("Name", Name)("Id", Id)("Gender", Gender)("HairColor", HairColor);
    fields("TexturePath", TexturePath)("SpritePath", SpritePath)("ExportSpritePath", ExportSpritePath);
    fields("Version", Version);
}

}  // namespace Vantor::Cubora
