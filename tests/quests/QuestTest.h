#pragma once
#include <gmock/gmock.h>

#include "items/Item.h"
#include "player/Backpack.h"
#include "quests/QuestsJournal.h"
#include "support/Pictures.h"
#include "support/PlayTest.h"
#include "support/Screen.h"
#include "ui/Panel.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

// A survival game, for quests, wiki, compass and map. It draws only when pictures are asked for.
class QuestTest : public PlayTest {
protected:
    explicit QuestTest(GameType type = GameType::Survival)
        : PlayTest(type, Pictures::Folder() ? Pictures::Options(1280, 720) : Engine::Options{}) {}

    static QuestsJournal& Journal() { return Player().QuestsJournal(); }
    static PlayerData& Record() { return *Player().PlayerData(); }
    // -1 without one.
    static int ActiveId() { return Journal().ActiveQuests().empty() ? -1 : Journal().ActiveQuests().front()->Id; }
    static bool IsOpen(PanelType type) { return UIManager::Instance().IsOpen(type); }
    static void Picture(const std::string& name) {
        if (Pictures::Folder()) Pictures::Take(name);
    }

    static void Stow(ItemId id, int count = 1, uint8_t decor = 0) {
        Player().Backpack().AddItem(ItemSet::GetItemClone(id, decor, count), {.addToHotbar = false});
    }
    // Enters the world again with a record that was changed in between.
    void ReturnWith(const std::function<void(PlayerData&)>& change) {
        const int world = Locator().GameData()->WorldData.WorldId;
        LeaveWorld();
        OpenWorld(world);
        change(*Locator().GameData()->GetPlayers().at(0));
        EnterWorld();
        Until([] { return MissingChunks() == 0 && World().IsWorldBuilded(); });
        Ticks(40);
    }
    // As if all before it were done.
    void SkipTo(int id, ConditionData progress) {
        ReturnWith([&](PlayerData& record) {
            for (int done = 0; done < id; done++) record.CompletedQuests.push_back(done);
            record.ActiveQuests = {{id, {progress}, 1}};
        });
    }
};

}  // namespace Vantor::Cubora
