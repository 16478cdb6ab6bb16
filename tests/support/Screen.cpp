/*
 * Acts for the player by feeding input to the engine and passing frames of a fixed length. A tap
 * by path finds the object, checks that its middle lies on the screen and that the pointer hits it
 * first there, and only then presses, so a failed check returns its reason and leaves the mouse
 * alone. Presses and releases are each followed by a frame, in which the engine can take them in.
 */
#include "support/Screen.h"

#include "engine/core/Engine.h"
#include "engine/core/Scenes.h"
#include "engine/input/Input.h"
#include "engine/platform/Device.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "support/Frames.h"

namespace Screen {

using namespace Engine;

constexpr float FrameSeconds = 0.025f;

// Rounds to whole frames: 0.1 seconds are 4 frames, and 0.01 seconds are none.
void Wait(float seconds) {
    for (long frames = std::lround(seconds / FrameSeconds); frames > 0; frames--) PassFrame(FrameSeconds);
}

void TapAt(Vector2 point, float seconds) {
    Input::MoveMouse(point);
    Input::PressMouse();
    // This frame passes even when seconds is 0, so the press and the release don't fall into the
    // same frame.
    PassFrame(FrameSeconds);
    Wait(seconds);
    Input::ReleaseMouse();
    PassFrame(FrameSeconds);
}

testing::AssertionResult Hold(const SceneObject& object, float seconds) {
    if (!object.ActiveInHierarchy()) return testing::AssertionFailure() << object.Name() << " is hidden";
    const Rect area = Need(object.GetRectTransform()).ScreenRect();
    const Vector2 middle{area.x + area.width / 2, area.y + area.height / 2};
    if (!Rect{0, 0, float(Device::ScreenWidth()), float(Device::ScreenHeight())}.Contains(middle)) {
        return testing::AssertionFailure() << object.Name() << " is off the screen";
    }
    auto hits = Pointer::HitsAt(middle);
    if (hits.empty()) return testing::AssertionFailure() << object.Name() << " catches no pointer";
    // A part of the object, such as the label on a button, may be hit first; that counts as
    // hitting the object.
    if (hits[0] != &object && !hits[0]->GetTransform().IsChildOf(&object.GetTransform())) {
        return testing::AssertionFailure() << object.Name() << " is covered by " << hits[0]->Name();
    }
    TapAt(middle, seconds);
    return testing::AssertionSuccess();
}

testing::AssertionResult Tap(const SceneObject& object) {
    return Hold(object, 0);
}

testing::AssertionResult Tap(const std::string& path) {
    auto object = Scenes::Find(path);
    return object ? Tap(*object) : testing::AssertionFailure() << path << " isn't shown";
}

testing::AssertionResult Type(const std::string& path, const std::string& text) {
    // The tap has to give the field its focus, which is checked next. The old text is then
    // cleared, or the typed text would join it.
    if (auto tapped = Tap(path); !tapped) return tapped;
    auto field = Scenes::Find(path)->GetComponentInChildren<TextField>();
    if (!field || !field->Focused()) return testing::AssertionFailure() << path << " takes no text";
    field->SetText("");
    Input::Type(text);
    PassFrame(FrameSeconds);
    return testing::AssertionSuccess();
}

void PressKey(int key) {
    Input::PressKey(key);
    PassFrame(FrameSeconds);
    Input::ReleaseKey(key);
    PassFrame(FrameSeconds);
}

void Escape() {
    PressKey(Key::Escape);
}

bool Shows(const std::string& path) {
    return Scenes::Find(path) != nullptr;
}

// A missing object and a missing label give the same text with the path in it, so a failed
// comparison tells where the test looked.
std::string TextOf(const std::string& path) {
    auto object = Scenes::Find(path);
    auto label = object ? object->GetComponentInChildren<Text>() : nullptr;
    return label ? label->GetText() : "(no text at " + path + ")";
}

}  // namespace Screen
