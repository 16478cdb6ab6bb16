#pragma once
#include <gtest/gtest.h>
#include <string>

#include "engine/core/SceneObject.h"
#include "engine/maths/Maths.h"

// What a player sees and does. Things are named by a path of active objects that may start anywhere:
// "Buttons/OkButton".
//
//     ASSERT_TRUE(Screen::Tap("OkButton"));
namespace Screen {

// Clicks the real mouse on its middle, and lets the work that follows end. Fails when it is hidden, off the screen or
// covered by something else.
testing::AssertionResult Tap(const std::string& path);
testing::AssertionResult Tap(const Engine::SceneObject& object);
// The same with the button held for a while.
testing::AssertionResult Hold(const Engine::SceneObject& object, float seconds);
// At a point in pixels from the lower left, whatever is there.
void TapAt(Engine::Vector2 point, float seconds = 0);
// Taps a text field and types over what it holds.
testing::AssertionResult Type(const std::string& path, const std::string& text);
void PressKey(int key);
void Escape();
// Frames pass.
void Wait(float seconds);

bool Shows(const std::string& path);
// Of the first label on or below it.
std::string TextOf(const std::string& path);

}  // namespace Screen
