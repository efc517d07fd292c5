#include <atomic>
#include <filesystem>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <set>
#include <utime.h>

#include "Game.h"
#include "app/services/OfferImagesLoader.h"
#include "platform/render/Pixels.h"
#include "tests/support/LoopbackServer.h"

namespace {

using namespace app;
using namespace std::chrono_literals;
using testing::ElementsAre;

struct OfferImages : testing::Test, Game {
    std::string png = [&] {
        platform::writePng(app.folder / "source.png", platform::Pixels(4, 2));
        return platform::readFile(app.folder / "source.png").value();
    }();
    std::atomic<int> downloads = 0;
    LoopbackServer server{[this](LoopbackServer::Guest& guest) {
        ++downloads;
        guest.answer(200, guest.path() == "/page" ? "<html>" : png);
    }};
    std::filesystem::path folder = app.folder / "shared/offers";
    OfferImagesLoader loader{host.object()};

    std::shared_ptr<Offer> load(const std::string& icon, const std::string& preview = {}) {
        auto offer = std::make_shared<Offer>(
            Offer{.previewUrl = preview.empty() ? "" : server.url(preview), .iconUrl = server.url(icon)});
        loader.tryLoadImages({nullptr, offer});
        step(2);
        return offer;
    }
    std::set<std::string> files() const {
        std::set<std::string> names;
        std::error_code none;
        for (const auto& entry : std::filesystem::directory_iterator(folder, none))
            names.insert(entry.path().filename());
        return names;
    }
};

TEST_F(OfferImages, AreDownloadedOnceAndThenComeFromTheirFiles) {
    auto offer = load("/img/sale_icon.png?v=2", "/img/sale.png");
    EXPECT_TRUE(offer->iconTexture && offer->previewTexture && offer->iconTexture != offer->previewTexture);
    EXPECT_THAT(files(), ElementsAre("sale.png", "sale_icon.png?v=2"));

    offer = load("/img/sale_icon.png?v=2", "/img/sale.png");
    EXPECT_TRUE(offer->iconTexture && offer->previewTexture);
    EXPECT_EQ(downloads, 2);
}

TEST_F(OfferImages, ADamagedFileIsReplaced) {
    platform::writeFile(folder / "icon.png", png.substr(0, 20));
    EXPECT_TRUE(load("/icon.png")->iconTexture);
    EXPECT_EQ(platform::readFile(folder / "icon.png"), png);
}

TEST_F(OfferImages, WhatCannotBeKeptIsShownAllTheSame) {
    for (const char* address : {"/img/", "/img/.", "/img/.."}) EXPECT_TRUE(load(address)->iconTexture) << address;
    EXPECT_FALSE(load("/page")->iconTexture);
    EXPECT_FALSE(std::filesystem::exists(app.folder / "shared"));

    platform::writeFile(app.folder / "shared", "a file where the folder should be");
    EXPECT_TRUE(load("/icon.png")->iconTexture);
}

TEST_F(OfferImages, UnlistedPlainFilesGoAfterTwoDays) {
    loader.removeImagesNotFromList({});
    for (const char* name : {"young", "old", "listed"}) platform::writeFile(folder / name, png);
    std::filesystem::create_directory(folder / "folder");
    for (auto [name, age] : {std::pair("young", 47h), {"old", 48h}, {"listed", 999h}, {"folder", 999h}}) {
        std::time_t written = std::chrono::system_clock::to_time_t(world.now() - age);
        utimbuf times{written, written};
        ASSERT_EQ(utime((folder / name).c_str(), &times), 0);
    }
    loader.removeImagesNotFromList({"listed"});
    EXPECT_THAT(files(), ElementsAre("folder", "listed", "young"));
}

}  // namespace
