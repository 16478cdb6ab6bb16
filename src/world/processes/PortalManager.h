#pragma once

#include <optional>

#include "engine/core/Event.h"
#include "shared/types/BlockData.h"
#include "world/processes/PortalData.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Chunk;
class IPlayerController;
class IServiceLocator;
class PortalPatternSettings;

// What a search for a portal found.
struct PortalResult {
    bool PortalIsFound = false;
    Orbweave::PortalData PortalData;
    int Index = 0;
};

// The two ends of a journey.
struct PortalPair {
    PortalResult In, Out;
};

// A cell, and what stood in it before a change.
struct BlockDataExt {
    Orbweave::BlockData BlockData;
    Vector3i Pos;
};

// Lights, breaks and builds the portals between the dimensions. The world's record lists them: of those that are near
// each other, only one. Main thread, unless said.
class PortalManager : public Engine::Subscriber {
public:
    // Without a locator no portal is ever lit.
    explicit PortalManager(IServiceLocator* container = nullptr);

    // --- The list
    std::vector<PortalData>& Portals() const;
    // In place of those near it, whose waiting creatures it takes over.
    void AddPortal(PortalData portal);
    bool RemovePortal(Vector3i portalPos, DimensionType dimension);
    Engine::Event<> PortalsCountChanged;
    std::vector<PortalData> GetNearbyPortlas(Vector3i pos, DimensionType dimension) const;
    // One that is near; it never builds one.
    PortalResult FindOrCreateNew(Vector3i pos, DimensionType dimension);
    // The same in the dimension of the loaded world.
    PortalResult Find(Vector3i worldPos);
    PortalResult FindClosestFromPos(Vector3i pos, DimensionType dimension) const;
    // Mends what can be mended of a record; false when it describes no frame.
    bool CheckPortalData(PortalData& data, bool checkPlayerPos) const;
    // Takes those out that fail the check.
    void CheckPortals(std::vector<PortalData>& portals) const;
    // Nothing of it is left; false while its land is away.
    bool IsBroken(const PortalData& portal) const;

    // --- Lighting and breaking
    // Fills the obsidian frame around the cell, if there is one.
    bool ActivatePortal(Vector3i blockWorldPos);
    // The one that the cell belonged to. Any thread.
    void DestroyPortal(const BlockDataExt& pos);
    // Whether a change of a cell breaks a portal, and whether it may light one.
    static bool PortalIsRemovedCondition(const BlockData& oldBlock, const BlockData& newBlock);
    static bool PortalIsCreatedCondition(const BlockData& oldBlock, const BlockData& newBlock);

    // --- Journeys
    // The matching place in the other dimension. Throws ArgumentError for an unknown one.
    static PortalData TranslateCoordinates(Vector3i position, DimensionType dimension);
    // Builds a partner for the portal, some frames later, and leaves it to the traveller to list it.
    void CreatePortal(Vector3i desiredPosition, const PortalData& inPortal);
    Engine::Event<const PortalData&, const PortalResult&> PortalCreated;
    // The creature will come out of the portal's partner. False for an unknown portal.
    bool AddPortalEntity(const PortalData& portal, const EntityData& entityData);
    bool RemovePortalEntity(const PortalData& portal, const std::shared_ptr<EntityData>& entityData);
    void SpawnPortalEntities(const PortalData& inPortal, const PortalData& outPortal);

private:
    // Along x and along z. They see `broken` as it was.
    std::vector<PortalPatternSettings> Patterns(std::optional<BlockDataExt> broken = {}) const;
    std::optional<PortalPatternSettings> DetectPortalPatern(Vector3i blockWorldPos) const;
    std::optional<PortalPatternSettings> PatternOf(const PortalData& portal) const;
    // Null while it is away.
    const Chunk* LandOf(const PortalData& portal) const;
    // The listed record; null without one.
    PortalData* Listed(const PortalData& portal) const;
    void DestroyPortalInternal(const BlockDataExt& broken);
    void PutOut(const PortalPatternSettings& pattern, DimensionType dimension);
    void Forget(Vector3i portalPos, DimensionType dimension);
    // Of those in that column. Friends may have broken them, also while it was away.
    void ForgetBroken(const Chunk& column);
    void BuildPortal(PortalPatternSettings pattern, const PortalData& inPortal);

    IServiceLocator* const _container;
};

}  // namespace Vantor::Cubora
