#pragma once

#include <cstdio>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <sys/types.h>

namespace tools {

// A forked process that writes lines into a pipe. It doesn't outlive this object.
class Child {
public:
    struct End {
        int status = 0;  // that it has returned
        int signal = 0;  // or that has ended it

        bool isClean() const { return status == 0 && signal == 0; }
        bool isKill() const;
    };

    // The child calls `work` with its end of the pipe. Should that return, it ends with 1.
    explicit Child(const std::function<void(int pipe)>& work);
    ~Child();
    Child(const Child&) = delete;
    Child& operator=(const Child&) = delete;

    // Waits for it. Absent once the child has ended: a line that a crash has cut off is none.
    std::optional<std::string> nextLine();
    void kill() const;
    End awaitEnd();

private:
    pid_t _id = 0;  // 0 after its end
    std::FILE* _pipe = nullptr;
};

std::string endOfLog(std::string_view log);  // as much as a report has room for

}  // namespace tools
