#pragma once
#include <string>
#include <vector>

#include "engine/maths/Maths.h"

union SDL_Event;

// What fingers, mouse and keys did up to this frame. Positions are pixels from the screen's lower left.
namespace Engine {

// Keys that print have the code of their character, in lower case.
namespace Key {
constexpr int Backspace = 8, Tab = 9, Return = 13, Escape = 27, Space = 32, Delete = 127, KeypadEnter = 271, Up = 273,
              Down = 274, Right = 275, Left = 276, Home = 278, End = 279, PageUp = 280, PageDown = 281, F1 = 282,
              RightShift = 303, LeftShift = 304, RightControl = 305, LeftControl = 306, RightAlt = 307, LeftAlt = 308;
}

namespace Input {
// By key code. Down and up are true in the frame in which it happened; the phone's back key is Escape.
bool KeyDown(int key);
int KeyPresses(int key);  // in this frame; a slow one can hold several
bool KeyHeld(int key);
bool KeyUp(int key);

// Left 0, right 1, middle 2.
bool MouseHeld(int button);
Vector2 MousePosition();
float MouseWheel();

// "Horizontal" and "Vertical", -1 to 1, from the arrow keys and W, A, S, D. 0 for others.
float Axis(const std::string& name);

struct Touch {
    int finger;
    Vector2 position;
    Vector2 delta;  // since the last frame
};
// The fingers on the screen, in order of their numbers. The mouse's left button is finger 0.
const std::vector<Touch>& Touches();

// What the window's event loop hands over.
void Handle(const SDL_Event& event);

// The same from code, for tests and tools. All of it counts from the next frame on, in this order.
void PressKey(int key);
void ReleaseKey(int key);
void Type(const std::string& text);
void MoveMouse(Vector2 position);
void PressMouse(int button = 0);
void ReleaseMouse(int button = 0);
void TurnWheel(float steps);
void PutFinger(int finger, Vector2 position);
void MoveFinger(int finger, Vector2 position);
void LiftFinger(int finger);
// Lifts everything; no key or finger stays down.
void Reset();

// This frame's events in the order in which they came, for whoever must not miss a quick tap.
struct Happening {
    enum class Kind { FingerDown, FingerMove, FingerUp, MouseMove, Wheel, KeyDown, Text };
    Kind kind;
    int number = 0;  // finger or key
    Vector2 position;
    float amount = 0;
    std::string text;
    bool shift = false, control = false;  // held when the key went down
};
const std::vector<Happening>& Happenings();
}  // namespace Input
}  // namespace Engine
