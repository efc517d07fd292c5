// The main function of every test program.
#include <gmock/gmock.h>

#include "platform/scene/Log.h"

namespace {

// The game catches an exception in a callback, logs it and goes on. In a test that must not pass for success.
class ExceptionCheck : public testing::EmptyTestEventListener {
    void OnTestEnd(const testing::TestInfo& test) override {
        const platform::ExceptionCount count = platform::resetExceptionCount();
        if (count.unexpected > 0)
            ADD_FAILURE_AT(test.file(), test.line())
                << count.unexpected
                << " exception(s) reached the log without platform::expectExceptions(). The first: " << count.first;
        if (count.awaited > 0)
            ADD_FAILURE_AT(test.file(), test.line()) << count.awaited << " expected exception(s) never came";
    }
};

}  // namespace

int main(int argc, char** argv) {
    testing::InitGoogleMock(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new ExceptionCheck);
    return RUN_ALL_TESTS();
}
