#include "platform/render/PictureCache.h"

#include <fcntl.h>
#include <functional>
#include <sys/stat.h>
#include <sys/uio.h>
#include <unistd.h>

#include "platform/render/PixelMemory.h"

namespace platform {

namespace {

constexpr std::uint64_t mark = 0x32646E7743495047;
constexpr std::int64_t largestFile = 512 << 20;  // all that a game shows on a large phone has to fit
constexpr std::int64_t longWrite = 4 << 20;

std::uint64_t sumOf(const Pixels& pixels) {
    return std::hash<std::string_view>()(
        {reinterpret_cast<const char*>(pixels.words.data()), pixels.words.size() * sizeof(std::uint32_t)});
}

}  // namespace

PictureCache::PictureCache(const std::filesystem::path& file) {
    if (file.empty()) return;
    _file = open(file.c_str(), O_RDWR | O_CREAT | O_APPEND | O_CLOEXEC, 0600);
    struct stat facts{};
    if (_file < 0 || fstat(_file, &facts) != 0) return;

    std::int64_t end = facts.st_size > largestFile ? 0 : facts.st_size, place = 0;
    for (Head head; place < end; place += std::int64_t(sizeof head) + std::int64_t(head.width) * head.height * 4) {
        bool isWhole = pread(_file, &head, sizeof head, place) == sizeof head && head.mark == mark && head.width > 0 &&
                       head.height > 0 && head.width <= 1 << 14 && head.height <= 1 << 14 &&
                       place + std::int64_t(sizeof head) + std::int64_t(head.width) * head.height * 4 <= end;
        if (!isWhole) break;
        _places[head.key] = place;
    }
    // What an interrupted run left unfinished must not stand before the next record.
    if (place < facts.st_size && ftruncate(_file, place) != 0) _places.clear();
}

PictureCache::~PictureCache() {
    if (_writer.joinable()) _writer.join();
    if (_file >= 0) close(_file);
}

std::uint64_t PictureCache::key(std::string_view source, int width, int height) {
    return std::hash<std::string_view>()(source) ^ std::uint64_t(width) << 32 ^ std::uint64_t(height);
}

std::optional<Pixels> PictureCache::find(std::uint64_t key) const {
    auto found = _places.find(key);
    Head head;
    if (found == _places.end() || pread(_file, &head, sizeof head, found->second) != sizeof head || head.key != key)
        return std::nullopt;
    Pixels pixels = pixelsOnHugePages(head.width, head.height);
    auto size = ssize_t(pixels.words.size() * 4);
    bool isRead =
        pread(_file, pixels.words.data(), std::size_t(size), found->second + std::int64_t(sizeof head)) == size;
    return isRead && sumOf(pixels) == head.sum ? std::optional(std::move(pixels)) : std::nullopt;
}

void PictureCache::add(std::vector<Drawn> pictures) {
    if (_file < 0 || pictures.empty()) return;
    if (_writer.joinable()) _writer.join();
    // Where they will stand, so that this run finds them too. `find` misses one that is not there yet.
    const std::int64_t end = lseek(_file, 0, SEEK_END);
    std::int64_t place = end;
    std::erase_if(pictures, [&](const Drawn& drawn) {
        if (!claim(drawn.key, place, end)) return true;
        place += sizeOf(drawn.pixels);
        return false;
    });
    _writer = std::thread([this, pictures = std::move(pictures)] {
        for (const Drawn& drawn : pictures)
            if (!append(drawn.key, drawn.pixels)) return;
    });
    // So many are drawn while the player waits anyway. Else the next picture would wait for them, in mid-play.
    if (place - end > longWrite) _writer.join();
}

void PictureCache::addNow(std::uint64_t key, const Pixels& pixels) {
    if (_file < 0) return;
    if (_writer.joinable()) _writer.join();
    const std::int64_t end = lseek(_file, 0, SEEK_END);
    if (claim(key, end, end)) append(key, pixels);
}

// False for a picture that stands before the end already, or has a place behind it. A damaged one gets a new place.
bool PictureCache::claim(std::uint64_t key, std::int64_t place, std::int64_t end) {
    const auto [known, isNew] = _places.try_emplace(key, place);
    if (!isNew && (known->second >= end || find(key))) return false;
    known->second = place;
    return true;
}

std::int64_t PictureCache::sizeOf(const Pixels& pixels) { return std::int64_t(sizeof(Head) + pixels.words.size() * 4); }

// In one piece, as another program of the same player may write too.
bool PictureCache::append(std::uint64_t key, const Pixels& pixels) const {
    Head head{key, pixels.width, pixels.height, mark, sumOf(pixels)};
    const iovec record[] = {{&head, sizeof head},
                            {const_cast<std::uint32_t*>(pixels.words.data()), pixels.words.size() * 4}};
    const std::int64_t end = lseek(_file, 0, SEEK_END);
    if (writev(_file, record, 2) == sizeOf(pixels)) return true;
    // What a full disk has taken of it must not stand before the next record.
    [[maybe_unused]] const int isCut = ftruncate(_file, end);
    return false;
}

}  // namespace platform
