#pragma once

#include <string>
#include <vector>

#include "level/presentation/LevelAssets.h"
#include "platform/ui/Label.h"
#include "tools/desks/engine/Scenarios.h"

namespace tools {

// Shows a scenario entry by entry: the board, and what was said about it. It goes on by itself until somebody turns.
class ScenarioView : public platform::Element {
public:
    // Set in the scene.
    platform::Handle<platform::Label> title;
    platform::Handle<platform::Label> said;
    platform::Handle<level::LevelAssets> assets;
    float seconds = 1;  // for each entry

    void show(const Scenario& scenario, const platform::Resources& resources, platform::Rng rng);
    void turn(int entries);

protected:
    void update() override;
    void draw(platform::Painter& painter) override;

private:
    struct Entry {
        std::string text;
        engine::Board board;
    };
    void moveTo(int entry);

    std::string _name;
    std::vector<Entry> _entries;
    int _at = 0;
    float _waited = 0;
    bool _isTurned = false;  // by hand
};
const platform::Type& typeOf(const ScenarioView*);

}  // namespace tools
