#pragma once

#include <cstdlib>
#include <filesystem>
#include <stdexcept>
#include <string>

// The path of a folder of the test's own, which is gone with it. Its name has a blank, as players' folders do.
class TemporaryFolder : public std::filesystem::path {
public:
    TemporaryFolder() : path(make()) {}
    ~TemporaryFolder() {
        std::error_code ignored;
        std::filesystem::remove_all(*this, ignored);
    }
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

private:
    static std::string make() {
        std::string name = (std::filesystem::temp_directory_path() / "gemwend test XXXXXX").string();
        if (!mkdtemp(name.data())) throw std::runtime_error("there is no room for a temporary folder");
        return name;
    }
};
