/*
 * Fetches from files, from small local servers and from addresses that can't work, and calls
 * update until each request is done. A request must end with either its content or an error text,
 * and keep the HTTP status where a server sent one.
 */
#include "engine/net/http.h"

#include "engine/storage/files.h"
#include "tests/engine/net/one_answer_server.h"
#include "tests/temporary_folder.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

TEST(Http, EachRequestEndsWithItsContentOrAReason) {
    const TemporaryFolder folder;
    // The space and the # have to be escaped in the URL, where # would otherwise begin a fragment.
    writeFile(folder / "a b#.txt", "hello");
    const OneAnswerServer good("HTTP/1.0 200 OK\r\nContent-Length: 5\r\n\r\nhello");
    // Promises 50 bytes and sends five: an error in spite of status 200.
    const OneAnswerServer cutOff("HTTP/1.0 200 OK\r\nContent-Length: 50\r\n\r\nhello");
    const OneAnswerServer refusing("HTTP/1.0 404 Not Found\r\nContent-Length: 5\r\n\r\nhello");
    // Names no length, so the excess over 500 bytes shows only as the data arrives.
    const OneAnswerServer lavish("HTTP/1.0 200 OK\r\n\r\n" + std::string(1000, 'x'));
    const OneAnswerServer misleading("HTTP/1.0 302 Found\r\nLocation: file:///etc/hostname\r\n\r\n");
    struct Case {
        std::string url;
        bool isGood;
        long status;
    };
    const Case cases[] = {
        {fileUrl(folder / "a b#.txt"), true, 0},
        {fileUrl(folder / "none"), false, 0},
        {good.url(), true, 200},
        {cutOff.url(), false, 200},
        {refusing.url(), false, 404},
        {lavish.url(), false, 200},
        {misleading.url(), false, 302},
        {"http://example.org/", false, 0},
        {"ftp://127.0.0.1/file", false, 0},
        {"no address", false, 0},
    };
    constexpr std::size_t mostBytes = 500;
    Http http;
    const auto end = [&](const HttpRequest& request) {
        // Even a hopeless request is not done when fetch returns; it ends during update.
        EXPECT_FALSE(request.isDone());
        while (!request.isDone()) http.update();
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.url);
        const auto request = http.fetch(each.url, mostBytes);
        end(*request);
        EXPECT_EQ(request->error().empty(), each.isGood) << request->error();
        EXPECT_EQ(request->status(), each.status);
        if (each.isGood) EXPECT_EQ(request->body(), "hello");
    }

    http.fetch(good.url(), mostBytes);  // nobody waits for it
    http.update();
    // The server still runs, so the error must come from this setting.
    http.reachability = NetworkReachability::NotReachable;
    const auto offline = http.fetch(good.url(), mostBytes);
    end(*offline);
    EXPECT_FALSE(offline->error().empty());
}

}  // namespace
