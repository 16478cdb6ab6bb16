#pragma once
#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <functional>
#include <sstream>
#include <string>
#include <thread>

// Answers requests on a free port of this machine, one after the other, on a thread of its own.
class WebServer {
public:
    // From the path that is asked for to all bytes of the answer.
    explicit WebServer(std::function<std::string(const std::string&)> answer) : _answer(std::move(answer)) {
        _socket = socket(AF_INET, SOCK_STREAM, 0);
        sockaddr_in address{AF_INET, 0, {htonl(INADDR_LOOPBACK)}, {}};
        bind(_socket, reinterpret_cast<sockaddr*>(&address), sizeof address);
        socklen_t size = sizeof address;
        getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size);
        port = ntohs(address.sin_port);
        listen(_socket, 8);
        _thread = std::thread([this] {
            for (int client; (client = accept(_socket, nullptr, nullptr)) >= 0; close(client)) Serve(client);
        });
    }
    // Always the same.
    explicit WebServer(std::string answer) : WebServer([answer](const std::string&) { return answer; }) {}
    ~WebServer() {
        shutdown(_socket, SHUT_RDWR);
        _thread.join();
        close(_socket);
    }

    int port = 0;

private:
    void Serve(int client) {
        char request[4096]{};
        if (recv(client, request, sizeof request - 1, 0) <= 0) return;
        std::string method, path;
        std::istringstream(request) >> method >> path;
        const std::string answer = _answer(path);
        send(client, answer.data(), answer.size(), MSG_NOSIGNAL);
    }

    std::function<std::string(const std::string&)> _answer;
    int _socket;
    std::thread _thread;
};
