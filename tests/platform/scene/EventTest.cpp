#include <gtest/gtest.h>

#include "platform/scene/Event.h"

using namespace platform;

namespace {

TEST(Event, ListenersComeAndGoWhileItIsRaised) {
    auto event = std::make_unique<Event<std::string&>>();
    std::string heard;
    std::vector<Connection> later;
    Connection second, third;

    Connection first = event->connect([&](std::string& to) {
        to += 'a';
        second.end();
        for (int i = 0; i < 100; ++i) later.push_back(event->connect([](std::string& to) { to += 'n'; }));
    });
    second = event->connect([](std::string& to) { to += 'b'; });
    third = event->connect([&](std::string& to) {
        to += 'c';
        third.end();
        to += 'c';  // it has left, but still stands on the stack
    });
    event->raise(heard);
    EXPECT_EQ(heard, "acc");

    heard.clear();
    first.end();
    event->raise(heard);
    EXPECT_EQ(heard, std::string(100, 'n'));

    // The event itself may go.
    heard.clear();
    first = event->connect([&](std::string& to) {
        event.reset();
        to += 'x';
    });
    Connection last = event->connect([](std::string& to) { to += 'y'; });
    later.clear();
    event->raise(heard);
    EXPECT_EQ(heard, "xy");
}

}  // namespace
