// What a full frame costs: updating everything and putting its triangles together, without rasterising them.
// Ends with 1 when a steady frame allocates memory.
#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdio>

#include "platform/animation/Tween.h"
#include "platform/program/Program.h"
#include "platform/render/Graphics.h"
#include "platform/render/ParticleSystem.h"
#include "platform/render/SpriteRenderer.h"
#include "platform/render/TextMesh.h"
#include "tests/support/Allocations.h"
#include "tests/support/TemporaryFolder.h"

namespace {

using namespace platform;

class Circling : public Component {
public:
    float phase = 0;

protected:
    void update() override {
        float angle = phase + float(world().time());
        object().setPosition(Vec2{std::cos(angle) * (1 + std::fmod(phase, 2.f)), std::sin(angle) * 4});
        object().setRotation(angle * 50);
    }
};

double milliseconds(auto since) {
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - since).count();
}

std::unique_ptr<Program> program(std::vector<std::string> options = {}) {
    options.insert(options.begin(), {"--size", "1080x1920", "--frames", "1000"});
    return Program::headless(std::move(options));
}

void fill(World& world) {
    const Picture* star = world.get<Graphics>().pictures().find("ui/star");
    for (int i = 0; i < 500; ++i) {
        Object& sprite = world.root().addChild("sprite");
        sprite.add<SpriteRenderer>().picture = star;
        sprite.setScale(0.4f);
        sprite.add<Circling>().phase = float(i) * 0.37f;
    }
    for (int i = 0; i < 4; ++i) {
        Object& object = world.root().addChild("particles");
        object.setActive(false);
        auto& particles = object.add<ParticleSystem>();
        particles.picture = star;
        particles.loops = true;
        particles.rate = 250;
        particles.most = 250;
        particles.lifetime = {1, 1};
        object.setActive(true);
    }
    for (int i = 0; i < 300; ++i) {
        Object& object = world.root().addChild("tween");
        play(object.add<Circling>(),
             Tween(scaleTo(object, {2, 2, 1}),
                   {.seconds = 1, .ease = Ease::OutBounce, .loops = 1000, .thereAndBack = true}));
        object.get<Circling>()->phase = float(i);
    }
    for (int i = 0; i < 200; ++i) {
        Object& object = world.root().addChild("text");
        auto& text = object.add<TextMesh>();
        text.text = "Level " + std::to_string(i);
        text.style.size = 0.3f;
        text.style.outlineWidth = 0.03f;
        object.setPosition(Vec2{float(i % 8) - 4, float(i / 8) / 3 - 4});
    }
}

int measureFrames() {
    auto running = program();
    World& world = running->world();
    fill(world);
    auto& graphics = world.get<Graphics>();
    std::vector<double> updates, draws;
    std::size_t most = 0;
    for (int i = 0; i < 600; ++i) {
        std::size_t before = allocations;
        auto start = std::chrono::steady_clock::now();
        world.step(1 / 60.f);
        double update = milliseconds(start);
        graphics.paint();
        double draw = milliseconds(start) - update;
        if (i < 300) continue;  // until everything has been seen once
        most = std::max(most, allocations - before);
        updates.push_back(update);
        draws.push_back(draw);
    }
    auto median = [](std::vector<double>& all) {
        std::ranges::nth_element(all, all.begin() + std::ptrdiff_t(all.size() / 2));
        return all[all.size() / 2];
    };
    std::printf("a frame: %.2f ms to update, %.2f ms to draw, %zu allocations\n", median(updates), median(draws), most);
    return most > 0;
}

// The first frame of a scene with the level's jewels: they are rasterised at the first start,
// and read from the cache at the second.
void measureStart() {
    const TemporaryFolder data;
    for (const char* which : {"first", "second"}) {
        auto running = program({"--data", data});
        World& world = running->world();
        auto& graphics = world.get<Graphics>();
        int count = 0;
        for (const auto& file : std::filesystem::directory_iterator(assetsFolder() / "pictures/level")) {
            if (!file.path().filename().string().starts_with("gem_")) continue;
            Object& sprite = world.root().addChild("sprite");
            sprite.add<SpriteRenderer>().picture = graphics.pictures().find("level/" + file.path().stem().string());
            ++count;
        }
        world.step(1 / 60.f);
        const auto start = std::chrono::steady_clock::now();
        graphics.paint();
        std::printf("the first frame of the %s start, with %d pictures: %.0f ms\n", which, count, milliseconds(start));
    }
}

// What a pool pays for one more row of a list, and for showing it again.
void measureCopies() {
    auto running = program();
    Template row = running->scenes().get("gallery/Row");
    Object& shelf = running->world().root().addChild("shelf");
    shelf.setActive(false);
    constexpr int count = 1000;
    auto start = std::chrono::steady_clock::now();
    for (int i = 0; i < count; ++i) row.create(shelf);
    double copies = milliseconds(start) * 1000 / count;
    shelf.setActive(true);
    start = std::chrono::steady_clock::now();
    for (const auto& child : shelf.children()) child->setActive(false), child->setActive(true);
    std::printf("a copy of a list's row: %.1f us, to hide and show it: %.1f us\n", copies,
                milliseconds(start) * 1000 / count);
}

int measure(const Options&) {
    int result = measureFrames();
    measureCopies();
    measureStart();
    return result;
}

}  // namespace

int main(int argc, char** argv) {
    return runMain({.name = "platform_bench", .purpose = "Times a full frame, copies of a template, and the start."},
                   argc, argv, measure);
}
