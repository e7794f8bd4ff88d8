#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/render/drawing_power.h"
#include "engine/storage/damaged_files.h"
#include "game/services/analytics_recorder.h"
#include "platform/android_version.h"
#include "platform/app_store/app_store.h"
#include "platform/games_service.h"
#include "platform/outside.h"
#include "platform/publisher_server.h"
#include "platform/push_service.h"
#include "platform/social_network/social_network.h"
#include "tests/same_run.h"

#include <gmock/gmock.h>

#include <csignal>
#include <cstdio>
#include <functional>
#include <tuple>

#if __has_feature(address_sanitizer)
#include <sanitizer/common_interface_defs.h>
#endif

using namespace engine;

namespace {

void printLog() {
    for (const log::Line& line : log::recent()) std::fprintf(stderr, "  log: %s\n", line.text.c_str());
    log::clear();
}

/// Puts switches back to what they were when the program began.
template <class... Switches>
std::function<void()> restorerOf(Switches&... switches) {
    return [now = std::tie(switches...), first = std::tuple(switches...)]() mutable { now = first; };
}

/// Every test finds the same world outside, whichever ran before it: no test has to tidy that up.
class SameStart : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override {
        restoreSwitches_();
        replacedFiles().clear();
        device_clock::holdAt(firstMorning());
        Random::ofThisThread().seed(seedOfTests());
    }

    std::function<void()> restoreSwitches_ = [] {
        using namespace platform;
        return restorerOf(PublisherServer::mood, PublisherServer::numbersRequests, PublisherServer::seconds,
                          PublisherServer::configurationPatch, AppStore::mood, AppStore::seconds,
                          AppStore::isSwitchedOff, SocialNetwork::mood, SocialNetwork::seconds, SocialNetwork::player,
                          PushService::refuses, PushService::isForbidden, GamesService::isDeclined, Outside::folder,
                          androidApiLevel, DrawingPower::isWeakForced, game::AnalyticsRecorder::Recording);
    }();
};

/// Tests provoke errors on purpose: only the log of one that fails is worth reading.
class LogOfFailures : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override { log::clear(); }
    void OnTestEnd(const testing::TestInfo& test) override {
        if (test.result()->Failed()) printLog();
    }
};

}  // namespace

int main(int count, char** arguments) {
    testing::InitGoogleMock(&count, arguments);
    log::echo(false);
    testing::UnitTest::GetInstance()->listeners().Append(new SameStart);
    testing::UnitTest::GetInstance()->listeners().Append(new LogOfFailures);
    // A test that ends the program has failed too.
    std::signal(SIGABRT, [](int) { printLog(); });
#if __has_feature(address_sanitizer)
    __sanitizer_set_death_callback(printLog);
#endif
    return RUN_ALL_TESTS();
}
