/*
 * Turns game state and measured values into the coarse categories and texts used in reports. The
 * game type is found by a chain of checks in which the first match wins, and a fraction is sorted
 * into a bucket by falling thresholds. The functions keep no state.
 */
#include "services/analytics/ReportedTypes.h"

#include <fmt/format.h>

#include "engine/platform/Web.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

GameTypeExt Utils::ToGameTypeExt(const GameData& game) {
    const WorldData& world = game.WorldData;
    // Must come first: a world that passes this test is peer-to-peer whatever its shared info or
    // mode says.
    if (Rules::IsShared(game)) return GameTypeExt::MultiplayerPeer2Peer;
    if (world.SharedInfo.IsShared()) {
        switch (world.MultiplayerType) {
            case MultiplayerType::Spectator: return GameTypeExt::MultiplayerSpectator;
            case MultiplayerType::SnowballFight: return GameTypeExt::MultiplayerSnowballFight;
            case MultiplayerType::EggWars: return GameTypeExt::MultiplayerEggWars;
            case MultiplayerType::BedWars: return GameTypeExt::MultiplayerBedWars;
            // Modes without a type of their own fall through to the sharing type below.
            default: break;
        }
        switch (world.SharedInfo.SharingType) {
            case SharedWorldSortType::EditorsChoice: return GameTypeExt::PregeneratedEditorsChoise;
            case SharedWorldSortType::None: return GameTypeExt::NoneOrBenchmark;
            default: return GameTypeExt::PregeneratedUserSharing;
        }
    }
    switch (world.GameType) {
        case GameType::Survival: return GameTypeExt::Survival;
        case GameType::Creative: return GameTypeExt::Creative;
        // Only worlds that aren't shared get here, and any type but Survival and Creative throws.
        default: throw std::out_of_range("gameType");
    }
}

// Takes a fraction, where 1 is 100 percent. An upper bound belongs to its own bucket: 0.75 gives
// Interval_51_75, 0.8 gives Interval_76_100.
Interval100_25Type Utils::To100_25(float value) {
    if (value > 1) return Interval100_25Type::Interval_MoreThen100;
    if (value > 0.75f) return Interval100_25Type::Interval_76_100;
    if (value > 0.5f) return Interval100_25Type::Interval_51_75;
    if (value > 0.25f) return Interval100_25Type::Interval_26_50;
    return value > 0 ? Interval100_25Type::Interval_0_25 : Interval100_25Type::Interval_LessThen0;
}

std::string Utils::AsString(Interval100_25Type interval) {
    return ToString(interval);
}

std::string Utils::AsString(const Engine::WebRequest& request) {
    // Result() is read only once the request is done.
    if (!request.Done()) return fmt::format("{} {}: waiting", request.method, request.address);
    return fmt::format("{} {}: {} {}", request.method, request.address, request.Result().status,
                       request.Result().error);
}

}  // namespace Vantor::Cubora
