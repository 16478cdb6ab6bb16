#pragma once

#include "common/pools/Pooled.h"
#include "environment/sound/PlayerBackgroundMusicController.h"
#include "environment/sound/PlayerBiomeMusicController.h"
#include "environment/weather/WeatherColliderController.h"
#include "environment/weather/WeatherViewController.h"
#include "items/BackpackFillers.h"
#include "items/CreativeBackpack.h"
#include "player/Armor.h"
#include "player/ClientPlayerController.h"
#include "player/Hotbar.h"
#include "player/PlayerLeashController.h"
#include "player/PlayerTeleportationController.h"
#include "player/avatar/CameraController.h"
#include "player/avatar/PlayerAnimationController.h"
#include "player/avatar/PlayerMob.h"
#include "player/avatar/SuffocationVisualizer.h"
#include "player/avatar/hands/HandsController.h"
#include "player/avatar/input/CompositeInputController.h"
#include "player/building/BuildManager.h"
#include "player/controllers/PlayerControls.h"
#include "player/controllers/PlayerDamageController.h"
#include "player/controllers/PlayerDataReaderController.h"
#include "player/controllers/PlayerEatingController.h"
#include "player/controllers/PlayerFishingController.h"
#include "player/controllers/PlayerGameAnalyticsController.h"
#include "player/controllers/PlayerRefreshMaterialsController.h"
#include "player/controllers/PlayerShootingController.h"
#include "player/controllers/PlayerSleepingController.h"
#include "player/controllers/PlayerTouchController.h"
#include "player/stats/BreatheController.h"
#include "player/stats/PlayerStats.h"
#include "quests/QuestsJournal.h"
#include "world/processes/PortalManager.h"
#include "world/render/TextureAnimator.h"

namespace Vantor::Cubora {

class MoveControlButtonsPlayer;

// All that the local player owns, in the order of its making. Only the player's own source files include this.
struct ClientPlayerController::Parts {
    Parts(IServiceLocator& container, ClientPlayerController& player);

    PlayerShootingController Shooting;
    PlayerFishingController Fishing;
    PlayerSleepingController Sleeping;
    PlayerEatingController Eating;
    PlayerDamageController Damage;
    PlayerTouchController Touch;
    PlayerControls Controls;
    PlayerBiomeMusicController BiomeMusic;
    PlayerBackgroundMusicController BackgroundMusic;
    PlayerDataReaderController DataReader;
    PlayerGameAnalyticsController GameAnalytics;
    PlayerRefreshMaterialsController RefreshMaterials;
    PlayerTeleportationController Teleportation;
    PlayerLeashController Leash;
    PlayerAnimationController Animator;
    SuffocationVisualizer Suffocation;
    Cubora::Backpack Backpack;
    Cubora::Armor Armor;
    Cubora::CreativeBackpackFiller CreativeFiller;

    // Init makes these step by step; each needs some before it.
    std::unique_ptr<Cubora::PlayerStats> Stats;
    std::unique_ptr<Cubora::PlayerMob> Body;
    Engine::Ref<CameraController> Camera;
    std::unique_ptr<CompositeInputController> Input;
    std::unique_ptr<Cubora::Hotbar> Hotbar;
    std::unique_ptr<Cubora::QuestsJournal> Journal;
    std::unique_ptr<Cubora::HandsController> Hands;
    std::unique_ptr<Cubora::BuildManager> Builder;
    std::unique_ptr<WeatherColliderController> WeatherColliders;
    std::unique_ptr<WeatherViewController> WeatherView;
    Engine::Ref<Cubora::EnvironmentManager> Environment;
    std::unique_ptr<BreatheController> Breath;
    std::unique_ptr<TextureAnimator> Textures;
    std::unique_ptr<Cubora::CreativeBackpack> CreativeBackpack;

    // What it only refers to.
    Engine::Ref<Engine::Transform> CameraTr;
    Engine::Ref<MoveControlButtonsPlayer> MoveButtons;
    Pooled<Entity> EntitySelected;
    Engine::Routine SleepRoutine;
    PortalPair EnteredPortal;

    // The world that is being built is one that the player comes into.
    bool IsArriving = true;
    // It comes back from the dead.
    bool IsRising = false;

    // That friends don't see what it throws has been said.
    bool KnowsWhoSeesThrown = false;

    // Set aside at death, for KeepItems.
    std::vector<Stack> DeadBackpack;
    std::array<Stack, 4> DeadArmor;
};

}  // namespace Vantor::Cubora
