/*
 * Gets pictures from a file or the network and hands them, decoded, to a callback. A download is a
 * routine that waits frame by frame for the answer, decodes it and then reports, without a texture
 * when anything failed. The local variant turns to the network only when the file gives no
 * picture.
 */
#include "framework/device/PictureLoader.h"

#include <chrono>
#include <future>

#include "platform/data/Resources.h"
#include "platform/scene/Lifetime.h"

namespace framework {

void PictureLoader::loadTextureFromUrl(const platform::Tracked& asker, std::string url, Loaded onTextureLoaded) {
    start(download(std::move(url), platform::tiedTo(asker, std::move(onTextureLoaded))));
}

platform::Routine PictureLoader::download(std::string url, Loaded onTextureLoaded) {
    platform::HttpCall call = _http.start({.url = url});
    double end = world().time() + timeLimit;
    while (!call.done() && world().time() < end) co_await platform::frame();

    // A login page of the hotel's network is an answer, but no picture.
    std::optional<platform::Pixels> texture;
    if (call.done() && !call.failed()) {
        // On another thread, as a preview takes longer than a frame.
        auto decoded = std::async(std::launch::async, platform::decodePicture, std::string_view(call.body()));
        // A repeatable world skips the wait and blocks in `get`, so the number of frames doesn't
        // depend on the thread's speed.
        while (!world().isRepeatable && decoded.wait_for(std::chrono::seconds()) != std::future_status::ready)
            co_await platform::frame();
        texture = decoded.get();
    }
    onTextureLoaded(texture, texture ? call.body() : "");
}

std::optional<platform::Pixels> PictureLoader::loadTextureFromLocalStorage(const std::filesystem::path& loadPath) {
    std::optional<std::string> bytes = platform::readFile(loadPath);
    return bytes ? platform::decodePicture(*bytes) : std::nullopt;
}

void PictureLoader::loadTextureFromLocalOrUrlPath(const platform::Tracked& asker,
                                                  const std::filesystem::path& localPath, std::string url,
                                                  Loaded onTextureLoaded) {
    if (auto texture = loadTextureFromLocalStorage(localPath)) return onTextureLoaded(std::move(texture), "");
    loadTextureFromUrl(asker, std::move(url), std::move(onTextureLoaded));
}

}  // namespace framework
