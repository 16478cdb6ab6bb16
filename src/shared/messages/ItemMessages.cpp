/*
 * Defines the byte layout of the item, combat and health messages. Each Fields template lists a
 * message's fields once; WriteMessage runs it with a FieldWriter and ReadMessage with a
 * FieldReader, after either has handled the common header. The order of the arguments is therefore
 * the order of the bytes, and a change to it changes both directions. Fields takes the message by
 * non-const reference even for writing, where the object is really const, so a layout must not
 * assign to it.
 */
#include "shared/messages/ItemMessages.h"

#include "shared/messages/FieldCoder.h"

namespace Vantor::Orbweave {

template <class Coder>
static void Fields(Coder& code, DropItemMessage& m) {
    code(m.UserId, m.FromBackpack);
    // One byte whatever the width of the enumeration, so its values have to fit into 8 bits.
    code.Byte(m.Dimension);
    // Versions 1 and 2 send identifier, item, position; from 3 on the order is position, item,
    // identifier. When reading, the version comes from the first byte of the data, so both layouts
    // stay readable.
    if (code.Version() > 2)
        code(m.WorldPos, m.Item, m.Guid);
    else
        code(m.Guid, m.Item, m.WorldPos);
}

template <class Coder>
static void Fields(Coder& code, CollectItemMessage& m) {
    code(m.UserId, m.Guid);
}

template <class Coder>
static void Fields(Coder& code, UseItemMessage& m) {
    code(m.UserId, m.Item);
}

template <class Coder>
static void Fields(Coder& code, ReceiveItemMessage& m) {
    // The item goes ahead of the user here, the reverse of UseItemMessage; swapping them to match
    // would break the layout.
    code(m.Item, m.UserId);
}

template <class Coder>
static void Fields(Coder& code, RemoveFromInventory& m) {
    code(m.UserId, m.Item);
}

template <class Coder>
static void Fields(Coder& code, ShootMessage& m) {
    // The nine floats take 36 bytes after the item. The reader throws FormatError on an infinite
    // or NaN one, while the writer sends it unchecked.
    code(m.UserId, m.Item, m.DirX, m.DirY, m.DirZ, m.AngleX, m.AngleY, m.AngleZ, m.PosX, m.PosY, m.PosZ);
}

template <class Coder>
static void Fields(Coder& code, HitMessage& m) {
    // Two identifiers of 8 bytes and seven floats of 4 make 44 bytes after the header.
    code(m.UserId, m.TargetId, m.PosX, m.PosY, m.PosZ, m.DirectionX, m.DirectionY, m.DirectionZ, m.Damage);
}

template <class Coder>
static void Fields(Coder& code, UpdateHealthMessage& m) {
    code(m.UserId, m.Health, m.MaxHealth, m.ChangeHealth);
}

template <class Coder>
static void Fields(Coder& code, ResurrectMessage& m) {
    code(m.UserId);
}

MessageBytes DropItemMessage::Serialize(uint8_t version) const {
    // The last argument is the first version that has this message: asking for version 0 gives
    // empty bytes, so a caller has to expect an empty result.
    return WriteMessage(*this, MessageType::DropItem, version, 1);
}
DropItemMessage DropItemMessage::Deserialize(MessageSource data) {
    return ReadMessage<DropItemMessage>(data);
}

MessageBytes CollectItemMessage::Serialize(uint8_t version) const {
    return WriteMessage(*this, MessageType::CollectItem, version, 1);
}
CollectItemMessage CollectItemMessage::Deserialize(MessageSource data) {
    return ReadMessage<CollectItemMessage>(data);
}

MessageBytes UseItemMessage::Serialize(uint8_t version) const {
    return WriteMessage(*this, MessageType::UseItem, version, 1);
}
UseItemMessage UseItemMessage::Deserialize(MessageSource data) {
    return ReadMessage<UseItemMessage>(data);
}

MessageBytes ReceiveItemMessage::Serialize(uint8_t version) const {
    return WriteMessage(*this, MessageType::ReceiveItem, version, 1);
}
ReceiveItemMessage ReceiveItemMessage::Deserialize(MessageSource data) {
    return ReadMessage<ReceiveItemMessage>(data);
}

MessageBytes RemoveFromInventory::Serialize(uint8_t version) const {
    return WriteMessage(*this, MessageType::RemoveFromInventory, version, 1);
}
RemoveFromInventory RemoveFromInventory::Deserialize(MessageSource data) {
    return ReadMessage<RemoveFromInventory>(data);
}

MessageBytes ShootMessage::Serialize(uint8_t version) const {
    return WriteMessage(*this, MessageType::Shoot, version, 1);
}
ShootMessage ShootMessage::Deserialize(MessageSource data) {
    return ReadMessage<ShootMessage>(data);
}

MessageBytes HitMessage::Serialize(uint8_t version) const {
    return WriteMessage(*this, MessageType::Hit, version, 1);
}
HitMessage HitMessage::Deserialize(MessageSource data) {
    return ReadMessage<HitMessage>(data);
}

MessageBytes UpdateHealthMessage::Serialize(uint8_t version) const {
    return WriteMessage(*this, MessageType::UpdateHealth, version, 1);
}
UpdateHealthMessage UpdateHealthMessage::Deserialize(MessageSource data) {
    return ReadMessage<UpdateHealthMessage>(data);
}

MessageBytes ResurrectMessage::Serialize(uint8_t version) const {
    return WriteMessage(*this, MessageType::Resurrect, version, 1);
}
ResurrectMessage ResurrectMessage::Deserialize(MessageSource data) {
    return ReadMessage<ResurrectMessage>(data);
}

}  // namespace Vantor::Orbweave
