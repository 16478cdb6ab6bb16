#include "shared/messages/PlayerMessages.h"

#include "shared/messages/FieldCoder.h"

namespace Vantor::Orbweave {

namespace {

constexpr int32_t PositionSize = 12;
constexpr int32_t GuidSize = 16;

void ReadItem(FieldReader& code, MinigameItem& item) {
    code(item);
}

}  // namespace

template <class Coder>
static void Fields(Coder& code, PlayerDataMessage& m) {
    code(m.UserId);
    if (code.Version() == 0) code.Reserved(8);
    code(m.Filter);
    if (code.Version() < 2)
        code.Long(m.Dimension);
    else
        code(m.Dimension);
    code(m.PosX, m.PosY, m.PosZ, m.Yaw);
    if (code.Version() >= 2) code.Padding(1);
}

template <class Coder>
static void Fields(Coder& code, PlayAnimationMessage& m) {
    code(m.UserId);
    code.Byte(m.AnimationType);
    code(m.Active);
}

template <class Coder>
static void Fields(Coder& code, UpdateEquipmentMessage& m) {
    code(m.UserId, m.Item, m.ArmorType);
}

static void Fields(FieldReader& code, UpdateInventoryMessage& m) {
    code(m.UserId, m.Helmet, m.Chestplate, m.Leggings, m.Boots);
    code.List(m.Items, MinigameItem::LeastSize, ReadItem);
}

template <class Coder>
static void Fields(Coder& code, SetBlockMessage& m) {
    code(m.UserId);
    code.Byte(m.Dimension);
    code(m.WorldPos);
    code.BlockContent(m.CurrentBlock);
    if (code.Version() <= 2) return;
    bool hasReference = m.ReferenceBlock.has_value();
    code(hasReference);
    if (!hasReference) return;
    if constexpr (Coder::Reads) m.ReferenceBlock.emplace();
    code.BlockContent(*m.ReferenceBlock);
}

static void Fields(FieldReader& code, ChunkDiffMessage& m) {
    code.Byte(m.Dimension);
    if (code.Version() > 2) code(m.Filter);
    for (int32_t left = code.Bytes().Count(PositionSize + MinigameBlock::LeastSize); left > 0; --left) {
        BlockState state;
        code(state.CurrentBlock.WorldPos);
        code.BlockContent(state.CurrentBlock);
        Vector3i position = state.CurrentBlock.WorldPos;
        if (!m.Blocks.try_emplace(position, std::move(state)).second)
            throw ArgumentError("The block " + position.ToString() + " comes twice");
    }
    for (int32_t left = code.Bytes().Count(GuidSize + MinigameItem::LeastSize + PositionSize); left > 0; --left) {
        Guid guid;
        WorldChangesRepository::Drop drop;
        code(guid, drop.second, drop.first);
        if (!m.Items.try_emplace(guid, std::move(drop)).second)
            throw ArgumentError("The item " + guid.ToString() + " comes twice");
    }
}

MessageBytes PlayerDataMessage::Serialize(uint8_t version) const {
    return WriteMessage(*this, MessageType::PlayerData, version, 0, FirstLayout::LowFirst);
}
PlayerDataMessage PlayerDataMessage::Deserialize(MessageSource data) {
    return ReadMessage<PlayerDataMessage>(data, FirstLayout::LowFirst);
}

MessageBytes PlayAnimationMessage::Serialize(uint8_t version) const {
    return WriteMessage(*this, MessageType::PlayAnimation, version, 2);
}
PlayAnimationMessage PlayAnimationMessage::Deserialize(MessageSource data) {
    return ReadMessage<PlayAnimationMessage>(data);
}

MessageBytes UpdateEquipmentMessage::Serialize(uint8_t version) const {
    return WriteMessage(*this, MessageType::UpdateEquipment, version, 1);
}
UpdateEquipmentMessage UpdateEquipmentMessage::Deserialize(MessageSource data) {
    return ReadMessage<UpdateEquipmentMessage>(data);
}

UpdateInventoryMessage UpdateInventoryMessage::Deserialize(MessageSource data) {
    return ReadMessage<UpdateInventoryMessage>(data);
}

MessageBytes SetBlockMessage::Serialize(uint8_t version) const {
    return WriteMessage(*this, MessageType::SetBlock, version, 2);
}
SetBlockMessage SetBlockMessage::Deserialize(MessageSource data) {
    auto message = ReadMessage<SetBlockMessage>(data);
    message.CurrentBlock.WorldPos = message.WorldPos;
    return message;
}

ChunkDiffMessage ChunkDiffMessage::Deserialize(MessageSource data) {
    return ReadMessage<ChunkDiffMessage>(data);
}

}  // namespace Vantor::Orbweave
