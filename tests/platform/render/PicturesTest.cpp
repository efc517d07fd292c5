#include <SDL2/SDL_image.h>

#include "Offscreen.h"
#include "platform/data/Rng.h"
#include "tests/support/FullDisk.h"

using namespace platform;
using namespace std::string_literals;

namespace {

struct PicturesTest : Offscreen {
    // Pixels that the picture has on its sheet for a density.
    int pixelsOf(const Picture* picture, float density) {
        Pictures& pictures = graphics->pictures();
        const Patch* patch = pictures.patch(*picture, density);
        if (!patch) {
            pictures.complete();
            patch = pictures.patch(*picture, density);
        }
        const int sheet = graphics->sheets().pixels(patch->sheet).width;
        return int(std::lround((patch->right - patch->left) * float(sheet)));
    }
};

TEST_F(PicturesTest, AnSvgIsDrawnAtTheSizeThatIsNeeded) {
    Pictures& pictures = start().pictures();
    const Picture* white = pictures.find("white");
    ASSERT_TRUE(white);
    EXPECT_EQ(pixelsOf(white, 1), 100);
    EXPECT_EQ(pixelsOf(white, 1.1f), 100) << "a little larger is no reason to draw it again";
    EXPECT_EQ(pixelsOf(white, 3), 300);
    EXPECT_EQ(pixelsOf(white, 0.25f), 25);
    graphics->releaseUnused();
    EXPECT_EQ(pixelsOf(white, 0.9f), 90);

    put("pictures/glow.svg", "<svg width='40' height='40' data-soft='true'/>");
    const Picture* glow = pictures.find("glow");
    for (float density : {0.1f, 1.0f, 8.0f}) EXPECT_EQ(pixelsOf(glow, density), 40) << "soft light is drawn once";
}

TEST_F(PicturesTest, OfABackdropOnlyTheMiddleThatIsSeenIsDrawn) {
    put("pictures/backdrop.svg", R"(<svg width="2000" height="2000" viewBox="-100 0 200 200">
        <rect x="-100" width="200" height="200" fill="#ff0000"/>
        <rect x="-46" width="46" height="200" fill="#00ff00"/><rect width="46" height="200" fill="#0000ff"/></svg>)");
    Pictures& pictures = start().pictures();
    const Picture &whole = *pictures.find("backdrop"), &small = *pictures.find("white");
    EXPECT_EQ(&pictures.middleOf(whole, 0.75f), &whole);
    EXPECT_EQ(&pictures.middleOf(small, 0.45f), &small);
    EXPECT_EQ(pictures.middleOf(whole, 9 / 16.f).size(), (Vec2{1160, 2000}));
    const Picture& photo = *pictures.add("photo", Pixels(1024, 2));
    EXPECT_EQ(&pictures.middleOf(photo, 0.45f), &photo);

    const Picture& middle = pictures.middleOf(whole, 0.45f);
    ASSERT_EQ(pixelsOf(&middle, 0.6f), 552);
    const std::uint32_t* row = graphics->sheets().pixels(pictures.patch(middle, 0.6f)->sheet).row(600);
    EXPECT_THAT((std::vector{row[1], row[274], row[277], row[550]}),
                testing::ElementsAre(0xFF00FF00, 0xFF00FF00, 0xFF0000FF, 0xFF0000FF));
}

// As the pages of a map; also one that can't be read.
TEST_F(PicturesTest, LargeOnesAreDrawnAheadMeanwhileAndMakeRoomWhenNobodyAsksForThem) {
    using enum Pictures::Sight;
    const std::string head = "<svg width='2000' height='2000' viewBox='0 0 20 20'>", far = head + "<g/></svg>";
    put("pictures/near.svg", head + "<rect width='9' height='9'/></svg>");
    put("pictures/broken.svg", head + "<rect width='9");
    put("pictures/far.svg", far);
    Sheets& sheets = start().sheets();
    {
        Pictures pictures(assets / "pictures", sheets, assets / "drawn");
        for (const char* name : {"near", "broken"}) {
            const Picture& picture = *pictures.find(name);
            while (sheets.bytes() == 0) {
                pictures.drawAhead(*pictures.find("far"), 0.6f, SomeDay);
                pictures.drawAhead(picture, 0.6f, Soon);
                pictures.goOn();
            }
            EXPECT_TRUE(pictures.patch(picture, 0.6f)) << name;
            for (int frame = 0; frame < 64; ++frame) pictures.goOn();
            EXPECT_EQ(sheets.bytes(), 0u) << name;
        }
    }
    EXPECT_TRUE(PictureCache(assets / "drawn").find(PictureCache::key(far, 1200, 1200)));
}

TEST_F(PicturesTest, PixelsAreShrunkButNeverBlownUp) {
    Pictures& pictures = start().pictures();
    Pixels pixels(64, 32);
    for (int i = 0; i < 64 * 32; ++i) pixels.words[std::size_t(i)] = i % 2 ? 0xFFFFFFFF : 0xFF000000;
    const Picture* stripes = pictures.add("stripes", pixels);
    EXPECT_EQ(pixelsOf(stripes, 1), 64);
    EXPECT_EQ(pixelsOf(stripes, 5), 64);
    EXPECT_EQ(pixelsOf(stripes, 0.5f), 32);
    EXPECT_EQ(shrink(pixels, 32, 16).row(8)[8], 0xFF7F7F7F);

    // A new one under the same name shows wherever the old one did, also while that waits to be drawn.
    pictures.patch(*stripes, 0.1f);
    EXPECT_EQ(pictures.add("stripes", Pixels(16, 16)), stripes);
    EXPECT_EQ(pixelsOf(stripes, 1), 16);
}

TEST_F(PicturesTest, FilesMayChangeWhileTheyAreShown) {
    Pictures& pictures = start().pictures();
    const Picture* white = pictures.find("white");
    EXPECT_FALSE(pictures.find("late"));
    pictures.patch(*white, 1);
    put("pictures/white.svg", "<svg width='50' height='20'/>");
    put("pictures/late.svg", "<svg width='50' height='20'/>");
    graphics->reload();
    EXPECT_EQ(white->size(), (Vec2{50, 20}));
    EXPECT_EQ(pixelsOf(white, 1), 50);
    EXPECT_TRUE(pictures.find("late"));
}

TEST_F(PicturesTest, WhatIsNoPictureIsTold) {
    put("pictures/torn.png", "\x89PNG\r\n\x1a\n and nothing more");
    put("pictures/sizeless.svg", "<svg><rect/></svg>");
    put("pictures/icons/shadow.svg", "<svg width='9' height='9'>\n<rect filter='url(#soft)'/></svg>");
    Pictures& pictures = start().pictures();
    EXPECT_FALSE(pictures.find("torn"));
    EXPECT_FALSE(pictures.find("sizeless"));
    EXPECT_FALSE(pictures.find("nowhere"));
    EXPECT_FALSE(decodePicture(""));
    EXPECT_THAT(checkPictures(assets / "pictures"),
                testing::ElementsAre("icons/shadow.svg: line 2, <rect>: 'filter' is dropped",
                                     "sizeless.svg: says no width and height", "torn.png: is no picture"));
}

TEST_F(PicturesTest, OnlyPngAndJpegOfASaneSizeAreDecoded) {
    using Save = int (*)(SDL_Surface*, const char*);
    const Save png = IMG_SavePNG,
               jpeg = [](SDL_Surface* surface, const char* file) { return IMG_SaveJPG(surface, file, 80); },
               bitmap = [](SDL_Surface* surface, const char* file) { return SDL_SaveBMP(surface, file); };
    const struct {
        Save save;
        int width, height;
        bool isTaken;
    } cases[] = {{png, 4096, 2, true},   {png, 4097, 2, false},  {png, 2, 4097, false}, {jpeg, 2, 4096, true},
                 {jpeg, 4097, 2, false}, {jpeg, 2, 4097, false}, {bitmap, 2, 2, false}};
    const std::string file = assets / "download";
    for (const auto& [save, width, height, isTaken] : cases) {
        SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_ARGB8888);
        ASSERT_EQ(save(surface, file.c_str()), 0);
        SDL_FreeSurface(surface);
        const std::string bytes = *readFile(file);
        EXPECT_EQ(decodePicture(bytes).has_value(), isTaken) << width << " x " << height;
        EXPECT_FALSE(decodePicture(bytes.substr(0, 22)));
        EXPECT_FALSE(decodePicture(bytes.substr(0, 33) + "\0\0\0\4gAMA"s)) << "cut off behind a chunk's head";
    }
    EXPECT_FALSE(decodePicture("<svg xmlns='http://www.w3.org/2000/svg' width='16' height='16'></svg>"));
}

// Each may unpack to 8 MB, so that a small file would fill the memory or keep a core busy for minutes.
TEST_F(PicturesTest, APngMayHoldAFewPackedTextsAndProfiles) {
    ASSERT_TRUE(writePng(assets / "download", Pixels(2, 2)));
    const std::string bytes = *readFile(assets / "download");
    constexpr std::size_t behindHeader = 33;
    for (const std::string type : {"zTXt", "iTXt", "iCCP"}) {
        std::string chunks;
        for (int i = 0; i < 5; ++i) chunks += "\0\0\0\0"s + type + "\0\0\0\0"s;
        EXPECT_TRUE(decodePicture(std::string(bytes).insert(behindHeader, chunks))) << type;
        for (int i = 0; i < 5; ++i) chunks += chunks;
        EXPECT_FALSE(decodePicture(std::string(bytes).insert(behindHeader, chunks))) << type;
    }
}

// Each scan takes as long as the whole picture: a file of 1 MB would keep a core busy for minutes.
TEST_F(PicturesTest, AJpegOfEndlessScansIsRefused) {
    const std::string file = assets / "download";
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, 8, 8, 32, SDL_PIXELFORMAT_ARGB8888);
    ASSERT_EQ(IMG_SaveJPG(surface, file.c_str(), 80), 0);
    SDL_FreeSurface(surface);
    std::string photo = *readFile(file);
    const std::size_t frame = photo.find("\xFF\xC0"), end = photo.size() - 2;
    photo[frame + 1] = '\xC2';  // a progressive one, whose first scan holds the mean colours
    photo[photo.find("\xFF\xDA") + 12] = 0;

    std::string scans;  // each behind a byte of padding, and with one of data
    for (int i = 0; i < 1000; ++i) scans += "\xFF\xFF\xDA\0\x08\1\1\0\1\x3F\0\xFF\0"s;
    const std::string notes = "\xFF\xE1\x32\xCA" + scans;  // 13,002 bytes
    EXPECT_FALSE(decodePicture(std::string(photo).insert(end, scans)));
    EXPECT_TRUE(decodePicture(std::string(photo).insert(end, notes).insert(frame, notes) + scans))
        << "a phone's photo with a thumbnail in it and a film behind it";

    photo[frame + 1] = '\xC9';
    EXPECT_FALSE(decodePicture(photo)) << "arithmetic coding";
}

TEST_F(PicturesTest, WhatWasDrawnIsFoundAtTheNextStart) {
    std::filesystem::path file = assets / "drawn";
    std::uint64_t small = PictureCache::key("<svg/>", 2, 1), large = PictureCache::key("<svg/>", 20, 10);
    Pixels pixels(2, 1);
    pixels.words = {0xFF112233, 0x80445566};
    PictureCache(file).add({{small, pixels}, {large, Pixels(20, 10)}});
    EXPECT_EQ(PictureCache(file).find(small)->words, pixels.words);
    EXPECT_EQ(PictureCache(file).find(large)->height, 10);
    EXPECT_FALSE(PictureCache(file).find(PictureCache::key("<svg />", 2, 1)));

    // And in the same run, as when the map is loaded again.
    {
        PictureCache cache(assets / "this run");
        cache.add({{large, Pixels(20, 10)}, {small, pixels}});
        cache.addNow(small, pixels);
        EXPECT_EQ(cache.find(small)->words, pixels.words);
    }

    // The program was killed while it wrote.
    std::filesystem::resize_file(file, std::filesystem::file_size(file) - 1);
    PictureCache(file).add({{large, Pixels(20, 10)}});
    PictureCache healed(file);
    EXPECT_TRUE(healed.find(small));
    EXPECT_EQ(healed.find(large).value().words, Pixels(20, 10).words);

    put("drawn", "something else");
    EXPECT_FALSE(PictureCache(file).find(small));
}

// A disk that was full for a moment, and zeros that a power cut has left.
TEST_F(PicturesTest, ADamagedDrawingIsDrawnAnewAndSpoilsNoOther) {
    const std::filesystem::path file = assets / "drawn";
    constexpr std::uint64_t first = 1, second = 2, third = 3;
    Pixels red(4, 4), blue(4, 4);
    std::ranges::fill(red.words, 0xFFFF0000);
    std::ranges::fill(blue.words, 0xFF0000FF);
    {
        PictureCache cache(file);
        cache.addNow(first, red);
        const auto size = std::filesystem::file_size(file);
        {
            const FullDisk disk(size + size / 2);
            cache.addNow(second, red);
        }
        EXPECT_FALSE(cache.find(second));
        cache.addNow(third, blue);
        std::ofstream(file, std::ios::in | std::ios::binary).seekp(std::streamoff(size) - 8).write("\0\0\0\0", 4);
    }
    {
        PictureCache cache(file);
        EXPECT_FALSE(cache.find(first));
        EXPECT_FALSE(cache.find(second));
        EXPECT_EQ(cache.find(third).value().words, blue.words);
        cache.add({{first, red}, {third, blue}});
    }
    EXPECT_EQ(PictureCache(file).find(first).value().words, red.words);
    EXPECT_EQ(PictureCache(file).find(third).value().words, blue.words);
}

TEST_F(PicturesTest, AFullDiskIsToldAndKeepsTheOldPicture) {
    const std::filesystem::path file = assets / "shot.png";
    ASSERT_TRUE(writePng(file, Pixels(3, 2)));
    {
        const FullDisk disk;
        EXPECT_FALSE(writePng(file, Pixels(5, 5)));
    }
    EXPECT_EQ(decodePicture(readFile(file).value()).value().width, 3);
}

TEST(Pictures, ALargeOneHasNoSeamsBetweenItsBands) {
    const char* svg = R"svg(<svg width="200" height="200" viewBox="-50 -50 100 100">
        <linearGradient id="g" x1="0%" y1="0%" x2="0%" y2="100%">
            <stop offset="0" stop-color="#000000"/><stop offset="1" stop-color="#0000ff"/>
        </linearGradient>
        <rect x="-50" y="-50" width="50" height="100" fill="url(#g)"/></svg>)svg";
    const Pixels drawn = drawSvg(svg, 1201, 1201);
    ASSERT_EQ(drawn.height, 1201);
    for (int y = 0; y < drawn.height; ++y) {
        ASSERT_EQ(drawn.row(y)[300] >> 24, 255u) << y;
        ASSERT_NEAR(drawn.row(y)[300] & 255, y * 255 / 1200, 3) << y;
        ASSERT_EQ(drawn.row(y)[900] >> 24, 0u) << y;
    }
}

TEST(Pictures, TheGamesOwnAreDrawnAsTheyWereMeant) {
    EXPECT_THAT(checkPictures(assetsFolder() / "pictures"), testing::IsEmpty());
}

// Hundreds of pictures come and go; none may lie on another.
TEST_F(PicturesTest, NothingOverlapsOnASheet) {
    start();
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, 1, 1, 32, SDL_PIXELFORMAT_ARGB8888);
    SDL_Renderer* renderer = SDL_CreateSoftwareRenderer(surface);
    {
        Sheets sheets(*renderer);
        struct Area {
            SDL_Texture* sheet;
            SDL_Rect rect;
        };
        std::vector<Area> areas;
        Rng rng(7);
        for (int i = 0; i < 600; ++i) {
            Pixels pixels(1 + rng.below(200), 1 + rng.below(200));
            Patch patch = sheets.add(pixels);
            int size;
            SDL_QueryTexture(patch.sheet, nullptr, nullptr, &size, nullptr);
            auto pixel = [&](float part) { return int(std::lround(part * float(size))); };
            SDL_Rect rect{pixel(patch.left), pixel(patch.top), pixels.width, pixels.height};
            ASSERT_LE(rect.x + rect.w, size - 1);
            ASSERT_LE(rect.y + rect.h, size - 1);
            for (const Area& other : areas)
                ASSERT_FALSE(other.sheet == patch.sheet && SDL_HasIntersection(&other.rect, &rect));
            areas.push_back({patch.sheet, rect});
        }
        EXPECT_LE(sheets.bytes(), 3u * 2048 * 2048 * 4) << "too much room is lost";
    }
    SDL_DestroyRenderer(renderer);
    SDL_FreeSurface(surface);
}

}  // namespace
