#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace app {

struct EventParameter {
    std::string name;
    std::variant<std::string, std::int64_t> value;
};
using EventParameters = std::vector<EventParameter>;

// Where the makers read what was played. Any thread may call it.
class AnalyticsSdk {
public:
    // Whether it can be used. May take its time: it is called on a worker thread.
    virtual bool checkAndFixDependencies() = 0;
    virtual void setUserProperty(std::string_view name, std::string_view value) = 0;
    virtual void logEvent(std::string_view name, const EventParameters& parameters) = 0;

protected:
    ~AnalyticsSdk() = default;
};

}  // namespace app
