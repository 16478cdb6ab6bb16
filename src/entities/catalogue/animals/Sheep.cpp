/*
 * Runs the wool of a sheep through its cycle: shorn or dyed by a use, eaten back by grazing,
 * passed on to lambs and dropped at death. The state lives in three data entries, and the setters
 * write them first and then the view, if there is one. OnTick starts a graze at random and counts
 * the regrowth down; TryEatBlock picks the cell, and the EatBlock routine finishes the meal after
 * a pause. Offer decides which use is possible, and Perform carries it out.
 */
#include "entities/catalogue/animals/Sheep.h"

#include <fmt/format.h>
#include "common/Utils.h"
#include "entities/EntityData.h"
#include "entities/ai/IDropManager.h"
#include "entities/ai/actions/RoamActions.h"
#include "entities/ai/actions/SimpleCreatureActions.h"
#include "entities/movement/MovementController.h"
#include "entities/views/ColorExtra.h"
#include "entities/views/SheepGo.h"
#include "environment/ISoundManager.h"
#include "frame/DebugVantor.h"
#include "frame/RandomManager.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/UIElement.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "shared/types/BlockDatas.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// The countdown ends below 0, not at 0: from 5 the wool is back on the sixth tick, which also
// leaves the entry at NotGrowing.
constexpr int NotGrowing = -1, TimeToWoolValue = 5, MostWool = 3;
constexpr float GrazeChance = 0.001f;  // each tick
constexpr Engine::Seconds GrazeTime{1.1f};

// Each roll is made only if the one before failed, so the shares shrink: 6% for the three greys
// together, 4% of the other 94% (3.76%) brown, about 1.8% pink and some 88.4% white.
ColorId NaturalWoolColor() {
    constexpr ColorId Greys[] = {ColorId::Gray, ColorId::LightGray, ColorId::Black};
    auto happens = [](int percent) { return RandomManager::Next(100) < percent; };
    if (happens(6)) return Greys[RandomManager::Next(int(std::size(Greys)))];
    if (happens(4)) return ColorId::Brown;
    return happens(2) ? ColorId::Pink : ColorId::White;
}

}  // namespace

SheepGo* Sheep::WoolView() const {
    return dynamic_cast<SheepGo*>(View());
}

// The entry stores the opposite, shorn, so that a zero means a full fleece. Without a view only
// the data changes, and InitView applies it later.
void Sheep::SetWool(bool value) {
    SetData(ShornEntry, !value);
    if (WoolView()) WoolView()->SetWool(value);
}

void Sheep::SetWoolColor(ColorId color) {
    const auto tint = ColorExtra::ColorMap().find(color);
    // The check comes before anything is stored, so a refused colour leaves both data and view as
    // they were.
    if (tint == ColorExtra::ColorMap().end())
        return DebugVantor::LogError(
            fmt::format("Setting incorrect wool color! Value - {}, {}", int(color), Body().ToString()));
    SetData(ColorEntry, int(color));
    if (WoolView()) WoolView()->SetWoolColor(tint->second);
}

// --- Life

void Sheep::Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) {
    // In the order of Entry: not shorn, a natural colour, nothing growing.
    SetDefaultData({0, int(NaturalWoolColor()), NotGrowing});
    Animal::Init(chunk, entityData, loaded);
}

void Sheep::InitView() {
    Animal::InitView();
    SetWool(Wool());
    // White stays where the stored colour is refused.
    const ColorId stored = WoolColor();
    // WoolColor had to be read before this call, which overwrites the entry.
    SetWoolColor(ColorId::White);
    SetWoolColor(stored);
}

void Sheep::TuneChildData(CreatureBrains& partner, EntityData& data) {
    // The lamb takes the colour of one parent by the toss of a coin; colours are not mixed. The
    // partner must be a Sheep, or the reference cast throws.
    const Sheep& parent = RandomManager::Next(2) == 1 ? *this : dynamic_cast<Sheep&>(partner);
    data.AdditionalData = {0, int(parent.WoolColor()), NotGrowing};
}

void Sheep::DoDeathDrop(bool isBurning) {
    if (IsAdult() && Wool())
        Container->DropManager()->DropItem(VoxelPosition(), EntityId::Sheep, nullptr, uint8_t(WoolColor()), isBurning);
}

void Sheep::Dispose() {
    // A graze still waiting would otherwise resume on a sheep that is gone.
    _grazing.Stop();
    Animal::Dispose();
}

// --- Uses

UIElement Sheep::Offer(ItemId held, const IPlayerController& player) const {
    // Shears need a grown sheep, while dye also works on a lamb.
    if (held == ItemId::Shears && Wool() && IsAdult()) return UIElement::UseMobShear;
    return held == ItemId::Dye && Wool() ? UIElement::UsePaint : Animal::Offer(held, player);
}

void Sheep::Perform(UIElement action, Item* item, IPlayerController& player) {
    if (action == UIElement::UseMobShear) return Shear(*item, &player);
    action == UIElement::UsePaint ? Dye(*item, player) : Animal::Perform(action, item, player);
}

// Doesn't check for wool or age itself, so the caller must. Without a player no use is reported,
// but the shears are still used. The colour entry stays, so the wool grows back in the same
// colour.
void Sheep::Shear(Item& shears, IPlayerController* player) {
    SetWool(false);
    if (player && !IsCreativeWorld()) ReportUse(shears, *player);
    shears.Use(ItemAction::Shearing, BlockDatas::AirBlock, Container->GameData()->WorldData.GameType);
    Container->DropManager()->DropItem(VoxelPosition(), ItemSet::GetItemClone(ItemId::Wool, uint8_t(WoolColor()),
                                                                              RandomManager::Next(1, MostWool + 1)));
    Container->SoundsManager()->PlaySheersSound(Utils::ToV3(VoxelPosition()));
}

void Sheep::Dye(const Item& dye, IPlayerController& player) {
    const ColorId color = ColorExtra::DyeDecorToColorId(dye.DecorId);
    // Dyeing it the colour it has spends no dye.
    if (color == WoolColor()) return;
    ReportAndUseUp(dye, player);
    SetWoolColor(color);
}

// --- Grazing

void Sheep::OnTick(int64_t tick) {
    Animal::OnTick(tick);
    if (!HasHabits() || !Chunk()) return;
    const bool isAtLeisure = Doing<RoamCreatureAction>() || Doing<IdleCreatureAction>();
    // About one graze in a thousand ticks of leisure; other actions aren't interrupted for it.
    if (isAtLeisure && RandomManager::NextFloat() < GrazeChance) TryEatBlock();
    if (Wool() || TimeToWool() < 0) return;
    SetTimeToWool(TimeToWool() - 1);
    if (TimeToWool() < 0) SetWool(true);
}

bool Sheep::TryEatBlock() {
    VoxelPtr cell = MovementController().FeetPtr();
    // The feet cell comes first, so a shrub it stands in is eaten before the grass block below.
    if (!CanEat(cell.BlockData().ItemId())) cell.GoDown();
    if (!CanEat(cell.BlockData().ItemId())) return false;
    CreatureAction::Get<IdleCreatureAction>().Play(*this, false);
    _grazing.Start(cell.WorldPos());
    return true;
}

Engine::Routine Sheep::EatBlock(Vector3i pos) {
    co_yield GrazeTime;
    // It may have died during the pause.
    if (IsDead()) co_return;
    // Something else may have been built there meanwhile.
    const BlockDataPosition cell = Container->World()->GetBlockDataPosition(pos, false);
    if (const ItemId eaten = cell.BlockData().ItemId(); CanEat(eaten))
        cell.SetBlock(eaten == ItemId::Grass_Block ? BlockDatas::DirtBlock : BlockDatas::AirBlock,
                      {.Render = true, .Announce = true});
    // A countdown that already runs is not started over.
    if (!Wool() && TimeToWool() < 0) SetTimeToWool(TimeToWoolValue);
    // If another action took over during the pause, it is left alone.
    if (Doing<IdleCreatureAction>()) PlanAction();
}

}  // namespace Vantor::Cubora
