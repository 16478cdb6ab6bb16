#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Routine.h"

namespace Engine {

struct FormField {
    std::string name;
    std::string value;     // text, or a file's bytes
    std::string fileName;  // not empty for a file
    std::string contentType;
};

struct WebResult {
    long status = 0;
    std::vector<uint8_t> body;
    std::string error;
    bool networkError = false;  // no answer came
    bool httpError = false;     // status >= 400
    std::string Text() const { return {body.begin(), body.end()}; }
};

// One request. It can be polled, awaited by a routine, or told to call back; answers come in a later frame.
class WebRequest : public KeepWaiting, public std::enable_shared_from_this<WebRequest> {
public:
    std::string address;
    std::string method = "GET";
    std::vector<uint8_t> body;
    std::string contentType;
    std::vector<FormField> form;
    std::map<std::string, std::string> headers;
    float timeout = 0;  // seconds; 0: none
    size_t sizeLimit = 1u << 30;
    // Gets the server's bare RSA key (PKCS#1) in place of the normal check. Such a request follows no redirection.
    std::function<bool(const std::vector<uint8_t>& key)> checkKey;
    std::function<void(const WebResult&)> completed;  // main thread

    static std::shared_ptr<WebRequest> Get(const std::string& address);
    static std::shared_ptr<WebRequest> Post(const std::string& address, std::vector<uint8_t> body,
                                            const std::string& contentType);
    static std::shared_ptr<WebRequest> Post(const std::string& address, std::vector<FormField> form);

    void Send();
    // For workers: returns once the answer is here.
    const WebResult& SendAndWait();
    void Abort();
    // How many that were sent are still on the wire.
    static int Running();  // for tests
    bool Done() const;
    bool Waiting() const override { return !Done(); }
    float Progress() const;  // for tests
    const WebResult& Result() const { return _result; }
    WebRequest();
    ~WebRequest() override;

private:
    struct Transfer;
    void Prepare();
    void PrepareReceiving();
    void PrepareServerKey();
    void PrepareSending();
    static void Finish(Transfer& transfer, int code);

    WebResult _result;
    std::shared_ptr<Transfer> _transfer;
};

}  // namespace Engine
