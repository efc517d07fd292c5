#pragma once

#include <filesystem>
#include <optional>
#include <string>

#include "app/core/DataBuffer.h"
#include "app/models/AppSettings.h"

namespace app {

// Owns the buffer of what was done without a connection. Where the environment allows none, it is always empty.
class OfflineService {
public:
    void initialize(const std::filesystem::path& folder, const OfflineConfiguration& configuration);
    void release() { _buffer.reset(); }  // the files stay

    bool isEmptyBuffer() const { return !_buffer || _buffer->isEmpty(); }
    void tryAddOfflineCommandResult(OfflineCommandData result);
    std::optional<OfflineCommandData> oldestRecord() const;
    void removeOldestRecord();
    void clearBuffer();
    std::string getBufferCodes() const;  // for the log: the time stamps

private:
    std::optional<DataBuffer> _buffer;
};

}  // namespace app
