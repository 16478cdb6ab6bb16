#pragma once
#include <map>
#include <memory>

#include "frame/tasks/Task.h"
#include "world/persistence/SaveStore.h"

namespace Vantor::Cubora {

// Tells the player of trouble with the saves, and has what is unwritten tried again until it is on the disk, also after
// its world was left. Main thread.
class SaveWatch {
public:
    explicit SaveWatch(std::weak_ptr<SaveStore> files) : _files(std::move(files)) {}
    void OnTrouble(SaveTrouble trouble);

private:
    static Engine::Routine KeepTrying(std::weak_ptr<SaveStore> files);

    std::weak_ptr<SaveStore> _files;
    std::map<SaveTrouble, double> _toldAt;
    Task _retries;
};

}  // namespace Vantor::Cubora
