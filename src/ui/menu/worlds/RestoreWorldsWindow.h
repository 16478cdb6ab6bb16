#pragma once
#include <filesystem>

#include "ui/windows/BaseWindow.h"

namespace Vantor::Cubora {

// Offers to move over the worlds that an earlier installation kept in a data folder of its own.
class RestoreWorldsWindow : public BaseWindow {
public:
    // From the working folder.
    static inline std::filesystem::path InternalPath = "data/data/com.qolm.ironholm/files";

    // False when moving failed.
    Engine::Event<bool> WorldsRestored;

    // Once the player has restored them, or declined for good.
    static bool IsRestored();
    static void SetIsRestored(bool restored);

    void Fields(Engine::FieldList& fields) override;
    void OnStart() override;
    // Only when there is something to offer.
    void Show() override;

    void Restore();
    void Never();

private:
    Engine::Ref<Engine::Button> _laterButton, _restoreButton, _neverButton;
};

}  // namespace Vantor::Cubora
