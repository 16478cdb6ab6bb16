/*
 * Gives out unused paths under one work root, moves folders there by renaming, and clears what is
 * left there through background tasks.
 */
#include "common/WorkFolder.h"

#include "common/PathHelper.h"
#include "engine/platform/Folders.h"
#include "frame/tasks/TaskErrors.h"
#include "frame/tasks/ThreadProcessor.h"
#include "shared/types/Guid.h"

namespace Vantor::Cubora {

namespace fs = std::filesystem;

static fs::path Root() {
    return fs::path(PathHelper::ApplicationPersistentDataPath()) / "_Work";
}

fs::path WorkFolder::New() {
    // A rename doesn't create missing parents, so the root has to exist before the path is handed
    // out.
    fs::create_directories(Root());
    return Root() / Orbweave::Guid::NewGuid().ToString();
}

fs::path WorkFolder::TakeAway(const fs::path& folder) {
    const fs::path here = New();
    fs::rename(folder, here);
    return here;
}

void WorkFolder::RemoveLeftovers() {
    // The names are listed now and deleted later, so folders made after this call are not
    // affected.
    for (const std::string& name : Engine::Folders::List(Root()))
        ThreadProcessor::Instance().AddTask([path = Root() / name] { LogErrorsOf([&] { fs::remove_all(path); }); },
                                            Priority::Low);
}

}  // namespace Vantor::Cubora
