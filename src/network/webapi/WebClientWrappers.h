#pragma once
#include "engine/core/Routine.h"
#include "network/webapi/DownloadResult.h"

namespace Vantor::Cubora {

class SignalHandler;

// Makes routines that download an address, polling once a step, and fill the result if there is one. `timeout` in
// seconds; raising `forceStop` cancels. The routines don't need the wrapper.
class IWebClientWrapper {
public:
    using Stop = std::shared_ptr<SignalHandler>;

    virtual ~IWebClientWrapper() = default;
    virtual Engine::Routine DownloadDataEnumerator(std::string address, float timeout, Stop forceStop,
                                                   DataDownload result) = 0;
    virtual Engine::Routine DownloadStringEnumerator(std::string address, float timeout, Stop forceStop,
                                                     StringDownload result) = 0;
};

// For any number of downloads.
class EngineWebRequestWrapper : public IWebClientWrapper {
public:
    Engine::Routine DownloadDataEnumerator(std::string address, float timeout, Stop forceStop,
                                           DataDownload result) override;
    Engine::Routine DownloadStringEnumerator(std::string address, float timeout, Stop forceStop,
                                             StringDownload result) override;
};

// For one download; a second is logged and leaves its result alone.
class WebClientWrapper : public IWebClientWrapper {
public:
    Engine::Routine DownloadDataEnumerator(std::string address, float timeout, Stop forceStop,
                                           DataDownload result) override;
    Engine::Routine DownloadStringEnumerator(std::string address, float timeout, Stop forceStop,
                                             StringDownload result) override;

    // Steps a routine as often as 100 ms allow in each frame, whatever it hands out.
    static Engine::Routine CombineYields(Engine::Routine enumerator);  // spare

private:
    bool _used = false;
};

}  // namespace Vantor::Cubora
