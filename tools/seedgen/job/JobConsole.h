#pragma once

#include <string>

namespace tools {

// What a job tells its operator: lines that stay and, on a terminal, a last one that is written over itself. It also
// knows whether all went well: a job that has complained has failed.
class JobConsole {
public:
    ~JobConsole() { clear(); }

    void say(const std::string& line);       // a result
    void complain(const std::string& line);  // why something can't be done
    void showProgress(const std::string& line);

    bool hasComplained() const { return _hasComplained; }

private:
    void clear();

    bool _isProgressShown = false;
    bool _hasComplained = false;
};

}  // namespace tools
