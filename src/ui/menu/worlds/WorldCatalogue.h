#pragma once
#include "network/sharing/PregeneratedWorldsController.h"
#include "shared/types/MultiplayerType.h"
#include "world/persistence/DataCache.h"

namespace Vantor::Cubora {
using namespace Orbweave;

// Which of the worlds on this device came from the catalogue.
namespace WorldCatalogue {

PregeneratedWorldsController& Controller();
// Of the saved copies of a shared world that are played in this way, the one played last; null without one.
std::shared_ptr<GameData> FindSavedCopy(const GameData& listed, MultiplayerType type);
// Those for one player.
DataCache::Worlds Downloads();

}  // namespace WorldCatalogue

}  // namespace Vantor::Cubora
