#pragma once
#include "engine/core/Event.h"

#include "shared/types/Vector3i.h"

namespace Vantor::Orbweave {
class ByteReader;
class ByteWriter;
}  // namespace Vantor::Orbweave

namespace Vantor::Cubora {

struct GameData;
class IServiceLocator;

// The blueprints that stand in the world.
class BlueprintManager {
public:
    explicit BlueprintManager(IServiceLocator* container);

    // The camera begins or ends its flight around a blueprint.
    Engine::Event<bool> FlyingStateChanged;

    // The section of the world's record: the time of the last change, their number, then each of them.
    static void Serialize(const GameData& gameData, Orbweave::ByteWriter& writer);
    static void Deserialize(IServiceLocator& container, Orbweave::ByteReader& reader, GameData& gameData);
    // The player points at the cell, or stands in it.
    void BlueprintBlockSelected(Orbweave::Vector3i position, bool isPlayerPos);
    void ResetSelectedBlueprint();
};

}  // namespace Vantor::Cubora
