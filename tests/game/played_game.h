#pragma once

#include "platform/publisher/publisher.h"
#include "tests/game/books.h"
#include "tests/game/launched_game.h"

/// For tests that launch the game several times: it stands in the hospital, and ends as a kill ends it.
class PlayedGame : public LaunchedGame {
public:
    explicit PlayedGame(const std::filesystem::path& data) : LaunchedGame(data) {
        wayToHospitalAsVeteran();
        settle();
    }
    void TestBody() override {}

    void play(int frames) {
        for (int i = 0; i < frames; ++i) uiFrame(0.1);
    }
    /// Until the publisher has answered.
    void settle() { play(20); }
};
