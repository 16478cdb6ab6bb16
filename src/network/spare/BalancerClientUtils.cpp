/*
 * Fetches the start of a web page with a blocking request, and judges by whether any text came
 * back if the internet can be reached.
 */
#include "network/spare/BalancerClientUtils.h"

#include "engine/platform/Web.h"
#include "frame/DebugVantor.h"
#include "network/webapi/ServerAddresses.h"

namespace Vantor::Network {

static constexpr size_t FirstPart = 80;
static constexpr float Patience = 0.5f;

std::string BalancerClientUtils::GetHtmlFromUri(const std::string& uri) {
    const auto request = Engine::WebRequest::Get(uri);
    request->timeout = Patience;
    const Engine::WebResult& page = request->SendAndWait();
    if (page.networkError) Cubora::DebugVantor::Log("No answer from " + uri + ": " + page.error);
    return page.status >= 200 && page.status < 299 ? page.Text().substr(0, FirstPart) : "";
}

bool BalancerClientUtils::CheckInternetReachability() {
    const std::string& page = Cubora::ServerAddresses::Get().CheckInternetConnectionUrl;
    // An empty address is ruled out first, so no request goes out for it; a good status with a
    // blank body still counts as unreachable.
    return !page.empty() && !GetHtmlFromUri(page).empty();
}

}  // namespace Vantor::Network
