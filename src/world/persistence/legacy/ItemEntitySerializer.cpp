/*
 * Stores stacks that lie in the world, and rebuilds them from raw records or tags. A raw record is
 * the item's own one, then nine floats for position, rotation and mesh rotation, then the age and
 * a byte for lying on the ground. ItemSerializer does the item's part in both forms.
 */
#include "world/persistence/legacy/ItemEntitySerializer.h"

#include "items/DropableItem.h"
#include "world/persistence/legacy/EntitySerializerBase.h"
#include "world/persistence/legacy/ItemSerializer.h"
#include "world/persistence/legacy/TagValues.h"

namespace Vantor::Cubora {

void ItemEntitySerializer::Serialize_U(ByteWriter& writer, const DropableItem& item) {
    ItemSerializer::Serialize_U(writer, item);
    for (Engine::Vector3 vector : {item.ItemPosition(), item.ItemRotation(), item.ItemMeshRotation()})
        ItemSerializer::SerializeVector(writer, vector);
    writer.Int16(item.Age.load()).Bool(item.OnGround);
}

std::shared_ptr<DropableItem> ItemEntitySerializer::Deserialize_U(ByteReader& reader) const {
    // Lives until Init has used the record, whose tail is set from these bytes.
    std::vector<uint8_t> tail;
    const ItemCfg stack = ItemSerializer::Deserialize_U(reader, tail);
    DropableItemCfg place;
    for (float* value : {&place.pos_x, &place.pos_y, &place.pos_z, &place.rot_x, &place.rot_y, &place.rot_z,
                         &place.mrot_x, &place.mrot_y, &place.mrot_z})
        *value = ItemSerializer::DeserializeFloat(reader);
    place.age = reader.Int16();
    place.on_ground = reader.Byte();
    // Checked only after the last field, so the reader stands behind the record even when its kind
    // is unknown.
    if (NameOf(stack.id).empty()) return nullptr;
    auto item = std::make_shared<DropableItem>(_container);
    item->Init(stack, place);
    return item;
}

std::shared_ptr<DropableItem> ItemEntitySerializer::Deserialize(const NbtCompound& tags) const {
    // The result isn't needed: the call is there to throw for a missing or unknown name.
    EnumOfTag<ItemId>(tags, "Id");
    const int16_t age = tags.At("Age").ShortValue();
    const std::shared_ptr<Item> stack = ItemSerializer::Deserialize(tags.At("Item").AsCompound());
    if (!stack) return nullptr;
    const NbtTag* onGround = tags.Find("OnGround");
    // A missing tag counts like 1; only another value makes the stack fall.
    const DropType how = !onGround || onGround->ByteValue() == 1 ? DropType::InstantPlace : DropType::Fall;
    return std::make_shared<DropableItem>(
        _container, EntitySerializer::VectorOf(tags, "Pos"), EntitySerializer::VectorOf(tags, "Rotation"),
        EntitySerializer::VectorOf(tags, "MeshRotation"), how, *stack, age, true, nullptr);
}

}  // namespace Vantor::Cubora
