#pragma once
#include "network/webapi/WebClientWrappers.h"

namespace Vantor::Cubora {

// The web client for tests.
class WebClientWrapperMock : public IWebClientWrapper {
public:
    Engine::Routine DownloadDataEnumerator(std::string address, float timeout, Stop forceStop,
                                           DataDownload result) override;
    Engine::Routine DownloadStringEnumerator(std::string address, float timeout, Stop forceStop,
                                             StringDownload result) override;
};

}  // namespace Vantor::Cubora
