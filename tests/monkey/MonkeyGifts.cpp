/*
 * Gives the player items, blocks, creatures, portals, wounds and effects directly through the
 * game's services, then mostly uses them with an ordinary click. LivingPlayer guards each gift,
 * and FaceFreeCell finds a place and turns the player to it, so that a click in the middle of the
 * screen lands there. A player or cell is good only until the next frame, as a frame may bring
 * death or the end of the world; after one, the player has to be asked for again. Where there is
 * no player or no place, a gift turns into a short wait or a walk.
 */
#include "common/Utils.h"
#include "engine/core/Log.h"
#include "engine/core/Transform.h"
#include "engine/platform/Device.h"
#include "entities/EntityData.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/effects/IEffectManager.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/Constants.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "items/PotionSet.h"
#include "monkey/Monkey.h"
#include "player/ClientPlayerController.h"
#include "player/Hotbar.h"
#include "player/IPlayerStats.h"
#include "player/PlayerTeleportationController.h"
#include "player/avatar/CameraController.h"
#include "player/avatar/PlayerMob.h"
#include "quests/QuestsJournal.h"
#include "shared/util/EnumNames.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"
#include "world/processes/PortalManager.h"
#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr int Evening = 14'000;    // ticks into a day
constexpr size_t MostStacks = 28;  // the rest of the backpack is for what it finds

// Null unless it is alive and in a world.
IClientPlayerController* LivingPlayer() {
    // The order matters: the player is asked for only once the game is injected and the loading
    // screen has gone.
    IServiceLocator* locator = IServiceLocator::Instance();
    if (!locator || !locator->GameInjected() || UIManager::Instance().LoadingScreenPanel().IsOpen()) return nullptr;
    IClientPlayerController* player = locator->LocalPlayer().Get();
    return player && !player->PlayerStats()->IsDead() ? player : nullptr;
}

void HandTo(IClientPlayerController& player, const std::shared_ptr<Item>& item) {
    Engine::Log::Info("Monkey gets " + ToString(item->ItemId) + " " + std::to_string(item->DecorId));
    Backpack& backpack = player.Backpack();
    // From 28 stacks on, the first one goes as a whole for each new gift, so gifts alone never
    // fill the backpack.
    if (const auto stacks = backpack.GetItems(); stacks.size() >= MostStacks)
        backpack.RemoveItem(*stacks.front(), stacks.front()->StackCount());
    // Kept as a stack of its own and put into the hotbar by the next line, so that a following
    // click can use it.
    backpack.AddItem(item, {.addToHotbar = false, .merge = false});
    player.Hotbar().SetItem(*item);
    // The item wasn't picked up, so the quests have to be told of it here.
    player.QuestsJournal().ProcessCollect(*item, item->StackCount());
}

// The direction from head to point gives the angles. The body takes only the turn to the side; the
// camera also takes the tilt.
void Face(IClientPlayerController& player, Engine::Vector3 point) {
    const Engine::Vector3 angles = Engine::Quat::LookRotation(point - player.Head()->Position()).EulerAngles();
    player.PlayerMob().SetLook(angles.y);
    player.Camera()->SetLook(angles.y, angles.x);
}

Engine::Vector2 Crosshair() {
    return Engine::Vector2(float(Engine::Device::ScreenWidth()), float(Engine::Device::ScreenHeight())) / 2;
}

}  // namespace

void Monkey::GetItem() {
    using enum ItemId;
    constexpr ItemId staples[] = {Wood,  Wood,    Emerald,         Coal, Iron_Ingot, Wooden_Planks,
                                  Stick, Diamond, Flint_and_Steel, TNT};
    const auto lists = {ItemSet::GetFoodItems,   ItemSet::GetEquipmentItems, ItemSet::GetDecorationItems,
                        ItemSet::GetBlocksItems, ItemSet::GetOtherItems,     ItemSet::GetMechanismsItems};
    IClientPlayerController* player = LivingPlayer();
    if (!player) return Frames(1);
    // Draws a list first and then an item from it, so a short list comes up as often as a long
    // one.
    const auto kind = Chance(15) ? ItemSet::GetItem(OneOf(staples), 0) : OneOf(OneOf(lists)());
    // Works on a clone, so the stack count set below doesn't change the item in the shared set.
    const auto item = kind->Clone(kind->DecorId);
    item->SetStackCount(Between(1, item->MaxStackCount));
    HandTo(*player, item);
    Frames(1);
    // The gift itself also arrives while a panel is open, but using it needs the view of the
    // world. One click in five is held for 40 frames, two seconds.
    if (UIManager::Instance().IsOpen(PanelType::PlayerHUDPanel) && FaceFreeCell())
        Click(Crosshair(), Chance(80) ? 1 : 40);
}

std::optional<Vector3i> Monkey::FaceFreeCell() {
    IClientPlayerController* player = LivingPlayer();
    if (!player) return {};
    IWorld& world = *IServiceLocator::Current().World();
    for (int attempt = 0; attempt < 30; attempt++) {
        // Up to three blocks to each side, two down and one up, which keeps the cell close to the
        // player.
        const Vector3i way{Between(-3, 3), Between(-2, 1), Between(-3, 3)}, cell = player->CurrentPosWorld() + way;
        const ItemId ground = world.GetBlockData(cell + Vector3i::Down).ItemId();
        // Leaves out the player's own column, where a block would stand in the player, and cells
        // without a chunk. From y = 1 on there is still a block below.
        if ((!way.x && !way.z) || cell.y < 1 || !world.GetChunk(cell)) continue;
        // The cell has to be empty and stand on something, or the click would find nothing to
        // build on.
        if (world.GetBlockData(cell).ItemId() != ItemId::Air || ground == ItemId::Air) continue;
        // Half a block lower than the point MeetBlock looks at later, so the click meets the
        // ground and not the empty cell.
        Face(*player, Utils::ToV3(cell) - Engine::Vector3(0, 0.5f, 0));
        Frames(1);
        // A returned cell also promises a living player. MeetBlock, MeetCreature and MeetPortal
        // dereference LivingPlayer on the strength of it, so no frame may pass before they do.
        return LivingPlayer() ? std::optional(cell) : std::nullopt;
    }
    return {};
}

// It builds one, and taps it.
void Monkey::MeetBlock() {
    using enum ItemId;
    constexpr ItemId blocks[] = {Chest,  Chest, Furnace,   Crafting_Table, Dropper, Dispenser,        Hopper,
                                 Beacon, Anvil, Sign_item, Brewing_stand,  Bed,     Enchantment_Table};
    const auto cell = FaceFreeCell();
    // Walking may lead to better ground for the next try.
    if (!cell) return Walk();
    const ItemId block = OneOf(blocks);
    IEngineEvents& clock = *IServiceLocator::Current().EngineEvents();
    // Goes on to the evening of the following day, so a bed is met at a late hour and the clock
    // never runs backwards.
    if (block == Bed) clock.SetTime((clock.Time() / Constants::DAY_DURATION + 1) * Constants::DAY_DURATION + Evening);
    HandTo(*LivingPlayer(), ItemSet::GetItemClone(block, 0, 1));
    Click(Crosshair());
    // The click has passed frames, so the player is asked for again. The view rises from the
    // ground to the new block, which the second click then taps.
    if (IClientPlayerController* player = LivingPlayer()) Face(*player, Utils::ToV3(*cell));
    Frames(6);
    Click(Crosshair());
}

void Monkey::MeetCreature() {
    using enum EntityId;
    constexpr EntityId kinds[] = {Farmer, Cleric,   Armorer, Librarian, Pig,  Cow,      Sheep,
                                  Zombie, Skeleton, Spider,  Creeper,   Boat, CartChest};
    const auto cell = FaceFreeCell();
    if (!cell) return Walk();
    const EntityId kind = OneOf(kinds);
    Engine::Log::Info("Monkey meets " + ToString(kind));
    IServiceLocator& locator = IServiceLocator::Current();
    // The chunk is there, since FaceFreeCell has passed over cells without one.
    locator.SpawnManager()->SpawnEntityByPlayer(locator.World()->GetChunk(*cell), EntityData::Random(kind, *cell),
                                                Vector3i::Up, nullptr, {});
    Face(*LivingPlayer(), Utils::ToV3(*cell) + Engine::Vector3(0, 0.2f, 0));
    Frames(6);
    Click(Crosshair());
}

// Death comes at any moment, whichever panel is open.
void Monkey::GetHurt() {
    IClientPlayerController* player = LivingPlayer();
    if (!player) return Frames(1);
    Engine::Log::Info("Monkey is hurt");
    const DamageType cause = Chance(50) ? DamageType::Hunger : DamageType::Player;  // a blow closes the panels
    player->PlayerMob().ProduceImpact(float(Between(1, 30)), Engine::Vector3::Forward, nullptr, cause, nullptr);
    Frames(1);
}

void Monkey::GetEffect() {
    IClientPlayerController* player = LivingPlayer();
    if (!player) return Frames(1);
    // Draws by number, so each value from Regeneration to Invisibility has to be a potion.
    const PotionType type{Between(int(PotionType::Regeneration), int(PotionType::Invisibility))};
    Engine::Log::Info("Monkey feels " + ToString(type));
    player->PlayerMob().Effects()->AddPotion(PotionSet::GetPotion(type, 0, false));
    Frames(1);
}

void Monkey::MeetPortal() {
    const auto cell = FaceFreeCell();
    if (!cell || cell->y > 110) return Walk();
    Engine::Log::Info("Monkey steps into a portal");
    IServiceLocator& locator = IServiceLocator::Current();
    EvolvedBlocks frame;
    // Four wide and five high: a rim of 14 obsidian blocks around 6 of air, with the chosen cell
    // at the lower corner of the inside.
    for (int x = -1; x <= 2; x++)
        for (int y = -1; y <= 3; y++) {
            const bool isRim = x == -1 || x == 2 || y == -1 || y == 3;
            // Only gathers the changes. UpdateBlockWithRender applies them together, before the
            // portal is activated in the finished frame.
            locator.World()->AddUpdatedBlock(frame, *cell + Vector3i(x, y, 0),
                                             BlockData(isRim ? ItemId::Obsidian : ItemId::Air));
        }
    locator.World()->UpdateBlockWithRender(frame);
    locator.PortalManager()->ActivatePortal(*cell);
    dynamic_cast<ClientPlayerController&>(*LivingPlayer()).Teleportation().TeleportTo(*cell, {.dontRebuild = true});
    // At most five seconds, so the next move can come at different stages of the passage.
    Frames(Between(1, 100));
}

}  // namespace Vantor::Cubora
