#include "engine/base/log.h"
#include "game/data/data_manager.h"
#include "tests/engine/scene/world_fixture.h"

using namespace game;

namespace {

using TablesTest = WorldTest;

/// Every mistake in a table is an error line that names table, row and column.
TEST_F(TablesTest, EveryTableIsReadWithoutErrors) {
    auto& data = root.add<DataManager>();
    log::clear();
    data.Init();
    for (int i = 0; i < 10 && !data.IsDataReady(); ++i) frame();
    ASSERT_TRUE(data.IsDataReady());
    for (const log::Line& line : log::recent()) EXPECT_NE(line.level, log::Level::Error) << line.text;
}

}  // namespace
