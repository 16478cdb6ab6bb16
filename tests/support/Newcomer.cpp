/*
 * Plays the game through mouse and key input, and reads the world only to decide where to aim and
 * whether a deed worked. Longer deeds are built from smaller ones: walking finds a path and steps
 * along it, stepping and looking drag the view, and building looks at a face before tapping it.
 * Waiting is done frame by frame in Await, which gives up after a fixed number of frames with an
 * exception that tells the place and the open panel. Mouse and keys are shared state, so a deed
 * has to let go of what it pressed before the next begins.
 */
#include "support/Newcomer.h"

#include <fmt/format.h>

#include <deque>
#include <unordered_map>

#include "common/Utils.h"
#include "engine/core/Scenes.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "engine/platform/Device.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "player/Backpack.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/CameraController.h"
#include "shared/util/EnumNames.h"
#include "support/Screen.h"
#include "ui/Panel.h"
#include "ui/UIManager.h"
#include "ui/inventory/slots/BaseItemViewer.h"
#include "world/blocks/Block.h"
#include "world/blocks/BlockSet.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora::Newcomer {

namespace {

using Engine::Vector2;
using Engine::Vector3;

constexpr float Moment = 0.025f;  // one frame
// 1200 waits of 0.025 seconds come to 30 seconds.
constexpr int Patience = 1200;    // frames
// Counts the cells discovered, not the distance from the start. It ends the search in open
// country, where the cells would otherwise hardly run out.
constexpr size_t FarthestSearch = 20000;

IClientPlayerController& Self() {
    return *IServiceLocator::Current().LocalPlayer();
}

Engine::Camera& Eyes() {
    return *Self().Camera()->MainCamera();
}

std::string Told(Vector3i cell) {
    return fmt::format("{} at ({}, {}, {})", NameOf(BlockAt(cell)), cell.x, cell.y, cell.z);
}

[[noreturn]] void GiveUp(const std::string& what) {
    throw std::runtime_error(fmt::format("Can't {}, standing in {} before {}", what, Told(Feet()),
                                         ToString(UIManager::Instance().ActivePanel()->Type())));
}

// The condition is asked once before each wait, so one that already holds costs no frame. Callers
// rely on this rhythm: some conditions also move the mouse or press keys, one step per frame.
void Await(const std::function<bool()>& done, const std::string& what) {
    for (int frame = 0; !done(); frame++) {
        if (frame == Patience) GiveUp(what);
        Screen::Wait(Moment);
    }
}

// What is picked up on the way can complete a quest at any moment, and its panel takes the keys and the pointer.
void DespiteCongratulations(const std::function<void()>& deed) {
    // The deed may run a second time from its beginning, so it must bear repetition. Dig, for
    // example, returns at once if the block went before the panel appeared. A failure in the
    // second run goes to the caller.
    try {
        deed();
    } catch (const std::runtime_error&) {
        // Without the button the failure had another cause and is passed on.
        if (!Screen::Shows("OktButton")) throw;
        // The deed broke off with its input still held. That has to be released before the button
        // can be tapped.
        Engine::Input::ReleaseMouse();
        Engine::Input::ReleaseKey(Engine::Key::Up);
        Screen::Wait(0.1f);
        while (Screen::Shows("OktButton")) Tap("OktButton");
        deed();
    }
}

Vector2 OnScreen(Vector3 point) {
    const Vector3 seen = Eyes().WorldToScreen(point);
    return {seen.x, seen.y};
}

// The mouse held down in the middle of the screen, turning the view.
class ViewDrag {
public:
    ViewDrag() : _size(float(Engine::Device::ScreenWidth()), float(Engine::Device::ScreenHeight())), _mouse(_size / 2) {
        constexpr float Jerk = 24;  // pixels: too far for a finger that means to dig
        Engine::Input::MoveMouse(_mouse);
        Engine::Input::PressMouse();
        // First a press on the spot, then 24 pixels out and 24 back, so the game takes it for a
        // drag while the mouse ends where it began.
        for (float way : {0.0f, Jerk, -Jerk}) {
            Engine::Input::MoveMouse(_mouse += {way, 0});
            Screen::Wait(Moment);
        }
    }
    // Runs also when a wait throws, so a failed turn doesn't leave the button down.
    ~ViewDrag() {
        Engine::Input::ReleaseMouse();
        Screen::Wait(2 * Moment);
    }

    // Goes a part of the way, and tells how many degrees were missing.
    float TurnTowards(Vector3 point) {
        constexpr float MostDegrees = 20;
        const Engine::Transform& head = Eyes().GetTransform();
        const Vector3 way = point - head.Position(), angles = head.EulerAngles();
        const float level = std::hypot(way.x, way.z), degrees = 180 / std::numbers::pi_v<float>;
        // Almost straight above or below, the direction on the ground is mere noise, and following
        // it would spin the view. Such a point asks for no turn to the side.
        const float right = level < 0.05f ? 0 : Engine::DeltaAngle(angles.y, std::atan2(way.x, way.z) * degrees);
        // A positive pitch looks down, hence the minus. The goal stays within 80 degrees, so a
        // point right overhead counts as reached there instead of being chased for ever.
        const float up =
            Engine::DeltaAngle(-angles.x, Engine::Clamp(std::atan2(way.y, level) * degrees, -80.0f, 80.0f));
        // A drag over the full width counts as 720 degrees and over the full height as 540. If 90
        // degrees are missing, this frame asks for 20, which is 1/36 of the width, and later
        // frames do the rest.
        _mouse += {Engine::Clamp(right, -MostDegrees, MostDegrees) / 720 * _size.x,
                   Engine::Clamp(up, -MostDegrees, MostDegrees) / 540 * _size.y};
        Engine::Input::MoveMouse(_mouse);
        // Measured before this frame's move, so a small result means that earlier moves already
        // brought the view there.
        return std::max(std::abs(right), std::abs(up));
    }

private:
    Vector2 _size, _mouse;
};

// Flowing liquids count as no room, even where nothing solid is in the way.
bool HasRoom(Vector3i cell) {
    return !IsSolid(cell) && BlockAt(cell) != ItemId::Flowing_Water && BlockAt(cell) != ItemId::Flowing_Lava;
}

// Where a step to the side ends: one block higher, level, or one lower.
std::optional<Vector3i> StepFrom(Vector3i from, Vector3i side) {
    // Level ground is tried first, so a side gives one cell at most even if several heights would
    // do.
    for (int rise : {0, 1, -1}) {
        const Vector3i to = from + side + Vector3i(0, rise, 0);
        // The head needs a third free cell where the height changes. From y 10 up to 11, that is y
        // 12 above the start; down to 9, it is y 11 above the goal, through which the head passes
        // before the drop.
        const Vector3i overhead = (rise > 0 ? from : to) + Vector3i(0, 2, 0);
        if (IsSolid(to + Vector3i::Down) && HasRoom(to) && HasRoom(to + Vector3i::Up) &&
            (rise == 0 || HasRoom(overhead)))
            return to;
    }
    return std::nullopt;
}

// Blocks are centred on whole coordinates, so half a unit along the normal lies on the face.
Vector3 MiddleOfFace(Vector3i block, Vector3i face) {
    return Utils::ToV3(block) + Utils::ToV3(face) * 0.5f;
}

}  // namespace

ItemId BlockAt(Vector3i cell) {
    return IServiceLocator::Current().World()->GetBlockData(cell).ItemId();
}

bool IsSolid(Vector3i cell) {
    return BlockOf(IServiceLocator::Current().World()->GetBlockData(cell)).IsCollider();
}

Vector3i Feet() {
    return Self().CurrentPosWorld();
}

int Owned(ItemId id) {
    return Self().Backpack().GetItemCount(id, 0, false);
}

// --- Moving

void LookAt(Vector3 point) {
    ViewDrag drag;
    Await([&] { return drag.TurnTowards(point) < 2; }, "turn round");
}

void StepTo(Vector3i cell, Vector3 aside) {
    const Vector3 goal = Utils::ToV3(cell) + aside;
    constexpr float NearEnough = 0.2f;
    auto isThere = [&] { return Engine::Distance(Utils::ToV2(Self().TrPosition()), Utils::ToV2(goal)) < NearEnough; };
    if (isThere()) return;
    DespiteCongratulations([&] {
        ViewDrag drag;
        Await(
            [&] {
                // Aims at the goal's column just below eye level, which keeps the view nearly
                // level whatever the height of the cell. The key is held only while the goal is
                // less than 30 degrees off; otherwise the player turns on the spot and doesn't
                // walk astray.
                const bool facesIt = drag.TurnTowards({goal.x, Eyes().GetTransform().Position().y - 0.1f, goal.z}) < 30;
                facesIt && !isThere() ? Engine::Input::PressKey(Engine::Key::Up)
                                      : Engine::Input::ReleaseKey(Engine::Key::Up);
                return isThere();
            },
            "reach " + Told(cell));
    });
    // The distance above can be met in the midst of a jump or fall, and the next step must start
    // from the ground.
    Await([&] { return Feet().y == cell.y; }, "land in " + Told(cell));
}

std::deque<Vector3i> FindWay(const Place& wanted) {
    const Vector3i start = Feet();
    // Serves both as the set of cells seen and as the way back. The start is its own predecessor.
    std::unordered_map<Vector3i, Vector3i> cameFrom{{start, start}};
    // Cells are taken in the order they were found, so the first that fits is the one with the
    // fewest steps. The start is tested too and may be the whole way.
    for (std::deque<Vector3i> open{start}; !open.empty() && cameFrom.size() < FarthestSearch; open.pop_front()) {
        if (wanted(open.front())) {
            std::deque<Vector3i> way{open.front()};
            while (way.front() != start) way.push_front(cameFrom.at(way.front()));
            return way;
        }
        for (Vector3i side : {Vector3i::Forward, Vector3i::Right, Vector3i::Back, Vector3i::Left})
            if (auto next = StepFrom(open.front(), side); next && cameFrom.emplace(*next, open.front()).second)
                open.push_back(*next);
    }
    GiveUp("find such a place");
}

void WalkTo(const Place& wanted) {
    // The way begins with the cell underfoot, so the first step moves the player to its middle if
    // need be.
    for (Vector3i cell : FindWay(wanted)) StepTo(cell);
    Screen::Wait(0.3f);
}

// --- Working

void Dig(Vector3i cell) {
    DespiteCongratulations([&] {
        if (BlockAt(cell) == ItemId::Air) return;
        LookAt(Utils::ToV3(cell));
        // LookAt is content with up to 2 degrees of error, so the pointer goes to where the block
        // really appears.
        Engine::Input::MoveMouse(OnScreen(Utils::ToV3(cell)));
        Engine::Input::PressMouse();
        Await([&] { return BlockAt(cell) == ItemId::Air; }, "dig " + Told(cell));
    });
    Engine::Input::ReleaseMouse();
    Screen::Wait(0.1f);
}

void TapFace(Vector3i block, Vector3i face) {
    LookAt(MiddleOfFace(block, face));
    Screen::TapAt(OnScreen(MiddleOfFace(block, face)));
    Screen::Wait(0.3f);
}

void Build(Vector3i block, Vector3i face) {
    DespiteCongratulations([&] {
        TapFace(block, face);
        if (!IsSolid(block + face)) GiveUp("build against " + Told(block));
    });
}

void JumpAndBuildOn(Vector3i block) {
    const Vector3 top = MiddleOfFace(block, Vector3i::Up);
    LookAt(top);
    Engine::Input::PressKey(Engine::Key::Space);
    // Each call compares the eyes with the previous call's height. With the top at 66.5 and
    // heights of 66.50, 66.60 and 66.61, the last rise of 0.01 is below 0.02 and marks the peak,
    // where there is room below the feet.
    auto isAtTheTop = [&, before = 0.0f]() mutable {
        const float height = Eyes().GetTransform().Position().y;
        return height - std::exchange(before, height) < 0.02f && height > top.y;
    };
    Await(isAtTheTop, "jump high enough");
    Engine::Input::ReleaseKey(Engine::Key::Space);
    // The eyes have risen since LookAt, so the point is projected anew.
    Screen::TapAt(OnScreen(top));
    Screen::Wait(1);
    if (!IsSolid(block + Vector3i::Up)) GiveUp("build on " + Told(block));
}

// --- Panels

void Tap(const std::string& path) {
    if (auto tapped = Screen::Tap(path); !tapped) throw std::runtime_error(tapped.message());
    Screen::Wait(0.1f);
}

void TapItem(const std::string& path, ItemId id) {
    for (const auto& slot : Engine::Scenes::Find(path)->GetComponentsInChildren<BaseItemViewer>())
        if (slot->Item() && slot->Item()->ItemId == id && Screen::Tap(slot->GetObject())) return Screen::Wait(0.1f);
    GiveUp(fmt::format("tap {} in {}", NameOf(id), path));
}

void TakeInHand(ItemId id) {
    auto holdsIt = [id] { return Self().ItemInHand() && Self().ItemInHand()->ItemId == id; };
    if (holdsIt()) return;
    Tap("BackpackButton");
    if (Screen::Shows("BackpackTab")) Tap("BackpackTab");
    TapItem("BackpackPage/List", id);
    Screen::Escape();
    if (!holdsIt()) GiveUp("hold " + ToString(id));
}

void Craft(ItemId id, int times) {
    const int before = Owned(id);
    TapItem("CraftPage/Areas/Recipes/List", id);
    for (int i = 0; i < times; i++) Tap("CraftButton");
    // Compared with the count from before, so items already owned don't pass for success.
    if (Owned(id) == before) GiveUp("craft " + ToString(id));
}

}  // namespace Vantor::Cubora::Newcomer
