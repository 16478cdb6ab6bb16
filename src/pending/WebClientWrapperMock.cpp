/*
 * Provides download coroutines that finish without using their arguments.
 */
#include "network/webapi/WebClientWrapperMock.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

Engine::Routine WebClientWrapperMock::DownloadDataEnumerator(std::string, float, Stop, DataDownload) {
    Pending("WebClientWrapperMock::DownloadDataEnumerator");
    // Makes the function a coroutine; without it the body would have to return a Routine object
    // itself.
    co_return;
}
Engine::Routine WebClientWrapperMock::DownloadStringEnumerator(std::string, float, Stop, StringDownload) {
    Pending("WebClientWrapperMock::DownloadStringEnumerator");
    co_return;
}

}  // namespace Vantor::Cubora
