/*
 * Checks which surgery message stands on the screen, and for how long. The fixture fills the
 * message table with three rows and makes the box from its template; a test then queues, shows,
 * pauses or withdraws messages, lets time pass with play, and compares shown with the expected
 * text. What a call changes only with time needs a play before it can be seen.
 */
#include "engine/text/localisation.h"
#include "engine/ui/canvas.h"
#include "engine/ui/text.h"
#include "game/data/data_manager.h"
#include "game/data/rows/surgery_tuning_tables.h"
#include "game/profile/profile_manager.h"
#include "game/surgery/tools/surgery_message_system_logic.h"
#include "tests/engine/ui/ui_fixture.h"

#include <gmock/gmock.h>

using namespace game;

namespace {

/// The game's own message box, without portraits.
class SurgeryMessageTest : public UiTest {
protected:
    SurgeryMessageTest() {
        // An active time of 0 leaves a message up until something else ends it, as with Next after
        // ten seconds.
        for (const auto& [id, seconds] : {std::pair{"Long", 0.f}, {"Short", 3.f}, {"Next", 0.f}}) {
            SurgeryMessageCommonData row;
            row.Messageid = row.Messagedialogkey = id;
            row.Messageactivetime = seconds;
            data.SurgeryMessageCommonDataMap.set(id, std::make_shared<SurgeryMessageCommonData>(row));
        }
    }
    void play(double seconds) {
        for (double time = 0; time < seconds; time += 0.05) uiFrame(0.05);
    }
    std::string shown() const {
        if (!box.component<Canvas>()->isEnabled()) return "";
        return box.componentBelow<Text>()->text();
    }

    Localisation texts{folder()};
    DataManager& data = root.add<DataManager>();
    ProfileManager& profiles = root.add<ProfileManager>();
    SceneObject& box = world.instantiate("SurgeryMessage");
    SurgeryMessageSystemLogic& messages = *box.component<SurgeryMessageSystemLogic>();
};

TEST_F(SurgeryMessageTest, LetsThePlayerReadTheFirstOne) {
    // No row has the key lost, so it is passed over and doesn't block Long behind it.
    messages.QueueMessage("lost");
    messages.QueueMessage("Long");
    play(1);
    EXPECT_EQ(shown(), "Long");
    messages.QueueMessage("Next");
    play(0.3);
    EXPECT_EQ(shown(), "Long");
    play(1);
    EXPECT_EQ(shown(), "Next");
    play(10);
    EXPECT_EQ(shown(), "Next");
}

TEST_F(SurgeryMessageTest, GoesByItselfButNotDuringAPause) {
    messages.QueueMessage("Short");
    play(1);
    messages.PauseMessage();
    play(5);
    EXPECT_EQ(shown(), "Short");
    messages.ResumeMessage();
    // Of the 9 seconds since it was queued only 4 count, one before the pause and three after,
    // which is more than its 3.
    play(3);
    EXPECT_EQ(shown(), "");
}

TEST_F(SurgeryMessageTest, IsClosedInTheMiddleOfAnything) {
    messages.ShowMessage("Long");
    messages.ShowMessage("Short");
    EXPECT_EQ(shown(), "Short");
    messages.QueueMessage("Next");
    // The queue goes as well, or Next would come up within the 2 seconds.
    messages.ForceCloseMessage();
    play(2);
    EXPECT_EQ(shown(), "");
    messages.ShowMessage("Next");
    play(1);
    EXPECT_EQ(shown(), "Next");
}

TEST_F(SurgeryMessageTest, MakesRoomAtOnceForWhatFollowsOneThatIsTakenBack) {
    messages.QueueMessage("Long");
    play(0.5);
    messages.QueueMessage("Next");
    messages.TakeBackMessage("Long");
    play(0.6);
    EXPECT_EQ(shown(), "Next");
    messages.QueueMessage("Long");
    messages.TakeBackMessage("Long");
    play(2);
    EXPECT_EQ(shown(), "Next");
}

}  // namespace
