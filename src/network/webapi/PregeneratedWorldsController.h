#pragma once

namespace Vantor::Cubora {

class IServiceLocator;

// The catalogue of shared worlds.
class PregeneratedWorldsController {
public:
    void Init(IServiceLocator* container);
    void ClearIconCache();
    void StopDownloading();
    void StopUploading();
    void StopUnpacking();
};

}  // namespace Vantor::Cubora
