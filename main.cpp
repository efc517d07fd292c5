#include "game/Game.h"

int main(int argc, char** argv) {
    return platform::Program::start(game::Game::settings(), argc, argv,
                                    [](platform::Program& program) { game::Game::open(program); });
}
