/*
 * Sends web API requests as engine transfers and turns their results into the requests' callbacks.
 * ProcessRequest puts a sent request into RequestsUnderWay, which keeps it alive until its
 * transfer completes and takes it out again. OnTransferEnded then separates transfers without a
 * usable answer from real answers, which HandOver passes to the success or failure callback. A
 * request whose address is not a private channel is never sent and fails later on the main thread.
 */
#include "network/webapi/EngineHttpClient.h"

#include <fmt/format.h>

#include <set>

#include "engine/core/Engine.h"
#include "engine/platform/Web.h"
#include "frame/DebugVantor.h"
#include "network/webapi/MyCertificateHandler.h"
#include "network/webapi/RESTApiRequest.h"
#include "network/webapi/ServerAddresses.h"
#include "network/webapi/records/RecordJson.h"

namespace Vantor::Cubora {

// Keeps the requests whose handles nobody holds.
static std::set<std::shared_ptr<RESTApiRequest>> RequestsUnderWay;

// The variable exists for its initialiser, which registers the clearing of the set; its value is
// not read.
[[maybe_unused]] static const bool DropsRequestsAtStop =
    Engine::RegisterSystem({Engine::Phase::Events, 1000, nullptr, nullptr, [] { RequestsUnderWay.clear(); }});

static void FailWithoutAnswer(RESTApiRequest& request, const std::string& reason) {
    const RequestHelper& sent = request.RequestHelper;
    DebugVantor::LogError(fmt::format("{0} error=> Uri={1}, Error={2}, StackTrace=>", sent.Method, sent.Uri, reason),
                          DebugVantor::LogCategory::RESTApi);
    request.Fail(IHttpClient::HttpErrorCode);
}

static ErrorViewModel ReadRefusal(const std::string& text) {
    try {
        return RecordJson::Read<ErrorViewModel>(text);
    } catch (const RecordJson::Unreadable& error) {
        DebugVantor::LogError(std::string("BadRequest have unexpected Data type\n") + error.what());
        return {{{ErrorCode::UndefinedException}}};  // perhaps a gateway's page: it blames nothing that was sent
    }
}

static void LogResponse(const RequestHelper& sent, int status, const std::string& text) {
    // Answers to a login are logged without their text; address and status still appear.
    const bool secret = sent.Uri.find("/api/Login/") != std::string::npos;
    DebugVantor::Log(fmt::format("{0} response=> Uri={1}, Status code={2}, text={3}", sent.Method, sent.Uri, status,
                                 secret ? "" : text),
                     DebugVantor::LogCategory::RESTApi);
}

static void HandOver(RESTApiRequest& request, int status, const std::string& text) {
    // Comes before the callbacks, so that they see a request that has ended and a Cancel from
    // inside them does nothing.
    request.MarkDone();
    ErrorViewModel refusal;
    // Only a 400 has its text read as a refusal. Other failures, such as 403, pass on an empty
    // one.
    if (status == HttpStatus::BadRequest) refusal = ReadRefusal(text);
    if (status != HttpStatus::Ok && status != HttpStatus::NoContent) {
        request.Fail(status, refusal);
    } else if (request.OnComplete) {
        request.OnComplete(status, text);
    }
    LogResponse(request.RequestHelper, status, refusal.Errors.empty() ? text : refusal.ToString());
}

static void OnTransferEnded(RESTApiRequest& request, const Engine::WebResult& result) {
    if (result.networkError) return FailWithoutAnswer(request, result.error);
    // The client's own codes are no server's to give.
    if (result.status >= IHttpClient::HttpErrorCode) return FailWithoutAnswer(request, result.error);
    // An exception from the success callback also lands here and becomes a failure with the
    // client's own code.
    try {
        HandOver(request, int(result.status), result.Text());
    } catch (const std::exception& error) {
        FailWithoutAnswer(request, error.what());
    }
}

// Having no server is no error.
static void FailUnsent(std::shared_ptr<RESTApiRequest> request) {
    // Marked as sent although there is no transfer: it cannot be processed twice, and a Cancel
    // before the next step still reports the abort.
    request->MarkSent(nullptr);
    Engine::RunOnMain([request] {
        // A Cancel in the meantime reports the failure itself, so a second report is avoided.
        if (!request->IsUnderWay()) return;
        if (request->RequestHelper.Uri.empty()) return request->Fail(IHttpClient::HttpErrorCode);
        FailWithoutAnswer(*request, "The address is not encrypted");
    });
}

void EngineHttpClient::ProcessRequest(std::shared_ptr<RESTApiRequest> request) {
    const RequestHelper& sent = request->RequestHelper;
    if (!request->IsUnsent()) {
        return DebugVantor::Log(fmt::format("{0} can`t process request=> Uri={1}", sent.Method, sent.Uri));
    }
    if (!IsPrivateChannel(sent.Uri)) return FailUnsent(std::move(request));

    auto transfer =
        Engine::WebRequest::Post(sent.Uri, {sent.BodyString.begin(), sent.BodyString.end()}, "application/json");
    transfer->method = sent.Method;
    transfer->headers = sent.Headers;
    transfer->timeout = TransferTimeout;
    transfer->sizeLimit = LongestAnswer;
    transfer->checkKey = MyCertificateHandler::ValidateCertificate;
    // The request owns the transfer, so a shared pointer in here would make a cycle and neither
    // would be freed.
    transfer->completed = [weak = std::weak_ptr(request)](const Engine::WebResult& result) {
        const auto ended = weak.lock();
        // Erasing gives 0 for a request that has already left the set, and then no callback runs.
        if (RequestsUnderWay.erase(ended)) OnTransferEnded(*ended, result);
    };
    // This order relies on the transfer not completing inside Send, as a request outside the set
    // would be ignored.
    transfer->Send();
    request->MarkSent(std::move(transfer));
    // Cancel does not touch the set, so aborted requests are swept out when the next one is sent.
    std::erase_if(RequestsUnderWay, [](const auto& other) { return other->IsAborted(); });
    RequestsUnderWay.insert(std::move(request));
}

}  // namespace Vantor::Cubora
