#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/config/LevelConfig.h"
#include "tools/seedgen/search/GResult.h"

// What goes to and comes from the admin server, where the makers keep levels and judged seeds. Documents are sent as
// texts and come back as objects.
namespace tools {

struct RequestLevel {
    std::int32_t level_id = 0;  // the number of the level
    std::string config;
};

struct RequestUpdateLevel {
    std::int32_t id = 0;  // the server's, of the record
    std::int32_t level_id = 0;
    std::string config;
    std::optional<engine::LevelConfig> levelConfig;  // the document behind the text; it is not sent
};

struct RequestSeed {
    engine::TypeSid type = engine::TypeSid::N;
    std::int32_t level_id = 0;
    std::int32_t seed_generator_id = 0;  // 0: none
    std::string seed;
};

struct RequestSeedStatistic {
    std::int32_t seed_id = 0;
    std::int32_t run_count = 0;
    std::int32_t win_count = 0;
    std::int32_t win_count_extra = 0;  // with extra moves
    std::int32_t lose_count = 0;
    std::int32_t win_accuracy_count = 0;  // nobody counts these three
    std::int32_t win_count_extra_accuracy = 0;
    std::int32_t lose_accuracy_count = 0;
    std::string seed_dynamic;  // a line for each play

    static RequestSeedStatistic convertToRequestObject(const GResult& result);
    // From a statistics file; absent when it is none.
    static std::optional<RequestSeedStatistic> convertToRequestObject(std::string_view text);
    bool operator==(const RequestSeedStatistic&) const = default;
};

struct ResponseGetLevel {
    std::int32_t id = 0;
    std::int32_t level_id = 0;
    engine::LevelConfig config;
};

struct ResponseGetSeed {
    std::int32_t id = 0;
    engine::TypeSid type = engine::TypeSid::N;
    std::int32_t level_id = 0;
    engine::SeedConfig seed;

    engine::SeedConfig GetSeed() const;  // with the record's id and class
};

const platform::Type& typeOf(const RequestLevel*);
const platform::Type& typeOf(const RequestUpdateLevel*);
const platform::Type& typeOf(const RequestSeed*);
const platform::Type& typeOf(const RequestSeedStatistic*);
const platform::Type& typeOf(const ResponseGetLevel*);
const platform::Type& typeOf(const ResponseGetSeed*);

}  // namespace tools
