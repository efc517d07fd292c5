#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace app {

// Where the makers read what went wrong. Called on the main thread; it never throws, and logs no exception itself.
class CrashSdk {
public:
    virtual void setUser(const std::optional<std::string>& identifier, const std::optional<std::string>& name) = 0;
    virtual void log(std::string json) = 0;  // goes with the next report
    virtual void recordCustomException(std::string_view name, std::string_view reason, std::string_view stackTrace) = 0;

    // The reporter's own tests. The second ends the program.
    virtual void throwNonFatal() = 0;
    virtual void crash() = 0;

protected:
    ~CrashSdk() = default;
};

}  // namespace app
