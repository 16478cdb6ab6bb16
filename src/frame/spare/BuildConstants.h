#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.

// What kind of build this is.
namespace Vantor::Helpers::Constants {

constexpr bool MainThreadOnly = false;
constexpr bool PauseThreadPoolsOnApplicationPause = true;
constexpr bool EngineIOS = false;
constexpr bool EngineAndroid = true;
constexpr bool EngineEditor = false;
constexpr bool IsRelease = true;
constexpr bool LightIsDisabled = false;

}  // namespace Vantor::Helpers::Constants
