#pragma once

#include <cstdint>
#include <string_view>

#include "platform/data/Record.h"

// For the sources that describe the records of the protocol and of the server.
namespace app::protocol {

// An enumeration that travels as any number: one value from a newer server must not fail a whole reply.
inline const platform::Type& openEnumeration() { return platform::type<std::int32_t>(); }

// A record whose key, if it holds one, is hidden wherever the record is shown.
template <class Record>
const platform::Type& describedRecord(std::string_view name) {
    if constexpr (requires { &Record::auth_key; })
        return platform::record<Record>(name, {{"auth_key", platform::Secret}});
    else
        return platform::record<Record>(name);
}

}  // namespace app::protocol

#define DESCRIBE_RECORD(Record, fields)       \
    BOOST_DESCRIBE_STRUCT(Record, (), fields) \
    const platform::Type& typeOf(const Record*) { return app::protocol::describedRecord<Record>(#Record); }
