#pragma once

#include <filesystem>
#include <functional>
#include <optional>
#include <string>

#include "platform/net/Http.h"
#include "platform/render/Pixels.h"
#include "platform/scene/World.h"

namespace framework {

// Fetches pictures from the network, or from a file where one was kept. Any number of them side by side.
class PictureLoader : public platform::Component {
public:
    // Without a texture it has failed. The bytes are the file as it was downloaded, for whoever keeps it;
    // there are none when the picture came from a file.
    using Loaded = std::function<void(std::optional<platform::Pixels> texture, const std::string& bytes)>;

    explicit PictureLoader(platform::Http& http) : _http(http) {}

    // The answer comes in a later frame, and only if the asker is still there.
    void loadTextureFromUrl(const platform::Tracked& asker, std::string url, Loaded onTextureLoaded);

    // Absent when there is no such file, and when it holds no whole picture.
    static std::optional<platform::Pixels> loadTextureFromLocalStorage(const std::filesystem::path& loadPath);

    // A file that is there answers before this returns.
    void loadTextureFromLocalOrUrlPath(const platform::Tracked& asker, const std::filesystem::path& localPath,
                                       std::string url, Loaded onTextureLoaded);

    static constexpr double timeLimit = 60;  // seconds, for a download

private:
    platform::Routine download(std::string url, Loaded onTextureLoaded);

    platform::Http& _http;
};

}  // namespace framework
