/*
 * Tests small building blocks that the game shares: one answering instance per manager type,
 * routines on a common runner, a list with keys, a stack and the joined features. The manager
 * tests need a world, because destruction and waiting show their effect after frames have passed;
 * the others work on plain values. Instances and features are shared state, so the order of calls
 * within a test matters.
 */
#include "engine/base/log.h"
#include "game/core/coroutine_runner.h"
#include "game/core/feature.h"
#include "game/core/indexed_list.h"
#include "game/core/indexed_stack.h"
#include "tests/engine/scene/world_fixture.h"

#include <gmock/gmock.h>

using namespace game;
using testing::ElementsAre;

namespace {

struct TestManager : Singleton<TestManager> {
    int awakes = 0;
    void OnAwake() override { ++awakes; }
};

using ManagerTest = WorldTest;

TEST_F(ManagerTest, TheFirstManagerAnswersUntilOneOfItsTypeGoes) {
    EXPECT_FALSE(TestManager::Instance());
    auto& first = root.addChild("First").add<TestManager>();
    auto& second = root.addChild("Second").add<TestManager>();
    EXPECT_EQ(second.awakes, 1);
    EXPECT_EQ(TestManager::Instance().get(), &first);

    second.object().destroy();
    frame();
    EXPECT_EQ(TestManager::Instance().get(), &first);
    first.object().destroy();
    frame();
    EXPECT_FALSE(TestManager::Instance());
}

TEST_F(ManagerTest, RoutinesOnTheRunnerOutliveTheSceneAndRunInTurn) {
    root.addChild("Runner").add<CoroutineRunner>();
    std::vector<int> steps;
    CoroutineUtils::Start(CoroutineRunner::Do([&] { steps.push_back(0); }));
    EXPECT_THAT(steps, ElementsAre(0));

    std::vector<Routine> routines;
    // The delayed step comes first in the chain, so step 2 has to wait 0.25 s although it needs no
    // time itself. The scene changes during that wait.
    routines.push_back(CoroutineRunner::DelaySeconds([&] { steps.push_back(1); }, 0.25));
    routines.push_back(CoroutineRunner::Do([&] { steps.push_back(2); }));
    const RoutineHandle chain = CoroutineUtils::Start(CoroutineRunner::Chain(std::move(routines)));
    write("scenes/Next.json", R"({"objects": []})");
    world.loadScene("Next");
    for (int i = 0; i < 10; ++i) frame();
    EXPECT_THAT(steps, ElementsAre(0, 1, 2));
    EXPECT_FALSE(chain.isRunning());
}

TEST(IndexedListTest, KeysAndOrderAreKeptApart) {
    const auto item = [](int value) { return std::make_shared<int>(value); };
    const auto x = item(2), y = item(1), z = item(0);
    IndexedList<std::shared_ptr<int>> list;
    list.Set("a", x);
    // The second Set changes what the key gives but not the order: "a" now yields y, while
    // iteration still yields x.
    list.Set("a", y);
    EXPECT_EQ(list["a"], y);
    EXPECT_THAT(list, ElementsAre(x));
    EXPECT_THROW(list.Add("a", z), std::invalid_argument);
    EXPECT_THROW(list["b"], std::out_of_range);

    list = {};
    list.Add("b", x);
    list.Add("a", x);
    list.Add("", y);
    list.Sort([](const auto& one, const auto& other) { return *one < *other; });
    EXPECT_THAT(list, ElementsAre(y, x, x));
    // Both "b" and "a" hold x. The key that was added first comes back, and one x stays.
    EXPECT_EQ(list.Remove(x), "b");
    EXPECT_EQ(list.Remove(y), std::nullopt);
    EXPECT_THAT(list, ElementsAre(y, x));
}

TEST(IndexedStackTest, PopTakesTheTopAndRemoveTheLowest) {
    const auto one = std::make_shared<int>(1), other = std::make_shared<int>(2);
    IndexedStack<std::shared_ptr<int>> stack;
    EXPECT_EQ(stack.Pop(), nullptr);
    for (const auto& item : {one, other, one, other}) stack.Push(item);
    // From the bottom the stack is one, other, one, other. Remove takes the lowest one and Pop the
    // topmost other, which leaves other, one.
    EXPECT_TRUE(stack.Remove(one));
    EXPECT_EQ(stack.Pop(), other);
    EXPECT_THAT(stack, ElementsAre(other, one));
}

TEST(FeaturesTest, OneThatThrowsIsNamedAndStopsNoOther) {
    int level = 0;
    Features::joinAll({{.name = "broken", .levelIsReached = [](int) { throw std::runtime_error("no such level"); }},
                       {.name = "whole", .levelIsReached = [&](int reached) { level = reached; }}});
    // The throwing feature comes first, so level becomes 7 only if the call goes on to the next
    // one.
    Features::tell(&Feature::levelIsReached, 7);
    Features::joinAll({});
    EXPECT_EQ(level, 7);
    EXPECT_TRUE(log::contains("broken: no such level"));
}

}  // namespace
