#include "Offscreen.h"
#include "platform/render/Camera.h"
#include "platform/render/MeshRenderer.h"
#include "platform/render/ParticleSystem.h"
#include "platform/render/SpriteRenderer.h"
#include "platform/render/TextMesh.h"

using namespace platform;

namespace {

constexpr Colour red{1, 0, 0, 1}, green{0, 1, 0, 1}, blue{0, 0, 1, 1};

// The camera shows ten units on a hundred pixels, so that a sprite of one unit covers ten.
struct DrawingTest : Offscreen {
    SpriteRenderer& sprite(Object& parent, Vec3 at, Colour colour, Vec2 size = {1, 1}) {
        auto& sprite = parent.addChild("sprite").add<SpriteRenderer>();
        sprite.object().setPosition(at);
        sprite.picture = graphics->pictures().find("white");
        sprite.colour = colour;
        sprite.size = size;
        return sprite;
    }
};

TEST_F(DrawingTest, TheLargerZIsBehindAndTheTreeDecidesAmongEquals) {
    start();
    Object& scene = world.root().addChild("scene");
    sprite(scene, {0, 0, -1}, green);
    SpriteRenderer& last = sprite(scene, {0, 0, 5}, red, {3, 3});
    EXPECT_EQ(colourAt(shot(), 50, 50), 0x00FF00u);
    EXPECT_EQ(colourAt(shot(), 60, 50), 0xFF0000u);
    last.object().setPosition({0, 0, -1});
    EXPECT_EQ(colourAt(shot(), 50, 50), 0xFF0000u);
    last.object().setOrder(0);
    EXPECT_EQ(colourAt(shot(), 50, 50), 0x00FF00u);
    last.object().setPosition({0, 0, -2});
    EXPECT_EQ(colourAt(shot(), 50, 50), 0xFF0000u);
    last.object().setActive(false);
    EXPECT_EQ(colourAt(shot(), 60, 50), 0x000000u);
}

TEST_F(DrawingTest, CamerasShareTheScreen) {
    start(100, 200);
    Object& map = world.root().addChild("map");
    sprite(map, {0, 0, 0}, red, {100, 100});
    Camera& camera = map.addChild("camera").add<Camera>();
    camera.viewport = {0, 0.5f, 1, 0.5f};
    camera.size = 2;
    camera.object().setPosition(Vec2{3, 4});
    sprite(world.root(), {0, -5, 0}, green, {10, 10});

    Pixels pixels = shot();
    EXPECT_EQ(colourAt(pixels, 50, 150), 0xFF0000u);
    EXPECT_EQ(colourAt(pixels, 50, 50), 0x00FF00u);

    EXPECT_EQ(camera.view(), (Rect{1, 2, 4, 4}));
    EXPECT_EQ(camera.toScreen({3, 4, 7}), (Vec2{50, 150}));
    EXPECT_EQ(camera.toWorld({100, 200}, -3), (Vec3{5, 6, -3}));
    EXPECT_EQ(camera.viewportToWorld({0, 1}), (Vec3{1, 6, 0}));
}

// The board shows what moves through it, and hides what is outside. Where two of its cells meet nothing is drawn twice.
class DissolveTest : public DrawingTest, public testing::WithParamInterface<bool> {};

TEST_P(DissolveTest, TheLastFrameMeltsAwayThoughItsSceneAndItsPicturesAreGone) {
    const bool hasWindow = GetParam();
    SDL_setenv("SDL_VIDEODRIVER", "dummy", 1);
    graphics = &world.root().add<Graphics>(assets, ScreenSettings{"", 100, 100, hasWindow});
    SpriteRenderer& before = sprite(world.root(), {}, red);
    shot();
    graphics->dissolve(0.1f);
    before.object().destroy();
    graphics->releaseUnused();
    sprite(world.root(), {}, blue);

    for (int frame = 0; frame < 3; ++frame) world.step(1 / 60.0f);
    const std::uint32_t halfway = colourAt(shot(), 50, 50);
    EXPECT_NEAR(halfway >> 16, 128, 3);
    EXPECT_NEAR(halfway & 0xFF, 128, 3);

    graphics->dissolve(0.1f);  // one that begins during another goes on from what is seen, without a jump
    EXPECT_NEAR(colourAt(shot(), 50, 50) >> 16, 128, 3);
    for (int frame = 0; frame < 7; ++frame) world.step(1 / 60.0f);
    EXPECT_EQ(colourAt(shot(), 50, 50), 0x0000FFu);

    graphics->releaseUnused();
    graphics->dissolve(0.1f);  // too late: there is nothing left to draw that frame with
    EXPECT_EQ(colourAt(shot(), 50, 50), 0x0000FFu);
}
INSTANTIATE_TEST_SUITE_P(WithAndWithoutAWindow, DissolveTest, testing::Bool());

TEST_F(DrawingTest, MasksCutWhatIsDrawnAfterThem) {
    start();
    auto cell = std::make_shared<Material>(), piece = std::make_shared<Material>();
    cell->mask = Mask::Shape;
    for (float x : {-2.0f, 0.0f, 1.0f}) sprite(world.root(), {x, 0, 1}, red, {2, 2}).material = cell;

    SpriteRenderer& moving = sprite(world.root(), {0, 0, 0}, Colour{1, 1, 1, 0.5f}, {8, 1});
    moving.material = piece;
    struct Case {
        Mask mask;
        float reference;
        std::uint32_t outside, inside;
    };
    for (const Case& one : {Case{Mask::Inside, 0, 0x000000, 0x808080}, Case{Mask::Outside, 0, 0x808080, 0x000000},
                            Case{Mask::Inside, 2, 0x000000, 0x000000}, Case{Mask::Outside, 2, 0x808080, 0x808080},
                            Case{Mask::None, 0, 0x808080, 0x808080}}) {
        piece->mask = one.mask;
        *piece->number("_Ref") = one.reference;
        Pixels pixels = shot();
        for (int x : {12, 17, 75, 88}) EXPECT_NEAR(int(colourAt(pixels, x, 50) & 255), int(one.outside & 255), 1) << x;
        for (int x : {22, 39, 41, 55, 68})
            EXPECT_NEAR(int(colourAt(pixels, x, 50) & 255), int(one.inside & 255), 1) << x;
        EXPECT_EQ(colourAt(pixels, 50, 58), 0u);
    }
}

TEST_F(DrawingTest, MaterialsTintAddAndShine) {
    start();
    SpriteRenderer& jewel = sprite(world.root(), {0, 0, 0}, Colour{0.5f, 0.5f, 0.5f, 1}, {8, 8});
    auto shared = jewel.material = std::make_shared<Material>();
    *shared->colourNamed("_MainColor") = red;
    EXPECT_EQ(colourAt(shot(), 50, 50), 0x800000u);

    sprite(world.root(), {0, 0, 1}, blue, {8, 8});
    shared->blend = Blend::Additive;
    EXPECT_EQ(colourAt(shot(), 50, 50), 0x8000FFu);

    // Its own copy leaves the shared one alone.
    jewel.ownMaterial().blend = Blend::Normal;
    EXPECT_EQ(shared->blend, Blend::Additive);
    EXPECT_EQ(&jewel.ownMaterial(), jewel.material.get());

    // The band of light runs from the lower left to the upper right corner, and moves across.
    auto light = [&](float offset) {
        jewel.ownMaterial().shineScale = {0.5f, 0.5f};
        jewel.ownMaterial().shineOffset = {offset, 0};
        Pixels pixels = shot();
        std::string seen;
        for (auto [x, y] : {std::pair{20, 80}, {50, 50}, {80, 20}})
            seen += (colourAt(pixels, x, y) & 255) > 20 ? '*' : '.';
        return seen;
    };
    EXPECT_EQ(light(0.7f), "...");
    EXPECT_EQ(light(0.35f), "*..");
    EXPECT_EQ(light(0), ".*.");
    EXPECT_EQ(light(-0.35f), "..*");
}

TEST_F(DrawingTest, MeshesAreCombinedInTheirPlaces) {
    start();
    Mesh cell = Mesh::rectangle({0, 0, 1, 1});
    const Mesh::Placed placed[] = {{&cell, {}}, {&cell, Affine::of({2, 0, 0}, 0, {1, 2, 1})}};
    auto whole = std::make_shared<Mesh>(Mesh::combined(placed));
    auto& field = world.root().addChild("field").add<MeshRenderer>();
    field.mesh = whole;
    field.colour = green;
    Pixels pixels = shot();
    for (auto [x, y, isCovered] :
         {std::tuple{55, 55, true}, {65, 55, false}, {75, 55, true}, {75, 65, true}, {55, 65, false}})
        EXPECT_EQ(colourAt(pixels, x, y), isCovered ? 0x00FF00u : 0u) << x << ' ' << y;
    Mesh flipped = *whole;
    flipped.flip();
    EXPECT_NE(flipped, *whole);
    flipped.flip();
    EXPECT_EQ(flipped, *whole);
}

TEST_F(DrawingTest, ParticlesComeFlyAndGo) {
    start();
    auto& sparks = world.root().addChild("sparks").add<ParticleSystem>();
    sparks.picture = graphics->pictures().find("white");
    sparks.stop();
    sparks.burst = 1;
    sparks.rate = 2;
    sparks.duration = 0.9f;
    sparks.lifetime = {1, 1};
    sparks.direction = {0, 0};
    sparks.speed = {2, 2};
    sparks.startSize = {1, 1};
    sparks.startColour = red;
    EXPECT_FALSE(sparks.isPlaying());
    sparks.object().setPosition({2, 0, 0});
    sparks.play();
    sparks.object().setPosition({0, 0, 0});  // as one does with a new effect
    world.step(0.01f);
    EXPECT_EQ(colourAt(shot(), 50, 50), 0xFF0000u);

    // It leaves its particles where they are, and only later ones have the new colour.
    sparks.startColour = green;
    sparks.object().setPosition({-3, 0, 0});
    world.step(0.5f);
    EXPECT_EQ(colourAt(shot(), 60, 50), 0xFF0000u);
    EXPECT_EQ(colourAt(shot(), 20, 50), 0x00FF00u);
    world.step(0.5f);
    EXPECT_TRUE(sparks.isPlaying());
    world.step(0.5f);
    EXPECT_FALSE(sparks.isPlaying());

    sparks.delay = 0.4f;
    sparks.play();
    EXPECT_EQ(colourAt(shot(), 20, 50), 0u);
    world.step(0.5f);
    EXPECT_EQ(colourAt(shot(), 20, 50), 0x00FF00u);
}

// SDL's own renderer reads somewhere else when a triangle is very large, and that could end the game.
TEST(DrawList, LargeTurnedPicturesSuitARendererWithoutACard) {
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, 1000, 1000, 32, SDL_PIXELFORMAT_ARGB8888);
    SDL_Renderer* renderer = SDL_CreateSoftwareRenderer(surface);
    SDL_Texture* sheet = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, 2048, 2048);
    Pixels cornerWhite(2048, 2048);
    for (int y = 1220; y < 2048; ++y) std::fill_n(cornerWhite.row(y) + 1220, 2048 - 1220, 0xFFFFFFFF);
    SDL_UpdateTexture(sheet, nullptr, cornerWhite.words.data(), 2048 * 4);

    DrawList list;
    SDL_Vertex* corners = list.quad(sheet, Blend::Normal);
    constexpr SDL_FPoint places[] = {{320, -46}, {977, -264}, {1195, 394}, {538, 612}};
    constexpr SDL_FPoint parts[] = {{0.6f, 0.6f}, {1, 0.6f}, {1, 1}, {0.6f, 1}};
    for (int i = 0; i < 4; ++i) corners[i] = {places[i], {255, 0, 0, 255}, parts[i]};
    list.simplify();
    list.submit(*renderer);
    SDL_RenderFlush(renderer);
    Pixels pixels(1000, 1000);
    SDL_RenderReadPixels(renderer, nullptr, SDL_PIXELFORMAT_ARGB8888, pixels.words.data(), 4000);
    SDL_DestroyTexture(sheet);
    SDL_DestroyRenderer(renderer);
    SDL_FreeSurface(surface);

    for (auto [x, y] : {std::pair{400, 100}, {700, 200}, {990, 300}, {600, 500}})
        EXPECT_EQ(pixels.row(y)[x] & 0xFFFFFF, 0xFF0000u) << x << ' ' << y;
}

// Whatever a thing does while it is drawn, the others are drawn all the same.
TEST_F(DrawingTest, TheHolesOfASmallOutlinedLetterShowItsOutline) {
    start();
    auto& text = world.root().addChild("eight").add<TextMesh>();
    text.text = "8";
    text.style = {.font = "title", .size = 2.4f, .colour = {1, 1, 1}, .outline = {1, 0, 0}, .outlineWidth = 0.4f};
    text.style.align = Align::Centre;
    const Pixels picture = shot();
    std::string column;  // up through its middle, over the black ground
    for (int y = 0; y < picture.height; ++y) {
        const std::uint32_t colour = colourAt(picture, 50, y);
        const char seen = colour >> 16 < 200 ? '.' : (colour & 255) < 128 ? 'o' : '#';
        if (!column.ends_with(seen)) column += seen;
    }
    EXPECT_EQ(column, ".o#o#o#o.");
}

TEST_F(DrawingTest, ThingsMayGoWhileTheyAreDrawn) {
    expectExceptions(1);
    struct Bomb : Visible {
        void draw(Painter&) override {
            object().parent()->destroy();
            throw std::runtime_error("bang");
        }
    };
    start();
    Object& scene = world.root().addChild("scene");
    scene.addChild("camera").add<Camera>().order = 5;
    scene.addChild("bomb").add<Bomb>();
    sprite(scene, {0, 0, -1}, red);
    sprite(world.root(), {3, 0, 0}, green);
    sprite(world.root(), {0, 0, 0}, blue, {0, 0.00001f});
    sprite(world.root(), {0, 0, 0}, blue).object().setScale({0, 1, 1});
    EXPECT_EQ(colourAt(shot(), 80, 50), 0x00FF00u);
    world.step(0.1f);
    EXPECT_EQ(colourAt(shot(), 50, 50), 0x000000u);
}

TEST_F(DrawingTest, ATextStandsInTheFieldAndKeepsItsLength) {
    start();
    auto& score = world.root().addChild("score").add<TextMesh>();
    score.text = "+120";
    score.style.size = 4;
    score.colour = red;
    int red = 0, outside = 0;
    Pixels pixels = shot();
    for (int y = 0; y < 100; ++y)
        for (int x = 0; x < 100; ++x)
            if (colourAt(pixels, x, y) == 0xFF0000) (x > 5 && x < 95 && y > 30 && y < 70 ? red : outside)++;
    EXPECT_GT(red, 300);
    EXPECT_EQ(outside, 0);
}

}  // namespace
