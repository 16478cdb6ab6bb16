/*
 * Lays out the messages about a player and about world changes. Each message has one Fields
 * function for both directions: the coder either writes the members it is given or fills them, and
 * Coder::Reads tells which. The order of the calls is therefore the wire format, and the branches
 * on Version() keep the older formats alive. The Serialize and Deserialize members just add the
 * message type, version and layout.
 */
#include "shared/messages/PlayerMessages.h"

#include "shared/messages/FieldCoder.h"

namespace Vantor::Orbweave {

namespace {

// These two sizes go into the least number of bytes that an entry of ChunkDiffMessage takes.
constexpr int32_t PositionSize = 12;
constexpr int32_t GuidSize = 16;

}  // namespace

template <class Coder>
static void Fields(Coder& code, PlayerDataMessage& m) {
    code(m.UserId);
    if (code.Version() == 0) code.Reserved(8);
    code(m.Filter);
    // The dimension is a byte in the message, but below version 2 it travels through Long.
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

template <class Coder>
static void Fields(Coder& code, UpdateInventoryMessage& m) {
    code(m.UserId, m.Helmet, m.Chestplate, m.Leggings, m.Boots);
    // The list comes last on the wire, though Items is declared before the four worn pieces.
    code.List(m.Items, MinigameItem::LeastSize, [](Coder& each, MinigameItem& item) { each(item); });
}

template <class Coder>
static void Fields(Coder& code, SetBlockMessage& m) {
    code(m.UserId);
    code.Byte(m.Dimension);
    code(m.WorldPos);
    code.BlockContent(m.CurrentBlock);
    // Up to version 2 the layout ends here, so the reference block is neither written nor read.
    if (code.Version() <= 2) return;
    // When writing, the flag says whether a reference follows. When reading, the coder overwrites
    // it.
    bool hasReference = m.ReferenceBlock.has_value();
    code(hasReference);
    if (!hasReference) return;
    // The optional must hold a block before it is dereferenced below.
    if constexpr (Coder::Reads) m.ReferenceBlock.emplace();
    code.BlockContent(*m.ReferenceBlock);
}

template <class Coder>
static void Fields(Coder& code, ChunkDiffMessage& m) {
    code.Byte(m.Dimension);
    if (code.Version() > 2) code(m.Filter);
    // An entry takes at least 12 + 8 = 20 bytes. Of the state only the current block is sent, not
    // the reference.
    code.Entries(m.Blocks, PositionSize + MinigameBlock::LeastSize, [](Coder& each, auto& position, auto& state) {
        each(position);
        each.BlockContent(state.CurrentBlock);
        // The position travels as the key of the entry, and the block gets its copy here.
        if constexpr (Coder::Reads) state.CurrentBlock.WorldPos = position;
    });
    // An entry takes at least 16 + 16 + 12 = 44 bytes. The item goes before its position, the
    // reverse of their order in the pair.
    code.Entries(m.Items, GuidSize + MinigameItem::LeastSize + PositionSize,
                 [](Coder& each, auto& guid, auto& drop) { each(guid, drop.second, drop.first); });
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

MessageBytes UpdateInventoryMessage::Serialize(uint8_t version) const {
    return WriteMessage(*this, MessageType::UpdateInventory, version, 1);
}
UpdateInventoryMessage UpdateInventoryMessage::Deserialize(MessageSource data) {
    return ReadMessage<UpdateInventoryMessage>(data);
}

MessageBytes SetBlockMessage::Serialize(uint8_t version) const {
    return WriteMessage(*this, MessageType::SetBlock, version, 2);
}
SetBlockMessage SetBlockMessage::Deserialize(MessageSource data) {
    auto message = ReadMessage<SetBlockMessage>(data);
    // The position is read into the message's own field, so the block has to be given it
    // afterwards.
    message.CurrentBlock.WorldPos = message.WorldPos;
    return message;
}

MessageBytes ChunkDiffMessage::Serialize(uint8_t version) const {
    return WriteMessage(*this, MessageType::ChunkDiff, version, 1);
}
ChunkDiffMessage ChunkDiffMessage::Deserialize(MessageSource data) {
    return ReadMessage<ChunkDiffMessage>(data);
}

}  // namespace Vantor::Orbweave
