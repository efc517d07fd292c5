#include "platform/render/PictureCache.h"

#include <fcntl.h>
#include <functional>
#include <sys/stat.h>
#include <sys/uio.h>
#include <unistd.h>

#include "platform/render/PixelMemory.h"

namespace platform {

namespace {

// "GPICwnd3". The digit is a version: with a new one every file begins anew. Count it up when SVGs are drawn otherwise,
// or whoever has played before goes on seeing the old pictures.
constexpr std::uint64_t mark = 0x33646E7743495047;
constexpr std::int64_t largestFile = 512 << 20;  // all that a game shows on a large phone has to fit
constexpr std::size_t longWrite = 4 << 20;

// Fletcher's checksum, at the speed of memory: a start reads tens of megabytes.
std::uint64_t sumOf(const Pixels& pixels) {
    std::uint64_t sum = 0, sumOfSums = 0;
    for (const std::uint32_t word : pixels.words) sumOfSums += sum += word;
    return sumOfSums;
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
    _writer.wait();
    if (_file >= 0) close(_file);
}

std::uint64_t PictureCache::key(std::string_view source, int width, int height) {
    return std::hash<std::string_view>()(source) ^ std::uint64_t(width) << 32 ^ std::uint64_t(height);
}

std::optional<std::int64_t> PictureCache::placeOf(std::uint64_t key) const {
    const std::scoped_lock lock(_looking);
    const auto found = _places.find(key);
    return found == _places.end() ? std::nullopt : std::optional(found->second);
}

std::optional<Pixels> PictureCache::find(std::uint64_t key) const {
    const std::optional<std::int64_t> place = placeOf(key);
    Head head;
    if (!place || pread(_file, &head, sizeof head, *place) != sizeof head || head.key != key) return std::nullopt;
    Pixels pixels = pixelsOnHugePages(head.width, head.height);
    auto size = ssize_t(pixels.words.size() * 4);
    bool isRead = pread(_file, pixels.words.data(), std::size_t(size), *place + std::int64_t(sizeof head)) == size;
    return isRead && sumOf(pixels) == head.sum ? std::optional(std::move(pixels)) : std::nullopt;
}

void PictureCache::add(std::vector<Drawn> pictures) {
    if (_file < 0 || pictures.empty()) return;
    std::size_t size = 0;
    for (const Drawn& drawn : pictures) size += drawn.pixels.words.size() * 4;
    _writer.run([this, pictures = std::move(pictures)] {
        for (const Drawn& drawn : pictures) addNow(drawn.key, drawn.pixels);
    });
    // So many are drawn while the player waits anyway. Until they are written, they take memory.
    if (size > longWrite) _writer.wait();
}

void PictureCache::addNow(std::uint64_t key, const Pixels& pixels) {
    const std::scoped_lock lock(_appending);
    if (_file < 0 || find(key)) return;  // a damaged one is not found, and gets a new place
    const std::size_t size = pixels.words.size() * 4;
    Head head{key, pixels.width, pixels.height, mark, sumOf(pixels)};
    const iovec record[] = {{&head, sizeof head}, {const_cast<std::uint32_t*>(pixels.words.data()), size}};
    const std::int64_t end = lseek(_file, 0, SEEK_END);
    // In one piece, as another program of the same player may write too.
    if (writev(_file, record, 2) == ssize_t(sizeof head + size)) {
        const std::scoped_lock looking(_looking);
        _places[key] = end;
    } else {
        // What a full disk has taken of it must not stand before the next record.
        [[maybe_unused]] const int isCut = ftruncate(_file, end);
    }
}

}  // namespace platform
