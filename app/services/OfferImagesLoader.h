#pragma once

#include <chrono>
#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "app/models/Records.h"
#include "platform/scene/Handle.h"

namespace framework {
class PictureLoader;
}
namespace platform {
class Object;
}

namespace app {

// Fetches the icons and previews of offers, and keeps their files in "shared/offers" of the data folder, each under the
// last piece of its address. Nothing announces the end of a download, and a failed one is not tried again by itself.
class OfferImagesLoader : public platform::Tracked {
public:
    static constexpr std::chrono::days removeTexturesAfterDays{2};

    // Downloads run below this object, and end with the loader.
    explicit OfferImagesLoader(platform::Object& parent);
    ~OfferImagesLoader();

    // What an offer has already is not loaded again. An absent offer is nothing to do.
    void tryLoadImages(const Offers& offers);
    void loadOfferImages(const std::shared_ptr<Offer>& offer);
    void loadIconImage(const std::shared_ptr<Offer>& offer);
    void loadPreviewImage(const std::shared_ptr<Offer>& offer);

    // Leaves a file alone that holds a picture.
    static void saveTextureLocally(const std::filesystem::path& localPath, const std::string& data);
    // Of the files that have none of these names, those go that are old enough.
    void removeImagesNotFromList(const std::vector<std::string>& imagesNames);

private:
    void loadImage(const std::shared_ptr<Offer>& offer, std::string Offer::* url,
                   const platform::Picture* Offer::* texture, const char* operation);

    platform::Handle<framework::PictureLoader> _loader;
    std::filesystem::path _folder;
};

}  // namespace app
