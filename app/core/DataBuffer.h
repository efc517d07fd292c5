#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

#include "platform/data/Record.h"

namespace app {

// What a command that ended without a connection has left behind.
struct OfflineCommandData {
    std::int64_t TimeStamp = 0;  // Unix milliseconds
    std::string CommandCode;     // a letter, then "P" and a number for each parameter: "iP1P5P3P870"

    bool operator==(const OfflineCommandData&) const = default;
};
const platform::Type& typeOf(const OfflineCommandData*);

// The offline records, oldest first, in small files of the folder "Data": they outlive a restart and a crash.
// A file that can't be read counts as empty; while the disk refuses, the records are kept in memory.
// The offline service owns it. Main thread only.
class DataBuffer {
public:
    // Throws while another buffer is open on the same folder.
    DataBuffer(const std::filesystem::path& persistentFolder, int fileSizeLimit, int filesNumberLimit);
    ~DataBuffer();
    DataBuffer(const DataBuffer&) = delete;
    DataBuffer& operator=(const DataBuffer&) = delete;

    bool isEmpty() const { return !oldest(); }
    bool isBufferOverladen() const { return currentFileIndex() >= _filesNumberLimit; }  // it goes on recording

    void addDataElement(OfflineCommandData data);
    std::optional<OfflineCommandData> oldest() const;
    void removeOldest();
    void clear();

    // For the log: the time stamps, one to a line.
    std::string getJson() const;

private:
    using File = std::vector<OfflineCommandData>;

    int currentFileIndex() const { return int(_files.size()) - 1; }
    std::filesystem::path dataPath(int index) const;
    void saveFile(int index) const;
    void saveSettings() const;

    std::filesystem::path _folder;
    int _fileSizeLimit;  // bytes; a file may exceed it by its last record
    int _filesNumberLimit;
    std::vector<File> _files;  // by their index; the last one is being filled
};

}  // namespace app
