/*
 * Holds water, lava or a potion in portions, and trades them for what a player has in hand. Use
 * passes the item to Apply, whose handlers check the content first and then change it, while Spend
 * and Give note what the player paid and got. NotifyChange sends those notes along with the new
 * content. OnTick adds rain and bathes whoever stands inside, and reports once if anything
 * changed. Content is read as a copy and replaced whole through SetContent, which also writes the
 * block.
 */
#include "tileentities/Cauldron.h"

#include <algorithm>

#include "common/Utils.h"
#include "environment/ISoundManager.h"
#include "environment/WeatherController.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "items/CatalogueItems.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "items/potions/Potion.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/p2p/TileEntityCallbacks.h"
#include "player/Backpack.h"
#include "player/IPlayerController.h"
#include "player/ItemHandling.h"
#include "player/avatar/PlayerMob.h"
#include "tileentities/Stacks.h"
#include "world/blocks/BlockHelper.h"
#include "world/render/IParticleManager.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr int CauldronBurnTicks = 100, LastDye = ItemSet::DyeCount - 1;

constexpr uint8_t ColorOfBucket(ItemId bucket) {
    return bucket == ItemId::Lava_Bucket ? CauldronContent::LAVA_COLOR : CauldronContent::DEFAULT_WATER_COLOR;
}

}  // namespace

Cauldron::Cauldron(IServiceLocator& container, Vector3i worldPos, const BlockData& cell)
    : BaseTileEntity(worldPos), _container(&container) {
    if (cell.AdditionalData() == 0) return;
    // The cell holds only level and colour, so what is built from it is plain liquid, never a
    // potion.
    _content = {.Level = std::min(cell.AdditionalData(), CauldronContent::MAX_LEVEL),
                .CustomColor = cell.ContentData(),
                .PotionId = CauldronContent::Liquid};
}

void Cauldron::Start(int16_t dimension) {
    // Before the ticks start, as Column() looks in this dimension. The cauldron must already
    // belong to a shared_ptr, so this can't be done in the constructor.
    _dimension = dimension;
    _ticks.Start(*_container, shared_from_this());
}

void Cauldron::Dispose() {
    _ticks.Stop();
    BaseTileEntity::Dispose();
}

bool Cauldron::Lock(IPlayerController* playerController) {
    SetInteractPlayerController(playerController);
    return false;
}

// --- The content

CauldronContent Cauldron::Content() const {
    std::lock_guard lock(_contentLock);
    return _content;
}

void Cauldron::SetContent(const CauldronContent& content) {
    {
        std::lock_guard lock(_contentLock);
        _content = content;
    }
    Chunk* column = Column();
    // Without its column the content still changes, only the block doesn't.
    if (!column) return;
    const Vector3i place = BlockHelper::WorldToBlockArrayPos(WorldPos());
    const BlockData old = column->GetBlock(place);
    BlockData cell = old;
    cell.SetAdditionalData(content.Level);
    cell.SetContentData(content.CustomColor);
    // Not if another block stands there by now, nor for a change that the cell doesn't show, such
    // as the potion's level.
    if (old.InnerItemId() == ItemId::Cauldron && cell != old) column->SetBlock(place, cell, {.Render = true});
}

bool Cauldron::AddLiquid(uint8_t liquidColor, bool full) {
    const CauldronContent old = Content();
    // Anything but the same liquid in the same colour empties the cauldron. That returns true, as
    // it is a change; false is left for a full one.
    if (!old.IsEmpty() && (old.PotionId != CauldronContent::Liquid || old.CustomColor != liquidColor)) {
        Spoil();
        return true;
    }
    if (old.IsFull()) return false;
    SetContent({.Level = full ? CauldronContent::MAX_LEVEL : static_cast<uint8_t>(old.Level + 1),
                .CustomColor = liquidColor,
                .PotionId = CauldronContent::Liquid});
    return true;
}

bool Cauldron::AddPotion(const Item& item) {
    const CauldronContent old = Content();
    const PotionProperties& potion = item.ItemProperties.Potion;
    // Only the potion and its level have to match. Whether bottles are filled as splash or
    // lingering potions follows the last one poured in.
    if (!old.IsEmpty() && (old.PotionId != item.DecorId || old.PotionLevel != potion.Lvl)) {
        Spoil();
        return true;
    }
    if (old.IsFull()) return false;
    SetContent({.Level = static_cast<uint8_t>(old.Level + 1),
                .CustomColor = GetColor(static_cast<int>(Potion::GetColor(potion.PotionType))),
                .PotionId = item.DecorId,
                .PotionLevel = static_cast<uint8_t>(potion.Lvl),
                .IsSplash = item.ItemId == ItemId::Splash_Potion,
                .IsLingering = item.ItemId == ItemId::Lingering_Potion});
    return true;
}

uint8_t Cauldron::MixColor(uint8_t color, int dye) {
    // A colour is two dyes of four bits each, so dye must be 0 to 15. Over 0x35, dye 2 drops the 3
    // and gives 0x52; then dye 5 matches the upper half and gives its pure colour.
    if (color == CauldronContent::DEFAULT_WATER_COLOR || color >> 4 == dye) return GetColor(dye);
    const int earlier = color & 15, mixed = earlier << 4 | dye;
    // One pair of dyes would read as lava; the other way round it looks the same.
    return static_cast<uint8_t>(mixed == CauldronContent::LAVA_COLOR ? dye << 4 | earlier : mixed);
}

void Cauldron::TakePortions(int count) {
    CauldronContent rest = Content();
    // Taking the last portion or more clears the content whole, so no potion is left behind at
    // level 0 and the level can't wrap around.
    if (count >= rest.Level) return ClearCauldron();
    rest.Level = static_cast<uint8_t>(rest.Level - count);
    SetContent(rest);
}

void Cauldron::Spoil() {
    ClearCauldron();
    _container->SoundsManager()->PlayExtinguish(Utils::ToV3(WorldPos()));
    _container->ParticleManager()->ShowSnowballHit(Utils::ToV3(WorldPos()));
}

// --- Items

bool Cauldron::Use(IPlayerController& player, Item& item) {
    const CauldronContent content = Content();
    const bool pours = item.ItemId == ItemId::Water_Bucket || item.ItemId == ItemId::Lava_Bucket;
    // The tap is taken, or the bucket would be poured out beside it.
    if (pours && content.IsFull() && content.CustomColor == ColorOfBucket(item.ItemId)) return true;
    // False means that nothing was changed, paid or given, so there is nothing to tell.
    if (!Apply(player, item)) return false;
    NotifyChange();
    return true;
}

bool Cauldron::Apply(IPlayerController& player, const Item& item) {
    switch (item.ItemId) {
        case ItemId::Glass_Bottle: return FillBottle(player, item);
        case ItemId::Arrow: return TipArrows(player, item);
        case ItemId::Bucket: return FillBucket(player, item);
        case ItemId::Water_Bucket:
        case ItemId::Lava_Bucket: return PourBucket(player, item);
        case ItemId::Potion:
        case ItemId::Splash_Potion: return PourPotion(player, item);
        case ItemId::Dye: return AddColor(player, item);
        default: return false;
    }
}

bool Cauldron::FillBottle(IPlayerController& player, const Item& bottle) {
    const CauldronContent content = Content();
    if (content.IsEmpty() || content.FilledWithLava()) return false;
    const ItemId form = content.IsLingering ? ItemId::Lingering_Potion
                        : content.IsSplash  ? ItemId::Splash_Potion
                                            : ItemId::Potion;
    // Made before anything is spent: if there is no such item, the player keeps his bottle.
    const auto filled = Utils::GetItemClone(form, content.PotionId, 1, content.PotionLevel);
    if (!filled) return false;
    // Taken before the filled one is given, which can free the place that one needs.
    Spend(player, bottle, 1);
    Give(player, filled);
    TakePortions(1);
    _container->SoundsManager()->PlayScoopWater(Utils::ToV3(WorldPos()), ItemId::Glass_Bottle);
    return true;
}

bool Cauldron::TipArrows(IPlayerController& player, const Item& arrows) {
    const CauldronContent content = Content();
    if (content.IsEmpty() || arrows.DecorId != 0 || content.PotionId < ItemSet::MINIMAL_POTION_DECOR_FOR_USE)
        return false;
    // A portion tips 16; a full cauldron takes any stack of two portions or more at once.
    const int held = arrows.StackCount();
    // Full with 64 arrows, all are tipped for the whole content. With 20 arrows and two portions,
    // (20 - 1) / 16 + 1 = 2 portions tip all 20; with one portion, 16 are tipped and 4 stay.
    const bool tipsAll = content.IsFull() && held >= 2 * TIPPED_ARROWS_QUANTITY;
    const int portions =
        tipsAll ? content.Level : std::min<int>(content.Level, (held - 1) / TIPPED_ARROWS_QUANTITY + 1);
    // Settled before Spend, which takes arrows from the backpack.
    const int count = tipsAll ? held : std::min(held, portions * TIPPED_ARROWS_QUANTITY);
    const auto tipped = Utils::GetItemClone(ItemId::Arrow, content.PotionId, count, content.PotionLevel);
    if (!tipped) return false;
    Spend(player, arrows, count);
    Give(player, tipped);
    TakePortions(portions);
    _container->SoundsManager()->PlayScoopWater(Utils::ToV3(WorldPos()), ItemId::Arrow);
    return true;
}

bool Cauldron::FillBucket(IPlayerController& player, const Item& bucket) {
    const CauldronContent content = Content();
    // A bucket needs a full cauldron and takes all of it. Dyed water comes out as plain water.
    if (!content.IsFull() || content.PotionId != CauldronContent::Liquid) return false;
    Spend(player, bucket, 1);
    if (!IsCreative())
        Give(player, Utils::GetItemClone(content.FilledWithLava() ? ItemId::Lava_Bucket : ItemId::Water_Bucket, 0, 1));
    ClearCauldron();
    _container->SoundsManager()->PlayScoopWater(Utils::ToV3(WorldPos()), ItemId::Water_Bucket);
    return true;
}

bool Cauldron::PourBucket(IPlayerController& player, const Item& bucket) {
    // The result isn't needed: Use has already turned away the one case in which nothing could be
    // poured.
    AddLiquid(ColorOfBucket(bucket.ItemId), true);
    _container->SoundsManager()->PlayPoorWater(Utils::ToV3(WorldPos()), bucket.ItemId);
    Spend(player, bucket, 1);
    Give(player, Utils::GetItemClone(ItemId::Bucket, 0, 1));
    return true;
}

bool Cauldron::PourPotion(IPlayerController& player, const Item& potion) {
    // False when full of the same potion; then the player keeps it.
    if (!AddPotion(potion)) return false;
    _container->SoundsManager()->PlayPoorWater(Utils::ToV3(WorldPos()), potion.ItemId);
    Spend(player, potion, 1);
    if (!IsCreative()) Give(player, Utils::GetItemClone(ItemId::Glass_Bottle, 0, 1));
    return true;
}

bool Cauldron::AddColor(IPlayerController& player, const Item& dye) {
    CauldronContent content = Content();
    if (content.IsEmpty() || content.PotionId != CauldronContent::Liquid || content.FilledWithLava()) return false;
    const uint8_t before = content.CustomColor;
    // Dye items count the other way from colours: DecorId 0 becomes LastDye, and LastDye becomes
    // 0.
    content.CustomColor = MixColor(before, LastDye - dye.DecorId);
    // A dye that would change nothing isn't used up.
    if (content.CustomColor == before) return false;
    Spend(player, dye, 1);
    SetContent(content);
    return true;
}

bool Cauldron::IsCreative() const {
    return _container->GameData()->WorldData.GameType == GameType::Creative;
}

void Cauldron::Spend(IPlayerController& player, const Item& item, int count) {
    if (IsCreative()) return;
    // Copied before the removal, since item may be the very stack that shrinks.
    _paid.push_back(Stacks::Copy(item, count));
    player.Backpack().RemoveItem(item, count);
}

void Cauldron::Give(IPlayerController& player, const std::shared_ptr<Item>& item) {
    // A clone, so the note doesn't depend on what becomes of the stack in the backpack. In
    // creative mode nothing is noted, but the item is still handed over.
    if (!IsCreative()) _got.push_back(item->Clone());
    Helper::TakeItemToBackpack(player, item, *_container);
}

// --- Each tick

void Cauldron::OnTick(int64_t) {
    Chunk* column = Column();
    if (!IsStable(column)) return;
    const CauldronContent before = Content();
    if (!before.IsFull() && before.PotionId <= CauldronContent::Liquid) CatchRain();
    // Asked again, because the rain may just have changed the content.
    if (Content().PotionId == CauldronContent::Liquid) {
        // Each player is bathed by the cauldron of his own device.
        for (INetworkPlayer* anybody : _container->Network()->PlayerManager()->GetPlayers()) {
            if (anybody->CurrentPosWorld() != WorldPos()) continue;
            if (auto* player = dynamic_cast<IPlayerController*>(anybody)) Bathe(player->PlayerMob());
        }
        for (Entity* entity : column->Entities().Items()) {
            if (entity->VoxelPosition() != WorldPos()) continue;
            if (auto* creature = dynamic_cast<LivingCreature*>(entity)) Bathe(*creature);
        }
    }
    // Compared with the start of the tick, so rain and several bathers make a single message.
    if (Content() != before) NotifyChange();
}

void Cauldron::CatchRain() {
    // The count goes up only in ticks with rain, and a dry spell pauses it without setting it
    // back.
    if (!_container->WeatherController()->IsBlockUnderRain(WorldPos()) || ++_fillingTicks < FILL_UNDER_RAIN_TICKS)
        return;
    _fillingTicks = 0;
    AddLiquid(CauldronContent::DEFAULT_WATER_COLOR, false);
}

void Cauldron::Bathe(LivingCreature& creature) {
    // Read anew for each creature, as the one before may have used the last portion. Who isn't
    // burning uses none.
    const CauldronContent content = Content();
    if (content.FilledWithLava()) creature.SetFire(CauldronBurnTicks);
    if (!content.FilledWithWater() || creature.InFire() == FireState::None) return;
    TakePortions(1);
    creature.StopBurning(true);
}

Chunk* Cauldron::Column() const {
    return _container->World()->GetChunk(WorldPos(), _dimension);
}

void Cauldron::NotifyChange() {
    RaiseOnChange();
    // Both lists are emptied even where nobody is told, or the next change would carry old items
    // along.
    const auto got = std::exchange(_got, {}), paid = std::exchange(_paid, {});
    if (Rules::IsShared(*_container->GameData()))
        _container->Network()->Peer2PeerManager()->TileEntityRpc().SendUpdateCauldron(*this, got, paid);
}

}  // namespace Vantor::Cubora
