/*
 * Translates block kinds, items, entities and projectiles into the names under which sounds are
 * stored in the table. The functions keep no state and return string literals, so the results need
 * no freeing and can be used from any thread. Null means silence, and callers have to check for it
 * before they build a std::string from the result. OfStep builds on OfFootstep; the others stand
 * alone.
 */
#include "environment/sound/SoundNames.h"

#include "shared/util/Errors.h"

namespace Vantor::Cubora::SoundNames {

namespace {

// None sounds like leaves here, though OfDigging keeps it silent. Kinds that can be dug but have
// no step, such as Water, Glass and Ice, end in the default.
const char* OfFootstep(SoundDiggBlockType ground) {
    using enum SoundDiggBlockType;
    switch (ground) {
        case None:
        case Leaves: return "LeavesStep";
        case Grass: return "GrassStep";
        case Gravel: return "GravelStep";
        case Ladder: return "LadderStep";
        case Sand: return "SandStep";
        case Snow: return "SnowStep";
        case Stone: return "StoneStep";
        case Wood: return "WoodStep";
        case Wool: return "WoolStep";
        case Slime: return "SlimeStep";
        default: return nullptr;
    }
}

}  // namespace

// There is no default: a value outside the listed kinds leaves the switch and throws, where the
// other functions return null. A new kind therefore needs a case here. Ladders borrow the sound of
// wood, and glass that of stone.
const char* OfDigging(SoundDiggBlockType kind) {
    using enum SoundDiggBlockType;
    switch (kind) {
        case None:
        case Water: return nullptr;
        case Grass: return "GrassDig";
        case Gravel: return "GravelDig";
        case Ladder:
        case Wood: return "WoodDig";
        case Sand: return "SandDig";
        case Snow: return "SnowDig";
        case Stone:
        case Glass: return "StoneDig";
        case Leaves: return "LeavesDig";
        case Ice: return "IceDig";
        case Wool: return "WoolDig";
        case Slime: return "SlimeDig";
    }
    throw ArgumentError("kind");
}

// Default and Stone share the common sound, while a kind without a case is silent, so a new one
// makes no noise until it is added.
const char* OfBuilding(SoundBuildBlockType kind) {
    using enum SoundBuildBlockType;
    switch (kind) {
        case Default:
        case Stone: return "CommonBuilt";
        case Lilipad: return "LilipadBuilt";
        case Wood: return "WoodBuilt";
        case Sand: return "SandBuilt";
        case Solid: return "SolidBuilt";
        case Glass: return "GlassBuilt";
        case Grass: return "GrassBuilt";
        case Bars: return "BarsBuilt";
        case Spawner: return "SpawnerBuilt";
        case Anvil: return "AnvilBuilt";
        case Slime: return "SlimeBuilt";
        default: return nullptr;
    }
}

const char* OfBreaking(SoundDestroyBlockType kind) {
    using enum SoundDestroyBlockType;
    switch (kind) {
        case Default: return "CommonDestroyed";
        case Glass: return "GlassDestroyed";
        // Sounds are found by exact string, so this spelling can change only together with the
        // ClipType of its row.
        case Pumpking: return "PumpkingDestroyed";
        case Wool: return "WoolDestroyed";
        case Sand: return "SandDestroyed";
        case Solid: return "SolidDestroyed";
        case Grass: return "GrassDestroyed";
        case Slime: return "SlimeDestroyed";
        default: return nullptr;
    }
}

// An empty optional equals none of these, so walking gives null. The ground matters only to the
// boat: over Flowing_Water it gives RidingBoat, over anything else null, and fast makes no
// difference to it.
const char* OfRiding(std::optional<EntityId> vehicle, ItemId ground, bool fast) {
    if (vehicle == EntityId::Pig) return fast ? "RidingPigFast" : "RidingPig";
    if (vehicle == EntityId::Horse) return fast ? "RidingHorseFast" : "RidingHorse";
    return vehicle == EntityId::Boat && ground == ItemId::Flowing_Water ? "RidingBoat" : nullptr;
}

// The ground decides on foot and in a boat; the carts roll with one sound wherever they are. Pig
// and Horse give null here, as their sounds come from OfRiding.
const char* OfStep(std::optional<EntityId> vehicle, SoundDiggBlockType ground) {
    if (!vehicle) return OfFootstep(ground);
    using enum EntityId;
    switch (*vehicle) {
        case Boat: return OfFootstep(ground);
        case Cart:
        case CartChest:
        case CartHopper:
        case CartTNT: return "CartRolling";
        default: return nullptr;
    }
}

// Only the piston parts tell on from off; the rest use one clip for both ways.
const char* OfMechanism(ItemId itemId, bool isOn) {
    using enum ItemId;
    switch (itemId) {
        case Piston:
        case Piston_Head:
        case Piston_Extension: return isOn ? "PistonActivated" : "PistonDeactivated";
        case Lever:
        case Redstone_Repeater_inactive:
        case Redstone_Repeater_active:
        case Tripwire_Hook:
        case Redstone_Comparator: return "LeverClip";
        case Stone_Pressure_Plate:
        case Wooden_Pressure_Plate:
        case Weighted_Pressure_Plate_Light:
        case Weighted_Pressure_Plate_Heavy: return "PressurePlateClip";
        case Stone_Button:
        case Wooden_Button: return "ButtonClip";
        default: return nullptr;
    }
}

// Takes the liquid block as well as its bucket, so a caller may pass either.
const char* OfPouring(ItemId itemId) {
    using enum ItemId;
    switch (itemId) {
        case Flowing_Water:
        case Water_Bucket:
        case Potion:
        case Splash_Potion: return "PoorWater";
        case Flowing_Lava:
        case Lava_Bucket: return "PoorLava";
        default: return nullptr;
    }
}

// The bottle counts for water only.
const char* OfScooping(ItemId itemId) {
    using enum ItemId;
    switch (itemId) {
        case Flowing_Water:
        case Water_Bucket:
        case Glass_Bottle: return "ScoopWater";
        case Flowing_Lava:
        case Lava_Bucket: return "ScoopLava";
        default: return nullptr;
    }
}

// A splash potion that is thrown sounds different from one that is poured in OfPouring.
const char* OfShot(ItemId projectileId) {
    using enum ItemId;
    switch (projectileId) {
        case Arrow: return "BowShoot";
        case Snowball:
        case Ender_Pearl: return "SnowballShoot";
        case Egg: return "EggShoot";
        case Splash_Potion: return "PotionShoot";
        case Bobber: return "CastABait";
        default: return nullptr;
    }
}

// Projectiles such as Snowball and Egg give null and land without a sound from here.
const char* OfHit(ItemId projectileId) {
    if (projectileId == ItemId::Arrow) return "Arrow";
    return projectileId == ItemId::Ender_Pearl ? "EndermanTp" : nullptr;
}

const char* OfEntity(SoundEntityType soundType) {
    switch (soundType) {
        case SoundEntityType::Fuse: return "Fuse";
        case SoundEntityType::Explode: return "Explode";
        case SoundEntityType::BowShoot: return "BowShoot";
        default: return nullptr;
    }
}

}  // namespace Vantor::Cubora::SoundNames
