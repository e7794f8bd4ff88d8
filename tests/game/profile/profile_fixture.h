/*
 * Gives profile tests a world with the data, profile and time managers, and lets them write table
 * rows and move the clock by hand. Rows go through the game's own table steps, so a test sees them
 * indexed as the game would.
 */
#pragma once

#include "engine/base/date_time.h"
#include "game/core/connection/time_manager.h"
#include "game/data/data_manager.h"
#include "game/data/table_steps.h"
#include "game/profile/profile_manager.h"
#include "tests/engine/scene/world_fixture.h"

#include <algorithm>

/// An empty profile on a clock that stands still, with as many rows in the tables as a test writes.
class ProfileTest : public WorldTest {
protected:
    ProfileTest() { setTime(engine::DateTime::onDay(2024, 5, 1)); }

    // Looks among the local tables first and then among the remote ones. A name found in neither
    // fails the test.
    void fill(const std::string& table, const std::string& rows) {
        const auto fillFrom = [&](const auto& steps) {
            const auto step = std::ranges::find(steps, table, &game::TableStep::table);
            if (step == steps.end()) return false;
            step->index(data, game::Table(table, engine::Json::parse(rows)));
            return true;
        };
        EXPECT_TRUE(fillFrom(game::tableSteps()) || fillFrom(game::remoteTableSteps())) << table;
    }
    engine::DateTime now() const { return time_.CurrentTime(); }
    void setTime(engine::DateTime time) { time_.setTimeFromServer(time); }
    void pass(double seconds) { setTime(now() + engine::TimeSpan::fromSeconds(seconds)); }

    game::DataManager& data = root.add<game::DataManager>();
    game::ProfileManager& profiles = root.add<game::ProfileManager>();
    // Must be declared after profiles, from which it is initialized.
    game::LocalProfileData& profile = *profiles.LocalProfileData;

private:
    game::TimeManager& time_ = root.add<game::TimeManager>();
};
