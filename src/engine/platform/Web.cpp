/*
 * Sends web requests through libcurl, either on one shared background thread or blocking in the
 * caller. Prepare copies what a transfer needs into a Transfer held by shared_ptr, so the request
 * can be dropped while the thread still works on it. Send queues that object; the thread moves it,
 * Finish turns curl's code into a WebResult, and a function given to RunOnMain hands the result
 * over. SendAndWait uses the same Prepare and Finish without the thread. A request can be sent
 * once; atomic flags carry abort, progress and delivery between the threads.
 */
#include "engine/platform/Web.h"

#include <curl/curl.h>
#include <openssl/ssl.h>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"

namespace Engine {

// What the transfer thread works on; outlives the request when that is dropped.
struct WebRequest::Transfer {
    CURL* curl = nullptr;
    // libcurl keeps just a pointer to this list and to the bytes in `upload`, so both must live as
    // long as the handle uses them.
    curl_slist* headers = nullptr;
    curl_mime* mime = nullptr;
    std::vector<uint8_t> upload;
    size_t sizeLimit = 0;
    char error[CURL_ERROR_SIZE] = {};
    WebResult result;
    std::function<bool(const std::vector<uint8_t>&)> checkKey;
    std::function<void(const WebResult&)> completed;
    std::weak_ptr<WebRequest> request;
    std::atomic<bool> aborted{false};
    std::atomic<bool> finished{false};  // on the transfer thread
    std::atomic<bool> delivered{false};
    std::atomic<float> progress{0};

    ~Transfer() {
        // The handle goes first, because it still points to the header list and the form.
        if (curl) curl_easy_cleanup(curl);
        curl_slist_free_all(headers);
        curl_mime_free(mime);
    }
};

namespace {

// One thread moves all transfers; at most 30 run at once.
class Transfers {
public:
    static Transfers& Get() {
        static Transfers transfers;
        return transfers;
    }
    // Only queues the handle: libcurl lets other threads wake the multi handle but not change it.
    // `owner` keeps alive what the handle points to, and `done` runs on the transfer thread. A
    // call after End starts a new thread.
    void Add(CURL* curl, std::shared_ptr<void> owner, std::function<void(CURLcode)> done) {
        std::lock_guard lock(_mutex);
        if (!_thread.joinable()) {
            _ending = false;
            _thread = std::thread([this] { Work(); });
        }
        _added.push_back({curl, std::move(owner), std::move(done)});
        curl_multi_wakeup(_multi);
    }
    void Wake() { curl_multi_wakeup(_multi); }
    // Waits for the thread, which first reports CURLE_ABORTED_BY_CALLBACK for whatever is
    // unfinished. A `done` function must not call this, as the thread would then join itself.
    void End() {
        _ending = true;
        curl_multi_wakeup(_multi);
        if (_thread.joinable()) _thread.join();
    }

private:
    struct Running {
        CURL* curl;
        std::shared_ptr<void> owner;
        std::function<void(CURLcode)> done;
    };
    Transfers() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        _multi = curl_multi_init();
        curl_multi_setopt(_multi, CURLMOPT_MAX_TOTAL_CONNECTIONS, 30L);
    }
    ~Transfers() {
        End();
        curl_multi_cleanup(_multi);
    }
    void Work() {
        std::vector<Running> running;
        while (!_ending) {
            {
                std::lock_guard lock(_mutex);
                for (auto& added : _added) {
                    curl_multi_add_handle(_multi, added.curl);
                    running.push_back(std::move(added));
                }
                _added.clear();
            }
            int left = 0, messages = 0;
            curl_multi_perform(_multi, &left);
            while (CURLMsg* message = curl_multi_info_read(_multi, &messages)) {
                if (message->msg != CURLMSG_DONE) continue;
                // Handle and code are copied out first, because the message is no longer valid
                // after curl_multi_remove_handle.
                CURL* curl = message->easy_handle;
                CURLcode code = message->data.result;
                curl_multi_remove_handle(_multi, curl);
                auto entry =
                    std::find_if(running.begin(), running.end(), [&](const Running& r) { return r.curl == curl; });
                Running done = std::move(*entry);
                running.erase(entry);
                done.done(code);
            }
            // Sleeps until a socket is ready, a wakeup comes or the time is up. A wakeup sent
            // before this call isn't lost: the poll then returns at once.
            curl_multi_poll(_multi, nullptr, 0, left ? 100 : 1000, nullptr);
        }
        for (auto& entry : running) {
            curl_multi_remove_handle(_multi, entry.curl);
            entry.done(CURLE_ABORTED_BY_CALLBACK);
        }
        std::lock_guard lock(_mutex);
        // These never reached the multi handle, so there is nothing to remove. The mutex is held
        // here, so `done` must not call Add.
        for (auto& entry : std::exchange(_added, {})) entry.done(CURLE_ABORTED_BY_CALLBACK);
    }

    CURLM* _multi;
    std::mutex _mutex;
    std::vector<Running> _added;
    std::thread _thread;
    std::atomic<bool> _ending{false};
};

[[maybe_unused]] const bool WebRegistered =
    RegisterSystem({Phase::Events, 0, nullptr, nullptr, [] { Transfers::Get().End(); }});

std::atomic<int> TransfersRunning{0};

using KeyCheck = std::function<bool(const std::vector<uint8_t>&)>;

// The server's bare RSA key (PKCS#1) decides in place of the authorities, before anything is sent.
int CheckServerKey(X509_STORE_CTX* context, void* check) {
    X509* certificate = X509_STORE_CTX_get0_cert(context);
    EVP_PKEY* shared = certificate ? X509_get0_pubkey(certificate) : nullptr;
    unsigned char* bytes = nullptr;
    // A failure gives a negative size, which becomes an empty key and is refused without asking
    // `check`.
    int size = shared ? i2d_PublicKey(shared, &bytes) : 0;
    std::vector<uint8_t> key(bytes, bytes + std::max(size, 0));
    OPENSSL_free(bytes);
    if (!key.empty() && (*static_cast<KeyCheck*>(check))(key)) return 1;
    X509_STORE_CTX_set_error(context, X509_V_ERR_CERT_REJECTED);
    return 0;
}

}  // namespace

WebRequest::WebRequest() = default;

WebRequest::~WebRequest() {
    if (_transfer && !_transfer->delivered) Abort();
}

std::shared_ptr<WebRequest> WebRequest::Get(const std::string& address) {
    // Send relies on weak_from_this, which needs a request held by a shared_ptr.
    auto request = std::make_shared<WebRequest>();
    request->address = address;
    return request;
}

std::shared_ptr<WebRequest> WebRequest::Post(const std::string& address, std::vector<uint8_t> body,
                                             const std::string& contentType) {
    auto request = Get(address);
    request->method = "POST";
    request->body = std::move(body);
    request->contentType = contentType;
    return request;
}

std::shared_ptr<WebRequest> WebRequest::Post(const std::string& address, std::vector<FormField> form) {
    auto request = Get(address);
    request->method = "POST";
    request->form = std::move(form);
    return request;
}

void WebRequest::Prepare() {
    if (_transfer) throw std::logic_error("A web request is sent once");
    _transfer = std::make_shared<Transfer>();
    Transfer& t = *_transfer;
    t.curl = curl_easy_init();
    t.sizeLimit = sizeLimit;
    t.checkKey = checkKey;
    CURL* curl = t.curl;
    curl_easy_setopt(curl, CURLOPT_URL, address.c_str());
    curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https,file");
    curl_easy_setopt(curl, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    // With checkKey a redirection is itself the answer: a status of 302 is below 400 and sets
    // neither error flag.
    curl_easy_setopt(curl, CURLOPT_FOLLOWLOCATION, checkKey ? 0L : 1L);
    curl_easy_setopt(curl, CURLOPT_MAXREDIRS, 5L);
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(curl, CURLOPT_QUICK_EXIT, 1L);  // the end waits for no name server
    curl_easy_setopt(curl, CURLOPT_ERRORBUFFER, t.error);
    curl_easy_setopt(curl, CURLOPT_TIMEOUT_MS, static_cast<long>(timeout * 1000));
    PrepareReceiving();
    if (checkKey) PrepareServerKey();
    PrepareSending();
}

void WebRequest::PrepareReceiving() {
    CURL* curl = _transfer->curl;
    curl_easy_setopt(curl, CURLOPT_ACCEPT_ENCODING, "");
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, _transfer.get());
    curl_easy_setopt(
        curl, CURLOPT_WRITEFUNCTION, +[](char* data, size_t size, size_t count, void* user) -> size_t {
            auto& transfer = *static_cast<Transfer*>(user);
            size *= count;
            auto& received = transfer.result.body;
            // Taking fewer bytes than were given makes libcurl fail the transfer. With a limit of
            // 10 and 8 bytes received, a piece of 2 is kept, but a piece of 3 makes 11 and ends in
            // a network error.
            if (received.size() + size > transfer.sizeLimit) return 0;
            received.insert(received.end(), data, data + size);
            return size;
        });
    curl_easy_setopt(curl, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(curl, CURLOPT_XFERINFODATA, _transfer.get());
    curl_easy_setopt(
        curl, CURLOPT_XFERINFOFUNCTION,
        +[](void* user, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t) -> int {
            auto& transfer = *static_cast<Transfer*>(user);
            if (total > 0) transfer.progress = static_cast<float>(now) / static_cast<float>(total);
            return transfer.aborted;
        });
}

void WebRequest::PrepareServerKey() {
    CURL* curl = _transfer->curl;
    // With the name check on, libcurl would still refuse a server whose key is accepted but whose
    // certificate bears another name.
    curl_easy_setopt(curl, CURLOPT_SSL_VERIFYHOST, 0L);
    curl_easy_setopt(curl, CURLOPT_SSL_CTX_DATA, &_transfer->checkKey);
    curl_easy_setopt(
        curl, CURLOPT_SSL_CTX_FUNCTION, +[](CURL*, void* context, void* check) {
            SSL_CTX_set_cert_verify_callback(static_cast<SSL_CTX*>(context), CheckServerKey, check);
            return CURLE_OK;
        });
}

void WebRequest::PrepareSending() {
    Transfer& t = *_transfer;
    CURL* curl = t.curl;
    for (const auto& [name, value] : headers) t.headers = curl_slist_append(t.headers, (name + ": " + value).c_str());
    if (!contentType.empty()) t.headers = curl_slist_append(t.headers, ("Content-Type: " + contentType).c_str());
    curl_easy_setopt(curl, CURLOPT_HTTPHEADER, t.headers);
    // A form wins over `body` and `method`; CURLOPT_MIMEPOST makes the request a POST.
    if (!form.empty()) {
        t.mime = curl_mime_init(curl);
        for (const FormField& field : form) {
            curl_mimepart* part = curl_mime_addpart(t.mime);
            curl_mime_name(part, field.name.c_str());
            curl_mime_data(part, field.value.data(), field.value.size());
            if (!field.fileName.empty()) curl_mime_filename(part, field.fileName.c_str());
            if (!field.contentType.empty()) curl_mime_type(part, field.contentType.c_str());
        }
        curl_easy_setopt(curl, CURLOPT_MIMEPOST, t.mime);
    } else if (method != "GET") {
        t.upload = body;
        curl_easy_setopt(curl, CURLOPT_POST, 1L);
        curl_easy_setopt(curl, CURLOPT_CUSTOMREQUEST, method.c_str());
        curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(t.upload.size()));
        curl_easy_setopt(curl, CURLOPT_POSTFIELDS, t.upload.data());
    }
}

// Must run after the handle has stopped. A curl error drops the partial body, while a status such
// as 404 keeps the body and sets httpError. A file address has status 0 and so counts as a success
// when it was read.
void WebRequest::Finish(Transfer& t, int code) {
    WebResult& result = t.result;
    curl_easy_getinfo(t.curl, CURLINFO_RESPONSE_CODE, &result.status);
    result.networkError = code != CURLE_OK;
    result.httpError = !result.networkError && result.status >= 400;
    if (result.networkError) {
        result.error = t.error[0] ? t.error : curl_easy_strerror(static_cast<CURLcode>(code));
        result.body.clear();
    } else if (result.httpError) {
        result.error = "HTTP status " + std::to_string(result.status);
    }
    t.finished = true;
}

void WebRequest::Send() {
    Prepare();
    auto transfer = _transfer;
    transfer->completed = completed;
    // Weak, so that the transfer doesn't keep its request alive: dropping the last reference must
    // reach the destructor, which aborts.
    transfer->request = weak_from_this();
    TransfersRunning++;
    Transfers::Get().Add(transfer->curl, transfer, [transfer](CURLcode code) {
        Finish(*transfer, code);
        // In a later frame, on the main thread.
        RunOnMain([transfer] {
            // An aborted request that still exists gets its result and becomes Done, so a routine
            // waiting for it goes on, but its callback isn't called. If the request is gone as
            // well, there is nobody to tell.
            auto request = transfer->request.lock();
            if (transfer->aborted && !request) return;
            WebResult result = std::move(transfer->result);
            if (request) request->_result = result;
            transfer->delivered = true;
            if (transfer->completed && !transfer->aborted) transfer->completed(result);
        });
        // Counts down without waiting for the main thread, so Running() can be 0 while Done() is
        // still false.
        TransfersRunning--;
    });
}

// Blocks the calling thread and bypasses the transfer thread, so Running() leaves it out and
// `completed` isn't called.
const WebResult& WebRequest::SendAndWait() {
    Prepare();
    Finish(*_transfer, curl_easy_perform(_transfer->curl));
    _result = std::move(_transfer->result);
    _transfer->delivered = true;
    return _result;
}

// Does nothing before sending. The flag ends a running transfer through the progress callback, and
// also silences the callback of one that is finished but not yet delivered.
void WebRequest::Abort() {
    if (!_transfer) return;
    _transfer->aborted = true;
    Transfers::Get().Wake();
}

int WebRequest::Running() {
    return TransfersRunning;
}

bool WebRequest::Done() const {
    return _transfer && _transfer->delivered;
}
float WebRequest::Progress() const {
    return Done() ? 1 : _transfer ? _transfer->progress.load() : 0;
}

}  // namespace Engine
