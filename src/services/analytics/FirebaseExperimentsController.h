#pragma once

namespace Vantor::Cubora {

// Fetches the remote configuration. Its one value is only logged.
class FirebaseExperimentsController {
public:
    static FirebaseExperimentsController& Instance();

    // Only the first call counts.
    void Init();
    static void LoadConfig();

private:
    bool _initialized = false;
};

}  // namespace Vantor::Cubora
