/*
 * Makes a web request behave like a plain call: it sends, waits until the request is done, and
 * returns the text or throws.
 */
#include "tools/converter/FetchPage.h"

#include <chrono>
#include <stdexcept>
#include <thread>

#include "engine/core/Engine.h"
#include "engine/platform/Web.h"
#include "network/sharing/ContentHelper.h"

namespace Vantor::Cubora {

std::string FetchPage(const std::string& address) {
    if (!ContentHelper::IsWebAddress(address)) throw std::invalid_argument("This is no web address: " + address);
    const auto request = Engine::WebRequest::Get(address);
    request->Send();
    while (!request->Done()) {
        // The caller's thread is held here, so the loop runs the frames itself; the sleep keeps it
        // from spinning.
        Engine::Step(0.02f);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    const Engine::WebResult& answer = request->Result();
    // Without an error text the message falls back to the status, as in "status 404".
    if (answer.networkError || answer.httpError)
        throw std::runtime_error(address + ": " +
                                 (answer.error.empty() ? "status " + std::to_string(answer.status) : answer.error));
    return answer.Text();
}

}  // namespace Vantor::Cubora
