/*
 * Listens on the loopback address and serves one client after another on a thread of its own: it
 * accepts, receives once, sends the answer and closes. The mutex guards the answer and the last
 * request, which that thread shares with the test's.
 */
#pragma once

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <functional>
#include <mutex>
#include <string>
#include <thread>
#include <utility>

/// A server on this machine that gives everybody the same answer, or what a function answers to each request.
class OneAnswerServer {
public:
    using Answer = std::function<std::string(const std::string& request)>;

    explicit OneAnswerServer(std::string answer) : OneAnswerServer([answer](const std::string&) { return answer; }) {}
    explicit OneAnswerServer(Answer answer) : answer_(std::move(answer)) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        // The port stays 0, so the system picks a free one, which getsockname then reports.
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        bind(socket_, reinterpret_cast<sockaddr*>(&address), sizeof address);
        listen(socket_, 1);
        socklen_t size = sizeof address;
        getsockname(socket_, reinterpret_cast<sockaddr*>(&address), &size);
        port_ = ntohs(address.sin_port);
        thread_ = std::thread([this] { serve(); });
    }
    ~OneAnswerServer() {
        // Wakes the thread out of accept with an error, which ends its loop. The socket is closed
        // after the join, so that the thread never uses a descriptor that has been given away
        // again.
        shutdown(socket_, SHUT_RDWR);
        thread_.join();
        close(socket_);
    }
    /// From now on.
    void setAnswer(std::string answer) {
        const std::lock_guard lock(mutex_);
        answer_ = [answer](const std::string&) { return answer; };
    }
    std::string address() const { return "http://127.0.0.1:" + std::to_string(port_); }
    std::string url() const { return address() + "/file"; }
    /// As it came, with its headers.
    std::string lastRequest() {
        const std::lock_guard lock(mutex_);
        return lastRequest_;
    }

private:
    std::string answerTo(const std::string& request) {
        std::unique_lock lock(mutex_);
        lastRequest_ = request;
        const Answer answer = answer_;
        // Unlocked before the call, so an answer function may itself use setAnswer or lastRequest
        // without a deadlock.
        lock.unlock();
        return answer(request);
    }
    void serve() {
        for (int client; (client = accept(socket_, nullptr, nullptr)) >= 0; close(client)) {
            char request[4096];
            const auto length = recv(client, request, sizeof request, 0);
            if (length <= 0) continue;
            const std::string whole = answerTo({request, static_cast<std::size_t>(length)});
            // With this flag a client that has already hung up makes send fail, where SIGPIPE
            // would end the whole test program.
            send(client, whole.data(), whole.size(), MSG_NOSIGNAL);
        }
    }

    std::mutex mutex_;
    Answer answer_;
    std::string lastRequest_;
    int socket_ = socket(AF_INET, SOCK_STREAM, 0);
    int port_ = 0;
    std::thread thread_;
};
