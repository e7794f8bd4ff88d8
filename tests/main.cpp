#include "engine/base/log.h"
#include "game/missions/mission_manager.h"
#include "game/ui/tutorials/tutorial_manager.h"

#include <gmock/gmock.h>

#include <csignal>
#include <cstdio>

#if __has_feature(address_sanitizer)
#include <sanitizer/common_interface_defs.h>
#endif

using namespace engine;

namespace {

void printLog() {
    for (const log::Line& line : log::recent()) std::fprintf(stderr, "  log: %s\n", line.text.c_str());
    log::clear();
}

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
    // Those of missions and tutorials switch them on.
    game::MissionManager::isStoryOn = false;
    game::TutorialManager::EnableDisplayTutorial = false;
    testing::UnitTest::GetInstance()->listeners().Append(new LogOfFailures);
    // A test that ends the program has failed too.
    std::signal(SIGABRT, [](int) { printLog(); });
#if __has_feature(address_sanitizer)
    __sanitizer_set_death_callback(printLog);
#endif
    return RUN_ALL_TESTS();
}
