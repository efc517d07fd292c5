#include <gtest/gtest.h>

#include "platform/device/Device.h"
#include "platform/scene/World.h"
#include "platform/ui/Localization.h"
#include "tests/support/TemporaryFolder.h"

namespace {

using platform::Localization;

constexpr std::string_view shipped =
    "Key,English,Russian\n"
    "yes,Yes,Да\n"
    "no,No,Нет\n"
    "new,New,\n";

TEST(Localization, GivesTheBestTextItHas) {
    platform::World world;
    auto& texts = world.root().add<Localization>(shipped);
    EXPECT_EQ(texts.import("\xEF\xBB\xBFKey,English,Spanish,Russian,\r\n"
                           "yes,\"Yes, \"\"please\"\"\",Sí,\"Да,\nда\",\r\n"
                           ",a remark\r\n"
                           "offer,Offer"),
              "");
    struct Case {
        const char *language, *key, *text;
    };
    for (auto [language, key, text] : {
             Case{"Russian", "yes", "Да,\nда"},
             Case{"English", "yes", "Yes, \"please\""},
             Case{"Russian", "no", "Нет"},   // only the shipped table has it
             Case{"Russian", "new", "New"},  // not translated yet
             Case{"Spanish", "offer", "Offer"},
             Case{"Klingon", "no", "No"},
             Case{"Russian", "nothing", ""},
         }) {
        texts.setLanguage(language);
        EXPECT_EQ(texts.text(key), text) << language << " " << key;
    }
    EXPECT_EQ(texts.languages(), (std::vector<std::string>{"English", "Spanish", "Russian"}));
}

TEST(Localization, ImportsAllOrNothingAndTellsOfChanges) {
    platform::World world;
    auto& texts = world.root().add<Localization>(shipped);
    int changes = 0;
    platform::Connection connection = texts.changed.connect([&] { ++changes; });
    EXPECT_EQ(texts.import("Key,English\nyes,Sure"), "");
    for (auto [csv, error] : std::initializer_list<std::pair<const char*, const char*>>{
             {"", "line 1: the table names no language"},
             {"<html>down for repair</html>", "line 1: the table names no language"},
             {"Key,English\n", "the table holds no text"},
             {"Key,English\nyes,OK\n\nno,\"Never", "line 4: a quoted text has no end"},
             {"Key,English\nyes,OK, fine", "line 2: yes has more texts than there are languages"},
         })
        EXPECT_EQ(texts.import(csv), error);
    EXPECT_EQ(texts.text("yes"), "Sure");
    texts.setLanguage("English");
    EXPECT_EQ(changes, 1);
    texts.setLanguage("Russian");
    EXPECT_EQ(changes, 2);
}

// New texts may come while the game runs.
TEST(Localization, SpeaksTheDevicesLanguageAsSoonAsItHasTextsInIt) {
    TemporaryFolder folder;
    platform::World world;
    const std::string own(platform::nameOf(world.root().add<platform::Device>(folder).facts().language));
    auto& texts = world.root().add<Localization>("Key,Latin\nyes,Ita");
    EXPECT_EQ(texts.language(), "Latin");
    texts.import("Key,Latin," + own + "\nyes,Ita,Yes");
    EXPECT_EQ(texts.language(), own);
    texts.setLanguage("Latin");
    texts.import("Key,Latin," + own + "\nyes,Ita,Yes");
    EXPECT_EQ(texts.language(), "Latin") << "the player's choice outlives new texts";
}

TEST(Localization, RemembersTheLanguage) {
    TemporaryFolder folder;
    for (const char* before : {"English", "Spanish"}) {
        platform::World world;
        world.root().add<platform::Device>(folder).preferences.get("nothing");
        auto& texts = world.root().add<Localization>(shipped);
        if (before == std::string("Spanish")) {
            EXPECT_EQ(texts.language(), "Spanish");
        }
        texts.setLanguage("Spanish");
    }
}

}  // namespace
