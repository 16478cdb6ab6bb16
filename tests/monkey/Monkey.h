#pragma once
#include <map>
#include <optional>
#include <random>
#include <set>
#include <string>

#include "engine/core/SceneObject.h"
#include "engine/maths/Maths.h"
#include "frame/panels/PanelType.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

// Plays at random with mouse and keys, wherever the program stands. Each move is a line of the log. It fails the test
// when it is kept waiting, or when Escape doesn't lead back to the main panel.
class Monkey {
public:
    explicit Monkey(unsigned seed) : _random(seed) {}

    // One move of a few frames. It may end the program.
    void Move();
    // Back to the main panel of the menu or the world.
    void FindTheWayOut();

    float SecondsPlayed() const { return _now; }
    const std::set<PanelType>& PanelsSeen() const { return _panelsSeen; }

    // Frames then take longer, since workers download in real time.
    bool HasServer = false;
    Engine::Event<> FramePassed;

private:
    struct Habit {
        void (Monkey::*Act)();
        int InPanel, InWorld;  // how often
    };
    static const Habit Habits[];

    // --- Luck
    int Between(int low, int high) { return low + int(_random() % unsigned(high - low + 1)); }
    bool Chance(int percent) { return Between(0, 99) < percent; }
    template <class List>
    auto OneOf(const List& list) {
        return std::begin(list)[Between(0, int(std::size(list)) - 1)];
    }
    Engine::Vector2 AnyPoint();
    // Of one that can be reached, rather one that was seldom tried; any point where there is none.
    Engine::Vector2 PointOfAWidget();
    std::string AnyText();
    std::string AnyCommand();

    // --- Time
    void Frames(int count);
    void Watch();
    void ExpectNothingLeftOpen();

    // --- Hands
    void Click(Engine::Vector2 point, int frames = 1);
    void Drag(Engine::Vector2 from, Engine::Vector2 to);
    void Press(int key);
    void Write(const std::string& text);

    // --- Moves
    void TapWidget();
    void TapWidgetTwice();
    void TapTwoWidgetsAtOnce();
    void EscapeWhilePressing();
    void HoldWidget();
    void DragWidget();
    void TapAnywhere();
    void HoldAnywhere();
    void DragAnywhere();
    void Scroll();
    void Type();
    void PressAnyKey();
    void Escape();
    void Walk();
    void Idle();
    void SwitchWindow();
    void ResizeWindow();

    // --- Gifts, which bring in reach what random play would take days to earn (MonkeyGifts.cpp)
    void GetItem();
    void MeetBlock();
    void MeetCreature();
    void MeetPortal();
    void GetHurt();
    void GetEffect();
    // A free cell near the player, who then faces it.
    std::optional<Orbweave::Vector3i> FaceFreeCell();

    std::mt19937 _random;
    float _now = 0, _waitingSince = 0, _spinningSince = 0;
    std::map<std::string, int> _tries;  // by widget
    std::set<PanelType> _panelsSeen;
};

}  // namespace Vantor::Cubora
