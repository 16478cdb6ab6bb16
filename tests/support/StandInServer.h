#pragma once
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <vector>

// What a server may do to a request.
enum class Mishap {
    // The request is never carried out.
    Error,   // status 500
    HangUp,  // no answer
    Stall,   // silence, until the client gives up or StallSeconds of the engine's clock have passed
    // It is carried out, and its answer spoiled.
    CutOff,
    Nonsense,   // bytes that are no JSON
    WrongType,  // JSON of another shape
    Huge,
};
constexpr Mishap EveryMishap[] = {Mishap::Error,    Mishap::HangUp,    Mishap::Stall, Mishap::CutOff,
                                  Mishap::Nonsense, Mishap::WrongType, Mishap::Huge};
const char* MishapName(Mishap mishap);

// Real HTTP and HTTPS on a free port of this machine. Its routes run on the main thread inside the engine's frames, so
// tests share their data freely, and Engine::Settle waits until every request is answered or stalled.
//
//     Server.Route("GET", "/files/*", [&](const auto& request) { return StandInServer::Reply{files[request.Rest]}; });
//     Server.Spoil(2, Mishap::Stall);
class StandInServer {
public:
    static constexpr float StallSeconds = 15;

    // How other programs reach those made from now on. With an address of this machine, other devices do too.
    static inline std::string Host = "127.0.0.1";
    // For servers that start more than once: their key stays in that file. Before the first of them is made.
    static inline std::string KeyFile;
    static inline uint16_t WantedPort = 0;  // any free one

    struct Request {
        std::string Method;
        std::string Target;  // path and query as sent
        std::string Path;    // decoded
        std::string Rest;    // what the route's star stood for
        std::map<std::string, std::string> Query;
        std::map<std::string, std::string> Headers;  // names in lower case
        std::string Body;
    };
    struct Reply {
        std::string Body;
        int Status = 200;
        std::string Headers = "";  // further lines, each with its "\r\n"
    };
    using Handler = std::function<Reply(const Request&)>;

    StandInServer();
    ~StandInServer();

    // Without a closing slash.
    std::string Url() const;
    // Its certificate is signed by nobody; Key() is the public key to pin.
    std::string SecureUrl() const;
    static std::string Key();

    // One star in the path stands for any text. The latest route that fits answers; without one the status is 404.
    void Route(const std::string& method, const std::string& path, Handler handler);

    // The n-th request from now on, from 1.
    void Spoil(size_t n, Mishap mishap);
    // Every request whose path holds that text.
    void SpoilAll(const std::string& pathPart, Mishap mishap);
    // No more mishaps; stalled requests are answered after all.
    void Mend();

    std::vector<Request> Requests;  // all so far
    int Count(const std::string& method, const std::string& path) const;

private:
    struct Connection;
    struct Way {
        std::string Method, Path;
        Handler Answer;
    };

    static void StepAll();
    static bool IsAnyBusy();
    void Listen();
    void Step();
    void Serve(std::unique_ptr<Connection> connection);
    std::optional<Mishap> MishapOf(const Request& request) const;
    Reply Answer(Request request);

    static const bool _takesPartInFrames;

    int _socket = -1, _port = 0;
    std::thread _listener;
    std::mutex _mutex;
    std::vector<std::unique_ptr<Connection>> _arrived;  // under the mutex
    std::vector<std::unique_ptr<Connection>> _stalled;
    std::vector<Way> _routes;
    std::map<size_t, Mishap> _spoiledNumbers;
    std::map<std::string, Mishap> _spoiledPaths;
};
