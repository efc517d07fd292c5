#include <cmath>
#include <filesystem>
#include <gtest/gtest.h>

#include "platform/data/Json.h"
#include "platform/data/Resources.h"
#include "tools/art/sounds/Recipe.h"

namespace {

using tools::Recipe;

float peak(const std::vector<std::array<float, 2>>& samples, std::size_t from, std::size_t to) {
    float most = 0;
    for (std::size_t i = from; i < std::min(to, samples.size()); ++i) most = std::max(most, std::abs(samples[i][0]));
    return most;
}

TEST(Recipe, PlaysItsNotesInTheirTime) {
    auto samples = tools::render(platform::fromJson<Recipe>(
        R"({"room": 0, "parts": [{"notes": "A4 . C5+E5 -", "step": 0.25, "decay": 0.2, "times": 2}]})"));
    auto heard = [&](float at) {
        return peak(samples, std::size_t(at * 44100), std::size_t((at + 0.02f) * 44100)) > 0.02f;
    };
    for (auto [at, isHeard] : {std::pair{0.01f, true}, {0.3f, false}, {0.51f, true}, {0.9f, false}, {1.01f, true}})
        EXPECT_EQ(heard(at), isHeard) << at;
    EXPECT_LT(peak(samples, 0, samples.size()), 1);
    EXPECT_THROW(tools::render(platform::fromJson<Recipe>(R"({"parts": [{"notes": "H4"}]})")), std::invalid_argument);
}

TEST(Recipe, LoopsWithoutAGap) {
    auto samples = tools::render(platform::fromJson<Recipe>(
        R"({"loop": 1, "parts": [{"timbre": "Soft", "notes": "A4", "step": 1, "decay": 0}]})"));
    ASSERT_EQ(samples.size(), 44100u);
    EXPECT_GT(peak(samples, 0, 400), 0.01f);  // the end of the last round
    EXPECT_NEAR(samples.front()[0], samples.back()[0], 0.02f);
}

TEST(Recipe, IsAsLoudAsAPhonePlaysIt) {
    auto strength = [](const std::string& note) {
        auto samples = tools::render(platform::fromJson<Recipe>(
            R"({"room": 0, "loudness": -40, "parts": [{"notes": ")" + note + R"(", "decay": 0, "step": 0.3}]})"));
        return peak(samples, 0, samples.size());
    };
    EXPECT_GT(strength("A2"), 8 * strength("A5"));
}

TEST(Recipe, HasBeenRenderedForEverySound) {
    std::string folder = platform::assetsFolder() / "sounds/";
    auto recipes = platform::fromJson<platform::OrderedMap<std::string, Recipe>>(
        platform::readFile(folder + "recipes.json").value(), {.strict = true, .comments = true});
    for (const auto& [name, recipe] : recipes) EXPECT_TRUE(std::filesystem::exists(folder + name + ".ogg")) << name;
}

}  // namespace
