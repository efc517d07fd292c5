/*
 * Loads two pictures for an offer, the icon and the preview, through one shared path that is told
 * by member pointers which address to read and which texture to fill. The picture loader gets both
 * a local file and the address; when pixels arrive they go into the graphics' picture store, and
 * the bytes, if there are any, to the folder. A separate clean-up deletes files by name and age.
 */
#include "app/services/OfferImagesLoader.h"

#include <algorithm>
#include <sys/stat.h>

#include "app/services/ServiceLog.h"
#include "framework/device/FileUtils.h"
#include "framework/device/PictureLoader.h"
#include "platform/data/Resources.h"
#include "platform/device/Device.h"
#include "platform/net/Network.h"
#include "platform/render/Graphics.h"

namespace app {
namespace {

// The server chooses the name, so it must be that of a file within the folder.
bool isFileName(const std::string& name) { return !name.empty() && name != "." && name != ".."; }

// Uses lstat, which does not follow a symbolic link, so links and folders count as no plain file
// and are left alone. A file that cannot be examined gives false as well.
bool isPlainFileWrittenBy(const std::filesystem::path& file, std::chrono::system_clock::time_point moment) {
    struct stat status{};
    return lstat(file.c_str(), &status) == 0 && S_ISREG(status.st_mode) &&
           status.st_mtime <= std::chrono::system_clock::to_time_t(moment);
}

}  // namespace

OfferImagesLoader::OfferImagesLoader(platform::Object& parent)
    : _loader(
          parent.addChild("OfferImages").add<framework::PictureLoader>(parent.world().get<platform::Network>().http)),
      _folder(parent.world().get<platform::Device>().folder() / "shared" / "offers") {}

OfferImagesLoader::~OfferImagesLoader() {
    // The parent may have been destroyed earlier and taken the loader's object with it.
    if (_loader) _loader->object().destroy();
}

void OfferImagesLoader::tryLoadImages(const Offers& offers) {
    for (const auto& offer : offers) loadOfferImages(offer);
}

void OfferImagesLoader::loadOfferImages(const std::shared_ptr<Offer>& offer) {
    loadIconImage(offer);
    loadPreviewImage(offer);
}

void OfferImagesLoader::loadIconImage(const std::shared_ptr<Offer>& offer) {
    loadImage(offer, &Offer::iconUrl, &Offer::iconTexture, "LoadIconImage");
}

void OfferImagesLoader::loadPreviewImage(const std::shared_ptr<Offer>& offer) {
    loadImage(offer, &Offer::previewUrl, &Offer::previewTexture, "LoadPreviewImage");
}

void OfferImagesLoader::loadImage(const std::shared_ptr<Offer>& offer, std::string Offer::* url,
                                  const platform::Picture* Offer::* texture, const char* operation) {
    // `*offer.*url` reads as `(*offer).*url`: the pointer is followed first, then the member
    // chosen. The null test therefore has to stand first.
    if (!offer || (*offer.*url).empty() || *offer.*texture) return;
    otherLog("{0}. Offer - {1}", operation, offer->name);

    const std::string& address = *offer.*url;
    std::string name = *framework::FileUtils::getFileNameFromPath(address);
    // A name such as ".." would lead out of the folder. It gives an empty path instead, and the
    // picture is then loaded but not written to disk.
    std::filesystem::path file = isFileName(name) ? _folder / name : std::filesystem::path();
    // Captures copies, also of the string behind `address`, and shares ownership of the offer, so
    // all of them last until the answer comes.
    auto onLoaded = [=, this](std::optional<platform::Pixels> pixels, const std::string& bytes) {
        if (!pixels) return;
        auto& pictures = _loader->world().get<platform::Graphics>().pictures();
        *offer.*texture = pictures.add("downloads/" + address, std::move(*pixels));
        if (!file.empty() && !bytes.empty()) saveTextureLocally(file, bytes);
    };
    _loader->loadTextureFromLocalOrUrlPath(*this, file, address, onLoaded);
}

void OfferImagesLoader::saveTextureLocally(const std::filesystem::path& localPath, const std::string& data) {
    // A file that is missing or does not load as a picture is written anew.
    if (framework::PictureLoader::loadTextureFromLocalStorage(localPath)) return;
    if (!platform::writeFile(localPath, data)) otherLog("Offer image is not kept - {0}", localPath.filename().string());
}

void OfferImagesLoader::removeImagesNotFromList(const std::vector<std::string>& imagesNames) {
    auto latest = _loader->world().now() - removeTexturesAfterDays;
    std::error_code ignored;
    // With the error code, a folder that does not exist gives an empty range instead of an
    // exception.
    for (const auto& entry : std::filesystem::directory_iterator(_folder, ignored)) {
        std::string name = entry.path().filename().string();
        // A listed name is kept at any age. With a limit of two days, an unlisted file written
        // three days ago goes, and one written yesterday stays.
        if (std::ranges::count(imagesNames, name) || !isPlainFileWrittenBy(entry.path(), latest)) continue;
        otherLog("Remove Offer image - {0}", name);
        std::filesystem::remove(entry.path(), ignored);
    }
}

}  // namespace app
