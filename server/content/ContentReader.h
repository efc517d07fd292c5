#pragma once

#include <filesystem>
#include <string>

#include "server/content/Content.h"
#include "server/content/Document.h"

namespace server {

// Reads the documents of the content one after the other, and checks each against those before it. What passes here the
// rules trust: ids lead somewhere, amounts are positive, and the client's assumptions hold.
class ContentReader {
public:
    explicit ContentReader(std::filesystem::path assets) : _assets(std::move(assets)) {}

    Content read(std::int32_t lastLevel) &&;

private:
    void readConstants(const std::filesystem::path& file);
    void readCatalogue(const std::filesystem::path& file);
    void readLevels(const std::filesystem::path& file, std::int32_t lastLevel);
    void readOffers(const std::filesystem::path& file);
    void readDailyBonuses(const std::filesystem::path& file);
    void readFriends(const std::filesystem::path& file);

    void checkGoods(const Place& file) const;
    void checkVideoRewards(const Place& file) const;
    void checkSocialSteps(const Place& file) const;
    void checkTutorial(const protocol::TutorialData& tutorial, const Place& place) const;
    void checkOffer(const Offer& offer, const Place& place) const;
    void checkText(const std::string& key, const Place& place, std::string_view field) const;

    std::filesystem::path _assets;
    Content _content;
};

}  // namespace server
