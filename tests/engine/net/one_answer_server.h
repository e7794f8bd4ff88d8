#pragma once

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <mutex>
#include <string>
#include <thread>
#include <utility>

/// A server on this machine that gives everybody the same answer.
class OneAnswerServer {
public:
    explicit OneAnswerServer(std::string answer) : answer_(std::move(answer)) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        bind(socket_, reinterpret_cast<sockaddr*>(&address), sizeof address);
        listen(socket_, 1);
        socklen_t size = sizeof address;
        getsockname(socket_, reinterpret_cast<sockaddr*>(&address), &size);
        port_ = ntohs(address.sin_port);
        thread_ = std::thread([this] { serve(); });
    }
    ~OneAnswerServer() {
        shutdown(socket_, SHUT_RDWR);
        thread_.join();
        close(socket_);
    }
    /// From now on.
    void setAnswer(std::string answer) {
        const std::lock_guard lock(mutex_);
        answer_ = std::move(answer);
    }
    std::string address() const { return "http://127.0.0.1:" + std::to_string(port_); }
    std::string url() const { return address() + "/file"; }
    /// As it came, with its headers.
    std::string lastRequest() {
        const std::lock_guard lock(mutex_);
        return lastRequest_;
    }

private:
    std::string answerTo(std::string request) {
        const std::lock_guard lock(mutex_);
        lastRequest_ = std::move(request);
        return answer_;
    }
    void serve() {
        for (int client; (client = accept(socket_, nullptr, nullptr)) >= 0; close(client)) {
            char request[4096];
            const auto length = recv(client, request, sizeof request, 0);
            if (length <= 0) continue;
            const std::string whole = answerTo({request, static_cast<std::size_t>(length)});
            send(client, whole.data(), whole.size(), MSG_NOSIGNAL);
        }
    }

    std::mutex mutex_;
    std::string answer_, lastRequest_;
    int socket_ = socket(AF_INET, SOCK_STREAM, 0);
    int port_ = 0;
    std::thread thread_;
};
