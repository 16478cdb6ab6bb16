#pragma once
#include <functional>
#include <initializer_list>
#include <string>

#include "shared/types/GameType.h"
#include "support/Screen.h"

// The steps of scenarios, by pointer and keys through the real panels. One that can't be taken throws, and tells why.
// Times are seconds of the game's clock.
namespace Vantor::Cubora::Steps {

struct NewWorld {
    Orbweave::GameType Type = Orbweave::GameType::Creative;
    bool IsFlat = false;
    int Seed = 42;
    std::string Name = "Proving Ground";
};

void Insist(const testing::AssertionResult& done);
bool IsScheduledJob();

// --- Waiting
void Within(float seconds, const std::string& what, const std::function<bool()>& reached);
void AwaitShown(const std::string& path, float seconds = 5);
// Until the land is there and the loading screen has gone. No creatures come.
void AwaitWorld();
void AwaitMenu();

// --- Widgets
// Each as soon as it is shown; one in a list is scrolled to.
void Press(std::initializer_list<const char*> way);
// Drags its handle until it has that value.
void SetSlider(const std::string& path, float value);
// In shares of the screen.
void Swipe(Engine::Vector2 from, Engine::Vector2 to, float seconds);

// --- Worlds
void BackToTitle();
// In a world's settings, past the notice that comes where there are achievements.
void ChooseCreative();
// From the title up to the tap on the last button. A survival world must exist, or the menu offers no choices.
void OrderWorld(const NewWorld& world);
// Of the open list of worlds.
Engine::SceneObject& BannerNamed(const std::string& name);
// From the HUD.
void QuitToTitle();

}  // namespace Vantor::Cubora::Steps
