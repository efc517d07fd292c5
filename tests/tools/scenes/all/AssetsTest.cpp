#include <gmock/gmock.h>

#include "platform/program/Check.h"
#include "platform/program/Program.h"
#include "tools/scenes/all/Components.h"

TEST(Assets, DocumentsAndPicturesAreSound) {
    auto program = platform::Program::headless({"--frames", "1"});
    tools::registerAllComponents(program->scenes());
    EXPECT_THAT(platform::findFaults(program->scenes()), testing::IsEmpty());
}
