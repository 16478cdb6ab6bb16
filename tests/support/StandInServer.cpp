/*
 * Answers HTTP and HTTPS on one port, inside the process of the game that asks. A listener thread
 * for each server reads whole requests and queues them in _arrived under _mutex. StepAll, called
 * in the engine's Events phase, takes them from there: Serve records the request, runs the newest
 * fitting route, and lets a mishap spoil the reply or take its place. Stalled connections wait in
 * _stalled until their time is up, the client goes or Mend answers them.
 */
#include "support/StandInServer.h"

#include <arpa/inet.h>
#include <fmt/format.h>
#include <netinet/tcp.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <poll.h>
#include <unistd.h>

#include <csignal>
#include <set>
#include <sstream>

#include "engine/core/Engine.h"
#include "engine/platform/Web.h"

namespace {

std::set<StandInServer*> StandIns;
bool StandInsAreWatched = false;

// Takes the key from KeyFile, or makes one and stores it there, so that the next run has the same
// Key(). Without a path it lasts for this run. It is read at the first TlsIdentity::Get, and a
// later change of KeyFile has no effect.
EVP_PKEY* ReadKey() {
    const char* path = StandInServer::KeyFile.c_str();
    EVP_PKEY* key = nullptr;
    if (FILE* file = std::fopen(path, "r")) {
        key = PEM_read_PrivateKey(file, nullptr, nullptr, nullptr);
        std::fclose(file);
    }
    if (key) return key;
    key = EVP_RSA_gen(2048);
    if (FILE* file = *path ? std::fopen(path, "w") : nullptr) {
        PEM_write_PrivateKey(file, key, nullptr, nullptr, 0, nullptr, nullptr);
        std::fclose(file);
    }
    return key;
}

// Made once a run.
struct TlsIdentity {
    EVP_PKEY* Key = ReadKey();
    SSL_CTX* Context = SSL_CTX_new(TLS_server_method());

    TlsIdentity() {
        // The certificate is signed with its own key: issuer and subject are one name, and it
        // holds for 24 hours from now. The context takes a reference of its own, so this one is
        // freed at the end.
        X509* certificate = X509_new();
        X509_gmtime_adj(X509_getm_notBefore(certificate), 0);
        X509_gmtime_adj(X509_getm_notAfter(certificate), 24 * 3600);
        X509_NAME* name = X509_get_subject_name(certificate);
        X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const uint8_t*>("stand-in"), -1, -1, 0);
        X509_set_issuer_name(certificate, name);
        X509_set_pubkey(certificate, Key);
        X509_sign(certificate, Key, EVP_sha256());
        SSL_CTX_use_certificate(Context, certificate);
        SSL_CTX_use_PrivateKey(Context, Key);
        X509_free(certificate);
    }
    static TlsIdentity& Get() {
        static TlsIdentity identity;
        return identity;
    }
};

std::string PercentDecoded(const std::string& text) {
    std::string plain;
    for (size_t i = 0; i < text.size(); i++) {
        // Needs two characters after the sign: "%2F" becomes "/", while a "%2" at the end stays as
        // it is.
        const bool escaped = text[i] == '%' && i + 2 < text.size();
        plain += escaped ? char(std::strtol(text.substr(i + 1, 2).c_str(), nullptr, 16)) : text[i];
        if (escaped) i += 2;
    }
    return plain;
}

StandInServer::Request ParseHead(const std::string& head) {
    StandInServer::Request request;
    std::istringstream lines(head);
    std::string line;
    lines >> request.Method >> request.Target;
    // The first getline only finishes the request line. The loop stops at the empty line, which
    // still has its "\r" and so a size of 1.
    for (std::getline(lines, line); std::getline(lines, line) && line.size() > 1;) {
        std::string name = line.substr(0, line.find(':'));
        for (char& c : name) c = char(std::tolower(c));
        line.pop_back();
        // Skips the colon and the space; the min keeps a header without a value, like "Expect:",
        // within the line.
        request.Headers[name] = line.substr(std::min(name.size() + 2, line.size()));
    }
    std::istringstream target(request.Target);
    std::getline(target, line, '?');
    request.Path = PercentDecoded(line);
    while (std::getline(target, line, '&')) {
        const size_t sign = line.find('=');
        // Split at the signs first and decoded afterwards, so an escaped & doesn't cut a value:
        // "a=1%262" gives "1&2".
        request.Query[line.substr(0, sign)] = PercentDecoded(line.substr(sign + 1));
    }
    return request;
}

// What the star stands for.
std::optional<std::string> MatchPath(const std::string& pattern, const std::string& path) {
    const size_t star = pattern.find('*');
    if (star == pattern.npos) return pattern == path ? std::optional<std::string>("") : std::nullopt;
    const bool fits = path.size() >= pattern.size() - 1 && path.starts_with(pattern.substr(0, star)) &&
                      path.ends_with(pattern.substr(star + 1));
    return fits ? std::optional(path.substr(star, path.size() - (pattern.size() - 1))) : std::nullopt;
}

}  // namespace

const char* MishapName(Mishap mishap) {
    // Indexed by the value, so the names must keep the order of Mishap.
    constexpr const char* Names[] = {"Error", "HangUp", "Stall", "CutOff", "Nonsense", "WrongType", "Huge"};
    return Names[int(mishap)];
}

struct StandInServer::Connection {
    int Socket;
    SSL* Tls = nullptr;
    Request Asked;
    float StalledUntil = 0;

    explicit Connection(int socket) : Socket(socket) {}
    ~Connection() {
        // Does nothing for the null of a plain connection. SSL_set_fd leaves the socket to its
        // caller, hence the close that follows.
        SSL_free(Tls);
        close(Socket);
    }

    bool ReadMore(std::string& bytes) {
        char buffer[16384];
        const auto count = Tls ? SSL_read(Tls, buffer, sizeof buffer) : recv(Socket, buffer, sizeof buffer, 0);
        if (count > 0) bytes.append(buffer, count);
        return count > 0;
    }
    void Write(std::string_view bytes) {
        while (!bytes.empty()) {
            const auto count =
                Tls ? SSL_write(Tls, bytes.data(), int(bytes.size())) : send(Socket, bytes.data(), bytes.size(), 0);
            if (count <= 0) return;
            bytes.remove_prefix(count);
        }
    }
    bool ReadRequest() {
        constexpr char TlsHandshake = 0x16;
        char first = 0;
        // Peeks, so that the byte is still there for SSL_accept or ReadMore. A TLS client begins
        // with a handshake record, which is how one port can serve both kinds.
        if (recv(Socket, &first, 1, MSG_PEEK) != 1) return false;
        if (first == TlsHandshake) {
            Tls = SSL_new(TlsIdentity::Get().Context);
            SSL_set_fd(Tls, Socket);
            if (SSL_accept(Tls) != 1) return false;
        }
        std::string bytes;
        while (bytes.find("\r\n\r\n") == bytes.npos) {
            if (!ReadMore(bytes)) return false;
        }
        const size_t headSize = bytes.find("\r\n\r\n") + 4;
        Asked = ParseHead(bytes.substr(0, headSize));
        Asked.Body = bytes.substr(headSize);
        // Such a client holds its body back until it is told to go on.
        if (Asked.Headers.contains("expect")) Write("HTTP/1.1 100 Continue\r\n\r\n");
        const size_t length =
            Asked.Headers.contains("content-length") ? std::stoul(Asked.Headers["content-length"]) : 0;
        while (Asked.Body.size() < length) {
            if (!ReadMore(Asked.Body)) return false;
        }
        return true;
    }
    void Write(const Reply& reply, size_t missingBytes = 0) {
        // Headers go in as they are, so each one must bring its own line break. missingBytes makes
        // the promised length greater than what is sent.
        Write(fmt::format("HTTP/1.1 {} Status\r\nContent-Length: {}\r\nConnection: close\r\n{}\r\n{}", reply.Status,
                          reply.Body.size() + missingBytes, reply.Headers, reply.Body));
    }
    bool IsGivenUp() const {
        pollfd watched{Socket, POLLIN, 0};
        // The client has sent its whole request, so anything there is to read now means that it
        // has closed.
        return poll(&watched, 1, 0) != 0;
    }
};

// --- In the engine's frames

const bool StandInServer::_takesPartInFrames =
    Engine::RegisterSystem({Engine::Phase::Events, -1, nullptr, StepAll, [] { StandInsAreWatched = false; }});

void StandInServer::StepAll() {
    if (StandIns.empty()) return;
    // Added once; the last callback given to RegisterSystem clears the flag, and the next StepAll
    // adds the check anew.
    if (!std::exchange(StandInsAreWatched, true)) Engine::AddBusyCheck(IsAnyBusy);
    for (StandInServer* server : StandIns) server->Step();
}

bool StandInServer::IsAnyBusy() {
    // Counts the running web requests less those stalled here, for which no reply is due yet: of
    // three running and one stalled, two are waited for.
    int waitedFor = StandIns.empty() ? 0 : Engine::WebRequest::Running();
    for (StandInServer* server : StandIns) {
        for (const auto& connection : server->_stalled) waitedFor -= !connection->IsGivenUp();
    }
    if (waitedFor > 0) std::this_thread::sleep_for(std::chrono::microseconds(200));
    return waitedFor > 0;
}

void StandInServer::Step() {
    std::erase_if(_stalled, [](const auto& connection) {
        return connection->IsGivenUp() || Engine::Clock::Now() >= connection->StalledUntil;
    });
    std::unique_lock lock(_mutex);
    // Taken out under the lock but served without it, so the listener can queue more while
    // handlers run.
    auto arrived = std::exchange(_arrived, {});
    lock.unlock();
    for (auto& connection : arrived) Serve(std::move(connection));
}

// --- The socket

StandInServer::StandInServer() {
    // Writing to a client that has gone then fails with an error, where the signal would end the
    // process.
    std::signal(SIGPIPE, SIG_IGN);
    _socket = socket(AF_INET, SOCK_STREAM, 0);
    const bool isLocal = Host == "127.0.0.1";
    const int on = 1;
    setsockopt(_socket, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
    sockaddr_in address{AF_INET, htons(WantedPort), {htonl(isLocal ? INADDR_LOOPBACK : INADDR_ANY)}, {}};
    socklen_t size = sizeof address;
    if (bind(_socket, reinterpret_cast<sockaddr*>(&address), size) != 0) throw std::runtime_error("No free port");
    getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size);
    _port = ntohs(address.sin_port);
    listen(_socket, SOMAXCONN);
    _listener = std::thread(&StandInServer::Listen, this);
    StandIns.insert(this);
}

StandInServer::~StandInServer() {
    StandIns.erase(this);
    // The order matters: shutdown makes the waiting accept fail, the thread ends, and only then is
    // the socket closed, so Listen can't use a number that has been given to something else.
    shutdown(_socket, SHUT_RDWR);
    _listener.join();
    close(_socket);
}

void StandInServer::Listen() {
    for (int client; (client = accept(_socket, nullptr, nullptr)) >= 0;) {
        const int on = 1;
        setsockopt(client, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
        auto connection = std::make_unique<Connection>(client);
        if (!connection->ReadRequest()) continue;
        std::lock_guard lock(_mutex);
        _arrived.push_back(std::move(connection));
    }
}

std::string StandInServer::Url() const {
    return fmt::format("http://{}:{}", Host, _port);
}

std::string StandInServer::SecureUrl() const {
    return fmt::format("https://{}:{}", Host, _port);
}

std::string StandInServer::Key() {
    uint8_t* bytes = nullptr;
    // With a null pointer OpenSSL allocates the buffer itself, hence the OPENSSL_free.
    const int size = i2d_PublicKey(TlsIdentity::Get().Key, &bytes);
    const std::string digits = fmt::format("{:02x}", fmt::join(bytes, bytes + size, ""));
    OPENSSL_free(bytes);
    return digits;
}

// --- Answers

void StandInServer::Route(const std::string& method, const std::string& path, Handler handler) {
    // Put in front, so that a later route overrides an earlier one for the same path.
    _routes.insert(_routes.begin(), {method, path, std::move(handler)});
}

int StandInServer::Count(const std::string& method, const std::string& path) const {
    auto fits = [&](const Request& request) { return request.Method == method && MatchPath(path, request.Path); };
    return int(std::ranges::count_if(Requests, fits));
}

StandInServer::Reply StandInServer::Answer(Request request) {
    for (const Way& way : _routes) {
        const auto rest = way.Method == request.Method ? MatchPath(way.Path, request.Path) : std::nullopt;
        if (!rest) continue;
        request.Rest = *rest;
        // Called on a copy, because a new route moves the elements of _routes, the running handler
        // among them.
        return Handler(way.Answer)(request);  // it may add routes
    }
    return {"", 404};
}

void StandInServer::Serve(std::unique_ptr<Connection> connection) {
    constexpr size_t HugeSize = 9 << 20;
    // Comes before MishapOf, which takes the size of Requests as the number of this request.
    Requests.push_back(connection->Asked);
    const std::optional<Mishap> mishap = MishapOf(connection->Asked);
    if (mishap == Mishap::Error) return connection->Write(Reply{"<html>Sorry</html>", 500});
    if (mishap == Mishap::HangUp) return;
    if (mishap == Mishap::Stall) {
        connection->StalledUntil = Engine::Clock::Now() + StallSeconds;
        return _stalled.push_back(std::move(connection));
    }
    Reply reply = Answer(connection->Asked);
    const size_t wholeSize = reply.Body.size();
    // Claims success, so that the client looks into the spoiled body; a 401 keeps its status.
    if (mishap && reply.Status != 401) reply.Status = 200;
    if (mishap == Mishap::CutOff) reply.Body.resize(wholeSize / 2);
    if (mishap == Mishap::Nonsense) reply.Body = "\xff\xfe{\"<a href=\"../..\">\x01";
    if (mishap == Mishap::WrongType) reply.Body = R"([1, "two", {"three": null}])";
    if (mishap == Mishap::Huge) reply.Body.assign(HugeSize, '[');
    // A body of 10 bytes is cut to 5 while 11 are promised; the added 1 keeps the promise too
    // great even for an empty body.
    connection->Write(reply, mishap == Mishap::CutOff ? wholeSize / 2 + 1 : 0);
}

// --- Mishaps

std::optional<Mishap> StandInServer::MishapOf(const Request& request) const {
    if (_spoiledNumbers.contains(Requests.size())) return _spoiledNumbers.at(Requests.size());
    for (const auto& [part, mishap] : _spoiledPaths) {
        if (request.Path.find(part) != std::string::npos) return mishap;
    }
    return std::nullopt;
}

void StandInServer::Spoil(size_t n, Mishap mishap) {
    // Counts from 1: after four requests, an n of 1 marks the fifth, the next to come.
    _spoiledNumbers[Requests.size() + n] = mishap;
}

void StandInServer::SpoilAll(const std::string& pathPart, Mishap mishap) {
    _spoiledPaths[pathPart] = mishap;
}

void StandInServer::Mend() {
    _spoiledNumbers.clear();
    _spoiledPaths.clear();
    // Goes through Answer and not Serve, so these requests aren't recorded twice and meet no
    // mishap.
    for (auto& connection : std::exchange(_stalled, {})) connection->Write(Answer(connection->Asked));
}
