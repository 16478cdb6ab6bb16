/*
 * Checks a stored player field by field and puts a fallback in place of each value that fails. The
 * respawn position is settled first because the place falls back to it; stats and item stacks
 * follow on their own. RecordRepairs notes in `Any` whether something was replaced, and that is
 * the result.
 */
#include "player/controllers/PlayerRecordRepair.h"

#include "frame/records/Constants.h"

namespace Vantor::Cubora {

using namespace Orbweave;

namespace {

// Farther out, a float can't tell a body's place within its cell.
constexpr int WorldReach = 1 << 23;
// Above and below the blocks a body may fly or fall.
constexpr int HeightReach = 1 << 16;
constexpr int Plenty = 1000;  // of points that have no fixed limit

bool IsInWorld(Vector3i position) {
    // Both ends are exclusive, and without std::abs even the lowest int compares correctly.
    auto within = [](int value, int reach) { return value > -reach && value < reach; };
    return within(position.x, WorldReach) && within(position.z, WorldReach) && within(position.y, HeightReach);
}

class RecordRepairs {
public:
    // T comes from `value` alone, so a plain 0 can serve as fallback for a float or an enum-free
    // integer alike.
    template <class T>
    void Range(T& value, double least, double most, std::type_identity_t<T> otherwise) {
        // Written as what must hold: NaN fails both comparisons and is replaced like a value out
        // of range.
        Expect(value >= least && value <= most, value, otherwise);
    }
    template <class T>
    void Expect(bool isSound, T& value, std::type_identity_t<T> otherwise) {
        if (isSound) return;
        value = otherwise;
        Any = true;
    }

    bool Any = false;
};

}  // namespace

bool RepairPlayerRecord(PlayerData& record, Vector3i worldSpawn) {
    RecordRepairs repairs;
    repairs.Expect(IsInWorld(record.RespawnPosition), record.RespawnPosition, worldSpawn);
    // Worked out once, before the three repairs below change what it reads. Position, dimension
    // and teleportation thus fall back together: a good position in an unknown dimension still
    // becomes the respawn position in Upper. The previous positions count only during a
    // teleportation.
    const bool hasPlace =
        IsInWorld(record.SpawnPosition) &&
        (record.DimensionType == DimensionType::Upper || record.DimensionType == DimensionType::Nether) &&
        (!record.TeleportationIsInProgress ||
         (IsInWorld(record.PreviousSpawnPosition) && IsInWorld(record.PreviousPlayerSafePosition)));
    repairs.Expect(hasPlace, record.SpawnPosition, record.RespawnPosition);
    repairs.Expect(hasPlace, record.DimensionType, DimensionType::Upper);
    repairs.Expect(hasPlace, record.TeleportationIsInProgress, 0);
    repairs.Range(record.PlayerRotation.x, -360, 360, 0);
    repairs.Range(record.PlayerRotation.y, -360, 360, 0);

    repairs.Range(record.HealthLevel, 0, Constants::MaxHealth, Constants::MaxHealth);
    repairs.Range(record.FoodLevel, 0, Constants::MaxHunger, Constants::MaxHunger);
    repairs.Range(record.SaturationLevel, 0, Constants::MaxHunger, 0);
    repairs.Range(record.ExhaustionLevel, 0, Plenty, 0);
    repairs.Range(record.Absorption, 0, Plenty, 0);
    repairs.Range(record.ArmorLevel, 0, Plenty, 0);
    repairs.Range(record.OxygenLevel, 0, Plenty, Constants::MaxOxygen);
    repairs.Range(record.TotalExperience, 0, INT32_MAX, 0);
    repairs.Range(record.SelectedId, 0, INT32_MAX, 0);

    auto repairStack = [&](ItemData& item) {
        // Empty slots are skipped, whatever their durability says.
        if (item.ItemId != ItemId::Void) repairs.Range(item.Durability, -Plenty, INT32_MAX, 1);
    };
    for (ItemData& item : record.InventoryItems) repairStack(item);
    for (ItemData& item : record.ArmorItems) repairStack(item);
    return repairs.Any;
}

}  // namespace Vantor::Cubora
