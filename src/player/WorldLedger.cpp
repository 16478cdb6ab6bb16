/*
 * Keeps a world's ledger as a JSON file in the save store. `Of` reads the ledger of a given world,
 * while `Write` stores this one for the world being played.
 */
#include "player/WorldLedger.h"

#include <filesystem>

#include "common/PathHelper.h"
#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "network/webapi/records/RecordJson.h"
#include "world/persistence/ISaveManager.h"
#include "world/persistence/SafeFile.h"
#include "world/persistence/SaveStore.h"

namespace Vantor::Cubora {

static std::string PathOf(int worldId) {
    return PathHelper::WorldFilePath("ledger", "", worldId);
}

int WorldLedger::CurrentWorld() {
    return IServiceLocator::Current().GameData()->WorldData.WorldId;
}

WorldLedger WorldLedger::Of(int worldId) {
    SaveStore& files = IServiceLocator::Current().SaveManager()->Files();
    const std::string path = PathOf(worldId);
    try {
        if (!files.Has(path)) return {};
        const SaveStore::Bytes text = files.Read(path);
        return RecordJson::Read<WorldLedger>({reinterpret_cast<const char*>(text.data()), text.size()});
    } catch (const std::exception& error) {
        DebugVantor::LogException();
        // An error of the system leaves the file where it is, so a later call can try again; after
        // other errors it is moved aside. Both end in an empty ledger.
        if (!SafeFile::IsErrorOfSystem(error)) files.MoveAside(path);
        return {};
    }
}

void WorldLedger::Write() const {
    ISaveManager& saver = *IServiceLocator::Current().SaveManager();
    // The ledger is written only if SaveWorld returns true, which ties it to the world's own save.
    if (!saver.SaveWorld()) return;
    const std::string text = RecordJson::Write(*this);
    saver.Files().Write(PathOf(CurrentWorld()), SaveStore::Bytes(text.begin(), text.end()));
}

void WorldLedger::Drop(int worldId) {
    std::filesystem::remove(PathOf(worldId));
}

}  // namespace Vantor::Cubora
