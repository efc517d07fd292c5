/*
 * Keeps the offline records in memory as a list of files and writes changes through to the disk.
 * New records go into the last file, and the oldest is taken from the first file that isn't empty.
 * Emptied files keep their place until no record is left, so a position in the list always matches
 * the number in the file name. A settings file stores the last index for the next start.
 */
#include "app/core/DataBuffer.h"

#include <algorithm>
#include <set>
#include <stdexcept>

#include "platform/data/Json.h"
#include "platform/data/Resources.h"
#include "platform/scene/Log.h"

namespace app {

BOOST_DESCRIBE_STRUCT(OfflineCommandData, (), (TimeStamp, CommandCode))
const platform::Type& typeOf(const OfflineCommandData*) {
    return platform::record<OfflineCommandData>("OfflineCommandData");
}

namespace {

namespace fs = std::filesystem;

constexpr const char* settingsFile = "bufferSettings.json";

std::set<fs::path> foldersInUse;

bool isThere(const fs::path& file) {
    // With an error code `exists` doesn't throw: a failed query counts as no file.
    std::error_code ignored;
    return fs::exists(file, ignored);
}

template <class T>
std::vector<T> load(const fs::path& file) {
    if (!isThere(file)) return {};
    try {
        return platform::fromJson<std::vector<T>>(platform::readFile(file).value_or(""), {.source = file.string()});
    } catch (const platform::DataError& error) {
        platform::log(platform::LogLevel::Warning, std::string(error.what()) + "; the file counts as empty");
        return {};
    }
}

template <class T>
void save(const fs::path& file, const std::vector<T>& list) {
    if (!platform::writeFile(file, platform::toJson(list)))
        platform::log(platform::LogLevel::Error, file.string() + " can't be written");
}

}  // namespace

DataBuffer::DataBuffer(const fs::path& persistentFolder, int fileSizeLimit, int filesNumberLimit)
    : _folder(fs::absolute(persistentFolder / "Data").lexically_normal()),
      _fileSizeLimit(fileSizeLimit),
      _filesNumberLimit(filesNumberLimit) {
    // The path was made absolute and normal first, so two spellings of one folder collide here.
    // The destructor doesn't run after this throw, so the first buffer keeps its entry.
    if (!foldersInUse.insert(_folder).second) throw std::logic_error("Must exist just one instance of DataBuffer");

    // The stored index is believed only as far as there are files.
    const std::vector<int> settings = load<int>(_folder / settingsFile);
    const int stored = settings.empty() ? 0 : settings.front();
    // The index starts at -1, so file 0 is always loaded and the list is never empty. With 3
    // stored but only files 0 and 1 present, the loop stops at index 1, and the settings are
    // rewritten to 1 below.
    do _files.push_back(load<OfflineCommandData>(dataPath(currentFileIndex() + 1)));
    while (currentFileIndex() < stored && isThere(dataPath(currentFileIndex() + 1)));

    if (!isThere(dataPath(0))) saveFile(0);
    if (settings != std::vector{currentFileIndex()}) saveSettings();
}

DataBuffer::~DataBuffer() { foldersInUse.erase(_folder); }

void DataBuffer::addDataElement(OfflineCommandData data) {
    // Measured before the record is added: with a limit of 1000, a file of 999 bytes still takes
    // it, and one of 1000 starts a new file.
    const bool isFull = std::ssize(platform::toJson(_files.back())) >= _fileSizeLimit;
    if (isFull) _files.emplace_back();
    _files.back().push_back(std::move(data));
    saveFile(currentFileIndex());
    if (isFull) saveSettings();  // last, so that the index never names a file with records of an earlier time
}

std::optional<OfflineCommandData> DataBuffer::oldest() const {
    const auto file = std::ranges::find_if_not(_files, &File::empty);
    return file == _files.end() ? std::nullopt : std::optional(file->front());
}

void DataBuffer::removeOldest() {
    const auto file = std::ranges::find_if_not(_files, &File::empty);
    if (file == _files.end()) return;
    file->erase(file->begin());
    // Losing the last record starts the numbering again at 0. Otherwise just the file that changed
    // is written: with 0, 2 and 1 records, that is file 1.
    if (isEmpty()) return clear();
    saveFile(int(file - _files.begin()));
}

void DataBuffer::clear() {
    const bool hadRolled = currentFileIndex() > 0;
    _files.assign(1, {});
    // Files with higher numbers stay on the disk, but the index 0 keeps the next start from
    // loading them.
    if (hadRolled) saveSettings();
    saveFile(0);
}

std::string DataBuffer::getJson() const {
    std::string lines;
    for (const File& file : _files)
        for (const OfflineCommandData& record : file) lines += std::to_string(record.TimeStamp) + "\n";
    return lines;
}

fs::path DataBuffer::dataPath(int index) const { return _folder / ("BufferData_" + std::to_string(index) + ".json"); }

void DataBuffer::saveFile(int index) const { save(dataPath(index), _files[std::size_t(index)]); }

void DataBuffer::saveSettings() const { save(_folder / settingsFile, std::vector{currentFileIndex()}); }

}  // namespace app
