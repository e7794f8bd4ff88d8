/*
 * Tests the toy box, the picture sheets made from it and the hospital's room plans. The first two
 * tests write a small toy description to a temporary folder and load it; the last one loads the
 * real content folder, so it also fails when a plan and the toys there no longer fit together.
 */
#include "tests/content_folder.h"
#include "tests/temporary_folder.h"
#include "toys/sheet.h"
#include "toys/toy_box.h"

#include "engine/assets/content.h"
#include "engine/render/packed_picture.h"
#include "game/hospital/look/room_plan.h"

#include <gtest/gtest.h>

#include <fstream>

namespace {

tools::ToyBox boxOf(const std::string& text) {
    const TemporaryFolder folder;
    // The stream is a temporary, closed at the end of this statement, so the text is on disk
    // before the box reads the folder.
    std::ofstream(folder.path() / "1.txt") << text;
    return tools::ToyBox(folder.path());
}

TEST(Toys, FaultsNameTheirLine) {
    const std::pair<const char*, const char*> faults[] = {
        {"loop still 1 open\ntoy a\n  bal #fff at 0 0 0", "1.txt:3: toys don't know \"bal\""},
        {"loop still 1 open\ntoy a\n  ball #fff at 0 0", "1.txt:3: three numbers are missing"},
        {"toy a like b", "1.txt:1: there is no \"b\" above"},
        {"loop still 1 open\ntoy a\n  ball fur at 0 0 0", "a has no colour fur in still"},
    };
    for (const auto& [text, message] : faults) {
        try {
            boxOf(text);
            ADD_FAILURE() << text;
        } catch (const std::runtime_error& error) {
            // It is enough that the message contains the expected text. The last case expects toy,
            // colour and loop, but no line number.
            EXPECT_NE(std::string(error.what()).find(message), std::string::npos) << error.what();
        }
    }
}

TEST(Toys, SheetsHoldEveryFrameAndTellWhereTheToyStands) {
    const auto box =
        boxOf("loop turn 8 open\n  body turnz 0 9 1\ntoy ball\n  loops turn\n  ball #ff0000 at 0 .2 0 size .2 .2 .2");
    const tools::Sheet sheet = makeSheet(box.toys().at("ball"), box.loop("turn"));
    EXPECT_EQ(sheet.frames, 8);
    const auto bytes = std::as_bytes(std::span(sheet.file));
    const auto picture = engine::PackedPicture::read(bytes);
    // Six frames stand in a row, so eight frames need two rows, the second with two of them.
    EXPECT_EQ(picture.width, sheet.frame.x * 6);
    EXPECT_EQ(picture.height, sheet.frame.y * 2);
    // The ball is 80 pixels high, and touches the floor at its foot.
    EXPECT_NEAR(sheet.foot.y, 80, 12);
    EXPECT_NEAR(sheet.foot.x, sheet.frame.x / 2, 20);
    // Half a file must be refused and not read as a smaller picture.
    EXPECT_THROW(engine::PackedPicture::read(bytes.first(bytes.size() / 2)), std::runtime_error);
}

TEST(Toys, RoomsAreFurnishedWithWhatThereIs) {
    const engine::Content content({contentFolder()});
    const tools::ToyBox box(contentFolder() / "toys");
    for (const char* room : {"RECEPTION", "EXAMINATION_ROOM", "OPERATING_ROOM", "WARD", "PHARMACY", "BREAK_ROOM",
                             "EMERGENCY_ROOM", "RESEARCH_DEPT", "AMBULANCE_DEPT", "CLEAN_ROOM", "ICU", "MRI",
                             "ON_CONSTRUCTION", "ON_WIDE_CONSTRUCTION", "EXPANSION_FLOOR"}) {
        const game::RoomPlan& plan = game::RoomPlan::find(room);
        for (const auto& thing : plan.things) EXPECT_TRUE(box.toys().contains(thing.toy)) << room << ": " << thing.toy;
        for (const auto* spots : {&plan.staff, &plan.patients, &plan.pets, &plan.builders})
            for (const auto& spot : *spots) {
                ASSERT_FALSE(spot.toys.empty()) << room;
                for (const std::string& toy : spot.toys) {
                    // This must end the test at once: at() below has no loops to give for a
                    // missing toy.
                    ASSERT_TRUE(box.toys().contains(toy)) << room << ": " << toy;
                    const auto& loops = box.toys().at(toy).loops;
                    EXPECT_NE(std::ranges::find(loops, spot.loop), loops.end()) << room << ": " << toy << spot.loop;
                }
            }
    }
}

}  // namespace
