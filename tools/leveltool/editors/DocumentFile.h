#pragma once

#include <map>

#include "tools/leveltool/editors/Outcome.h"

namespace tools {

// Where a document of the designer's stands on the disk. Neither its changes nor what it replaces are lost: both go
// into the folder `unsaved`.
class DocumentFile {
public:
    // `what` it is called: "level".
    DocumentFile(std::filesystem::path unsaved, std::string what)
        : _unsaved(std::move(unsaved)), _what(std::move(what)) {}

    void created();  // another document, which has no file yet
    void opened(const std::filesystem::path& file, std::string text);
    Outcome save(const std::filesystem::path& file, std::string text);
    // Only writes the file. If anything stood there but what was read or written here, the answer says where that went.
    Outcome replace(const std::filesystem::path& file, std::string text);
    Outcome keep(std::string_view text);  // its unsaved changes, which have one file until they are saved

private:
    std::filesystem::path _unsaved;
    std::string _what;
    std::map<std::filesystem::path, std::string> _texts;  // of the files that it was opened from or saved to
    std::filesystem::path _kept;
};

}  // namespace tools
