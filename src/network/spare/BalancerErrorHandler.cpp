/*
 * Sorts a reported error by its kind and action: some pass silently, some clear stored player
 * data, and the rest are logged. The record is then raised to the subscribers whatever the branch.
 * They therefore run after the clearing and the logging.
 */
#include "network/spare/BalancerErrorHandler.h"

#include <fmt/format.h>

#include "frame/DebugVantor.h"
#include "frame/services/IServiceLocator.h"
#include "network/p2p/INetworkContainer.h"
#include "network/sharing/PregeneratedWorldsController.h"
#include "network/webapi/UserData.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Network {

void BalancerErrorHandler::OnError(const Cubora::BaseData& data) {
    using namespace Cubora;
    // Looks at the action alone, so an upload's record without an error reaches the controller
    // too.
    if (data.Action == Actions::UploadSharedWorld) {
        IServiceLocator::Current().Network()->PregeneratedWorlds()->ErrorFromServer(false);
    }
    const Error error = data.Error.value_or(Error::None);
    const std::string text =
        fmt::format("Error {0}, Description {1}, Action {2}", ToString(error), data.Description, ToString(data.Action));
    switch (error) {
        case Error::None:
        case Error::InvalidName:
        case Error::NotEnoughCoins:
        case Error::BlackList: break;
        // With another action this error neither clears anything nor is logged; the subscribers
        // still get it.
        case Error::UnauthorizedException:
            if (data.Action == Actions::Authorization) UserData::Instance().ClearJavaPlayerDataPrefs();
            break;
        case Error::AlreadyExist:
            if (data.Action == Actions::AuthorizationUpdate) UserData::Instance().ClearJavaPlayerDataPrefs();
            break;
        default:
            const bool isMild = error == Error::InvalidParameter && data.Action == Actions::AddPermission;
            isMild ? DebugVantor::LogWarning(text) : DebugVantor::LogError(text);
    }
    ErrorReceived.Raise(data);
}

}  // namespace Vantor::Network
