#include "platform/device/Device.h"

#include <SDL.h>
#include <algorithm>
#include <array>
#include <fstream>
#include <ifaddrs.h>
#include <malloc.h>
#include <net/if.h>
#include <sys/utsname.h>

#include "platform/data/Resources.h"
#include "platform/net/Http.h"
#include "platform/scene/Log.h"
#include "platform/scene/World.h"

namespace platform {

BOOST_DESCRIBE_ENUM(SystemLanguage, Afrikaans, Arabic, Basque, Belarusian, Bulgarian, Catalan, Chinese, Czech, Danish,
                    Dutch, English, Estonian, Faroese, Finnish, French, German, Greek, Hebrew, Hungarian, Icelandic,
                    Indonesian, Italian, Japanese, Korean, Latvian, Lithuanian, Norwegian, Polish, Portuguese, Romanian,
                    Russian, SerboCroatian, Slovak, Slovenian, Spanish, Swedish, Thai, Turkish, Ukrainian, Vietnamese,
                    ChineseSimplified, ChineseTraditional, Unknown)
const Type& typeOf(const SystemLanguage*) { return enumeration<SystemLanguage>("SystemLanguage"); }

Device::Device(std::filesystem::path folder)
    : preferences(folder / "preferences.json"),
      open(openAddress),
      isReachable(isNetworkReachable),
      _folder(std::move(folder)) {}

void Device::update() {
    ++_frames;
    _time += world().delta();
    if (_time < 1) return;
    _frameRate = int(float(_frames) / _time + 0.5f);
    _frames = 0;
    _time = 0;
}

// ---------------------------------------------------------------------------------------------------

namespace {

// By the codes of ISO 639, in the order of SystemLanguage.
constexpr std::array<std::string_view, 40> languageCodes = {"af", "ar", "eu", "be", "bg", "ca", "zh", "cs", "da", "nl",
                                                            "en", "et", "fo", "fi", "fr", "de", "el", "he", "hu", "is",
                                                            "id", "it", "ja", "ko", "lv", "lt", "no", "pl", "pt", "ro",
                                                            "ru", "sh", "sk", "sl", "es", "sv", "th", "tr", "uk", "vi"};

SystemLanguage systemLanguage() {
    std::unique_ptr<SDL_Locale, void (*)(void*)> locales(SDL_GetPreferredLocales(), SDL_free);
    if (!locales || !locales->language) return SystemLanguage::Unknown;
    std::string_view code = locales->language;
    std::string_view country = locales->country ? locales->country : "";
    if (code == "zh" && !country.empty())
        return country == "TW" || country == "HK" || country == "MO" ? SystemLanguage::ChineseTraditional
                                                                     : SystemLanguage::ChineseSimplified;
    if (code == "nb" || code == "nn") return SystemLanguage::Norwegian;
    if (code == "sr" || code == "hr" || code == "bs") return SystemLanguage::SerboCroatian;
    auto found = std::find(languageCodes.begin(), languageCodes.end(), code);
    return found == languageCodes.end() ? SystemLanguage::Unknown : SystemLanguage(found - languageCodes.begin());
}

// What follows a name in a file of lines like "name : value" or "name=value".
std::string valueIn(const char* file, std::string_view name) {
    std::ifstream in(file);
    for (std::string line; std::getline(in, line);) {
        if (!line.starts_with(name)) continue;
        std::size_t begin = line.find_first_not_of("\t :=\"", name.size());
        if (begin != line.npos) return line.substr(begin, line.find_last_not_of("\" ") + 1 - begin);
    }
    return {};
}

DeviceFacts readFacts() {
    utsname system{};
    uname(&system);
    std::string_view platform = SDL_GetPlatform();
    DeviceFacts facts;
    std::ifstream product("/sys/devices/virtual/dmi/id/product_name");
    std::getline(product, facts.model);
    if (facts.model.empty()) facts.model = system.machine;
    facts.type = platform == "Android" || platform == "iOS" ? "Handheld" : "Desktop";
    facts.operatingSystem = valueIn("/etc/os-release", "PRETTY_NAME");
    if (facts.operatingSystem.empty()) facts.operatingSystem = std::string(system.sysname) + ' ' + system.release;
    facts.processor = valueIn("/proc/cpuinfo", "model name");
    if (facts.processor.empty()) facts.processor = system.machine;
    facts.processors = SDL_GetCPUCount();
    facts.memoryMb = SDL_GetSystemRAM();
    facts.language = systemLanguage();
    return facts;
}

}  // namespace

const DeviceFacts& Device::facts() const {
    static const DeviceFacts facts = readFacts();
    return facts;
}

std::filesystem::path persistentFolder(const std::string& program) {
    std::unique_ptr<char, void (*)(void*)> folder(SDL_GetPrefPath(nullptr, program.c_str()), SDL_free);
    if (!folder) throw std::runtime_error(std::string("there is no folder to store anything in: ") + SDL_GetError());
    return folder.get();
}

bool openAddress(const std::string& address) {
    bool isKnown = address.starts_with("https://") || address.starts_with("http://") || address.starts_with("mailto:");
    bool isClean = std::all_of(address.begin(), address.end(), [](unsigned char c) { return c > ' ' && c != 127; });
    if (!isKnown || !isClean) {
        log(LogLevel::Warning, "this is no address that the game opens: " + address);
        return false;
    }
    return SDL_OpenURL(address.c_str()) == 0;
}

bool isNetworkReachable(const std::string& server) {
    if (isOnThisMachine(server)) return true;
    ifaddrs* first = nullptr;
    if (getifaddrs(&first) != 0) return false;
    bool isFound = false;
    for (const ifaddrs* one = first; one && !isFound; one = one->ifa_next) {
        bool hasAddress =
            one->ifa_addr && (one->ifa_addr->sa_family == AF_INET || one->ifa_addr->sa_family == AF_INET6);
        isFound = hasAddress && one->ifa_flags & IFF_RUNNING && !(one->ifa_flags & IFF_LOOPBACK);
    }
    freeifaddrs(first);
    return isFound;
}

void setClipboard(const std::string& text) {
    if (SDL_SetClipboardText(text.c_str()) != 0)
        log(LogLevel::Warning, std::string("the clipboard takes nothing: ") + SDL_GetError());
}

std::string clipboard() {
    std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

std::int64_t allocatedBytes() {
    struct mallinfo2 heap = mallinfo2();
    return std::int64_t(heap.uordblks + heap.hblkhd);
}

}  // namespace platform
