#pragma once

#include "shared/types/BlockData.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

struct BlockDataPosition;
class IClientPlayerController;
class IEffectManager;
class IPlayerController;
class IServiceLocator;

// The steps that taps on blocks are made of. Main thread.
namespace BlockActions {

// The player may be missing.
bool IsHolding(const IPlayerController* playerController, ItemId itemId);
// Those of the body; null without a player.
const IEffectManager* EffectsOf(const IPlayerController* playerController);
// A sneaking player places the held item against the block instead of using the block.
bool IsPlacingAgainst(const IPlayerController* playerController);
// The hammer designs furniture, in creative worlds of one player.
bool IsDesigning(const IPlayerController* playerController, IServiceLocator& container);

// Tells the world and the other players of one cell that was written.
void Announce(const BlockDataPosition& position, const BlockData& oldData, const BlockData& newData,
              IServiceLocator& container);
// Writes a cell that the held item turns into and announces it. Outside of creative worlds that uses the item up.
void PlaceFromHand(const BlockDataPosition& position, const BlockData& newData, IPlayerController& playerController,
                   IServiceLocator& container);

// Nether wart in the hand goes onto the block when there is air above.
bool PlantNetherWart(IPlayerController* playerController, Vector3i blockWorldPos, IServiceLocator& container);

}  // namespace BlockActions

}  // namespace Vantor::Cubora
