#pragma once

namespace Vantor::Cubora {

// Saves the picture of the player's skin in the device's gallery. Main thread.
class SkinExporter {
public:
    // Asks the player first, and waits until the skins are there.
    static void SaveSkinToGallery();

private:
    static void Exporting();
    static void Export();
    static void OnImageSaved(bool saved, const char* problem);
};

}  // namespace Vantor::Cubora
