/*
 * Fetches the benchmark world and starts the walk in it. RunBenchmark asks the server which world
 * to use, and OnBenchmarkWorldReceived launches the saved copy or downloads a new one. When a game
 * is injected, the controller waits for its world to be built, then gives the local player to the
 * recorder, which replays or records. Ejecting the game releases the recorder.
 */
#include "tools/benchmark/BenchmarkController.h"

#include "engine/platform/Device.h"
#include "frame/DebugVantor.h"
#include "frame/events/Signal.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "network/webapi/RestApiClient.h"
#include "player/IClientPlayerController.h"
#include "ui/menu/worlds/WorldLauncher.h"
#include "world/persistence/DataCache.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

static bool IsRecordingAsked() {
    return std::ranges::count(Engine::Device::CommandLine(), "-record") > 0;
}

BenchmarkController::BenchmarkController(IServiceLocator* container) : _container(container) {
    container->InjectedGame().Subscribe(this, &BenchmarkController::OnGameInjected);
    container->EjectedGame().Subscribe(this, &BenchmarkController::OnGameEjected);
    container->ApplicationClosed().Subscribe(this, [this] { DropSubscriptions(); });
}

// --- The world being played

void BenchmarkController::OnGameInjected() {
    _hasBegun = false;
    _container->World()->WorldBuilded.Subscribe(this, &BenchmarkController::OnStartWorldBuilded);
}

void BenchmarkController::OnGameEjected() {
    _actionRecorder.Release();
}

void BenchmarkController::OnStartWorldBuilded() {
    const auto player = _container->LocalPlayer();
    // The order of the tests matters: without a player the flag stays false, so a later build can
    // still start the recorder.
    if (!player || std::exchange(_hasBegun, true)) return;  // after a long way it is built anew
    _actionRecorder.Init(&*player);
    // Comes before the recording test, so "-record" does not overwrite the walk of a benchmark
    // world.
    if (_container->GameData()->WorldData.SharedInfo.IsBenchmark) return _actionRecorder.ReplayRecord();
    if (IsRecordingAsked()) _actionRecorder.StartRecord();
}

// --- The way there

void BenchmarkController::RunBenchmark() {
    auto onComplete = [](int, const BenchmarkViewModel& reply) {
        // The reply can arrive after the menu was left, and must not pull the player out of
        // another world.
        if (!reply.Worlds.empty() && IServiceLocator::Current().MenuInjected())
            OnBenchmarkWorldReceived(reply.Worlds.front());
    };
    RestApiClient::Instance().RequestBenchmark(
        onComplete, [](int) {}, false);
}

void BenchmarkController::OnBenchmarkWorldReceived(const SharedWorldInfo& worldInfo) {
    auto isBenchmark = [](const GameData& game) { return game.WorldData.SharedInfo.IsBenchmark; };
    const auto saved = IServiceLocator::Current().DataCache()->GetGameDatas(isBenchmark);
    // A saved copy with another id belongs to a world that the server no longer names, so it is
    // deleted below before the new one is fetched.
    if (!saved.empty() && saved[0]->WorldData.SharedInfo.UniqeId == worldInfo.UniqeId) {
        DebugVantor::Log("Мир уже скачан. Запускаем");
        WorldLauncher::LoadData(*saved[0]);
        return;
    }
    if (!saved.empty()) {
        DebugVantor::Log("Удаляем мир");
        if (!WorldLauncher::DeleteOldCopy(*saved[0])) return;
    }
    GameData wanted;
    wanted.WorldData.WorldName = worldInfo.Name;
    wanted.WorldData.GameType = GameType::Creative;
    wanted.WorldData.SharedInfo = ClientSharedWorldInfo(worldInfo);
    // IsBenchmark lets the next run find this copy in the cache and makes OnStartWorldBuilded
    // replay its walk.
    wanted.WorldData.SharedInfo.IsBenchmark = wanted.WorldData.SharedInfo.IsDownloaded = true;
    WorldLauncher::DownloadData(wanted, true);
}

}  // namespace Vantor::Cubora
