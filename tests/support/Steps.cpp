/*
 * Plays the game as a user would, by pointer, wheel and keys, and looks at what its panels show.
 * Waiting rests on Within, which polls a condition and lets one frame of the game's clock pass
 * between two looks. Widgets are found by path through Reveal, which waits for them and scrolls to
 * them, and the steps for worlds are put together from these. What can't be done ends in an
 * exception, so a later step may count on the earlier ones.
 */
#include "support/Steps.h"

#include <fmt/format.h>

#include "engine/core/Scenes.h"
#include "engine/input/Input.h"
#include "engine/platform/Device.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "entities/ai/SpawnManagerBase.h"
#include "frame/services/IServiceLocator.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"
#include "ui/menu/worlds/InfiniteGridAdapter.h"
#include "ui/menu/worlds/WorldBanner.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora::Steps {

namespace {

using Engine::Vector2;

constexpr float OneFrame = 0.025f;

Vector2 MiddleOf(const Engine::Rect& area) {
    return {area.x + area.width / 2, area.y + area.height / 2};
}

bool IsLoading() {
    return UIManager::Instance().LoadingScreenPanel().IsOpen();
}

std::vector<WorldBanner*> Banners() {
    return Engine::Scenes::FindFirst<InfiniteGridAdapter>()->VisibleBanners();
}

// Turns the wheel over its list until it is in sight.
Engine::SceneObject& Reveal(const std::string& path) {
    AwaitShown(path);
    Engine::SceneObject& object = *Engine::Scenes::Find(path);
    const auto list = object.GetComponentInParent<Engine::ScrollView>();
    // What lies in no list, or in one that doesn't scroll vertically, is returned as soon as it is
    // shown.
    if (!list || !list->Vertical()) return object;
    Within(5, path + " to scroll in", [&] {
        const Engine::Rect window = list->Viewport().ScreenRect();
        const float height = MiddleOf(object.GetRectTransform()->ScreenRect()).y;
        // The middle has to be inside, not the whole object. With a window from 100 to 500, a
        // middle at 520 still turns the wheel by 1 and one at 80 by -1, one notch a frame.
        if (height > window.y && height < window.y + window.height) return true;
        Engine::Input::MoveMouse(MiddleOf(window));
        Engine::Input::TurnWheel(height > window.y ? 1 : -1);
        return false;
    });
    return object;
}

}  // namespace

// Turns a failed result into an exception, so that the scenario stops there instead of going on
// with a wrong panel.
void Insist(const testing::AssertionResult& done) {
    if (!done) throw std::runtime_error(done.message());
}

bool IsScheduledJob() {
    const char* mark = std::getenv("SCHEDULED_JOB");
    return mark && *mark;
}

// --- Waiting

void Within(float seconds, const std::string& what, const std::function<bool()>& reached) {
    // The condition is looked at before the time, so one that holds already costs no frame. With
    // 0.05 seconds there are three looks and two waits before it throws.
    for (; !reached(); seconds -= OneFrame) {
        if (seconds <= 0) throw std::runtime_error("Waited in vain for " + what);
        Screen::Wait(OneFrame);
    }
}

void AwaitShown(const std::string& path, float seconds) {
    Within(seconds, path, [&] { return Screen::Shows(path); });
}

void AwaitWorld() {
    IServiceLocator& locator = IServiceLocator::Current();
    Within(20, "the world", [&] { return locator.GameInjected(); });
    // The spawn manager is asked for only after the game is injected, and switched off before the
    // wait for the land.
    locator.SpawnManager()->DisableSpawn = true;
    Within(20, "its land", [&] { return locator.World()->IsWorldBuilded() && !IsLoading(); });
    Screen::Wait(1);
}

void AwaitMenu() {
    Within(5, "the menu", [] { return IServiceLocator::Current().MenuInjected() && !IsLoading(); });
}

// --- Widgets

void Press(std::initializer_list<const char*> way) {
    // Each path is looked up only after the tap before it and its short wait, so it may name a
    // widget which that tap brings up.
    for (const char* path : way) {
        Insist(Screen::Tap(Reveal(path)));
        Screen::Wait(0.1f);
    }
}

void SetSlider(const std::string& path, float value) {
    constexpr int Halvings = 12;
    const auto slider = Reveal(path).GetComponent<Engine::Slider>();
    const Engine::Rect track = slider->GetRectTransform()->ScreenRect();
    const auto isThere = [&] {
        // Near enough is a two-hundredth of the range: 0.5 for a slider from 0 to 100.
        return std::abs(slider->Value() - value) <= (slider->MaxValue() - slider->MinValue()) / 200;
    };
    Engine::Input::MoveMouse(MiddleOf(track));
    Engine::Input::PressMouse();
    Screen::Wait(OneFrame);
    // Halves the step each time, and relies on values that grow to the right. On a track from 0 to
    // 400 with values from 0 to 1, a wanted 0.75 takes the pointer from 200 to 400, then back to
    // 300.
    float x = MiddleOf(track).x, way = track.width / 2;
    for (int i = 0; i < Halvings && !isThere(); i++, way /= 2) {
        x += slider->Value() < value ? way : -way;
        Engine::Input::MoveMouse({x, MiddleOf(track).y});
        Screen::Wait(OneFrame);
    }
    Engine::Input::ReleaseMouse();
    Screen::Wait(2 * OneFrame);
    // Looks again after the release, so a value that doesn't stay when the handle is let go counts
    // as a failure.
    if (!isThere()) throw std::runtime_error(fmt::format("{} stays at {}, not at {}", path, slider->Value(), value));
}

void Swipe(Vector2 from, Vector2 to, float seconds) {
    const auto moveTo = [](Vector2 share) {
        Engine::Input::MoveMouse(
            {share.x * float(Engine::Device::ScreenWidth()), share.y * float(Engine::Device::ScreenHeight())});
    };
    // At least one frame, as it is the divisor below. Half a second makes 20 frames and 21
    // positions, the last of them exactly at the end.
    const long frames = std::lround(seconds / OneFrame);
    moveTo(from);
    Engine::Input::PressMouse();
    for (long frame = 0; frame <= frames; frame++) {
        moveTo(from + (to - from) * (float(frame) / float(frames)));
        Screen::Wait(OneFrame);
    }
    Engine::Input::ReleaseMouse();
    Screen::Wait(2 * OneFrame);
}

// --- Worlds

void BackToTitle() {
    // The button is looked for before each Escape, so no key is sent once the title is there.
    Within(5, "the title", [] {
        if (Screen::Shows("SingleplayerButton")) return true;
        Screen::Escape();
        return false;
    });
}

void ChooseCreative() {
    Press({"CreativeToggle"});
    // Looked for just once, after the wait that Press makes behind its tap.
    if (Screen::Shows("OkButton")) Press({"OkButton"});
}

void OrderWorld(const NewWorld& world) {
    Press({"SingleplayerButton", "SurvivalButton"});
    // The last of the visible banners is the one that leads to a new world.
    Insist(Screen::Tap(Banners().back()->GetObject()));
    if (world.Type == Orbweave::GameType::Creative) ChooseCreative();
    if (world.IsFlat) Press({"Flat/Switch"});
    Insist(Screen::Type("SeedField", std::to_string(world.Seed)));
    Insist(Screen::Type("WorldNameField", world.Name));
    Insist(Screen::Tap("CreateButton"));
}

Engine::SceneObject& BannerNamed(const std::string& name) {
    Engine::SceneObject* found = nullptr;
    Within(5, "the banner of " + name, [&] {
        for (WorldBanner* banner : Banners()) {
            const auto label = banner->GetTransform().Find("Name")->GetComponent<Engine::Text>();
            // Only visible banners are searched, and of several with the same name the last is
            // taken.
            if (!banner->IsCreateNew() && label->GetText() == name) found = &banner->GetObject();
        }
        return found;
    });
    return *found;
}

void QuitToTitle() {
    // The tap is itself the condition: one that fails is tried again in the next frame.
    Within(1, "a free menu button", [] { return bool(Screen::Tap("MenuButton")); });  // notices slide over it
    Press({"QuitButton"});
    AwaitMenu();
    BackToTitle();
}

}  // namespace Vantor::Cubora::Steps
