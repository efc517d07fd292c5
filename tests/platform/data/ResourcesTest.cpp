/*
 * Tests the lookup of packaged files by path without ending, and writeFile, which has to leave the
 * old content alone when it fails. Each test works in a temporary folder of its own.
 */
#include <gtest/gtest.h>

#include "platform/data/Resources.h"
#include "tests/support/TemporaryFolder.h"

namespace {

using platform::Resources;
using platform::writeFile;
namespace fs = std::filesystem;

class ResourcesTest : public testing::Test {
protected:
    TemporaryFolder folder;
};

TEST_F(ResourcesTest, AreFoundByPathsWithoutAnEnding) {
    // Made before the files exist, so they can't be known from a listing taken in the constructor.
    const Resources resources(folder / "data");
    ASSERT_TRUE(writeFile(folder / "data/both.json", "document"));
    ASSERT_TRUE(writeFile(folder / "data/both.txt", "written by a tool"));
    ASSERT_TRUE(writeFile(folder / "data/lv1/seeds/1.txt", "seed"));
    ASSERT_TRUE(writeFile(folder / "outside.txt", "not packaged"));
    // With both endings present, the .json file goes before the .txt.
    EXPECT_EQ(resources.text("both"), "document");
    EXPECT_EQ(resources.text("lv1/seeds/1"), "seed");
    // A folder, a path with its ending, an empty path and three ways out of the data folder.
    // outside.txt does exist, so only the path can be the reason for the refusal.
    for (const std::string& path :
         {std::string("lv1"), std::string("both.json"), std::string(""), std::string("../outside"),
          std::string("lv1/../../outside"), (folder / "outside").string()}) {
        EXPECT_FALSE(resources.has(path)) << path;
        EXPECT_EQ(resources.text(path), std::nullopt) << path;
    }
}

TEST_F(ResourcesTest, AFileThatCannotBeWrittenStaysAsItWas) {
    ASSERT_TRUE(writeFile(folder / "save", "the first day"));
    ASSERT_TRUE(writeFile(folder / "save", "the second"));
    fs::create_directory(folder / "save.new");  // in the way of the new file
    EXPECT_FALSE(writeFile(folder / "save", "the third"));
    EXPECT_EQ(platform::readFile(folder / "save"), "the second");
    // A file can't serve as a folder, and below, a folder can't be read as a file.
    EXPECT_FALSE(writeFile(folder / "save/below a file", ""));
    EXPECT_EQ(platform::readFile(folder), std::nullopt);
}

}  // namespace
