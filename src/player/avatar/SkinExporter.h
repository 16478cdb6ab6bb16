#pragma once
#include <string>

namespace Engine::Phone {
struct GalleryResult;
}

namespace Vantor::Cubora {

// Saves the picture of the player's skin in the device's gallery. Main thread.
class SkinExporter {
public:
    // Asks the player first, and waits until the skins are there.
    static void SaveSkinToGallery();
    // Without asking. What goes wrong is logged and shown.
    static void Exporting();
    // Tells the player how it went, and offers to show a saved picture.
    static void AndroidCameraOnImageSaved(const Engine::Phone::GalleryResult& result);
    static void OpenAndroidGallery(const std::string& imagePath);
};

}  // namespace Vantor::Cubora
