/*
 * Turns the window's events into the keys, mouse and fingers that the rest of the program asks
 * about during a frame. Handle translates an SDL event and passes it to the same functions that
 * tests call, and these only queue a change through Later. Once a frame Step drops what belonged
 * to the last frame, polls the window and then runs the queued changes in order. Because the
 * answers change only there, everybody who asks within one frame hears the same. All of it lives
 * in one state, which is used without a lock and so belongs to the main thread.
 */
#include "engine/input/Input.h"

#include <SDL2/SDL.h>

#include "engine/core/Loop.h"
#include "engine/graphics/Graphics.h"

namespace Engine {

using Happening = Input::Happening;
using Kind = Happening::Kind;

namespace {

constexpr int MouseFinger = 0;

// What is held lasts until the release, while down and up last one frame. A press, release and
// press within one frame leave the key held, counted twice in down and once in up.
struct Keys {
    std::unordered_set<int> held, up;
    std::unordered_multiset<int> down;  // a key can go down several times in one frame
    // A press of a key already held changes nothing, so the system's key repeats don't count as
    // new presses.
    void Press(int key) {
        if (held.insert(key).second) down.insert(key);
    }
    // Releasing a key that isn't held leaves no trace: after a Reset, the real release that
    // follows isn't told a second time.
    void Release(int key) {
        if (held.erase(key)) up.insert(key);
    }
    void NextFrame() {
        down.clear();
        up.clear();
    }
};

struct State {
    std::vector<std::function<void()>> waiting;
    std::vector<Happening> happenings;
    Keys keys, buttons;
    Vector2 mouse;
    float wheel = 0;
    std::vector<Input::Touch> touches;
    std::unordered_map<SDL_FingerID, int> fingers;  // the system's numbers → ours
    bool paused = false;
};
State state;

// The pointer holds only until touches next grows, is sorted or loses an entry.
Input::Touch* TouchOf(int finger) {
    for (Input::Touch& touch : state.touches) {
        if (touch.finger == finger) return &touch;
    }
    return nullptr;
}

// A finger that is already down stays as it is, with no second event. Sorting after each insertion
// keeps the order that Touches promises.
void Put(int finger, Vector2 position) {
    if (TouchOf(finger)) return;
    state.touches.push_back({finger, position, {}});
    std::sort(state.touches.begin(), state.touches.end(), [](auto& a, auto& b) { return a.finger < b.finger; });
    state.happenings.push_back({Kind::FingerDown, finger, position});
}

// The delta adds up over the frame while each step is an event of its own: from x 10 to 14 and
// back to 11 gives a delta of 1 and two events.
void Move(int finger, Vector2 position) {
    Input::Touch* touch = TouchOf(finger);
    if (!touch || touch->position == position) return;
    touch->delta += position - touch->position;
    touch->position = position;
    state.happenings.push_back({Kind::FingerMove, finger, position});
}

// The event carries the last known position, so whoever knows a newer one must call Move first. It
// is read before the erase, which makes the pointer invalid.
void Lift(int finger) {
    Input::Touch* touch = TouchOf(finger);
    if (!touch) return;
    state.happenings.push_back({Kind::FingerUp, finger, touch->position});
    std::erase_if(state.touches, [&](const Input::Touch& t) { return t.finger == finger; });
}

// Returns 0 for a key that has no code here, and Handle drops it.
int KeyOf(const SDL_Keysym& key) {
    const SDL_Keycode code = key.sym;
    switch (code) {
        case SDLK_AC_BACK: return Key::Escape;
        case SDLK_KP_ENTER: return Key::KeypadEnter;
        case SDLK_UP: return Key::Up;
        case SDLK_DOWN: return Key::Down;
        case SDLK_RIGHT: return Key::Right;
        case SDLK_LEFT: return Key::Left;
        case SDLK_HOME: return Key::Home;
        case SDLK_END: return Key::End;
        case SDLK_PAGEUP: return Key::PageUp;
        case SDLK_PAGEDOWN: return Key::PageDown;
        case SDLK_RSHIFT: return Key::RightShift;
        case SDLK_LSHIFT: return Key::LeftShift;
        case SDLK_RCTRL: return Key::RightControl;
        case SDLK_LCTRL: return Key::LeftControl;
        case SDLK_RALT: return Key::RightAlt;
        case SDLK_LALT: return Key::LeftAlt;
        default: break;
    }
    // Both sides number these keys in a row, so F3 becomes 282 + 2 = 284.
    if (code >= SDLK_F1 && code <= SDLK_F12) return Key::F1 + (code - SDLK_F1);
    // Where the keyboard writes another script, its letters count as the Latin ones in their places.
    if (code >= 256 && key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z)
        return 'a' + (key.scancode - SDL_SCANCODE_A);
    return code < 256 ? code : 0;
}

// Our buttons are left, right, middle.
int ButtonOf(uint8_t button) {
    // Other buttons keep SDL's numbers, which begin at 4 and so don't clash with ours.
    return button == SDL_BUTTON_LEFT ? 0 : button == SDL_BUTTON_RIGHT ? 1 : button == SDL_BUTTON_MIDDLE ? 2 : button;
}

// Windows count in points from the top, we in pixels from the bottom.
Vector2 FromWindow(float x, float y) {
    int width = 0, height = 0;
    SDL_GetWindowSize(Graphics::Window(), &width, &height);
    // Without a size the division below would fail; the corner stands in.
    if (width <= 0 || height <= 0) return {};
    // With a window of 800 x 600 points drawn at 1600 x 1200 pixels, the point (100, 150) becomes
    // (200, 900).
    return {x * static_cast<float>(Graphics::Width()) / static_cast<float>(width),
            (static_cast<float>(height) - y) * static_cast<float>(Graphics::Height()) / static_cast<float>(height)};
}

// Gives a new finger the smallest number not in use: with 0 and 1 down, lifting 0 lets the next
// finger be 0 again while the other stays 1.
int FingerOf(SDL_FingerID id) {
    auto known = state.fingers.find(id);
    if (known != state.fingers.end()) return known->second;
    int number = 0;
    while (std::any_of(state.fingers.begin(), state.fingers.end(), [&](auto& f) { return f.second == number; }))
        number++;
    return state.fingers[id] = number;
}

// Passes on changes only, as being minimised and going to the background may both ask for the same
// pause.
void Pause(bool paused) {
    if (std::exchange(state.paused, paused) != paused) SetPaused(paused);
}

void HandleWindow(const SDL_WindowEvent& event) {
    switch (event.event) {
        case SDL_WINDOWEVENT_MINIMIZED: Pause(true); break;
        case SDL_WINDOWEVENT_RESTORED: Pause(false); break;
        case SDL_WINDOWEVENT_FOCUS_GAINED: SetFocused(true); break;
        case SDL_WINDOWEVENT_FOCUS_LOST:
            // Whoever looks elsewhere holds no keys here.
            Input::Reset();
            SetFocused(false);
            break;
        default: break;
    }
}

// The clearing must come before the polling and the changes, or this frame's news would be lost at
// once.
void Step() {
    state.keys.NextFrame();
    state.buttons.NextFrame();
    state.happenings.clear();
    state.wheel = 0;
    for (auto& touch : state.touches) touch.delta = {};
    // In other modes no window is polled, but changes queued from code still run.
    if (Mode() == RunMode::Window) {
        SDL_Event event;
        while (SDL_PollEvent(&event)) Input::Handle(event);
    }
    // The queue is emptied before the first change runs, so anything queued meanwhile waits for
    // the next frame and can't disturb this loop.
    for (auto& change : std::exchange(state.waiting, {})) change();
}

// The last function drops everything at once, with the changes still waiting and the numbers of
// the fingers.
[[maybe_unused]] const bool InputRegistered = RegisterSystem({Phase::Events, 0, nullptr, Step, [] { state = {}; }});

}  // namespace

void Input::Handle(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT:
        case SDL_APP_TERMINATING: return Quit();
        // Phones send the whole program away and back.
        case SDL_APP_WILLENTERBACKGROUND: return Pause(true);
        case SDL_APP_DIDENTERFOREGROUND: return Pause(false);
        case SDL_APP_LOWMEMORY: return App().lowMemory.Raise();
        case SDL_WINDOWEVENT: return HandleWindow(event.window);
        case SDL_KEYDOWN:
            // Holding F11 toggles only once. The key is still reported like the others below.
            if (event.key.keysym.sym == SDLK_F11 && !event.key.repeat) Graphics::ToggleFullScreen();
            if (int key = KeyOf(event.key.keysym)) PressKey(key);
            return;
        case SDL_KEYUP:
            if (int key = KeyOf(event.key.keysym)) ReleaseKey(key);
            return;
        case SDL_TEXTINPUT: return Type(event.text.text);
        case SDL_MOUSEMOTION:
            // The system repeats touches as mouse events.
            if (event.motion.which != SDL_TOUCH_MOUSEID)
                MoveMouse(FromWindow(static_cast<float>(event.motion.x), static_cast<float>(event.motion.y)));
            return;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (event.button.which == SDL_TOUCH_MOUSEID) return;
            // A click brings its own position, and it must be queued first: PressMouse puts the
            // finger where the mouse then is, and ReleaseMouse lifts it from there.
            MoveMouse(FromWindow(static_cast<float>(event.button.x), static_cast<float>(event.button.y)));
            return event.type == SDL_MOUSEBUTTONDOWN ? PressMouse(ButtonOf(event.button.button))
                                                     : ReleaseMouse(ButtonOf(event.button.button));
        case SDL_MOUSEWHEEL: return TurnWheel(event.wheel.preciseY);
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP: {
            // SDL tells touches as fractions from the upper left: on 1000 x 2000 pixels, (0.25,
            // 0.1) becomes (250, 1800).
            Vector2 position{event.tfinger.x * static_cast<float>(Graphics::Width()),
                             (1 - event.tfinger.y) * static_cast<float>(Graphics::Height())};
            int finger = FingerOf(event.tfinger.fingerId);
            if (event.type == SDL_FINGERDOWN) return PutFinger(finger, position);
            MoveFinger(finger, position);
            if (event.type == SDL_FINGERUP) {
                LiftFinger(finger);
                // The number is free at once though the lift still waits. A finger that takes it
                // in the same frame queues behind that lift, so the two don't mix.
                state.fingers.erase(event.tfinger.fingerId);
            }
            return;
        }
        default: return;
    }
}

// A change runs after its caller has returned, so the callers' lambdas capture by value.
static void Later(std::function<void()> change) {
    AssertMainThread();
    state.waiting.push_back(std::move(change));
}

void Input::PressKey(int key) {
    Later([=] {
        state.keys.Press(key);
        // Read when the change runs, so a Shift pressed earlier in the same frame already counts.
        const auto held = [](int left, int right) { return KeyHeld(left) || KeyHeld(right); };
        // Repeats, too: holding a key writes on.
        state.happenings.push_back({.kind = Kind::KeyDown,
                                    .number = key,
                                    .shift = held(Key::LeftShift, Key::RightShift),
                                    .control = held(Key::LeftControl, Key::RightControl)});
    });
}
void Input::ReleaseKey(int key) {
    Later([=] { state.keys.Release(key); });
}
void Input::Type(const std::string& text) {
    Later([=] { state.happenings.push_back({Kind::Text, 0, {}, 0, text}); });
}
// The mouse acts as a finger only while the left button is held; otherwise it just moves.
void Input::MoveMouse(Vector2 position) {
    Later([=] {
        state.mouse = position;
        state.happenings.push_back({Kind::MouseMove, 0, position});
        if (state.buttons.held.contains(0)) Move(MouseFinger, position);
    });
}
void Input::PressMouse(int button) {
    Later([=] {
        state.buttons.Press(button);
        if (button == 0) Put(MouseFinger, state.mouse);
    });
}
void Input::ReleaseMouse(int button) {
    Later([=] {
        state.buttons.Release(button);
        if (button == 0) Lift(MouseFinger);
    });
}
void Input::TurnWheel(float steps) {
    Later([=] {
        state.wheel += steps;
        state.happenings.push_back({Kind::Wheel, 0, state.mouse, steps});
    });
}
void Input::PutFinger(int finger, Vector2 position) {
    Later([=] { Put(finger, position); });
}
void Input::MoveFinger(int finger, Vector2 position) {
    Later([=] { Move(finger, position); });
}
void Input::LiftFinger(int finger) {
    Later([=] { Lift(finger); });
}
// Release erases from the sets, hence the loops over copies. The system's finger numbers stay
// known, but a finger still on the glass moves nothing until it is put down anew.
void Input::Reset() {
    Later([] {
        for (int key : std::vector(state.keys.held.begin(), state.keys.held.end())) state.keys.Release(key);
        for (int button : std::vector(state.buttons.held.begin(), state.buttons.held.end()))
            state.buttons.Release(button);
        while (!state.touches.empty()) Lift(state.touches.back().finger);
    });
}

bool Input::KeyDown(int key) {
    return state.keys.down.contains(key);
}
int Input::KeyPresses(int key) {
    return static_cast<int>(state.keys.down.count(key));
}
bool Input::KeyHeld(int key) {
    return state.keys.held.contains(key);
}
bool Input::KeyUp(int key) {
    return state.keys.up.contains(key);
}
bool Input::MouseHeld(int button) {
    return state.buttons.held.contains(button);
}
Vector2 Input::MousePosition() {
    return state.mouse;
}
float Input::MouseWheel() {
    return state.wheel;
}
const std::vector<Input::Touch>& Input::Touches() {
    return state.touches;
}
const std::vector<Happening>& Input::Happenings() {
    return state.happenings;
}

// Opposite keys cancel out to 0, and two keys for the same side still count as 1.
float Input::Axis(const std::string& name) {
    auto side = [](int a, int b) { return KeyHeld(a) || KeyHeld(b) ? 1.0f : 0.0f; };
    if (name == "Horizontal") return side('d', Key::Right) - side('a', Key::Left);
    if (name == "Vertical") return side('w', Key::Up) - side('s', Key::Down);
    return 0;
}

}  // namespace Engine
