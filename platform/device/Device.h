#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <string>

#include "platform/data/Record.h"
#include "platform/device/Preferences.h"
#include "platform/scene/Component.h"

namespace platform {

enum class SystemLanguage {
    Afrikaans,
    Arabic,
    Basque,
    Belarusian,
    Bulgarian,
    Catalan,
    Chinese,
    Czech,
    Danish,
    Dutch,
    English,
    Estonian,
    Faroese,
    Finnish,
    French,
    German,
    Greek,
    Hebrew,
    Hungarian,
    Icelandic,
    Indonesian,
    Italian,
    Japanese,
    Korean,
    Latvian,
    Lithuanian,
    Norwegian,
    Polish,
    Portuguese,
    Romanian,
    Russian,
    SerboCroatian,
    Slovak,
    Slovenian,
    Spanish,
    Swedish,
    Thai,
    Turkish,
    Ukrainian,
    Vietnamese,
    ChineseSimplified,
    ChineseTraditional,
    Unknown,
};
const Type& typeOf(const SystemLanguage*);

struct DeviceFacts {
    std::string model;
    std::string type;  // "Desktop" or "Handheld"
    std::string operatingSystem;
    std::string processor;
    int processors = 1;
    int memoryMb = 0;
    int graphicsMemoryMb = 0;  // 0 where it has none of its own, or does not tell
    SystemLanguage language = SystemLanguage::Unknown;
};

// The machine that the game runs on: a component of the root.
class Device : public Component {
public:
    // All that the game stores goes into this folder.
    explicit Device(std::filesystem::path folder);

    const std::filesystem::path& folder() const { return _folder; }
    Preferences preferences;

    // Calls that leave the game. Tests and headless runs replace them.
    std::function<bool(const std::string& address)> open;        // a web page or a mail, in the player's own program
    std::function<bool(const std::string& server)> isReachable;  // see isNetworkReachable

    const DeviceFacts& facts() const;
    int frameRate() const { return _frameRate; }  // frames per second, over the last second

protected:
    void update() override;

private:
    std::filesystem::path _folder;
    int _frameRate = 0;
    int _frames = 0;
    float _time = 0;
};

// Where this desktop or phone keeps what a program stores for good. The folder is there on return.
std::filesystem::path persistentFolder(const std::string& program);

// Takes "https://", "http://" and "mailto:" and no others. No shell reads the address.
bool openAddress(const std::string& address);

// Whether the device has a network, or needs none because the server runs on it. Sends nothing.
bool isNetworkReachable(const std::string& server = {});

void setClipboard(const std::string& text);
std::string clipboard();

std::int64_t allocatedBytes();  // by the program, on the heap

}  // namespace platform
