/*
 * Turns events and movements of the local player into messages for the client. The constructor
 * hooks the hand, armor and animation events, and each handler queues one serialized message,
 * unless the item is the same or belongs to the shield place. The position goes another way:
 * SendPlace compares it with the last one sent and hands it to UpdateMovementData. The user id
 * stored in _place at construction goes into every message.
 */
#include "network/minigames/PlayerReports.h"

#include "common/Vector3Extension.h"
#include "engine/core/Engine.h"
#include "network/minigames/DataMapper.h"
#include "network/minigames/MultiplayerClient.h"
#include "player/ClientPlayerController.h"
#include "player/IPlayerStats.h"
#include "shared/types/PlayerData.h"
#include "shared/util/Utils.h"

namespace Vantor::Cubora {

constexpr float LeastWay = 0.1f, LeastTurn = 5;  // blocks and degrees

// Two empty places count as the same, an empty and a filled one never do.
static bool IsSame(const std::shared_ptr<Item>& a, const std::shared_ptr<Item>& b) {
    return a == b || (a && b && a->IsSameItem(*b));
}

PlayerReports::PlayerReports(ClientPlayerController& player, IMultiplayerClient& client, int64_t userId)
    : _player(player), _client(client) {
    _place.UserId = userId;
    player.OnItemInHandChange.Add(this, &PlayerReports::OnItemInHandChange);
    player.Armor().OnArmorEquip.Add(this, &PlayerReports::OnArmorEquip);
    player.AnimationChanged.Add(this, &PlayerReports::OnAnimationChanged);
}

// --- Where he is

bool PlayerReports::HasMoved() const {
    // Measured from the last place sent, not from the last call, so slow steps add up: two of 0.06
    // blocks along one axis make 0.12 and are reported.
    const Engine::Vector3 way = _player.TrPosition() - Engine::Vector3(_place.PosX, _place.PosY, _place.PosZ);
    const float turn = _player.TrRotation().EulerAngles().y - _place.Yaw;
    return std::max({std::abs(way.x), std::abs(way.y), std::abs(way.z)}) >= LeastWay || std::abs(turn) >= LeastTurn;
}

void PlayerReports::SendPlace(bool forced) {
    // Forcing skips only the test for movement; a dead or deceased player stays silent even then.
    if (_player.PlayerStats()->IsDead() || _player.Deceased() || !(forced || HasMoved())) return;
    const Engine::Vector3 place = _player.TrPosition();
    const Vector3i corner = ChunkCornerOf(place);
    _place.PosX = place.x;
    _place.PosY = place.y;
    _place.PosZ = place.z;
    _place.Yaw = _player.TrRotation().EulerAngles().y;
    _place.Filter = Utils::MakeLong(corner.x, corner.z);
    _place.Dimension = static_cast<uint8_t>(_player.PlayerData()->DimensionType);
    _client.UpdateMovementData(_place);
    _lastPlaceSent = Engine::Clock::Now();
}

// --- What he holds and wears

void PlayerReports::SendEquipment(const Item* item, ArmorType type) {
    if (type == ArmorType::Shield) return;  // servers know no such place on the body
    UpdateEquipmentMessage message;
    message.UserId = _place.UserId;
    // Without an item the field stays unset, which is how an emptied hand or armor place is told.
    if (item) message.Item = DataMapper::ConvertToMinigameItem(*item);
    message.ArmorType = type;
    _client.AddGlobalMessageToSendQueue(message.Serialize(MessageVersion));
}

void PlayerReports::SendAllEquipment() {
    // Empty places are left out here, unlike in the change handlers.
    if (const auto held = _player.ItemInHand()) SendEquipment(held.get(), ArmorType::InHand);
    for (const auto& piece : _player.Armor().ArmorItems())
        if (piece) SendEquipment(piece.get(), piece->ItemProperties.Armor.ArmorType);
}

void PlayerReports::OnItemInHandChange(const std::shared_ptr<Item>& before, const std::shared_ptr<Item>& now) {
    if (!IsSame(before, now)) SendEquipment(now.get(), ArmorType::InHand);
}

void PlayerReports::OnArmorEquip(const std::shared_ptr<Item>& removed, const std::shared_ptr<Item>& equipped,
                                 ArmorChange) {
    if (IsSame(removed, equipped)) return;
    // One of the two is there, since two nulls are the same and have returned above. Armor taken
    // off still names its place through the removed piece.
    SendEquipment(equipped.get(), (removed ? removed : equipped)->ItemProperties.Armor.ArmorType);
}

void PlayerReports::OnAnimationChanged(AnimantionType type, bool active) {
    PlayAnimationMessage message;
    message.UserId = _place.UserId;
    message.AnimationType = type;
    message.Active = active;
    _client.AddGlobalMessageToSendQueue(message.Serialize(MessageVersion));
}

}  // namespace Vantor::Cubora
