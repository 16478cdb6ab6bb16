#include "network/transport/PlayerState.h"

#include <cmath>

#include "frame/DebugVantor.h"

namespace Vantor::Cubora {

namespace {

constexpr float SmallestChange = 0.01f;

// The order on the wire.
void EachValue(PlayerState& s, const auto& visit, const auto& visitEvent) {
    RelayPlayerData& p = s.PlayerData;
    const auto all = [&](auto&... values) { (visit(values), ...); };
    all(s.PlayerTransform, s.CameraTransform);
    all(p.SpawnPosition, p.RespawnPosition, p.PlayerRotation, p.FoodLevel, p.SaturationLevel, p.ExhaustionLevel,
        p.HealthLevel, p.ArmorLevel, p.OxygenLevel, p.Absorption, p.TotalExperience, p.IsFlying, p.Dimension,
        p.InventoryItems, p.HotbarIds, p.SelectedId, p.ArmorItems);
    all(s.CameraInverseMode, s.ItemInHand, s.Nickname, s.Armors, s.BowIsShooting, s.BowCharge);
    for (RelayEvent* event : {&s.OnDig, &s.OnAttack, &s.OnPutBlock}) visitEvent(*event);
    all(s.HeadRotation, s.Rest);
}

}  // namespace

void LogListenerError() {
    DebugVantor::LogException();
}

bool SameForOthers(float a, float b) {
    return std::abs(a - b) < SmallestChange;
}

bool SameForOthers(Engine::Vector3 a, Engine::Vector3 b) {
    return a.x == b.x && a.y == b.y && a.z == b.z;
}

bool SameForOthers(const ItemData& a, const ItemData& b) {
    return a.ItemId == b.ItemId && a.DecorId == b.DecorId && a.BackpackId == b.BackpackId &&
           a.StackCount == b.StackCount && SameForOthers(a.Durability, b.Durability) && a.IsBlock == b.IsBlock &&
           a.Experience == b.Experience && a.WorkPenalty == b.WorkPenalty && a.Enchantments == b.Enchantments &&
           a.ItemName == b.ItemName && a.PotionLvl == b.PotionLvl;
}

void PlayerState::StoreData() {
    PlayerTransform.StoreData();
    CameraTransform.StoreData();
}
void PlayerState::ExtractData() {
    PlayerTransform.ExtractData();
    CameraTransform.ExtractData();
}

void PlayerState::Write(UdpPacket& packet) {
    const std::lock_guard lock(Whole);
    const auto write = [&](auto& value) { value.Serialize(packet); };
    EachValue(*this, write, write);
}
void PlayerState::Read(ByteReader& reader) {
    const auto read = [&](auto& value) { value.Deserialize(reader); };
    EachValue(*this, read, read);
}
void PlayerState::MarkDataAsDirty() {
    // What was done once isn't repeated.
    EachValue(
        *this, [](auto& value) { value.MarkDataAsDirty(); }, [](RelayEvent&) {});
}
void PlayerState::Notify() {
    EachValue(
        *this, [](auto& value) { value.Notify(); }, [](RelayEvent&) {});
}

}  // namespace Vantor::Cubora
