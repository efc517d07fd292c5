#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <thread>

#include "framework/core/BetterList.h"
#include "framework/core/BiDictionary.h"
#include "framework/core/SynchronizedQueue.h"

using testing::ElementsAre;

namespace {

template <class T>
std::vector<T> items(framework::BetterList<T>& list) {
    std::vector<T> items;
    for (const T& item : list) items.push_back(item);
    return items;
}

TEST(BetterList, GrowsInLargeStepsAndKeepsItsStorage) {
    framework::BetterList<int> list;
    for (int i = 0; i < 33; ++i) list.add(i);
    EXPECT_EQ(list.buffer.size(), 64u);
    list.clear();
    list.add(1);
    EXPECT_EQ(list.buffer.size(), 64u);
    EXPECT_EQ(list.toArray().size(), 1u);
    list.add(2);
    EXPECT_EQ(list.buffer.size(), 32u);
}

TEST(BetterList, PutsInAndTakesOutAnywhere) {
    framework::BetterList<int> list;
    for (int item : {5, 3, 5}) list.add(item);
    list.insert(1, 1);
    list.insert(-1, 2);
    list.insert(list.size + 5, 4);
    EXPECT_THAT(items(list), ElementsAre(5, 1, 3, 5, 2, 4));
    EXPECT_TRUE(list.remove(5));
    EXPECT_FALSE(list.remove(9));
    EXPECT_EQ(list.removeAt(list.size), 0);
    EXPECT_EQ(list.pop(), 4);
    EXPECT_THAT(items(list), ElementsAre(1, 3, 5, 2));
    list.sort([](int a, int b) { return a % 2 - b % 2; });
    EXPECT_THAT(items(list), ElementsAre(2, 1, 3, 5));
}

TEST(BetterList, MayGrowWhileItIsWalked) {
    framework::BetterList<int> list;
    list.add(40);
    for (int item : list)
        if (item > 0) list.add(item - 1);
    EXPECT_EQ(list.size, 41);
}

TEST(BiDictionary, NamesTheSideThatIsTaken) {
    framework::BiDictionary<int, int> pairs;
    pairs.add(1, 2);
    auto refusal = [&](int first, int second) -> std::string {
        try {
            pairs.add(first, second);
        } catch (const std::invalid_argument& error) {
            return error.what();
        }
        return "";
    };
    EXPECT_EQ(refusal(1, 3), "Duplicate first 1");
    EXPECT_EQ(refusal(4, 2), "Duplicate second 2");
    EXPECT_FALSE(pairs.tryAdd(4, 2));
    EXPECT_EQ(pairs.count(), 1);
    pairs.removeByFirst(1);
    EXPECT_EQ(pairs.tryGetBySecond(2), std::nullopt);
    EXPECT_THROW(pairs.getByFirst(1), std::invalid_argument);
}

TEST(SynchronizedQueue, LosesNothingBetweenThreads) {
    constexpr int count = 100'000;
    framework::SynchronizedQueue<std::pair<int, int>> queue;
    std::vector<std::jthread> writers;
    for (int writer : {0, 1})
        writers.emplace_back([&queue, writer] {
            for (int i = 0; i < count; ++i) queue.enqueue({writer, i});
        });
    int next[2] = {};
    while (next[0] + next[1] < 2 * count)
        if (auto item = queue.tryDequeue()) {
            ASSERT_EQ(item->second, next[item->first]++);
        }
    EXPECT_EQ(queue.tryDequeue(), std::nullopt);
}

}  // namespace
