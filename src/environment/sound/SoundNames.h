#pragma once
#include <optional>

#include "environment/BlockSounds.h"
#include "environment/ISoundManager.h"
#include "shared/types/EntityId.h"

// Which sound of the table belongs to a thing; null for what is silent.
namespace Vantor::Cubora::SoundNames {

const char* OfDigging(SoundDiggBlockType kind);
const char* OfBuilding(SoundBuildBlockType kind);
const char* OfBreaking(SoundDestroyBlockType kind);
// Of a mount or a boat that has a sound of its own on this ground.
const char* OfRiding(std::optional<EntityId> vehicle, ItemId ground, bool fast);
const char* OfStep(std::optional<EntityId> vehicle, SoundDiggBlockType ground);
const char* OfMechanism(ItemId itemId, bool isOn);
const char* OfPouring(ItemId itemId);
const char* OfScooping(ItemId itemId);
const char* OfShot(ItemId projectileId);
const char* OfHit(ItemId projectileId);
const char* OfEntity(SoundEntityType soundType);

}  // namespace Vantor::Cubora::SoundNames
