/*
 * When its scene starts, logs one error for each empty entry among the tool materials of the
 * linked world objects, and changes nothing.
 */
#include "start/CheckMissingScripts.h"

#include "frame/DebugVantor.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(CheckMissingScripts);

void CheckMissingScripts::Fields(Engine::FieldList& fields) {
    fields("worldObjects", _worldObjects);
}

void CheckMissingScripts::OnStart() {
    for (const auto& material : _worldObjects->ToolMaterials) {
        if (!material) DebugVantor::LogError("Missing tool materials!");
    }
}

}  // namespace Vantor::Cubora
