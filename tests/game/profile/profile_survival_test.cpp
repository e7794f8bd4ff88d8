/*
 * Kills a real game process at varying moments while it saves, and checks that the store still
 * holds a whole profile no older than the last one seen. The game runs as a child that reads
 * commands from a file and reports through a pipe. The test uses each reported line as a sign to
 * look into the store, counts new time stamps, and then sends SIGKILL. All rounds share one
 * folder, so each starts from what the last kill left.
 */
#include "engine/storage/key_value_store.h"
#include "game/backend/sdk/privacy_policy_helper.h"
#include "game/profile/local_profile_data.h"
#include "tests/temporary_folder.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <gtest/gtest.h>

#include <csignal>
#include <cstdio>
#include <fstream>
#include <random>

using namespace game;

namespace {

/// The whole game in a process of its own, whose player keeps leaving it for the home screen. Each time it saves.
class RestlessGame {
public:
    explicit RestlessGame(const TemporaryFolder& folder) {
        const std::string commands = folder / "commands";
        std::ofstream file(commands);
        file << "frames 30\n";
        // After the frames for starting up, frames and saves alternate, and then saves follow
        // without a pause. There are enough of them that the game should not run out of commands
        // before it is killed.
        for (int i = 0; i < 300; ++i) file << "frames 1\nhome\n";
        for (int i = 0; i < 100'000; ++i) file << "home\n";
        file.close();

        int output[2];
        // Closes both ends in the child when the program starts; the copy made for its standard
        // output stays open.
        if (pipe2(output, O_CLOEXEC) != 0) throw std::runtime_error("no pipe");
        output_ = fdopen(output[0], "r");
        posix_spawn_file_actions_t actions;
        posix_spawn_file_actions_init(&actions);
        posix_spawn_file_actions_addopen(&actions, STDIN_FILENO, commands.c_str(), O_RDONLY, 0);
        posix_spawn_file_actions_adddup2(&actions, output[1], STDOUT_FILENO);
        std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "whiskerfield_driver";
        std::string option = "--data", data = folder.path();
        char* const arguments[] = {program.data(), option.data(), data.data(), nullptr};
        posix_spawn(&process_, program.c_str(), &actions, nullptr, arguments, environ);
        posix_spawn_file_actions_destroy(&actions);
        // With this end still open here, reading would never report the end of the output after
        // the game has gone.
        close(output[1]);
    }
    RestlessGame(const RestlessGame&) = delete;
    RestlessGame& operator=(const RestlessGame&) = delete;
    ~RestlessGame() {
        kill();
        std::fclose(output_);
    }

    /// Waits until it has done one thing more; false when it has ended.
    bool goesOn() {
        char line[100];
        return std::fgets(line, sizeof line, output_) != nullptr;
    }
    /// Whether it was alive until now.
    bool kill() {
        // A process number of 0 would send the signal to the whole group, this test included.
        if (process_ <= 0) return false;
        ::kill(process_, SIGKILL);
        int status = 0;
        // Clearing the number keeps the destructor from signalling a process that has already been
        // waited for.
        waitpid(std::exchange(process_, 0), &status, 0);
        // False when the game had exited by itself before the signal came.
        return WIFSIGNALED(status);
    }

private:
    pid_t process_ = 0;
    std::FILE* output_ = nullptr;
};

std::string savedIn(const TemporaryFolder& folder) { return KeyValueStore(folder.path()).text("localSave"); }

std::int64_t timeOf(const std::string& save) {
    constexpr std::string_view name = "\"SaveTimeStampTicks\":";
    return std::stoll(save.substr(save.find(name) + name.size()));
}

TEST(ProfileSurvival, AGameKilledWhileItSavesFindsItsWholeProfileAgain) {
    // So many missions make the save long and give the kill more time to fall into a write.
    constexpr int missions = 2000;
    LocalProfileData profile;
    profile.PlayerID = 0;
    profile.PlayerHash = "0";
    profile.PlayerName = "\"{Zoë}\" 🐈";
    for (int i = 0; i < missions; ++i)
        profile.MissionStates.add("mission_" + std::to_string(i), std::make_shared<ProfileMissionData>());
    const TemporaryFolder folder;
    // The store is a temporary, closed again before the game opens the same folder.
    KeyValueStore(folder.path()).setText("localSave", profile.toJson());
    KeyValueStore(folder.path()).setInteger(PrivacyPolicyHelper::acceptedKey, 1);

    // The fixed seed gives the same numbers of saves, 1 to 8 a round, on every run.
    std::mt19937 random(7);
    for (int round = 0; round < 6; ++round) {
        RestlessGame game(folder);
        std::int64_t newest = timeOf(savedIn(folder));
        for (auto saves = 1 + random() % 8; saves > 0 && game.goesOn();) {
            const std::int64_t time = timeOf(savedIn(folder));
            // Not every line of output brings a new save, so only a changed stamp counts.
            if (std::exchange(newest, time) != time) --saves;
        }
        ASSERT_TRUE(game.kill());

        const std::string save = savedIn(folder);
        // The game may have finished another save after the last look, but must not have lost one
        // that was already seen.
        EXPECT_GE(timeOf(save), newest);
        const auto found = LocalProfileData::parse(save);
        EXPECT_EQ(found->PlayerName, profile.PlayerName);
        // The game may add missions of its own.
        EXPECT_GE(found->MissionStates.size(), missions);
    }
}

}  // namespace
