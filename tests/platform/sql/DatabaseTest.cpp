#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <limits>

#include "platform/data/Json.h"
#include "platform/sql/Database.h"
#include "platform/sql/SqlConnection.h"
#include "tests/support/TemporaryFolder.h"

namespace {

using namespace platform;
using testing::ElementsAre;

enum class Mood { Calm, Cross };
BOOST_DESCRIBE_ENUM(Mood, Calm, Cross)
const Type& typeOf(const Mood*) { return enumeration<Mood>("Mood"); }

struct Cat {
    int id = 0;
    std::string name;
    bool isAsleep = false;
    std::int64_t born = 0;
    float weight = 0;
    Mood mood = Mood::Calm;
    std::optional<int> owner;
    std::vector<int> toys;
};
BOOST_DESCRIBE_STRUCT(Cat, (), (id, name, isAsleep, born, weight, mood, owner, toys))
const Type& typeOf(const Cat*) { return record<Cat>("Cat", {{"id", PrimaryKey}}); }

// The same table as an earlier version of the program had it.
struct Kitten {
    int id = 0;
    std::string name;
};
BOOST_DESCRIBE_STRUCT(Kitten, (), (id, name))
const Type& typeOf(const Kitten*) { return record<Kitten>("Cat", {{"id", PrimaryKey}}); }

struct Meal {
    int id = 0;
    std::string dish;
};
BOOST_DESCRIBE_STRUCT(Meal, (), (id, dish))
const Type& typeOf(const Meal*) { return record<Meal>("Meal", {{"id", PrimaryKey | AutoIncrement}}); }

struct Friendship {
    int from = 0;
    int to = 0;
};
BOOST_DESCRIBE_STRUCT(Friendship, (), (from, to))
const Type& typeOf(const Friendship*) {
    return record<Friendship>("Friendship", {{"from", PrimaryKey}, {"to", PrimaryKey}});
}

class Sql : public testing::Test {
protected:
    Sql() { open(); }

    void open() {
        database.emplace(file);
        database->createTable<Cat>();
        database->createTable<Meal>();
    }
    std::vector<int> cats(const Where<Cat>& where = {}) {
        std::vector<int> ids;
        for (const Cat& cat : database->select(where)) ids.push_back(cat.id);
        return ids;
    }
    std::string whyItFails(const std::filesystem::path& path) {
        try {
            Database tried(path);
            return "";
        } catch (const DamagedDatabase&) {
            return "damaged";
        } catch (const SqlError& error) {
            EXPECT_THAT(error.what(), testing::HasSubstr(path.string()));
            return "can't be opened";
        }
    }

    TemporaryFolder folder;
    std::filesystem::path file = folder / "cats.sqlite";
    std::optional<Database> database;
};

TEST_F(Sql, ARowComesBackAsItWasStored) {
    using namespace std::string_literals;
    Cat plain, odd{7,    "'); DROP TABLE Cat; --\0\xFF"s,
                   true, std::numeric_limits<std::int64_t>::min(),
                   4.1f, Mood::Cross,
                   0,    {3, 1}};
    database->insert(odd);
    database->insert(plain);
    open();
    EXPECT_TRUE(same(database->find<Cat>(0).value(), plain));
    EXPECT_TRUE(same(database->find<Cat>(7).value(), odd));
    EXPECT_FALSE(database->find<Cat>(1));
    EXPECT_THROW(database->insert(odd), SqlError);
}

TEST_F(Sql, ColumnsHaveTheNamesAndKindsOfTheFields) {
    std::string columns;
    SqlConnection(file, false)
        .read("SELECT name || ' ' || lower(type) || ' ' || pk || ', ' FROM pragma_table_info('Cat')", {},
              [&](const auto& row) { columns += std::get<std::string>(row[0]); });
    EXPECT_EQ(columns,
              "id integer 1, name varchar 0, isAsleep integer 0, born bigint 0, weight float 0, mood integer 0, "
              "owner integer 0, toys varchar 0, ");
    EXPECT_TRUE(std::filesystem::exists(folder / "cats.sqlite-wal"));
}

TEST_F(Sql, FindsChangesAndRemovesByFields) {
    database->createIndex(&Cat::name, &Cat::owner);
    for (const Cat& cat :
         {Cat{.id = 3, .name = "Tom", .owner = 1}, {.id = 1, .name = "Tom"}, {.id = 2, .name = "Mia", .owner = 1}})
        database->save(cat);
    EXPECT_THAT(cats({{&Cat::name, "Tom"}}), ElementsAre(1, 3));
    EXPECT_THAT(cats({{&Cat::name, "Tom"}, {&Cat::owner, 1}}), ElementsAre(3));
    EXPECT_THAT(cats({{&Cat::owner, std::nullopt}}), ElementsAre(1));
    EXPECT_THAT(cats({{&Cat::name, "' OR ''='"}}), ElementsAre());
    EXPECT_EQ(database->first<Cat>({{&Cat::owner, 1}})->name, "Mia");

    EXPECT_FALSE(database->update(Cat{.id = 4}));
    database->save(Cat{.id = 3, .name = "Leo"});
    EXPECT_EQ(database->execute<Cat>("UPDATE {0} SET born = ? WHERE name = ?", {9, "Leo"}), 1);
    EXPECT_EQ(database->find<Cat>(3)->born, 9);
    EXPECT_EQ(database->remove<Cat>({{&Cat::name, "Tom"}}), 1);
    EXPECT_EQ(database->removeByKey<Cat>(2), 1);
    EXPECT_THAT(cats(), ElementsAre(3));
}

TEST_F(Sql, AKeyMayHaveSeveralFields) {
    database->createTable<Friendship>();
    for (Friendship friendship : {Friendship{2, 1}, {1, 2}, {1, 3}, {1, 2}}) database->save(friendship);
    EXPECT_EQ(toJson(database->select<Friendship>()), R"([{"from":1,"to":2},{"from":1,"to":3},{"from":2,"to":1}])");
    EXPECT_TRUE(database->find<Friendship>(1, 3));
    EXPECT_FALSE(database->find<Friendship>(3, 1));
}

TEST_F(Sql, ARowNumberIsNeverUsedTwice) {
    EXPECT_EQ(database->insert(Meal{.dish = "fish"}), 1);
    EXPECT_EQ(database->insert(Meal{.dish = "fish"}), 2);
    EXPECT_EQ(database->removeAll<Meal>(), 2);
    database->insert(Meal{.dish = "milk"});
    EXPECT_EQ(database->select<Meal>().at(0).id, 3);
}

TEST_F(Sql, AnOlderTableGainsColumnsAndKeepsItsRows) {
    database->dropTable<Cat>();
    database->createTable<Kitten>();
    database->insert(Kitten{1, "Tom"});
    open();
    EXPECT_TRUE(same(database->find<Cat>(1).value(), Cat{.id = 1, .name = "Tom"}));
}

TEST_F(Sql, TransactionsNestAndOnlyTheOutermostReachesTheFile) {
    auto insert = [&](int id, bool commits) {
        Transaction inner(*database);
        database->insert(Cat{.id = id});
        if (commits) inner.commit();
    };
    {
        Transaction givenUp(*database);
        insert(1, true);
    }
    Transaction outer(*database);
    insert(2, true);
    insert(3, false);
    insert(4, true);
    EXPECT_TRUE(Database::salvage<Cat>(file).empty());
    outer.commit();
    EXPECT_EQ(Database::salvage<Cat>(file).size(), 2u);
    EXPECT_THAT(cats(), ElementsAre(2, 4));
}

TEST_F(Sql, OnAFullDiskNoHalfOfATransactionIsStored) {
    database->execute<Cat>("PRAGMA max_page_count = 8");
    {
        Transaction transaction(*database);
        database->insert(Cat{.id = 1});
        EXPECT_THROW(database->insert(Cat{.id = 2, .name = std::string(100'000, 'm')}), SqlError);
        EXPECT_THROW(database->insert(Cat{.id = 3}), SqlError);
        EXPECT_THROW(transaction.commit(), SqlError);
    }
    database->insert(Cat{.id = 4});
    EXPECT_THAT(cats(), ElementsAre(4));
}

TEST_F(Sql, TellsADamagedFileFromOneThatCannotBeOpened) {
    std::ofstream(folder / "letter") << "Dear cat, this is no database, however long you look at it.";
    EXPECT_EQ(whyItFails(folder / "letter"), "damaged");
    EXPECT_EQ(whyItFails(folder / "no folder" / "cats.sqlite"), "can't be opened");
    Transaction lock(*database);
    EXPECT_EQ(whyItFails(file), "can't be opened");
}

TEST_F(Sql, ADamagedFileGivesWhatIsLeftAndMakesRoomForANewOne) {
    database->insert(Cat{.id = 1, .name = "Tom"});
    database->insert(Meal{.dish = std::string(50'000, 'f')});
    database.reset();
    std::filesystem::resize_file(file, std::filesystem::file_size(file) / 2);
    ASSERT_EQ(whyItFails(file), "damaged");

    std::ofstream(folder / "damaged-wal") << "of an earlier one";
    Database::rename(file, folder / "damaged");
    EXPECT_FALSE(std::filesystem::exists(folder / "damaged-wal"));
    EXPECT_EQ(Database::salvage<Cat>(folder / "damaged").at(0).name, "Tom");
    EXPECT_TRUE(Database::salvage<Meal>(folder / "damaged").empty());
    open();
    EXPECT_THAT(cats(), ElementsAre());
}

}  // namespace
