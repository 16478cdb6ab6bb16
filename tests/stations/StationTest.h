#pragma once

#include <gmock/gmock.h>

#include "common/Utils.h"
#include "engine/core/Scenes.h"
#include "frame/events/IEngineEvents.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "player/Backpack.h"
#include "shared/util/EnumNames.h"
#include "support/Pictures.h"
#include "support/PlayTest.h"
#include "support/Screen.h"
#include "tileentities/ITileEntityManager.h"
#include "ui/Panel.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

// The real game, in which stations are built and used through the pointer. It draws only when pictures are asked for.
class StationTest : public PlayTest {
protected:
    explicit StationTest(GameType type = GameType::Survival)
        : PlayTest(type, Pictures::Folder() ? Pictures::Options(1280, 720) : Engine::Options{}) {}

    static ITileEntityManager& Tiles() { return *Locator().TileEntityManager(); }
    static BlockData Cell(Vector3i place) { return World().GetBlockData(place); }
    static bool IsOpen(PanelType panel) { return UIManager::Instance().IsOpen(panel); }

    // Taps a face of a cell with whatever the hand holds.
    static void Use(Vector3i place, Vector3i face = Vector3i::Up) {
        LookAt(place, face);
        Tap();
        Ticks(8);
    }
    static void TapPoint(Engine::Vector3 point) {
        LookAt(point);
        Tap();
        Ticks(8);
    }
    static void Build(ItemId item, Vector3i place) {
        Give(item);
        Use(place + Vector3i::Down);
    }
    static void Dig(Vector3i place, Engine::Vector3 offset = {}) {
        LookAt(Utils::ToV3(place) + offset);
        HoldUntil([=] { return Cell(place).ItemId() == ItemId::Air; });
        Ticks(4);
    }
    static void SetTimeOfDay(int64_t time) {
        Locator().EngineEvents()->SetTime(time);
        Ticks(2);
    }
    // The first stack of that kind in the backpack; null without one.
    static std::shared_ptr<Item> StackOf(ItemId id) {
        for (const auto& stack : Player().Backpack().GetItems())
            if (stack->ItemId == id) return stack;
        return nullptr;
    }
    static void Picture(const std::string& name) {
        if (Pictures::Folder()) Pictures::Take(name);
    }
};

}  // namespace Vantor::Cubora
