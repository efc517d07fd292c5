#include <gtest/gtest.h>
#include <memory>
#include <string>

#include "framework/core/Signal.h"

using framework::Signal;

namespace {

std::string heard;  // who was called, in order

struct Ear : platform::Tracked {
    explicit Ear(char name) : name(name) {}
    void hear(int) {
        heard += name;
        if (auto now = then) now();  // which may be his end
    }
    char name;
    std::function<void()> then;
};

struct SignalTest : testing::Test {
    std::string dispatch() {
        heard.clear();
        signal.dispatch(7);
        return heard;
    }

    Signal<int> signal;
    Ear a{'a'}, b{'b'}, c{'c'};
};

TEST_F(SignalTest, CallsEachListenerOnceInTheOrderOfComing) {
    signal.addOnce<&Ear::hear>(&b);
    signal.addListener<&Ear::hear>(&b);
    signal.addListener<&Ear::hear>(&a);
    signal.addListener<&Ear::hear>(&b);
    EXPECT_EQ(dispatch(), "bab");
    signal.addOnce<&Ear::hear>(&c);
    signal.removeListener<&Ear::hear>(&c);  // he is called once, so he stays
    signal.removeListener<&Ear::hear>(&b);
    EXPECT_EQ(dispatch(), "ac");
    EXPECT_EQ(dispatch(), "a");
}

TEST_F(SignalTest, ChangesDuringADispatchCountFromTheNextOne) {
    signal.addListener<&Ear::hear>(&a);
    signal.addListener<&Ear::hear>(&b);
    a.then = [&] {
        signal.removeListener<&Ear::hear>(&b);
        signal.addListener<&Ear::hear>(&c);
    };
    EXPECT_EQ(dispatch(), "ab");
    EXPECT_EQ(dispatch(), "ac");

    a.then = [&] { signal.addOnce<&Ear::hear>(&b); };  // in time for those who are called once
    b.then = [&] { signal.addOnce<&Ear::hear>(&b); };  // too late
    EXPECT_EQ(dispatch(), "acb");

    a.then = [&] { signal.removeAllListeners(); };
    signal.addOnce<&Ear::hear>(&b);
    EXPECT_EQ(dispatch(), "ac");
    EXPECT_EQ(dispatch(), "");
}

TEST_F(SignalTest, WhoIsCalledOnceMayDispatchTheSignalAgain) {
    signal.addListener<&Ear::hear>(&a);
    signal.addOnce<&Ear::hear>(&b);
    b.then = [&] { signal.dispatch(8); };
    EXPECT_EQ(dispatch(), "aba");
}

TEST_F(SignalTest, NeverCallsAListenerThatIsGone) {
    auto late = std::make_unique<Ear>('l');
    platform::Connection connection;
    signal.addListener<&Ear::hear>(&a);
    signal.addListener<&Ear::hear>(late.get());
    signal.addListener<&Ear::hear>(&b);
    connection = signal.connect([](int number) { heard += std::to_string(number); });
    EXPECT_EQ(dispatch(), "alb7");
    a.then = [&] {
        late.reset();
        connection.end();
    };
    EXPECT_EQ(dispatch(), "ab");
}

TEST_F(SignalTest, WhoEndsWhileHeIsCalledIsGoneAtOnce) {
    auto brief = std::make_unique<Ear>('x');
    signal.addListener<&Ear::hear>(brief.get());
    brief->then = [&] {
        brief.reset();
        signal.dispatch(7);
    };
    platform::Connection connection = signal.connect([&](int) {
        heard += 'y';
        connection.end();
        signal.dispatch(7);
    });
    EXPECT_EQ(dispatch(), "xy");
}

TEST_F(SignalTest, MayBeDestroyedByItsOwnListener) {
    auto brief = std::make_unique<Signal<>>();
    std::vector<platform::Connection> connections;
    for (int i = 0; i < 2; ++i)
        connections.push_back(brief->connect([&] {
            heard += 'x';
            brief.reset();
        }));
    heard.clear();
    brief->dispatch();
    EXPECT_EQ(heard, "x");
}

TEST_F(SignalTest, TellsTheUntypedAfterTheOthers) {
    signal.addListener<&Ear::hear>(&a);
    framework::BaseSignal& base = signal;
    auto connection = base.connect([&](framework::BaseSignal& from, framework::Arguments arguments) {
        EXPECT_EQ(&from, &signal);
        EXPECT_THROW(arguments[0].as<bool>(), std::bad_cast);
        heard += std::to_string(arguments[0].as<int>());
    });
    EXPECT_EQ(dispatch(), "a7");
    heard.clear();
    base.dispatch({std::array{framework::Argument(8)}});
    EXPECT_EQ(heard, "8");
}

}  // namespace
