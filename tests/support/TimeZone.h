#pragma once

#include <cstdlib>
#include <ctime>
#include <string>

// The process's time zone, for as long as this lives. "UTC-3" is three hours ahead.
class TimeZone {
public:
    explicit TimeZone(const char* zone) : _before(std::getenv("TZ") ? std::getenv("TZ") : "") {
        setenv("TZ", zone, 1);
        tzset();
    }
    ~TimeZone() {
        _before.empty() ? unsetenv("TZ") : setenv("TZ", _before.c_str(), 1);
        tzset();
    }
    TimeZone(const TimeZone&) = delete;
    TimeZone& operator=(const TimeZone&) = delete;

private:
    std::string _before;
};
