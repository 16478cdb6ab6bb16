#pragma once
#include "items/LegacyRecords.h"
#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"
#include "shared/types/Vector3iD.h"

namespace Vantor::Cubora {

class Backpack;
class Bed;
class BrewingStand;
class Cauldron;
class Door;
class EnchantmentTable;
class Furnace;
class IServiceLocator;
class ItemContainer;
class ItemFrame;
class MobSpawner;
class Sign;
class Torch;

// The records of tile entities in older chunk files, blueprints and answers to peers: a TileCfg, then the kind's tail.
namespace LegacyTileRecords {

// --- Each writes one whole record. Under the ContentsLock.
// Of chests, droppers, dispensers and hoppers.
void Serialize_U(ByteWriter& writer, const ItemContainer& container);
void Serialize_U(ByteWriter& writer, const Furnace& furnace);
void Serialize_U(ByteWriter& writer, const BrewingStand& stand);
void Serialize_U(ByteWriter& writer, const EnchantmentTable& table);
void Serialize_U(ByteWriter& writer, const Cauldron& cauldron);
void Serialize_U(ByteWriter& writer, const MobSpawner& spawner);
void Serialize_U(ByteWriter& writer, const Door& door);
void Serialize_U(ByteWriter& writer, const Torch& torch);
void Serialize_U(ByteWriter& writer, const Bed& bed);
void Serialize_U(ByteWriter& writer, const Sign& sign);
void Serialize_U(ByteWriter& writer, const ItemFrame& frame);
// The load of a cart, as that of a chest or hopper. Null is an empty one.
void Serialize_U(ByteWriter& writer, ItemId container, const Backpack* load);

// --- Both read the tail behind a header, and throw when it ends early.
// Into the tile entity of the header's kind at that place. Without one, and for kinds without a tail, nothing is read.
void Deserialize_U(const TileCfg& header, ByteReader& tail, Vector3iD pos, IServiceLocator& container);
// Into the load of a cart.
void Deserialize_U(const TileCfg& header, ByteReader& tail, Backpack& load);

}  // namespace LegacyTileRecords

}  // namespace Vantor::Cubora
