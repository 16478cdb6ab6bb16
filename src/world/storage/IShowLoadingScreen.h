#pragma once

namespace Vantor::Cubora {

// A task that follows a full save tells whether the player sees the save's progress.
class IShowLoadingScreen {
public:
    virtual ~IShowLoadingScreen() = default;
    virtual bool ShowLoadingScreen() const = 0;
};

}  // namespace Vantor::Cubora
