#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/core/DataBuffer.h"
#include "platform/data/Resources.h"
#include "tests/support/TemporaryFolder.h"

namespace {

using app::DataBuffer;
using testing::ElementsAre;

class Buffer : public testing::Test {
protected:
    std::string file(const std::string& name) const {
        return platform::readFile(folder / "Data" / (name + ".json")).value_or("none");
    }
    void put(const std::string& name, const std::string& text) const {
        platform::writeFile(folder / "Data" / (name + ".json"), text);
    }
    static std::vector<std::string> drain(DataBuffer& buffer) {
        std::vector<std::string> codes;
        for (; !buffer.isEmpty(); buffer.removeOldest()) codes.push_back(buffer.oldest()->CommandCode);
        return codes;
    }

    TemporaryFolder folder;
};

TEST_F(Buffer, KeepsItsRecordsInOrderOverRestarts) {
    {
        DataBuffer buffer(folder, 60, 3);
        EXPECT_TRUE(buffer.isEmpty());
        EXPECT_EQ(file("bufferSettings"), "[0]");
        EXPECT_EQ(file("BufferData_0"), "[]");
        EXPECT_THROW(DataBuffer(folder, 60, 3), std::logic_error);
        for (int i : {1, 2, 3}) buffer.addDataElement({i, "gP" + std::to_string(i)});
        EXPECT_EQ(file("BufferData_1"), R"([{"TimeStamp":3,"CommandCode":"gP3"}])");
        EXPECT_EQ(buffer.getJson(), "1\n2\n3\n");
        buffer.removeOldest();
    }
    DataBuffer buffer(folder, 60, 3);
    buffer.addDataElement({4, "gP4"});
    EXPECT_THAT(drain(buffer), ElementsAre("gP2", "gP3", "gP4"));
    EXPECT_EQ(file("bufferSettings"), "[0]");
    EXPECT_EQ(file("BufferData_0"), "[]");
}

TEST_F(Buffer, RollsBeforeItAddsAndNeverReadsAStaleFile) {
    DataBuffer buffer(folder, 1, 3);
    for (int i : {1, 2, 3, 4}) {
        buffer.addDataElement({i, "fP1"});
        EXPECT_EQ(buffer.isBufferOverladen(), i >= 3);
    }
    EXPECT_EQ(file("BufferData_0"), "[]");
    EXPECT_EQ(file("BufferData_4"), R"([{"TimeStamp":4,"CommandCode":"fP1"}])");

    buffer.clear();
    buffer.addDataElement({9, "hP3"});
    EXPECT_EQ(file("BufferData_1"), R"([{"TimeStamp":9,"CommandCode":"hP3"}])");
    EXPECT_EQ(buffer.getJson(), "9\n");
}

TEST_F(Buffer, ADamagedFileCostsOnlyItsOwnRecords) {
    for (const char* damaged : {"", R"([{"TimeStamp":1,"Comm)", R"({"a":1})", "[1,2]"}) {
        put("bufferSettings", "[1]");
        put("BufferData_0", damaged);
        put("BufferData_1", R"([{"TimeStamp":2,"CommandCode":"gP2"}])");
        DataBuffer buffer(folder, 1000, 3);
        EXPECT_THAT(drain(buffer), ElementsAre("gP2")) << damaged;
    }
}

TEST_F(Buffer, ASenselessIndexMakesNoFiles) {
    for (const char* settings : {"[-4]", "[2147483647]", "[99999999999]", "[]", "x"}) {
        put("bufferSettings", settings);
        put("BufferData_0", R"([{"TimeStamp":2,"CommandCode":"gP2"}])");
        DataBuffer buffer(folder, 1000, 3);
        EXPECT_EQ(file("bufferSettings"), "[0]") << settings;
        EXPECT_EQ(file("BufferData_1"), "none") << settings;
        EXPECT_THAT(drain(buffer), ElementsAre("gP2")) << settings;
    }
}

TEST_F(Buffer, GoesOnInMemoryWhereNothingCanBeWritten) {
    platform::writeFile(folder / "Data", "a file in the folder's place");
    DataBuffer buffer(folder, 1, 3);
    buffer.addDataElement({1, "gP1"});
    EXPECT_THAT(drain(buffer), ElementsAre("gP1"));
}

}  // namespace
