/*
 * Places signs and fills in their text. A sign starts blank; ComplementText fills it and tells the
 * other players, while UpdateSignText takes a text without sending it on. Both go through Init for
 * a blank sign, so the first text stays, but on a guest UpdateSignText may replace it.
 */
#include "tileentities/SignManager.h"

#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "network/chat/ForeignText.h"
#include "network/minigames/BaseMultiplayerModeManager.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/p2p/TileEntityCallbacks.h"
#include "world/blocks/Is.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

bool SignManager::CanSetSignTo(ItemId blockId) {
    using enum ItemId;
    return !Is::OneOf(blockId, Bed, Dandelion, Flower, Snow, Wooden_Trapdoor, Lily_Pad, Iron_Trapdoor, Carpet,
                      Sunflower) &&
           !Is::FenceGate(blockId);
}

bool SignManager::BuildSign(const BlockData& currentBlock, Vector3i wp, const BlockData& newBlock,
                            EvolvedBlocks& updated, bool checkOnly) {
    BlockDataPosition place = Container->World()->GetBlockDataPosition(wp, false);
    Direction side = newBlock.OverlayDirection();
    BlockData wall = place.Shift(side).BlockData(), ground = place.Down().BlockData();
    // The sign hangs if the block at its side is solid and accepts signs; otherwise it must stand
    // on a solid block. The ground must be one that accepts signs in both cases.
    bool hangs =
        side != Direction::Up && side != Direction::Down && BlockOf(wall).IsCollider() && CanSetSignTo(wall.ItemId());
    if ((!hangs && !BlockOf(ground).IsCollider()) || !CanSetSignTo(ground.ItemId()) || !place.Chunk) return false;
    // A mere check stops before the world is touched.
    if (checkOnly) return true;
    place.SetBlock(newBlock, {.Render = true});
    IWorld::AddUpdatedBlock(updated, place.Chunk, wp, currentBlock, newBlock);
    return true;
}

std::shared_ptr<Sign> SignManager::Create(const NewEntity& wanted) {
    return std::make_shared<Sign>(*Container, wanted.Place.Pos, wanted.Cell);
}

bool SignManager::RegisterEntity(Vector3i worldPos, ItemId id, const std::string& blockName) {
    BlockData cell = CellAt(worldPos);
    // Only this copy gets the id, not the world: the new sign reads its kind from the cell it is
    // given.
    cell.SetItemId(id);
    return RegisterEntity(std::make_shared<Sign>(*Container, worldPos, cell), worldPos, blockName);
}

std::shared_ptr<Sign> SignManager::GetBlankSign(Vector3i worldPos) {
    std::shared_ptr<Sign> sign = Find(worldPos);
    return sign && !sign->Inited() ? sign : nullptr;
}

std::shared_ptr<ITileEntity> SignManager::Repair(Vector3iD worldPos) {
    const auto sign = std::dynamic_pointer_cast<Sign>(KindManager::Repair(worldPos));
    // Marks the sign as inited, so GetBlankSign passes it over and it waits for no text.
    if (sign) sign->Init("");
    return sign;
}

void SignManager::ComplementText(Vector3i worldPos, const std::string& text) {
    const std::shared_ptr<Sign> sign = GetBlankSign(worldPos);
    if (!sign) return;
    // The text goes in before the messages, since SendUpdateSign is given the sign itself.
    sign->Init(text);
    Chunk* chunk = Container->World()->GetChunk(worldPos);
    if (!chunk) return;
    chunk->MarkAsChanged(true);

    const GameData& game = *Container->GameData();
    if (game.WorldData.MultiplayerType != MultiplayerType::None)
        Engine::Need(Container->Network()->MultiplayerManager())
            .UpdateTileEntityData(sign->Id(), worldPos, CellAt(worldPos));
    if (Rules::IsShared(game)) Container->Network()->Peer2PeerManager()->TileEntityRpc().SendUpdateSign(*sign);
}

void SignManager::UpdateSignText(Vector3iD worldPos, const std::string& text) {
    // Counts bytes, not characters, and throws before anything is changed.
    if (text.size() > LongestTileText) throw FormatError("Too long for a sign");
    const std::shared_ptr<Sign> sign = Find(worldPos);
    if (sign && !sign->Inited()) {
        sign->Init(text);
        sign->UnLock();
    } else if (sign && Rules::IsGuest(*Container->GameData()) && sign->Text() != text) {
        // Only a guest replaces a text that is already there; elsewhere the first one stands.
        sign->ChangeText(text);
    }
    const Vector3iD place = Resolve(worldPos);
    if (Chunk* chunk = Container->World()->GetChunk(place.Pos, place.Dim)) chunk->MarkAsChanged(true);
}

}  // namespace Vantor::Cubora
