#pragma once
#include "network/transport/CompressedNetworkData.h"
#include "network/transport/NetworkTransform.h"
#include "network/transport/RelayEvent.h"
#include "shared/types/DimensionType.h"

namespace Vantor::Cubora {

// What a player's device keeps telling of the player's record.
struct RelayPlayerData {
    CompressedNetworkData<Vector3i> SpawnPosition;
    CompressedNetworkData<Vector3i> RespawnPosition;
    CompressedNetworkData<float> PlayerRotation;
    CompressedNetworkData<int32_t> FoodLevel;
    CompressedNetworkData<float> SaturationLevel;
    CompressedNetworkData<float> ExhaustionLevel;
    CompressedNetworkData<float> HealthLevel;
    CompressedNetworkData<int32_t> ArmorLevel;
    CompressedNetworkData<int32_t> OxygenLevel;
    CompressedNetworkData<float> Absorption;
    CompressedNetworkData<float> TotalExperience;
    CompressedNetworkData<bool> IsFlying;
    CompressedNetworkData<DimensionType> Dimension;
    CompressedNetworkArrayData<ItemData, 40> InventoryItems;
    CompressedNetworkArrayData<int32_t, 8> HotbarIds;
    CompressedNetworkData<int32_t> SelectedId;
    CompressedNetworkArrayData<ItemData, 4> ArmorItems;
};

// Bytes at the end, which not every game sends.
class LastNetworkData : public CompressedNetworkData<std::vector<uint8_t>> {
public:
    static constexpr size_t MostBytes = 64 << 10;

    void Deserialize(ByteReader& reader) {
        constexpr size_t Head = sizeof(bool) + sizeof(int32_t);
        if (size_t(reader.Remaining()) > Head + MostBytes) throw FormatError("The end of a state is too long");
        if (!reader.AtEnd()) CompressedNetworkData::Deserialize(reader);
    }
};

// All that a player's device keeps telling the others. The owner's game sets it, the others listen to it.
class PlayerState {
public:
    NetworkTransform PlayerTransform;
    NetworkTransform CameraTransform;
    RelayPlayerData PlayerData;
    CompressedNetworkData<bool> CameraInverseMode;
    CompressedNetworkData<ItemData> ItemInHand;
    CompressedNetworkData<std::string> Nickname;
    CompressedNetworkArrayData<ItemData, 4> Armors;
    CompressedNetworkData<bool> BowIsShooting;
    CompressedNetworkData<float> BowCharge;
    CompressedNetworkData<Engine::Vector3> HeadRotation;
    RelayEvent OnDig, OnAttack, OnPutBlock;
    LastNetworkData Rest;  // of the player's record; see RestOfRecord

    // Whoever holds it sets several values that go out together or not at all.
    std::mutex Whole;

    // Every frame.
    void StoreData();
    void ExtractData();

    // What changed since the last time. Any thread.
    void Write(UdpPacket& packet);
    // Throws for what isn't sound; the values before it are taken over.
    void Read(ByteReader& reader);
    // The next one written is for somebody who knows nothing yet. Any thread.
    void MarkDataAsDirty();
    // Tells every listener the value as it stands.
    void Notify();
};

}  // namespace Vantor::Cubora
