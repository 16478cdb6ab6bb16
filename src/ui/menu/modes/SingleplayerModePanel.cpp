/*
 * Decides what a click on survival or creative leads to: a new random world, the world at the
 * front of the saved ones, or the list of the player's own worlds. OnGameTypeClicked gathers the
 * saved worlds of that kind and picks the path, and LoadWorld covers the first two.
 * _createWorldClicked lets one click through at a time; Open clears it, as does a world that fails
 * to load. Opening the panel also starts filling the chunk pool in the background, ahead of the
 * world that is likely to follow.
 */
#include "ui/menu/modes/SingleplayerModePanel.h"

#include "common/pools/PoolBase.h"
#include "frame/pools/IPoolManager.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/settings/PrefsManager.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "network/p2p/INetworkContainer.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"
#include "ui/menu/Menus.h"
#include "ui/menu/worlds/WorldCatalogue.h"
#include "ui/menu/worlds/WorldLauncher.h"
#include "world/generation/OvalHelper.h"
#include "world/generation/WorldHelper.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(SingleplayerModePanel);

// True once, in the first session of an installation.
static bool TakeFirstEntry() {
    auto& firstEnter = PrefsManager::I().FirstEnter;
    // The presence of the key is what counts, not its value. In a later session this returns false
    // without setting the key.
    if (!GameAnalyticsController::Instance().IsFirstSession() || firstEnter.HasKey()) return false;
    firstEnter.Set(true);
    return true;
}

static void ShowOwnWorlds(GameType gameType) {
    auto options = std::make_shared<WorldsPanelOptions>();
    options->WorldType = {gameType};
    UIManager::Instance().Show(PanelType::WorldsBannersPanel, std::move(options));
}

static void EnterRandomWorld(GameType gameType) {
    IServiceLocator& locator = IServiceLocator::Current();
    // The blocker goes up before the world is created, so it already covers the menu during that
    // work.
    UIManager::Instance().LoadingScreenPanel().OpenBlocker();
    GameData& world = WorldHelper::CreateRandomWorld(gameType, locator, "");
    GameAnalyticsController::Instance().SendBigButtonCreateWorld(world);
    locator.Network()->CreateWorld(world);
    FirebaseAnalyticsController::Instance().SendWorldCreated(world, CreateWorldSource::Auto_Created);
}

// The first world of a run needs new memory for its columns, which takes the system as long as all other work on them.
// Whoever comes here goes on to a world.
static void PrepareChunks() {
    IServiceLocator& locator = IServiceLocator::Current();
    const int sideSize = OvalHelper::WorldSizeToSideSize(locator.GameSettings()->RenderDistance());
    // The count follows from the render distance and is worked out here, so the task only needs
    // the copied number.
    const auto needed = size_t(OvalHelper::GetChunksCount(true, sideSize));
    Schedule(
        [&locator, needed] {
            IPoolManager& pools = *locator.PoolManager();
            if (size_t(pools.Chunks()->Count()) >= needed) return;
            // The chunks are held together until the end. Were each put back at once, the pool
            // could hand out the same one again and would not grow.
            std::vector<Chunk*> chunks;
            while (chunks.size() < needed && locator.MenuInjected()) chunks.push_back(pools.GetChunk());
            // Also reached when the loop stops early because the menu is gone, so what was taken
            // goes back in either case.
            for (Chunk* chunk : chunks) pools.Put(chunk);
        },
        Priority::Low);
}

void SingleplayerModePanel::Fields(Engine::FieldList& fields) {
    fields("creativeButton", _creativeButton)("survivalButton", _survivalButton)("worldsButton", _worldsButton);
}

void SingleplayerModePanel::OnCreate() {
    // These two buttons don't use LeadToPanel, because their target depends on the worlds saved at
    // the time of the click.
    _survivalButton->clicked.Add(this, [this] {
        OnGameTypeClicked(GameType::Survival, {BigButtonType::SingleplayerSurvival, MainButtons::Survival});
    });
    _creativeButton->clicked.Add(this, [this] {
        OnGameTypeClicked(GameType::Creative, {BigButtonType::SingleplayerCreative, MainButtons::Creative});
    });
    LeadToCatalogue(*_worldsButton, GameMode::Singleplayer, SharedWorldSortType::EditorsChoice,
                    {BigButtonType::SingleplayerPregeneratedCreative, MainButtons::SinglePlayerWorlds});
}

void SingleplayerModePanel::Open(PanelOptionsPtr options) {
    Panel::Open(options);
    _createWorldClicked = false;
    PrepareChunks();
    // Without a server the catalogue is still worth opening if there are downloaded worlds.
    Menus::SetShown(*_worldsButton, Menus::HasServer() || !WorldCatalogue::Downloads().empty());
    if (IServiceLocator::Current().DataCache()->FindNewlyDamagedWorlds()) Menus::ShowPopUp(UIElement::WorldUnreadable);
}

void SingleplayerModePanel::OnGameTypeClicked(GameType gameType, Report report) {
    // The exchange sets the flag and returns its old value, so a second click before the first has
    // led anywhere stops here.
    if (std::exchange(_createWorldClicked, true)) return;
    GameAnalyticsController::Instance().SendBigButtonClicked(report.bigButton);
    DataCache::Worlds worlds = IServiceLocator::Current().DataCache()->GetGameDatas(
        DataCache::WorldKinds{.survival = gameType == GameType::Survival, .creative = gameType == GameType::Creative});
    // TakeFirstEntry stands first so that the first entry is used up even when there are no
    // worlds. With worlds, a first entry opens one directly, while later clicks show the list.
    if (TakeFirstEntry() || worlds.empty()) {
        LoadWorld(std::move(worlds), gameType);
    } else {
        ShowOwnWorlds(gameType);
    }
    FirebaseAnalyticsController::Instance().SendButtonType(report.mainButton);
}

void SingleplayerModePanel::LoadWorld(DataCache::Worlds worlds, GameType gameType) {
    if (worlds.empty()) return EnterRandomWorld(gameType);
    WorldHelper::SortWorldsByLastPlayedTime(worlds);
    // The sort decides which world is in front. If loading it fails, the flag falls back to false
    // and the buttons respond again.
    _createWorldClicked = WorldLauncher::LoadData(*worlds.front());
    if (_createWorldClicked) GameAnalyticsController::Instance().SendBigButtonLoadWorld(*worlds.front());
}

}  // namespace Vantor::Cubora
