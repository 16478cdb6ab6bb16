#pragma once

namespace Vantor::Cubora {

class IServiceLocator;

// The catalogue of shared blueprints.
class PregeneratedBlueprintsController {
public:
    void Init(IServiceLocator* container);
    void StopDownloading();
    void StopUploading();
    void StopUnpacking();
};

}  // namespace Vantor::Cubora
